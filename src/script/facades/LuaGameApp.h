#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Tells scripts facts about the app, such as its writable folder and its configuration. Also opens the store, and
/// reports events to the install-tracking service.
class LuaGameApp : public LuaController<LuaGameApp> {
public:
    static void RegisterLua();
};

}
