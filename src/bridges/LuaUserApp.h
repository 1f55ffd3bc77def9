#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Data and actions of the local player for scripts, such as money, nickname and joining a game, and some general functions.
class LuaUserApp : public LuaController<LuaUserApp> {
public:
    static void RegisterLua();

    static void setAvatarIdFromLua(int avatarId);  // the outfit that the player's figure wears

private:
    void SetTreasurePic(const engine::ScriptValue& layer, int itemId, bool keep);
    void ClearTreasurePic(bool remove);

    std::vector<engine::Weak<engine::Node>> m_treasurePictures;
};

}
