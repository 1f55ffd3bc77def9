#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The quick offer of coins, for scripts that find the player short of money.
class LuaCollapseView : public LuaController<LuaCollapseView> {
public:
    static void RegisterLua();
};

}
