/*
 * Keeps the player's missions and prize boxes up to date by sending requests to the service and
 * applying its answers. Loading is a chain: the check's answer leads to a request for the setting,
 * and the setting's arrival to requests for conditions, awards and achievements. Handlers from
 * kCommands store what arrives, both by season and as a copy of the latest, and then tell the
 * listener. Until a setting has arrived, m_settingReceived makes them drop achievements and
 * scores. Claims of boxes are tracked separately, so that a lost or late answer is settled by
 * asking for the achievements again.
 */
#include "models/missions/BoxMissionModel.h"

#include "core/trace/Trace.h"
#include "models/base/Lookup.h"

namespace Pv2 {
namespace {

using Callbacks = BoxMissionModelCallbacks;
using Velkor::Trace::WriteInfo;

// A mission that is given up loses its progress.
template <class Progress>
void ChangeTaskState(TaskState& state, Progress& progress) {
    // Switches between the two states and leaves a mission in any other state alone. The template
    // lets it serve both a MissionSetEntry's progress and a task point's value.
    if (state == TASK_STATE_NOT_TAKEN) {
        state = TASK_STATE_TAKEN;
    } else if (state == TASK_STATE_TAKEN) {
        state = TASK_STATE_NOT_TAKEN;
        progress = 0;
    }
}

}

// clang-format off
const CommandTable<BoxMissionModel> BoxMissionModel::kCommands = {
    {BOX_MISSION_S2U_USER_ACHIEVEMENTS_ACK,    &BoxMissionModel::OnReciveAchievents},
    {MISSION_S2U_USER_MISSION_REPORT_ACK,      &BoxMissionModel::OnAwardResult,  "Receive : MISSION_S2U_USER_MISSION_REPORT_ACK"},
    {BOX_MISSION_S2U_WIN_TASK_POINT,           &BoxMissionModel::OnTaskPoint,    "Receive : BOX_MISSION_S2U_WIN_TASK_POINT"},
    {MISSION_S2U_WIN_BOX_SCORE,                &BoxMissionModel::OnBoxScore,     "Receive : MISSION_S2U_WIN_BOX_SCORE"},
    {MISSION_S2U_MSG,                          &BoxMissionModel::OnPlayMsg,      "Receive : MISSION_S2U_MSG"},
    {7,                                        nullptr},
    {8,                                        nullptr},
    {BOX_MISSION_S2U_CHANG_TASK_STATE_ACK,     &BoxMissionModel::OnStateChanged, "Receive : BOX_MISSION_S2U_CHANG_TASK_STATE_ACK"},
    {BOX_MISSION_S2U_MISSION_NOTIFY,           &BoxMissionModel::OnNotify},
    {BOX_MISSION_S2U_GAME_MISSION_SETTING_ACK, &BoxMissionModel::OnSetting,      "BOX_MISSION_S2U_GAME_MISSION_SETTING_ACK"},
    {BOX_MISSION_S2U_MISSION_CONDITION_ACK,    &BoxMissionModel::OnConditionPart},
    {BOX_MISSION_S2U_MISSION_AWARD_ACK,        &BoxMissionModel::OnAwardPart},
    {BOX_MISSION_S2U_GAME_CHECK_MISSION_ACK,   &BoxMissionModel::OnChecked,      "Receive : BOX_MISSION_S2U_GAME_CHECK_MISSION_ACK"},
};
// clang-format on

void BoxMissionModel::Stop() {
    // Clear goes first because it still has to tell the listener.
    Clear();
    m_listener.Set(nullptr);
}

void BoxMissionModel::ProcessCommand() { ProcessNext(kCommands); }

void BoxMissionModel::Clear() {
    m_hasBoxMission = false;
    // The listener hears this while the season maps still hold their old contents.
    m_listener.Tell(&Callbacks::Clear);
    ForgetQuestion();
    // With m_settingRequested off, OnSetting drops an answer that was meant for the previous game.
    m_settingRequested = m_isSettingDue = m_settingReceived = m_noMission = false;
    m_setting = {};
    m_conditions.clear();
    m_awards.clear();
    m_score = 0;
    m_boxStates.clear();
    m_missionSet.clear();
    ForgetSeasons();
    m_claims.clear();
    m_conditionMap.clear();
    m_awardMap.clear();
    m_playMsgs.Clear();
}

void BoxMissionModel::RequestBoxMission(std::uint16_t gameId) {
    // Without this, the old game's seasons would make GetIsRecvAllData true for the new game.
    if (gameId != m_gameId) Clear();
    if (!IsDue(GetIsRecvAllData())) return;
    m_gameId = gameId;
    // The question is noted only if it was sent, so a failed attempt doesn't count as waiting for
    // an answer.
    if (SendBoxMissionCommand(Command(BOX_MISSION_U2S_GAME_CHECK_MISSION_REQ, gameId))) NoteQuestion();
}

void BoxMissionModel::ReCheckMission(std::uint16_t gameId) {
    // Dropping the seasons and m_noMission makes GetIsRecvAllData false, and with the open
    // question forgotten too, nothing from before holds back the new request.
    ForgetSeasons();
    m_noMission = false;
    ForgetQuestion();
    RequestBoxMission(gameId ? gameId : m_gameId);
}

void BoxMissionModel::RequestBoxMissionSetting(std::uint16_t gameId) {
    m_settingRequested = true;
    SendBoxMissionCommand(Command(BOX_MISSION_U2S_GAME_MISSION_SETTING_REQ, gameId));
}

void BoxMissionModel::RequestAchievment(std::uint32_t id) {
    // The counterpart is TableCame in OnReciveAchievents.
    m_claims[id].TableAskedFor();
    SendCommand(Command(BOX_MISSION_U2S_USER_ACHIEVEMENTS_REQ, id));
}

void BoxMissionModel::RequestChangeState(const BoxMissionRequestItem* item) {
    // Nothing changes locally yet: OnStateChanged switches the state once the service has agreed.
    if (item) SendCommand(Command(BOX_MISSION_U2S_CHANG_TASK_STATE_REQ, *item));
}

void BoxMissionModel::ReqMissionAward(const BoxMissionAwardRequest& request) {
    // Claims are kept by season and then by box. If box 3 is claimed twice in a row, the first
    // call sends the claim and the second, finding it open, asks for the achievements.
    OpenClaims<std::uint32_t>& claims = m_claims[request.id];
    if (claims.IsOpen(request.boxNo)) return RequestAchievment(request.id);
    claims.Sent(request.boxNo);
    SendCommand(Command(BOX_MISSION_U2S_USER_MISSION_REPORT_REQ, request));
}

void BoxMissionModel::ReqMissionAward(int boxNo) { ReqMissionAward({m_setting.id, static_cast<std::uint32_t>(boxNo)}); }

void BoxMissionModel::CheckUnansweredClaims() {
    for (const auto& [id, claims] : m_claims) {
        // RequestAchievment looks up a key that is already in m_claims, so it inserts nothing
        // while the loop runs.
        if (claims.IsOpen()) RequestAchievment(id);
    }
}

bool BoxMissionModel::SendBoxMissionCommand(const Command& command) { return SendWhileAvailable(command, "ServiceClient is not running."); }

bool BoxMissionModel::GetIsRecvAllData() const {
    // A new season may have begun after the answer that there are no missions.
    return (!m_settings.empty() && !m_achievements.empty()) || (m_noMission && !m_hasBoxMission);
}

void BoxMissionModel::GetMissionId(std::vector<std::uint32_t>& out) const {
    // A season is listed as soon as its setting is here, even if its lists are not. The ids
    // ascend, as in the map.
    for (const auto& [id, setting] : m_settings) out.push_back(id);
}

bool BoxMissionModel::GetMissionSetting(std::uint32_t id, NewBoxSetting& out) const { return CopyEntry(m_settings, id, out); }
bool BoxMissionModel::GetMissionAchievements(std::uint32_t id, BoxMissionAchievementsData& out) const {
    return CopyEntry(m_achievements, id, out);
}
bool BoxMissionModel::GetMissionCondition(std::uint32_t id, std::vector<BoxMissionConditionData>& out) const {
    return CopyEntry(m_conditionMap, id, out);
}
bool BoxMissionModel::GetMissionAward(std::uint32_t id, std::vector<NewBoxAwardData>& out) const { return CopyEntry(m_awardMap, id, out); }

bool BoxMissionModel::GetCanReceiveBox(std::uint32_t id, std::vector<BoxMissionBoxState>& out) const {
    out.clear();
    const auto achievements = m_achievements.find(id);
    const auto awards = m_awardMap.find(id);
    // The lists in m_awardMap can outlast their season, so the setting decides whether the season
    // still exists.
    if (!m_settings.contains(id) || achievements == m_achievements.end() || awards == m_awardMap.end()) return false;
    const std::vector<BoxMissionBoxState>& boxes = achievements->second.boxStates;
    // Boxes and awards are matched by position, up to the shorter list. With a score of 50, awards
    // at 30, 50 and 80, and the first box received, only the second box is returned.
    for (std::size_t i = 0; i < std::min(boxes.size(), awards->second.size()); ++i) {
        if (awards->second[i].score <= achievements->second.score && !boxes[i].received) out.push_back(boxes[i]);
    }
    return !out.empty();
}

bool BoxMissionModel::GetIsHaveBoxToGet() const {
    std::vector<BoxMissionBoxState> boxes;
    return std::any_of(m_settings.begin(), m_settings.end(), [&](const auto& season) { return GetCanReceiveBox(season.first, boxes); });
}

bool BoxMissionModel::GetIsComplete(FinishedTasks& out) {
    // The exchange empties m_completed, so the next call returns false until OnTaskPoint adds
    // another mission.
    const FinishedTasks finished = std::exchange(m_completed, {});
    out.insert(out.end(), finished.begin(), finished.end());
    return !finished.empty();
}

// Missions of equal priority keep their order. OnReciveAchievents rebuilds the set unsorted, so
// this has to be called again after each new table.
void BoxMissionModel::SortMission() { std::stable_sort(m_missionSet.begin(), m_missionSet.end(), SortMissionByState); }

int BoxMissionModel::GetPriority(const MissionSetEntry* entry) {
    // The order of the tests matters: a consumed mission gets 1 even if it is done, and a done one
    // gets 2 even if it is still marked as taken. Sorting puts the highest number first.
    if (entry->state == TASK_STATE_CONSUME) return 1;
    if (entry->done) return 2;
    return entry->state == TASK_STATE_TAKEN ? 4 : entry->state == TASK_STATE_NOT_TAKEN ? 3 : 0;
}

void BoxMissionModel::OnChecked(bool hasMission) {
    m_hasBoxMission = hasMission;
    m_noMission = !hasMission;
    // The old seasons stay readable until the setting arrives, and OnSetting then removes those
    // that are out of date.
    m_isSettingDue = hasMission;
    if (hasMission)
        RequestBoxMissionSetting(m_gameId);
    else
        ForgetSeasons();
    m_listener.Tell(&Callbacks::OnRecvMission, hasMission);
}

void BoxMissionModel::OnSetting(const NewBoxSetting& setting) {
    if (!m_settingRequested) return;             // a late answer for a game that the player has left
    // Only the first setting after a check removes seasons. If 5 and 6 are stored and 6 arrives, 5
    // goes; if 7 follows, it is added beside 6.
    if (std::exchange(m_isSettingDue, false)) {  // the other seasons may have ended
        std::erase_if(m_settings, [&](const auto& season) { return season.first != setting.id; });
        std::erase_if(m_achievements, [&](const auto& season) { return season.first != setting.id; });
    }
    m_settings[setting.id] = m_setting = setting;
    m_settingReceived = true;
    // Conditions are requested before achievements because OnReciveAchievents takes names and
    // targets from m_conditions and leaves out missions that it can't find there.
    SendCommand(Command(BOX_MISSION_U2S_MISSION_CONDITION_REQ, setting.id));
    SendCommand(Command(BOX_MISSION_U2S_MISSION_AWARD_REQ, setting.id));
    RequestAchievment(setting.id);
    m_listener.Tell(&Callbacks::OnRecvMissionSetting, setting);
}

void BoxMissionModel::OnConditionPart(Velkor::MemoryReader& part) {
    if (!m_conditionParts.Receive(part)) return;
    WriteInfo("BOX_MISSION_S2U_MISSION_CONDITION_ACK");
    // The right side of an assignment is evaluated first, so GetTrailer is called after Take, here
    // and in the next line. The season's id must therefore outlive Take.
    m_conditionMap[m_conditionParts.GetTrailer()] = m_conditions = m_conditionParts.Take();
    OnListCame(m_conditionParts.GetTrailer());
}

void BoxMissionModel::OnAwardPart(Velkor::MemoryReader& part) {
    if (!m_awardParts.Receive(part)) return;
    WriteInfo("BOX_MISSION_S2U_MISSION_AWARD_ACK");
    // The order of the awards must stay as received, since GetCanReceiveBox pairs them with the
    // boxes by index.
    m_awardMap[m_awardParts.GetTrailer()] = m_awards = m_awardParts.Take();
    OnListCame(m_awardParts.GetTrailer());
}

/// Called when a season's list of missions or of boxes has arrived. Passes the achievements to the view again, because they may have
/// arrived before the list.
void BoxMissionModel::OnListCame(std::uint32_t id) {
    if (const auto* achievements = FindAchievements(id)) m_listener.Tell(&Callbacks::OnRecvMissionAchievements, *achievements);
}

void BoxMissionModel::OnReciveAchievents(BoxMissionAchievementsData achievements) {
    if (!m_settingReceived) return;
    // A table may have been made before a claim was paid. Boxes listed in m_paid stay received
    // even if the table says otherwise.
    for (BoxMissionBoxState& box : achievements.boxStates) box.received |= m_paid[achievements.id].Contains(box.boxNo);
    WriteInfo(" BOX_MISSION_S2U_USER_ACHIEVEMENTS_ACK ");
    m_score = achievements.score;
    m_boxStates = achievements.boxStates;
    m_missionSet.clear();
    for (const BoxMissionTaskPoint& point : achievements.taskPoints) {
        const auto mission = std::ranges::find(m_conditions, point.taskId, &BoxMissionConditionData::taskId);
        if (mission == m_conditions.end()) continue;
        // A finished mission shows its full target: with a target of 10, a value of 7 and done
        // set, the progress is 10.
        m_missionSet.push_back({static_cast<int>(point.done ? mission->target : point.value), static_cast<int>(point.done), point.state,
                                point.taskId, mission->target, Velkor::NarrowString(mission->text), mission->points});
    }
    // Stored before the listener is told, so that a view which reads the model in its callback
    // gets the new table.
    m_achievements[achievements.id] = achievements;
    m_claims[achievements.id].TableCame();
    m_listener.Tell(&Callbacks::OnRefreshUI);
    m_listener.Tell(&Callbacks::OnRecvMissionAchievements, achievements);
}

void BoxMissionModel::OnAwardResult(const BoxMissionAwardResult& result) {
    const bool claimed = result.result == BoxMissionAwardResult::Claimed;
    // Boxes count from 1, so box 3 is at index 2. The lower bound keeps a 0 from wrapping around
    // to a huge index.
    if ((claimed || result.result == BoxMissionAwardResult::ClaimedBefore) && result.boxNo >= 1 && result.boxNo <= m_boxStates.size())
        m_boxStates[result.boxNo - 1].received = 1;
    if (BoxMissionAchievementsData* const achievements = FindAchievements(result.id); achievements && claimed) {
        for (BoxMissionBoxState& box : achievements->boxStates) {
            if (box.boxNo == result.boxNo) box.received = 1;
        }
    }
    // Only a paid claim is closed here. After any other result, the table requested below shows
    // what the player really has.
    if (claimed) {
        m_claims[result.id].Answered(result.boxNo);
        m_paid[result.id].Add(result.boxNo);
    } else {
        RequestAchievment(result.id);  // the player may have got this box before
    }
    // The pointer refers to this call's argument, so a listener must copy what it wants to keep.
    m_listener.Tell(&Callbacks::OnRecvMissionReportResultCallback, &result);
    m_listener.Tell(&Callbacks::OnRecvMissionAwardResult, result);
}

void BoxMissionModel::OnTaskPoint(const BoxMissionSingleTaskPoint& update) {
    // This comes before the check of m_settingReceived, so a finished mission is reported even
    // while no setting is loaded.
    if (update.point.done == 1) m_completed.push_back(MakeFinishedTask(update.text, update.target));
    if (!m_settingReceived) return;
    if (BoxMissionTaskPoint* const point = FindTaskPoint(update.id, update.point.taskId)) *point = update.point;
    m_listener.Tell(&Callbacks::OnRecvMissionSingleTaskPoint, update);
}

void BoxMissionModel::OnBoxScore(const BoxMissionSingleBoxScore& update) {
    if (!m_settingReceived) return;
    // A higher score can open boxes: going from 40 to 50 makes an award at 50 available in
    // GetCanReceiveBox.
    if (BoxMissionAchievementsData* const achievements = FindAchievements(update.id)) achievements->score = update.score;
    m_listener.Tell(&Callbacks::OnRecvMissionSingleBoxScore, update);
}

void BoxMissionModel::OnPlayMsg(const BoxMissionPlayMsg& message) {
    // The message goes both into the queue for GetPlayMsg and to the listener, so a view that uses
    // both gets it twice.
    m_playMsgs.PushBack(message);
    m_listener.Tell(&Callbacks::OnRecvMissionPlayMsg, message);
}

void BoxMissionModel::OnStateChanged(const BoxMissionResultItem& result) {
    // The new state is worked out from the old one, so both copies must be switched exactly once
    // per answer. A taken mission with progress 4 becomes not taken with 0.
    if (result.result == 1) {
        for (MissionSetEntry& entry : m_missionSet) {
            if (entry.taskId == result.taskId) ChangeTaskState(entry.state, entry.progress);
        }
        if (BoxMissionTaskPoint* const point = FindTaskPoint(result.id, result.taskId)) ChangeTaskState(point->state, point->value);
    }
    // The listener is told after a refusal, too.
    m_listener.Tell(&Callbacks::ModelRequestLockMission, static_cast<int>(result.taskId));
    m_listener.Tell(&Callbacks::OnRecvMissionChangeResult, result);
}

void BoxMissionModel::OnNotify(const BoxMissionNotify& notice) {
    if (notice.kind == 0 || notice.kind == 2 || notice.kind == 5) {
        // The stored seasons stay readable; only the flag changes.
        m_hasBoxMission = false;
    } else if (notice.kind == 1 || notice.kind == 6) {
        m_hasBoxMission = true;
        ForgetSeasons();  // the last season has ended; a page requests the new one when it opens
        ForgetQuestion();
    } else if (notice.kind == BoxMissionNotify::kReset) {
        ForgetSeasons();
        // The setting is requested directly, without a check, so the question is noted here to
        // keep RequestBoxMission from starting a second round meanwhile.
        NoteQuestion();
        RequestBoxMissionSetting(m_gameId);
    }
    m_listener.Tell(&Callbacks::OnRecvMissionNotify, notice);
}

void BoxMissionModel::ForgetSeasons() {
    // If m_paid outlived its seasons, boxes of a season that was reset would be marked as received
    // again.
    m_paid.clear();
    m_settings.clear();
    m_achievements.clear();
}

BoxMissionAchievementsData* BoxMissionModel::FindAchievements(std::uint32_t id) {
    // Uses find because operator[] would add an empty entry, and GetIsRecvAllData would take that
    // for received achievements.
    const auto found = m_achievements.find(id);
    return found == m_achievements.end() ? nullptr : &found->second;
}

BoxMissionTaskPoint* BoxMissionModel::FindTaskPoint(std::uint32_t id, std::uint32_t taskId) {
    BoxMissionAchievementsData* const achievements = FindAchievements(id);
    if (!achievements) return nullptr;
    const auto found = std::ranges::find(achievements->taskPoints, taskId, &BoxMissionTaskPoint::taskId);
    // The pointer leads into the season's vector and is valid only until a new table replaces it
    // or the season is removed.
    return found == achievements->taskPoints.end() ? nullptr : &*found;
}

}
