#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Message boxes for scripts. Each request keeps its own callbacks; they end with this object.
class LuaMsgBoxMgr : public LuaController<LuaMsgBoxMgr> {
public:
    static void RegisterLua();
};

}
