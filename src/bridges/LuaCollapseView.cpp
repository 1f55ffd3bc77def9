/*
 * Forwards the script function `Show` to the shared `CollapseView`, passing on the needed amount
 * and the flag `showMore`.
 */
#include "bridges/LuaCollapseView.h"

#include "lobby/store/CollapseView.h"

namespace PvMobile {

void LuaCollapseView::RegisterLua() {
    OpenLuaController<LuaCollapseView>("LuaCollapseView")
        .Has({
            {"Show", [](int neededAmount, bool showMore) { return CollapseView::GetInstance()->Show(neededAmount, "", showMore); }},
        });
}

}
