#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The lobby's list of rooms for scripts. They know it as `PvMobile.ThemeInfoManager`.
class LuaThemeInfoManager : public LuaController<LuaThemeInfoManager> {
public:
    static void RegisterLua();
};

}
