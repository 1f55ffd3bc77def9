/*
 * Collects groups of tasks and the player's achievements in them, and follows one claim for a
 * prize at a time. A game or the lobby is usually asked about first; if there are tasks,
 * RequestLists sends two requests, one for the tasks and one for the achievements. Their answers
 * arrive in parts, and the view is updated once a group has its achievements. m_themeId and
 * m_gameId decide which lists are requested, so they must be right before an answer arrives. Paid
 * claims are remembered in m_paid, which corrects lists that are out of date.
 */
#include "models/missions/PrizeActivityModel.h"

#include "core/trace/Trace.h"
#include "models/base/Lookup.h"

namespace Pv2 {

using Callbacks = PrizeActivityModelCallbacks;
using Velkor::Trace::WriteInfo;

// clang-format off
const CommandTable<PrizeActivityModel> PrizeActivityModel::kCommands = {
    {PRIZE_ACTIVITY_S2U_CHECK_ALL_ACTIVITY_ACK,          &PrizeActivityModel::OnRecvCheckActivityAck, "PRIZE_ACTIVITY_S2U_CHECK_ALL_ACTIVITY_ACK"},
    {PRIZE_ACTIVITY_S2U_NEW_GAME_ACTIVITY_SETTING_ACK,   &PrizeActivityModel::OnSettingPart,          "PRIZE_ACTIVITY_S2U_NEW_GAME_ACTIVITY_SETTING_ACK"},
    {PRIZE_ACTIVITY_S2U_NEW_GAME_USER_ACHIEVEMENTS_ACK,  &PrizeActivityModel::OnAchievementPart,      "PRIZE_ACTIVITY_S2U_NEW_GAME_USER_ACHIEVEMENTS_ACK"},
    {PRIZE_ACTIVITY_S2U_NEW_THEME_ACTIVITY_SETTING_ACK,  &PrizeActivityModel::OnSettingPart,          "PRIZE_ACTIVITY_S2U_NEW_THEME_ACTIVITY_SETTING_ACK"},
    {PRIZE_ACTIVITY_S2U_NEW_THEME_USER_ACHIEVEMENTS_ACK, &PrizeActivityModel::OnAchievementPart,      "PRIZE_ACTIVITY_S2U_NEW_THEME_USER_ACHIEVEMENTS_ACK"},
    {6,                                                  nullptr},
    {7,                                                  nullptr},
    {8,                                                  nullptr},
    {PRIZE_ACTIVITY_S2U_UPDATE_PLAYER_DATA,              &PrizeActivityModel::OnUpdate,               "PRIZE_ACTIVITY_S2U_UPDATE_PLAYER_DATA"},
    {PRIZE_ACTIVITY_S2U_REWARD_ACK,                      &PrizeActivityModel::OnPrizeResult,          "PRIZE_ACTIVITY_S2U_REWARD_ACK"},
    {PRIZE_ACTIVITY_S2U_NEW_NOTIFY_ACHIEVEMENTS_REFRESH, &PrizeActivityModel::OnRefresh,              "PRIZE_ACTIVITY_S2U_NEW_NOTIFY_ACHIEVEMENTS_REFRESH"},
    {PRIZE_ACTIVITY_S2U_PRIZE_ACTIVITY_NOTIFY,           &PrizeActivityModel::OnRecvActivityNotify,   "PRIZE_ACTIVITY_S2U_PRIZE_ACTIVITY_NOTIFY"},
    {PRIZE_ACTIVITY_S2U_MSG,                             "PRIZE_ACTIVITY_S2U_MSG"},
    {PRIZE_ACTIVITY_S2U_EXTRA_MESSAGE,                   &PrizeActivityModel::OnExtraMessage},
};
// clang-format on

void PrizeActivityModel::Start() { m_themeId != 0 ? RequestByThemeId(m_themeId) : RequestIsHavePrizeActivity(m_gameId); }

void PrizeActivityModel::Stop() {
    // Clear tells the view to empty itself, so it has to come before the listener is removed.
    Clear();
    m_listener.Set(nullptr);
}

void PrizeActivityModel::ProcessCommand() {
    ProcessNext(kCommands);
    // A claim without an answer is settled by fresh lists: the request marks m_claim, and
    // OnAchievementPart then tells the view that no result came.
    if (IsServiceAvailable() && m_claim.IsOverdue()) RequestLists();
}

void PrizeActivityModel::Clear() {
    // A question asked for the old place no longer counts; otherwise RequestMissing would wait for
    // its answer instead of asking anew.
    ForgetQuestion();
    m_listener.Tell(&Callbacks::Clear);
    m_hasActivity = m_noActivity = false;
    m_achievements.clear();
    m_prizeData.clear();
    m_groups.clear();
    m_gameId = 0;
    m_themeId = 0;
}

void PrizeActivityModel::RequestMissing(std::uint16_t gameId) {
    // Data of a room or another game must not pass for this game's data. After game 7, a call with
    // 0 for the lobby clears everything, so GetIsRecvAllData turns false and the request is due.
    if (gameId != m_gameId || m_themeId != 0) Clear();
    if (IsDue(GetIsRecvAllData())) RequestIsHavePrizeActivity(gameId);
}

void PrizeActivityModel::RequestIsHavePrizeActivity(std::uint16_t gameId) {
    WriteInfo("PrizeActivityModel::RequestIsHavePrizeActivity");
    // The question is noted only if it was sent; after a failure, RequestMissing may try again.
    if (SendPrizeCommand(Command(PRIZE_ACTIVITY_U2S_CHECK_ALL_ACTIVITY_REQ, gameId))) NoteQuestion();
    m_gameId = gameId;
    // A theme left here would win over the game in RequestLists.
    m_themeId = 0;
}

void PrizeActivityModel::RequestByGameId(std::uint16_t gameId) {
    WriteInfo("PrizeActivityModel::RequestByGameId");
    m_gameId = gameId;
    m_themeId = 0;
    m_claim.TableAskedFor();
    SendPrizeCommand(Command(PRIZE_ACTIVITY_U2S_NEW_GAME_ACTIVITY_SETTING_REQ, PrizeRequestWithGameId{gameId}));
    if (SendPrizeCommand(Command(PRIZE_ACTIVITY_U2S_NEW_GAME_USER_ACHIEVEMENTS_REQ, PrizeRequestWithGameId{gameId}))) NoteQuestion();
}

void PrizeActivityModel::RequestByThemeId(std::uint32_t themeId) {
    WriteInfo("PrizeActivityModel::RequestByThemeId");
    // m_gameId keeps its value, because a theme other than 0 takes precedence in RequestLists and
    // Start.
    m_themeId = themeId;
    m_claim.TableAskedFor();
    SendPrizeCommand(Command(PRIZE_ACTIVITY_U2S_NEW_THEME_ACTIVITY_SETTING_REQ, PrizeRequestWithThemeId{themeId}));
    if (SendPrizeCommand(Command(PRIZE_ACTIVITY_U2S_NEW_THEME_USER_ACHIEVEMENTS_REQ, PrizeRequestWithThemeId{themeId}))) NoteQuestion();
}

void PrizeActivityModel::RequestReceivePrize(std::uint32_t activityId) {
    WriteInfo("PrizeActivityModel::RequestReceivePrize");
    // The claim is noted even if the command can't be sent. It then becomes overdue, and
    // ProcessCommand requests the lists when the service is available.
    m_claim.Sent();
    SendPrizeCommand(Command(PRIZE_ACTIVITY_U2S_REWARD_REQ, activityId));
}

bool PrizeActivityModel::SendPrizeCommand(const Command& command) { return SendWhileAvailable(command, "ServiceClient is not running."); }

void PrizeActivityModel::OnChangeReceiveStatus(std::uint32_t groupId, std::uint32_t activityId, PokerActivityGiveType status) {
    ChangeAchievement(groupId, activityId, [&](PlayerAchievementsNew& achievement) { achievement.status = status; });
}

bool PrizeActivityModel::GetIsHaveActivity(std::uint32_t themeId) const {
    return std::ranges::any_of(
        m_prizeData, [&](const auto& group) { return std::ranges::count(group.second, themeId, &ZynPrizeDataSetting::themeId) > 0; });
}

// One group in each map is enough; this doesn't compare the groups of the two maps. An answer that
// there are no tasks counts as complete, too.
bool PrizeActivityModel::GetIsRecvAllData() const { return (!m_achievements.empty() && !m_prizeData.empty()) || m_noActivity; }

void PrizeActivityModel::GetGroupId(std::vector<std::uint32_t>& out) const {
    out.clear();
    // The map is sorted by key, so the ids come out in ascending order.
    for (const auto& [id, group] : m_groups) out.push_back(id);
}

bool PrizeActivityModel::GetGroupSetting(std::uint32_t groupId, NewPrizeGroupData& out) const {
    out = {};
    // The defaults are written before the lookup, for a group that has no setting.
    out.kind = 1;
    return CopyEntry(m_groups, groupId, out);
}

bool PrizeActivityModel::GetPrizeData(std::uint32_t groupId, std::vector<ZynPrizeDataSetting>& out, std::uint32_t themeId) const {
    out.clear();
    CopyEntry(m_prizeData, groupId, out);
    // With tasks of rooms 3, 3 and 5, a themeId of 3 leaves two tasks. A themeId of 9 leaves none,
    // and the result is false although the group exists.
    if (themeId != 0) std::erase_if(out, [&](const ZynPrizeDataSetting& task) { return task.themeId != themeId; });
    return !out.empty();
}

bool PrizeActivityModel::GetAchievements(std::uint32_t groupId, std::vector<PlayerAchievementsNew>& out) const {
    return CopyEntry(m_achievements, groupId, out);
}

bool PrizeActivityModel::GetAchievement(std::uint32_t groupId, std::uint32_t activityId, PlayerAchievementsNew& out) const {
    // If nothing is found, only the value is reset; the other fields keep what the caller passed
    // in.
    out.value = 0;
    const auto group = m_achievements.find(groupId);
    if (group == m_achievements.end()) return false;
    const auto found = std::ranges::find(group->second, activityId, &PlayerAchievementsNew::activityId);
    if (found != group->second.end()) out = *found;
    return found != group->second.end();
}

bool PrizeActivityModel::GetIsHavePrizeToGet() const {
    return std::ranges::any_of(m_achievements, [](const auto& group) {
        return std::ranges::count(group.second, PRIZE_GIVE_CLAIMABLE, &PlayerAchievementsNew::status) > 0;
    });
}

bool PrizeActivityModel::GetIsComplete(FinishedTasks& out) {
    if (m_completed.empty()) return false;
    // The list is moved out and left empty, so a second call returns false until another task is
    // finished.
    out = std::exchange(m_completed, {});
    return true;
}

void PrizeActivityModel::OnRecvCheckActivityAck(bool hasActivity) {
    m_hasActivity = hasActivity;
    m_noActivity = !hasActivity;
    // This has to precede RequestLists, which notes a question of its own.
    ForgetQuestion();
    // After OnRefresh the answer is about the lobby, so a "no" says nothing about the room or game
    // that is wanted, and the lists are requested anyway. The exchange stands first because `||`
    // would otherwise skip it on a "yes", and the flag would distort a later answer.
    if (std::exchange(m_isElsewhere, false) || hasActivity) RequestLists();
}

void PrizeActivityModel::RequestLists() { m_themeId != 0 ? RequestByThemeId(m_themeId) : RequestByGameId(m_gameId); }

void PrizeActivityModel::OnSettingPart(const Command& part) {
    // Nothing is stored until the receiver has the whole list. The answers for games and for
    // themes share this receiver.
    if (!m_settingParts.Receive(part)) return;
    const NewPrizeGroupData group = m_settingParts.GetTrailer();
    m_groups[group.groupId] = group;
    ++m_listCount;
    const auto& tasks = m_prizeData[group.groupId] = m_settingParts.Take();
    if (!tasks.empty()) m_hasActivity = true;  // tasks may be requested without asking first whether there are any
    WriteInfo("GroupId[%d] activityListSize[%d]", group.groupId, tasks.size());
    // Wait for the achievements, which were requested separately. Otherwise the player would first see every task at zero.
    if (m_achievements.contains(group.groupId)) m_listener.Tell(&Callbacks::UpdateDisplay);
}

void PrizeActivityModel::OnAchievementPart(const Command& part) {
    if (!m_achievementParts.Receive(part)) return;
    auto& achievements = m_achievements[m_achievementParts.GetTrailer()] = m_achievementParts.Take();
    for (PlayerAchievementsNew& achievement : achievements) {
        // A list may have been put together before the claim was paid. If it still shows task 5 as
        // claimable while m_paid holds 5, the task is stored as received, so the player isn't
        // offered the prize again.
        if (achievement.status == PRIZE_GIVE_CLAIMABLE && m_paid.Contains(achievement.activityId)) achievement.status = PRIZE_GIVE_RECEIVED;
    }
    ++m_listCount;
    m_listener.Tell(&Callbacks::UpdateDisplay);
    // Comes after UpdateDisplay, so the view already shows the new achievements when it learns
    // that its claim got no result.
    if (m_claim.TableCame()) m_listener.Tell(&Callbacks::OnNoPrizeResult);
}

void PrizeActivityModel::OnUpdate(const PlayerUpdateAchievements& update) {
    ChangeAchievement(update.groupId, update.activityId, [&](PlayerAchievementsNew& achievement) {
        achievement.status = update.status;
        achievement.value = update.value;
    });
    m_listener.Tell(&Callbacks::UpdatePlayerDataCallbacks, update);
    // The value serves as both halves of the count, so a finished task with value 10 is listed as
    // "10/10". An update without a name changes the achievement but gives no notice.
    if (update.status != PRIZE_GIVE_NONE && !update.name.empty()) m_completed.push_back(MakeFinishedTask(update.name, update.value));
}

void PrizeActivityModel::OnPrizeResult(const PrizeActivityReqPrizeResult& result) {
    // A refusal closes the claim as well; only a prize that was given goes into m_paid.
    m_claim.Answered();
    if (result.result == PrizeActivityReqPrizeResult::Given) {
        m_paid.Add(result.activityId);
        if (!m_listener.Get()) OnChangeReceiveStatus(result.groupId, result.activityId, PRIZE_GIVE_RECEIVED);  // no view is open to do this
    }
    m_listener.Tell(&Callbacks::OnRecvPrizeResult, result);
}

void PrizeActivityModel::OnRefresh() {
    // After a refresh, a claimable status is news again. Old entries would make OnAchievementPart
    // turn it into received.
    m_paid.Clear();
    // RequestIsHavePrizeActivity overwrites both members. With theme 12 and game 3, the lobby is
    // asked about with 0, then 12 and 3 are put back, and the answer leads to
    // RequestByThemeId(12).
    const std::tuple place(m_themeId, m_gameId);
    RequestIsHavePrizeActivity(0);
    std::tie(m_themeId, m_gameId) = place;  // when the answer arrives, the tasks of this room or game are requested
    m_isElsewhere = m_themeId != 0 || m_gameId != 0;
    m_listener.Tell(&Callbacks::OnRecvRefresh);
}

void PrizeActivityModel::OnRecvActivityNotify(const PrizeActivityNotify& notice) {
    if (notice.open) {
        // An opened activity is handled like a "yes" from the service, so the lists are requested
        // at once.
        OnRecvCheckActivityAck(true);
    } else {
        m_groups.erase(notice.groupId);
        // Other groups may still be open, so the flag falls only when the last one is gone.
        if (m_groups.empty()) m_hasActivity = false;
    }
    m_listener.Tell(&Callbacks::OnRecvActivityNotify, notice);
}

void PrizeActivityModel::OnExtraMessage(const ExtraMessage& message) { m_listener.Tell(&Callbacks::OnRecvPrizeInfo, message); }

void PrizeActivityModel::ChangeAchievement(std::uint32_t groupId, std::uint32_t activityId,
                                           const std::function<void(PlayerAchievementsNew&)>& change) {
    const auto group = m_achievements.find(groupId);
    // An unknown group or activity is ignored, since its achievements may not have arrived yet.
    if (group == m_achievements.end()) return;
    for (PlayerAchievementsNew& achievement : group->second) {
        if (achievement.activityId == activityId) change(achievement);
    }
}

}
