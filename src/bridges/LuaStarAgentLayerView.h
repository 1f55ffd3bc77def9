#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The star catalogue for the mall's scripts, which know it as `PvMobile.MallModel`.
class LuaStarAgentLayerView : public LuaController<LuaStarAgentLayerView> {
public:
    static void RegisterLua();
};

}
