/*
 * Keeps the deposit prizes that a player can claim: the groups' settings, the player's data by
 * group, and the claims that wait for an answer. ProcessCommand passes answers through kCommands
 * to handlers, which store the data before they tell the listener. RequestCheckActivity opens a
 * claim and OnChecked closes it. If a claim is overdue, ProcessCommand requests the group's player
 * data again, and OnPlayerData then reports that the claim got no result.
 */
#include "models/missions/DepositActivityModel.h"

#include "core/trace/Trace.h"
#include "models/base/Lookup.h"

namespace Pv2 {
namespace {

using Callbacks = DepositActivityModelCallbacks;
using Velkor::Trace::WriteInfo;

constexpr char kReceived[] = "S2U_SEND_LIMITED_DEPOSIT_DATA";

// clang-format off
constexpr std::pair<std::uint32_t, const char*> kRefusals[] = {
    {CheckActivityResult::TooLittle,      " 累積儲值 領獎失敗 儲值金額不足 "},
    {CheckActivityResult::Expired,        " 累積儲值 領獎失敗 任務過期 "},
    {CheckActivityResult::NoSuchActivity, " 累積儲值 領獎失敗 錯誤的activityId "},
    {CheckActivityResult::GivenBefore,    " 累積儲值 領獎失敗 已領過獎勵 "},
    {CheckActivityResult::Unknown,        " 累積儲值 領獎失敗 未知的錯誤 "},
};
// clang-format on

const char* RefusalText(std::uint32_t result) {
    for (const auto& [code, text] : kRefusals) {
        if (code == result) return text;
    }
    // Reached for a code that kRefusals doesn't list, so the log still gets a text.
    return " 累積儲值 領獎失敗 未定義的錯誤 ";
}

}

// clang-format off
const CommandTable<DepositActivityModel> DepositActivityModel::kCommands = {
    {DEPOSIT_GROUPS,         &DepositActivityModel::OnGroups,     kReceived},
    {DEPOSIT_PLAYER_DATA,    &DepositActivityModel::OnPlayerData, kReceived},
    {DEPOSIT_CHECK_ACTIVITY, &DepositActivityModel::OnChecked,    kReceived},
    {DEPOSIT_REFRESH,        &DepositActivityModel::OnRefresh},
};
// clang-format on

void DepositActivityModel::Stop() {
    // Must run while the listener is still set, or the view would miss its Clear call.
    Clear();
    m_listener.Set(nullptr);
}

void DepositActivityModel::ProcessCommand() {
    ProcessNext(kCommands);
    // Overdue claims wait here until the service is back and can answer a new request.
    if (!IsServiceAvailable()) return;
    for (auto& [groupId, claims] : m_claims) {
        if (claims.IsOverdue()) RequestPlayerData(groupId);
    }
}

void DepositActivityModel::Clear() {
    m_hasRefillMission = false;
    m_listener.Tell(&Callbacks::Clear);
}

void DepositActivityModel::RequestRefillMission() { SendCommand(Command(DEPOSIT_GROUPS)); }

void DepositActivityModel::RequestPlayerData(std::uint32_t groupId) {
    m_claims[groupId].TableAskedFor();
    SendCommand(Command(DEPOSIT_PLAYER_DATA, groupId));
}

void DepositActivityModel::RequestCheckActivity(std::uint32_t groupId, std::uint32_t activityId) {
    OpenClaims<std::uint32_t>& claims = m_claims[groupId];
    if (claims.IsOpen(activityId)) return;
    claims.Sent(activityId);
    SendCommand(Command(DEPOSIT_CHECK_ACTIVITY, CheckActivityRequest{groupId, activityId}));
}

bool DepositActivityModel::GetPlayerData(std::uint32_t groupId, PlayerData& out) const { return CopyEntry(m_playerData, groupId, out); }

void DepositActivityModel::OnGroups(std::vector<DepositActivityGroupData> groups) {
    m_settings = std::move(groups);
    m_hasRefillMission = !m_settings.empty();
    m_listener.Tell(&Callbacks::OnRecvMissionSetting, m_settings);
}

void DepositActivityModel::OnPlayerData(PlayerData data) {
    // Data sent before a claim was paid may still show the prize as open. While m_paid holds
    // activity 7, its false becomes true; a true from the service stays true.
    for (ActivityData& activity : data.activities) activity.received |= m_paid[data.groupId].Contains(activity.activityId);
    m_playerData[data.groupId] = data;
    m_listener.Tell(&Callbacks::OnRevPlayerData, data);
    if (m_claims[data.groupId].TableCame()) m_listener.Tell(&Callbacks::OnNoCheckResult);
}

void DepositActivityModel::OnChecked(CheckActivityResult result) {
    // The claim is closed whatever the result, so a refused activity can be claimed again.
    m_claims[result.groupId].Answered(result.activityId);
    if (result.result == CheckActivityResult::Given) m_paid[result.groupId].Add(result.activityId);
    const auto data = m_playerData.find(result.groupId);
    // Without the group's data the view isn't told. A paid activity is already in m_paid, so
    // OnPlayerData can mark it later.
    if (data == m_playerData.end()) return;
    const bool isGiven = result.result == CheckActivityResult::Given;
    bool isKnown = false;
    for (ActivityData& activity : data->second.activities) {
        if (activity.activityId != result.activityId) continue;
        isKnown = true;
        if (isGiven)
            activity.received = true;
        else
            WriteInfo(RefusalText(result.result));
    }
    if (isKnown) m_listener.Tell(isGiven ? &Callbacks::OnRevCheckResult : &Callbacks::OnClaimRefused, result);
}

void DepositActivityModel::OnRefresh() { m_listener.Tell(&Callbacks::OnRevRefresh); }

}
