#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Music and sounds for scripts.
class LuaSoundController : public LuaController<LuaSoundController> {
public:
    static void RegisterLua();
};

}
