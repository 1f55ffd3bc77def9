#pragma once
#include "engine/Object.h"

namespace PvMobile {

/// Lets scripts read and change some of the player's settings.
class LuaUserPreferences : public engine::Object {
public:
    static LuaUserPreferences* GetInstance();
    static void RegisterLua();
};

}
