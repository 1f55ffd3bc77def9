#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Tells scripts the app's version.
class LuaDeviceCross : public LuaController<LuaDeviceCross> {
public:
    static void RegisterLua();
    static int GetAppVersion();  // the version's digits: 2315 for "2.3.15"
};

}
