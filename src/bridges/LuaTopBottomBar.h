#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Scripts draw the lobby's bars, and report here which button was tapped.
class LuaTopBottomBar : public LuaController<LuaTopBottomBar> {
public:
    static void RegisterLua();
};

}
