/*
 * Forwards showing, hiding and placing to the shared `GameRanking`, and turns the ranking's model
 * into script tables. The data functions take a model and are registered through `OfRanking`,
 * which looks up the newest panel's model at each call. They build new tables, so a script that
 * changes a result doesn't change the model.
 */
#include "bridges/messages/LuaRankingPanelV2.h"

#include <algorithm>

#include "app/device/WebCorss.h"
#include "core/text/Unicode.h"
#include "script/LuaFields.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;

/// Returns the newest panel, which may still be under construction. The functions below refer to it, even if the script of
/// an older panel calls them.
RankingPanelV2* AskingPanel() { return dynamic_cast<RankingPanelV2*>(LuaConnecter::GetInstance()->GetParentNode(RankingPanelV2::kName)); }

/// Returns the ranking that this panel shows, or null.
std::shared_ptr<Pv2::RankingBaseModel> Ranking() {
    const RankingPanelV2* panel = AskingPanel();
    return panel ? panel->GetDefaultModel() : nullptr;
}

/// Returns what `read` returns for this ranking, or nil if there is no ranking.
template <ScriptValue (*read)(const Pv2::RankingBaseModel&)>
ScriptValue OfRanking() {
    // The shared pointer keeps the model alive while `read` builds its table, even if the panel
    // drops it.
    const auto ranking = Ranking();
    return ranking ? read(*ranking) : ScriptValue();
}

// Keys start at 1, as usual for script arrays: three records get the keys 1, 2 and 3. No records
// give an empty table, not nil.
template <class Records>
ScriptValue ListOf(const Records& records) {
    ScriptValue list = ScriptValue::NewTable();
    int key = 0;
    for (const auto& record : records) list.Set(++key, ToLuaTable(record));
    return list;
}

ScriptValue GetRankTitle(const Pv2::RankingBaseModel& ranking) {
    // A ranking is over only if none is current but there is a result. With neither, `isOver` is
    // false.
    const bool isOver = !ranking.HasRanking() && !ranking.GetResultInfo().empty();
    return ScriptValue::NewTable({{"rankName", Velkor::NarrowString(ranking.GetRankingName())}, {"isOver", isOver}});
}

ScriptValue GetRankingInfo(const Pv2::RankingBaseModel& ranking) {
    const Pv2::RankingInfo info = ranking.GetRankingInfo();
    ScriptValue table = ToLuaTable(info);
    // Script tables are references, so this changes the nested table inside `table`, not a copy of
    // it.
    table.Get("consumeScoreSetting").Set("levelPercent", ScriptValue::NewArray(info.consumeScoreSetting.levelPercent, 0));
    return table;
}

ScriptValue GetPlayerRankInfo(const Pv2::RankingBaseModel& ranking) {
    const Pv2::PlayerRankInfo info = ranking.GetPlayerRankInfo();
    ScriptValue table = ToLuaTable(info);
    // These two fields are set after the general conversion, so they win over what it may have put
    // there. The time reaches the script as text.
    table.Set("topPlayerInfo", ListOf(info.topPlayerInfo.players));
    table.Set("requestTime", info.requestTime.ToDateString());
    return table;
}

ScriptValue GetRankingInfoDescription(const Pv2::RankingBaseModel& ranking) {
    Pv2::RankingInfoDescription description = ranking.GetRankingInfoDescription();
    // `description` is a local copy, so the model keeps its tabs. A text such as "1", tab, "500"
    // reaches the script as "1 500".
    for (Pv2::AwardDescription& award : description.awards) std::ranges::replace(award.awardDescription, L'\t', L' ');
    // Gives conditions and awards the same shape: a table with the single key `descriptionGroup`,
    // which holds the list.
    const auto group = [](const auto& records) { return ScriptValue::NewTable({{"descriptionGroup", ListOf(records)}}); };
    return ScriptValue::NewTable(
        {{"conditionDescriptionGroup", group(description.conditions)}, {"awardDescriptionGroup", group(description.awards)}});
}

void ReqRankingInfo() {
    if (RankingPanelV2* panel = AskingPanel()) panel->RequestRank();
}

void OnBtnRankDetailClick() {
    // The click has no effect if there is no ranking or if its link is empty.
    const auto ranking = Ranking();
    if (ranking && !ranking->GetWebLink().empty()) WebCorss::Instance()->LoadWebFullScreen(ranking->GetWebLink());
}

}

void LuaRankingPanelV2::RegisterLua() {
    // `InitView` and `RunShow` are told the game and the layer type. The data functions take no
    // arguments and answer for the newest panel, whichever game it belongs to.
    OpenLuaController<LuaRankingPanelV2>("LuaRankingPanelV2")
        .Has({
            {"InitView", [](GameClientId gameClientId, int layerType) { GameRanking::Instance()->InitView(gameClientId, layerType); }},
            {"RunShow", [](GameClientId gameClientId, int layerType) { GameRanking::Instance()->RunShowContest(gameClientId, layerType); }},
            {"RunHide", [] { GameRanking::Instance()->RunHide(); }},
            {"IsShowIcon", [] { return GetInstance()->IsShowIcon(); }},
            {"ProcessRankCommand", &GameRanking::ProcessRankCommand},
            {"HasRank", &GameRanking::HasRank},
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

}
