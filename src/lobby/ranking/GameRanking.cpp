/*
 * Puts ranking panels on the current stage and keeps a weak reference to the newest one.
 * `InitView` and both forms of `RunShowContest` go through `AddPanel`, which leaves everything
 * unchanged if there is no stage. The account and the key stored by `RunShowContest` decide
 * whether a later call would show the same panel again.
 */
#include "lobby/ranking/GameRanking.h"

#include "app/gateway/UserApplication.h"
#include "app/settings/UserPreferences.h"
#include "engine/tree/Scene.h"
#include "lobby/ranking/DefaultRanking.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {
namespace {

constexpr GameClientId kOwnRankings{-1};  // the key of a panel whose rankings belong to no game client

using Rankings = std::shared_ptr<Pv2::RankingMultipleModel>;

Rankings RankingsOf(GameClientId gameClientId) { return UserPreferences::Instance()->RequireMultipleRankingModel(gameClientId); }

RankingPanelV2* Make(Rankings rankings, int layerType) {
    return RankingPanelV2::Create(std::move(rankings), User().GetUserClient(), static_cast<LOBBY_LAYER_TYPE>(layerType), true);
}

}

void GameRanking::ProcessRankCommand(GameClientId gameClientId) {
    if (const auto rankings = RankingsOf(gameClientId)) rankings->ProcessRankingCommand();
}

bool GameRanking::HasRank(GameClientId gameClientId) {
    const auto ranking = DefaultRankingOf(RankingsOf(gameClientId));
    return ranking && ranking->HasRanking();
}

RankingPanelV2* GameRanking::MakePanel(GameClientId gameClientId, int layerType) { return Make(RankingsOf(gameClientId), layerType); }

void GameRanking::AddPanel(Rankings rankings, int layerType) {
    engine::Scene* const stage = MsgBoxMgr::GetInstance()->GetNowGameStage();
    if (!stage) return;
    m_panel = Make(std::move(rankings), layerType);
    AddBelowBox(*stage, *m_panel);
}

void GameRanking::InitView(GameClientId gameClientId, int layerType) { AddPanel(RankingsOf(gameClientId), layerType); }

bool GameRanking::ShowsForThisAccount() const {
    // A panel opened under another account doesn't count, so after a change of account the
    // rankings are loaded into a new one.
    return m_panel && m_panel->Parent() && m_panel->IsVisible() && m_accountId == User().GetAccountId();
}

void GameRanking::RunShowContest(GameClientId gameClientId, int layerType) {
    if (ShowsForThisAccount() && gameClientId == m_rankingKey) return;
    // Without this, the overload called below would find the old panel visible and return at once.
    m_panel = nullptr;  // if the old panel is visible, it stays below the new one
    RunShowContest(RankingsOf(gameClientId), layerType);
    // This must follow the call, because the overload sets the key to `kOwnRankings`.
    m_rankingKey = gameClientId;
}

void GameRanking::RunShowContest(Rankings rankings, int layerType) {
    if (ShowsForThisAccount()) return;
    m_accountId = User().GetAccountId();
    m_rankingKey = kOwnRankings;
    AddPanel(std::move(rankings), layerType);
    if (m_panel) m_panel->RunShow();
}

void GameRanking::RunHide() {
    // The stage holds the panel, so dropping the weak reference alone would leave it on the
    // screen.
    if (m_panel) m_panel->RemoveFromParent();
    m_panel = nullptr;
}

}
