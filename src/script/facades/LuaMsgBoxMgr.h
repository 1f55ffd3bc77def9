#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Message boxes for scripts.
class LuaMsgBoxMgr : public LuaController<LuaMsgBoxMgr> {
public:
    static void RegisterLua();
};

}
