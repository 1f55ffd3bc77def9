#pragma once
#include "script/LuaBridges.h"

namespace PvMobile {

/// Something that the player owned, and whose time has run out.
struct ItemTimeOut {
    std::string itemMsg;
    int itemValue = 0;
    int itemKind = 0;  // 1: a star, 2: an emote
};

/// What scripts know of the signed-in player, and the little that the lobby learns from them of him.
class LuaUserApp : public LuaController<LuaUserApp> {
public:
    static void RegisterLua();
    LuaUserApp();

    int GetAvatarId() const { return m_avatarId; }  // the star that he has chosen
    void setAvatarIdFromLua(int avatarId);

    void SetTimeOutItem(const std::string& itemMsg, int itemValue, int itemKind);
    bool GetTimeOutItemFlags() const { return m_mayHaveTimeOutItems; }
    ItemTimeOut GetTimeOutItem();  // takes the newest; when there is none, an empty one, and the flag is cleared

private:
    void SetTreasurePic(const engine::ScriptValue& layer, int itemId, bool keep);
    void ClearTreasurePic(bool remove);

    std::vector<engine::Weak<engine::Node>> m_treasurePictures;
    int m_avatarId;
    std::vector<ItemTimeOut> m_timeOutItems;
    bool m_mayHaveTimeOutItems = false;
};

}
