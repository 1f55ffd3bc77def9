#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// What scripts ask of the device.
class LuaDeviceCross : public LuaController<LuaDeviceCross> {
public:
    static void RegisterLua();
    static int GetAppVersion();  // without its points: "2.3.15" is 2315
};

}
