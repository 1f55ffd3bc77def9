#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Tells the lobby of the buttons on the bars that scripts draw.
class LuaTopBottomBar : public LuaController<LuaTopBottomBar> {
public:
    static void RegisterLua();
};

}
