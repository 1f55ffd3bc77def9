#include "bridges/messages/LuaRankingPanelV2.h"

#include <algorithm>

#include "app/device/WebCorss.h"
#include "app/gateway/UserApplication.h"
#include "core/text/Unicode.h"
#include "engine/tree/Scene.h"
#include "lobby/ranking/DefaultRanking.h"
#include "script/LuaFields.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;

constexpr std::int32_t kOwnRankings = -1;  // the key of a panel whose rankings belong to no game client

/// The newest one, whichever bridge made it: it is the one whose script asks, already while it is being made.
RankingPanelV2* AskingPanel() { return dynamic_cast<RankingPanelV2*>(LuaConnecter::GetInstance()->GetParentNode(RankingPanelV2::kName)); }

/// Null while there is none.
std::shared_ptr<Pv2::RankingBaseModel> Ranking() {
    const RankingPanelV2* panel = AskingPanel();
    return panel ? panel->GetDefaultModel() : nullptr;
}

/// Nil while there is no ranking to read.
template <ScriptValue (*read)(const Pv2::RankingBaseModel&)>
ScriptValue OfRanking() {
    const auto ranking = Ranking();
    return ranking ? read(*ranking) : ScriptValue();
}

template <class Records>
ScriptValue ListOf(const Records& records) {
    ScriptValue list = ScriptValue::NewTable();
    int key = 0;
    for (const auto& record : records) list.Set(++key, ToLuaTable(record));
    return list;
}

ScriptValue GetRankTitle(const Pv2::RankingBaseModel& ranking) {
    return ScriptValue::NewTable({{"rankName", Velkor::NarrowString(ranking.GetRankingName())}});
}

ScriptValue GetRankingInfo(const Pv2::RankingBaseModel& ranking) {
    const Pv2::RankingInfo info = ranking.GetRankingInfo();
    ScriptValue table = ToLuaTable(info);
    table.Get("consumeScoreSetting").Set("levelPercent", ScriptValue::NewArray(info.consumeScoreSetting.levelPercent, 0));
    return table;
}

ScriptValue GetPlayerRankInfo(const Pv2::RankingBaseModel& ranking) {
    const Pv2::PlayerRankInfo info = ranking.GetPlayerRankInfo();
    ScriptValue table = ToLuaTable(info);
    table.Set("topPlayerInfo", ListOf(info.topPlayerInfo.players));
    table.Set("requestTime", info.requestTime.ToDateString());
    return table;
}

ScriptValue GetRankingInfoDescription(const Pv2::RankingBaseModel& ranking) {
    Pv2::RankingInfoDescription description = ranking.GetRankingInfoDescription();
    for (Pv2::AwardDescription& award : description.awards) std::ranges::replace(award.awardDescription, L'\t', L' ');
    const auto group = [](const auto& records) { return ScriptValue::NewTable({{"descriptionGroup", ListOf(records)}}); };
    return ScriptValue::NewTable(
        {{"conditionDescriptionGroup", group(description.conditions)}, {"awardDescriptionGroup", group(description.awards)}});
}

void ReqRankingInfo() {
    if (RankingPanelV2* panel = AskingPanel()) panel->RequestRank();
}

void OnBtnRankDetailClick() {
    const auto ranking = Ranking();
    if (ranking && !ranking->GetWebLink().empty()) WebCorss::Instance()->LoadWebFullScreen(ranking->GetWebLink());
}

}

void LuaRankingPanelV2::RegisterLua() {
    OpenLuaController<LuaRankingPanelV2>("LuaRankingPanelV2")
        .Has({
            {"InitView", &LuaRankingPanelV2::InitView},
            {"RunShow", [](int key, int layerType) { GetInstance()->RunShowContest(key, layerType); }},
            {"RunHide", &LuaRankingPanelV2::RunHide},
            {"IsShowIcon", [] { return GetInstance()->IsShowIcon(); }},
            {"ProcessRankCommand", [](int gameClientId) { ProcessRankCommand(gameClientId); }},
            {"HasRank", [](int gameClientId) { return HasRank(gameClientId); }},
            {"SetAnchorPoint", [](const ScriptValue& point) { GetInstance()->SetPanelAnchor(point); }},
            {"SetPosition", [](const ScriptValue& point) { GetInstance()->SetPanelPosition(point); }},
            {"SetScale", [](float scale) { GetInstance()->SetPanelScale(scale); }},
            {"SetVisible", [](bool visible) { GetInstance()->SetPanelVisible(visible); }},
            {"GetRankTitle", &OfRanking<&GetRankTitle>},
            {"GetRankingInfo", &OfRanking<&GetRankingInfo>},
            {"GetPlayerRankInfo", &OfRanking<&GetPlayerRankInfo>},
            {"GetRankingInfoDescription", &OfRanking<&GetRankingInfoDescription>},
            {"ReqRankingInfo", [] { ReqRankingInfo(); }},
            {"OnBtnRankDetailClick", [] { OnBtnRankDetailClick(); }},
        });
}

void LuaRankingPanelV2::AddPanel(std::shared_ptr<Pv2::RankingMultipleModel> rankings, int layerType) {
    if (engine::Scene* stage = MsgBoxMgr::GetInstance()->GetNowGameStage()) AddBelowBox(*stage, *MakePanel(std::move(rankings), layerType));
}

void LuaRankingPanelV2::InitView(int gameClientId, int layerType) { AddPanel(RankingsOf(gameClientId), layerType); }

bool LuaRankingPanelV2::ShowsForThisAccount() const {
    return m_panel && m_panel->Parent() && m_panel->IsVisible() && m_accountId == UserApplication::sharedUserApplication()->GetAccountId();
}

void LuaRankingPanelV2::RunShowContest(int gameClientId, int layerType) {
    if (ShowsForThisAccount() && gameClientId == m_rankingKey) return;
    RunHide();
    RunShowContest(RankingsOf(gameClientId), layerType);
    m_rankingKey = gameClientId;
}

void LuaRankingPanelV2::RunShowContest(std::shared_ptr<Pv2::RankingMultipleModel> rankings, int layerType) {
    if (ShowsForThisAccount()) return;
    m_accountId = UserApplication::sharedUserApplication()->GetAccountId();
    m_rankingKey = kOwnRankings;
    AddPanel(std::move(rankings), layerType);
    if (m_panel) m_panel->RunShow();
}

void LuaRankingPanelV2::RunHide() {
    if (m_panel) m_panel->RemoveFromParent();
    m_panel = nullptr;
}

void LuaRankingPanelV2::ProcessRankCommand(int gameClientId) {
    if (const auto rankings = RankingsOf(gameClientId)) rankings->ProcessRankingCommand();
}

bool LuaRankingPanelV2::HasRank(int gameClientId) {
    const auto ranking = DefaultRankingOf(RankingsOf(gameClientId));
    return ranking && ranking->HasRanking();
}

}
