#pragma once
#include "app/gateway/GameClientId.h"
#include "engine/Events.h"
#include "script/LuaBridges.h"

namespace PvMobile {

class MissionLayer;

/// Shows the missions of the room in which the player plays a game that a script draws. They cover the whole stage.
class LuaMissionLayer : public LuaController<LuaMissionLayer> {
public:
    static void RegisterLua();

    void ShowMission(GameClientId gameClientId);
    static bool GetIsHavePrizeActivity(GameClientId gameClientId);
    static void SendRequestPrizeActivity(GameClientId gameClientId);

private:
    // The stage owns the layer. The three members after it are the game, the player and the room for which it was created.
    engine::Weak<MissionLayer> m_missionLayer;
    GameClientId m_gameClientId = GameClient::None;
    std::uint32_t m_accountId = 0, m_themeId = 0;
    // These subscriptions remove the mission layer when the player leaves the game or its page. Otherwise the stage would keep the layer.
    engine::Subscription m_onLeft, m_onPageOut;
};

}
