#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// The main lobby's news pages as tables, and their buttons. Scripts know it as `NewsController`.
class LuaNewsController : public LuaController<LuaNewsController> {
public:
    static void RegisterLua();
};

}
