#pragma once
#include "app/gateway/GameClientId.h"
#include "core/Singleton.h"
#include "lobby/ranking/RankingPanelV2.h"

namespace PvMobile {

/// Shows the rankings of joined games or of the slot machine in a panel, which covers the whole stage. Native screens and scripts use this
/// class. Main thread only.
class GameRanking {
public:
    static GameRanking* Instance() { return Velkor::Singleton<GameRanking>::Instance(); }

    static void ProcessRankCommand(GameClientId gameClientId);  // call this regularly while the game is open
    static bool HasRank(GameClientId gameClientId);

    // `RunShowContest` shows the panel. It does nothing if the panel is already visible, unless `gameClientId` is
    // another game than before.
    void RunShowContest(GameClientId gameClientId, int layerType);
    void RunShowContest(std::shared_ptr<Pv2::RankingMultipleModel> rankings, int layerType);
    void RunHide();

    void InitView(GameClientId gameClientId, int layerType);                     // creates the panel, which is hidden until its `RunShow`
    RankingPanelV2* Panel() const { return m_panel; }                            // the newest panel; null if there is none
    static RankingPanelV2* MakePanel(GameClientId gameClientId, int layerType);  // the caller must add the panel to a node

private:
    bool ShowsForThisAccount() const;
    void AddPanel(std::shared_ptr<Pv2::RankingMultipleModel> rankings, int layerType);

    engine::Weak<RankingPanelV2> m_panel;  // the stage owns it
    std::uint32_t m_accountId = 0;
    GameClientId m_rankingKey = GameClient::None;
};

}
