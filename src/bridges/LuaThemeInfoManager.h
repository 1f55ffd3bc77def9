#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The lobby's catalogue of rooms for scripts, which know it as `PvMobile.ThemeInfoManager`.
class LuaThemeInfoManager : public LuaController<LuaThemeInfoManager> {
public:
    static void RegisterLua();
};

}
