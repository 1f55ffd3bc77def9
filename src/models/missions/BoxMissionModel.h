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
    // The next two functions are never called. When a list of missions or boxes arrives, `OnRecvMissionAchievements` is called again
    // instead.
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

/// Missions, which come in seasons. The player earns points with them, and the points open boxes with prizes. Here, an `id` is always that
/// of a season.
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
    void Clear();  // clears everything but the game's id and the finished missions

    /// Requests everything if the data is old, or if it is missing and no answer is on its way.
    void RequestBoxMission(std::uint16_t gameId);
    void ReCheckMission(std::uint16_t gameId);  // 0 means the game whose missions were requested last
    void RequestBoxMissionSetting(std::uint16_t gameId);
    void RequestAchievment(std::uint32_t id);
    void RequestChangeState(const BoxMissionRequestItem* item);
    /// Claims a box. If an earlier claim of this box has no answer yet, requests the achievements instead: they show whether the player has
    /// got the box.
    void ReqMissionAward(const BoxMissionAwardRequest& request);
    void ReqMissionAward(int boxNo);  // claims a box of the season whose data arrived last
    void CheckUnansweredClaims();

    bool GetHasBoxMission() const { return m_hasBoxMission; }
    std::uint16_t GetGameId() const { return m_gameId; }
    bool GetIsRecvAllData() const;
    void GetMissionId(std::vector<std::uint32_t>& out) const;  // appends to `out`
    bool GetMissionSetting(std::uint32_t id, NewBoxSetting& out) const;
    bool GetMissionAchievements(std::uint32_t id, BoxMissionAchievementsData& out) const;
    bool GetMissionCondition(std::uint32_t id, std::vector<BoxMissionConditionData>& out) const;
    bool GetMissionAward(std::uint32_t id, std::vector<NewBoxAwardData>& out) const;
    bool GetCanReceiveBox(std::uint32_t id, std::vector<BoxMissionBoxState>& out) const;
    bool GetIsHaveBoxToGet() const;

    // These functions return each message or finished mission only once.
    bool GetPlayMsg(BoxMissionPlayMsg& out) { return m_playMsgs.TryPopFront(out); }
    bool GetIsComplete(FinishedTasks& out);  // appends to `out`

    // The season whose data arrived last. Screens only use `GetSetting` and `GetAwards`.
    const NewBoxSetting& GetSetting() const { return m_setting; }
    const std::vector<NewBoxAwardData>& GetAwards() const { return m_awards; }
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
    bool m_isSettingDue = false;  // the service has said that there are missions: the next setting that arrives replaces all seasons
    bool m_settingReceived = false;
    bool m_hasBoxMission = false;
    bool m_noMission = false;  // the service has said that there are no missions

    NewBoxSetting m_setting;
    std::vector<BoxMissionConditionData> m_conditions;
    std::vector<NewBoxAwardData> m_awards;
    std::uint32_t m_score = 0;                    // never read
    std::vector<BoxMissionBoxState> m_boxStates;  // kept up to date, but nothing uses it
    std::vector<MissionSetEntry> m_missionSet;

    BySeason<NewBoxSetting> m_settings;
    BySeason<BoxMissionAchievementsData> m_achievements;
    BySeason<OpenClaims<std::uint32_t>> m_claims;  // the keys inside are boxes
    BySeason<JustPaid<std::uint32_t>> m_paid;      // the keys inside are boxes
    BySeason<std::vector<BoxMissionConditionData>> m_conditionMap;
    BySeason<std::vector<NewBoxAwardData>> m_awardMap;
    SequenceCommandReceiver<BoxMissionConditionData, std::uint32_t> m_conditionParts;
    SequenceCommandReceiver<NewBoxAwardData, std::uint32_t> m_awardParts;

    BoundedQueue<BoxMissionPlayMsg> m_playMsgs{31};
    FinishedTasks m_completed;
};

}
