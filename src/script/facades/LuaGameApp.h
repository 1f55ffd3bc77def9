#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// What scripts ask of the app as a whole: folders, configuration, the store.
class LuaGameApp : public LuaController<LuaGameApp> {
public:
    static void RegisterLua();
};

}
