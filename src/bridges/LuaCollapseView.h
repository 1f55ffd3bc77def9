#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Lets scripts offer coins to a player who doesn't have enough.
class LuaCollapseView : public LuaController<LuaCollapseView> {
public:
    static void RegisterLua();
};

}
