#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The news pages on the lobby's main page, and the actions of their buttons, for scripts. They know it as `PvMobile.NewsController`.
class LuaNewsController : public LuaController<LuaNewsController> {
public:
    static void RegisterLua();
};

}
