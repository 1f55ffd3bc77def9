#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Facts about the app for scripts, such as its save folder and configuration, its store page, and reports to the install-tracking service.
class LuaGameApp : public LuaController<LuaGameApp> {
public:
    static void RegisterLua();
};

}
