#pragma once
#include "bridges/messages/RankingPanelBridge.h"
#include "lobby/ranking/GameRanking.h"
#include "script/LuaBridges.h"

namespace PvMobile {

/// `GameRanking` for scripts, and the ranking as tables for the script that draws its panel.
class LuaRankingPanelV2 : public LuaController<LuaRankingPanelV2>, public RankingPanelBridge {
public:
    static void RegisterLua();

private:
    RankingPanelV2* Panel() const override { return GameRanking::Instance()->Panel(); }
};

}
