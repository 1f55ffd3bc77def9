#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The app's folders, configuration and store page for scripts.
class LuaGameApp : public LuaController<LuaGameApp> {
public:
    static void RegisterLua();
};

}
