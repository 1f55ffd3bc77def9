#pragma once
#include "bridges/messages/RankingPanelBridge.h"
#include "lobby/ranking/GameRanking.h"
#include "script/LuaBridges.h"

namespace PvMobile {

/// Lets scripts show and place the panel of `GameRanking`. The script that draws the panel gets the ranking's data here, too.
class LuaRankingPanelV2 : public LuaController<LuaRankingPanelV2>, public RankingPanelBridge {
public:
    static void RegisterLua();

private:
    RankingPanelV2* Panel() const override { return GameRanking::Instance()->Panel(); }
};

}
