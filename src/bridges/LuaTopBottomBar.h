#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// A script draws the lobby's bottom bar, and reports here which button was tapped.
class LuaTopBottomBar : public LuaController<LuaTopBottomBar> {
public:
    static void RegisterLua();
};

}
