#pragma once
#include "bridges/messages/RankingPanelBridge.h"
#include "script/LuaBridges.h"

namespace PvMobile {

/// Shows a game's ranking panel above the whole stage, for scripts and native screens, and hands its script the ranking as tables.
class LuaRankingPanelV2 : public LuaController<LuaRankingPanelV2>, public RankingPanelBridge {
public:
    static void RegisterLua();

    void InitView(int gameClientId, int layerType);
    // Nothing while that panel shows already.
    void RunShowContest(int gameClientId, int layerType);
    void RunShowContest(std::shared_ptr<Pv2::RankingMultipleModel> rankings, int layerType);
    void RunHide();

    static void ProcessRankCommand(int gameClientId);  // every frame
    static bool HasRank(int gameClientId);

private:
    bool ShowsForThisAccount() const;
    void AddPanel(std::shared_ptr<Pv2::RankingMultipleModel> rankings, int layerType);

    std::uint32_t m_accountId = 0;
    std::int32_t m_rankingKey = 0;
};

}
