#pragma once
#include <map>

#include "models/base/OpenClaim.h"
#include "models/base/PokerServiceModel.h"
#include "models/missions/FinishedTasks.h"
#include "models/wire/missions/BoxMissionRecords.h"
#include "net/SequenceCommand.h"

namespace Pv2 {

class BoxMissionModelCallbacks : public Velkor::Watched {
public:
    virtual void ModelRequestLockMission(int /*taskId*/) {}
    virtual void OnRecvMissionReportResultCallback(const BoxMissionAwardResult*) {}
    virtual void OnRefreshUI() {}
    virtual void Clear() {}
    virtual void OnRecvMissionSetting(const NewBoxSetting&) {}
    // These two are never called: for a list that comes later, the achievements are told again.
    virtual void OnRecvMissionCondition(std::uint32_t /*id*/, const std::vector<BoxMissionConditionData>&) {}
    virtual void OnRecvMissionAward(std::uint32_t /*id*/, const std::vector<NewBoxAwardData>&) {}
    virtual void OnRecvMissionAchievements(const BoxMissionAchievementsData&) {}
    virtual void OnRecvMissionAwardResult(const BoxMissionAwardResult&) {}
    virtual void OnRecvMissionSingleTaskPoint(const BoxMissionSingleTaskPoint&) {}
    virtual void OnRecvMissionSingleBoxScore(const BoxMissionSingleBoxScore&) {}
    virtual void OnRecvMissionPlayMsg(const BoxMissionPlayMsg&) {}
    virtual void OnRecvMission(bool /*hasMission*/) {}
    virtual void OnRecvMissionChangeResult(const BoxMissionResultItem&) {}
    virtual void OnRecvMissionNotify(const BoxMissionNotify&) {}

protected:
    ~BoxMissionModelCallbacks() = default;
};

/// Seasons of missions, whose points open boxes. An `id` is always a season's.
class BoxMissionModel : public PokerServiceModel, public HasCallBackDelegate<BoxMissionModelCallbacks> {
public:
    /// A mission together with the player's progress.
    struct MissionSetEntry {
        int progress = 0;
        int done = 0;
        TaskState state = TASK_STATE_NOT_TAKEN;
        std::uint32_t taskId = 0;
        std::uint32_t target = 0;
        std::string name;
        std::uint32_t points = 0;
    };

    using PokerServiceModel::PokerServiceModel;
    void Start() override { RequestBoxMission(m_gameId); }
    void Stop() override;
    void ProcessCommand() override;
    void Clear();  // all but the game's id and the finished missions

    void RequestBoxMission(std::uint16_t gameId);  // loads everything that hasn't come, isn't on its way, or is old
    void ReCheckMission(std::uint16_t gameId);     // 0: of the same game
    void RequestBoxMissionSetting(std::uint16_t gameId);
    void RequestAchievment(std::uint32_t id);
    void RequestChangeState(const BoxMissionRequestItem* item);
    /// Each box once, until its answer has come; another try asks for the achievements, which tell whether it was paid.
    void ReqMissionAward(const BoxMissionAwardRequest& request);
    void ReqMissionAward(int boxNo);  // of the current season
    void CheckUnansweredClaims();

    bool GetHasBoxMission() const { return m_hasBoxMission; }
    std::uint16_t GetGameId() const { return m_gameId; }
    bool GetIsRecvAllData() const;
    void GetMissionId(std::vector<std::uint32_t>& out) const;  // appends
    bool GetMissionSetting(std::uint32_t id, NewBoxSetting& out) const;
    bool GetMissionAchievements(std::uint32_t id, BoxMissionAchievementsData& out) const;
    bool GetMissionCondition(std::uint32_t id, std::vector<BoxMissionConditionData>& out) const;
    bool GetMissionAward(std::uint32_t id, std::vector<NewBoxAwardData>& out) const;
    bool GetCanReceiveBox(std::uint32_t id, std::vector<BoxMissionBoxState>& out) const;
    bool GetIsHaveBoxToGet() const;

    // Each gives a thing once.
    bool GetPlayMsg(BoxMissionPlayMsg& out) { return m_playMsgs.TryPopFront(out); }
    bool GetIsComplete(FinishedTasks& out);  // appends

    // The current season: what came last. No screen asks for more than the first two.
    const NewBoxSetting& GetSetting() const { return m_setting; }
    const std::vector<NewBoxAwardData>& GetAwards() const { return m_awards; }
    std::uint32_t GetScore() const { return m_score; }
    const std::vector<BoxMissionBoxState>& GetBoxStates() const { return m_boxStates; }
    const std::vector<MissionSetEntry>& GetMissionSet() const { return m_missionSet; }
    void SortMission();
    static int GetPriority(const MissionSetEntry* entry);
    static bool SortMissionByState(const MissionSetEntry& a, const MissionSetEntry& b) { return GetPriority(&a) > GetPriority(&b); }

private:
    template <class T>
    using BySeason = std::map<std::uint32_t, T>;

    static const CommandTable<BoxMissionModel> kCommands;
    bool SendBoxMissionCommand(const Command& command);
    void OnChecked(bool hasMission);
    void OnSetting(const NewBoxSetting& setting);
    void ForgetSeasons();
    void OnConditionPart(Velkor::MemoryReader& part);
    void OnAwardPart(Velkor::MemoryReader& part);
    void OnReciveAchievents(BoxMissionAchievementsData achievements);
    void OnListCame(std::uint32_t id);
    void OnAwardResult(const BoxMissionAwardResult& result);
    void OnTaskPoint(const BoxMissionSingleTaskPoint& update);
    void OnBoxScore(const BoxMissionSingleBoxScore& update);
    void OnPlayMsg(const BoxMissionPlayMsg& message);
    void OnStateChanged(const BoxMissionResultItem& result);
    void OnNotify(const BoxMissionNotify& notice);

    BoxMissionAchievementsData* FindAchievements(std::uint32_t id);
    BoxMissionTaskPoint* FindTaskPoint(std::uint32_t id, std::uint32_t taskId);

    std::uint16_t m_gameId = 0;
    bool m_settingRequested = false;
    bool m_isSettingDue = false;  // after a check
    bool m_settingReceived = false;
    bool m_hasBoxMission = false;
    bool m_noMission = false;  // so the service has said

    NewBoxSetting m_setting;
    std::vector<BoxMissionConditionData> m_conditions;
    std::vector<NewBoxAwardData> m_awards;
    std::uint32_t m_score = 0;
    std::vector<BoxMissionBoxState> m_boxStates;
    std::vector<MissionSetEntry> m_missionSet;

    BySeason<NewBoxSetting> m_settings;
    BySeason<BoxMissionAchievementsData> m_achievements;
    BySeason<OpenClaims<std::uint32_t>> m_claims;  // by box
    BySeason<JustPaid<std::uint32_t>> m_paid;      // the same
    BySeason<std::vector<BoxMissionConditionData>> m_conditionMap;
    BySeason<std::vector<NewBoxAwardData>> m_awardMap;
    SequenceCommandReceiver<BoxMissionConditionData, std::uint32_t> m_conditionParts;
    SequenceCommandReceiver<NewBoxAwardData, std::uint32_t> m_awardParts;

    BoundedQueue<BoxMissionPlayMsg> m_playMsgs{31};
    FinishedTasks m_completed;
};

}
