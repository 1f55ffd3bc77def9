#pragma once
#include "app/gateway/GameClientId.h"
#include "engine/Events.h"
#include "script/LuaBridges.h"

namespace PvMobile {

class MissionLayer;

/// Shows the tasks of the room that a script's game is in, above the whole stage.
class LuaMissionLayer : public LuaController<LuaMissionLayer> {
public:
    static void RegisterLua();

    void ShowMission(GameClientId gameClientId);
    static bool GetIsHavePrizeActivity(GameClientId gameClientId);
    static void SendRequestPrizeActivity(GameClientId gameClientId);

private:
    engine::Weak<MissionLayer> m_missionLayer;  // the stage's; what follows is what it was made for
    GameClientId m_gameClientId = GameClient::None;
    std::uint32_t m_accountId = 0, m_themeId = 0;
    engine::Subscription m_onLeft, m_onPageOut;  // the layer lies on the stage, and would outlast the table
};

}
