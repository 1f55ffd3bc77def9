#pragma once
#include "engine/Events.h"
#include "script/LuaBridges.h"

namespace PvMobile {

class MissionLayer;

/// Shows the tasks of the room that a script's game is in, above the whole stage.
class LuaMissionLayer : public LuaController<LuaMissionLayer> {
public:
    static void RegisterLua();

    void ShowMission(int gameClientId);
    static bool GetIsHavePrizeActivity(int gameClientId);
    static void SendRequestPrizeActivity(int gameClientId);

private:
    engine::Weak<MissionLayer> m_missionLayer;  // the stage's; what follows is what it was made for
    int m_gameClientId = 0;
    std::uint32_t m_accountId = 0, m_themeId = 0;
    engine::Subscription m_onLeft, m_onPageOut;  // the layer lies on the stage, and would outlast the table
};

}
