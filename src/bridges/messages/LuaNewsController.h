#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The script object `PvMobile.NewsController`: the news pages on the lobby's main page, and the actions of their buttons.
class LuaNewsController : public LuaController<LuaNewsController> {
public:
    static void RegisterLua();
};

}
