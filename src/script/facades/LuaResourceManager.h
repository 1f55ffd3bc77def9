#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Scripts download packages of their own: a module of files at a time.
class LuaResourceManager : public LuaController<LuaResourceManager> {
public:
    static void RegisterLua();
};

}
