/*
 * Drops the tool buttons that have order 0 or lack a picture, sorts the rest by their order, and
 * splits them between the top menu and the "more" menu.
 */
#include "lobby/menus/ToolMenuList.h"

#include <algorithm>

#include "lobby/CommonLobby.h"

namespace PvMobile {

ToolMenuList GetAddToolMenuList() { return GetAddToolMenuList(CommonLobby::Instance()->GetToolBarItemList()); }

ToolMenuList GetAddToolMenuList(std::vector<ToolButtonObject> buttons) {
    std::erase_if(buttons, [](const ToolButtonObject& button) {
        return button.item.toolOrder == 0 || button.imgNormal.empty() || button.imgPush.empty();
    });
    // The sort is stable, so buttons with equal order keep the sequence in which they came.
    std::ranges::stable_sort(buttons, {}, [](const ToolButtonObject& button) { return button.item.toolOrder; });

    // With a maximum of 758, there is room for 756 buttons, or for 755 if more than 756 are left.
    std::size_t room = GetTopMenuMax() - 2;
    if (buttons.size() > room) --room;  // leaves a place for the "more" button

    ToolMenuList list;
    for (const ToolButtonObject& button : buttons) {
        if (button.buttonType == TOP_BUTTON_NONE) continue;
        auto& place = button.item.isMoreMenu || list.top.size() >= room ? list.more : list.top;
        place.push_back({button.buttonType, {button.imgNormal, button.imgPush, button.item.toolState}});
    }
    std::ranges::reverse(list.top);
    return list;
}

}
