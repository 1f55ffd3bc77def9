#pragma once
#include "app/gateway/GameClientId.h"
#include "core/Singleton.h"
#include "lobby/ranking/RankingPanelV2.h"

namespace PvMobile {

/// The rankings of the games that were joined, and their panel above the whole stage, for native screens and scripts alike.
/// Main thread only.
class GameRanking {
public:
    static GameRanking* Instance() { return Velkor::Singleton<GameRanking>::Instance(); }

    static void ProcessRankCommand(GameClientId gameClientId);  // every frame
    static bool HasRank(GameClientId gameClientId);

    // Nothing while that panel shows already.
    void RunShowContest(GameClientId gameClientId, int layerType);
    void RunShowContest(std::shared_ptr<Pv2::RankingMultipleModel> rankings, int layerType);
    void RunHide();

    void InitView(GameClientId gameClientId, int layerType);                     // hidden, until its own `RunShow`
    RankingPanelV2* Panel() const { return m_panel; }                            // the newest; null: none
    static RankingPanelV2* MakePanel(GameClientId gameClientId, int layerType);  // for another place

private:
    bool ShowsForThisAccount() const;
    void AddPanel(std::shared_ptr<Pv2::RankingMultipleModel> rankings, int layerType);

    engine::Weak<RankingPanelV2> m_panel;  // the stage owns it
    std::uint32_t m_accountId = 0;
    GameClientId m_rankingKey = GameClient::None;
};

}
