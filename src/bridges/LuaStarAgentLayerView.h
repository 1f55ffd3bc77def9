#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The list of figures for the scripts of the mall page. They know it as `PvMobile.MallModel`.
class LuaStarAgentLayerView : public LuaController<LuaStarAgentLayerView> {
public:
    static void RegisterLua();
};

}
