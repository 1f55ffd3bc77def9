#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// What scripts know of the signed-in player.
class LuaUserApp : public LuaController<LuaUserApp> {
public:
    static void RegisterLua();

    static void setAvatarIdFromLua(int avatarId);  // the star that he has chosen

private:
    void SetTreasurePic(const engine::ScriptValue& layer, int itemId, bool keep);
    void ClearTreasurePic(bool remove);

    std::vector<engine::Weak<engine::Node>> m_treasurePictures;
};

}
