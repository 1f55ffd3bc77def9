#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Lets scripts download packages. A module is a named group of packages that are downloaded together.
class LuaResourceManager : public LuaController<LuaResourceManager> {
public:
    static void RegisterLua();
};

}
