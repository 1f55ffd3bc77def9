#pragma once
#include "engine/Object.h"

namespace PvMobile {

/// The player's settings for scripts.
class LuaUserPreferences : public engine::Object {
public:
    static LuaUserPreferences* GetInstance();
    static void RegisterLua();
};

}
