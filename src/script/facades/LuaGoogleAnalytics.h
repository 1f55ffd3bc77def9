#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The analytics service for scripts.
class LuaGoogleAnalytics : public LuaController<LuaGoogleAnalytics> {
public:
    static void RegisterLua();
};

}
