#pragma once
#include <map>

#include "models/base/OpenClaim.h"
#include "models/base/PokerServiceModel.h"
#include "models/missions/FinishedTasks.h"
#include "models/wire/missions/PrizeActivityRecords.h"
#include "net/SequenceCommand.h"

namespace Pv2 {

class PrizeActivityModelCallbacks : public Velkor::Watched {
public:
    virtual void Clear() {}
    virtual void UpdateDisplay() {}  // a group's tasks or achievements have arrived
    virtual void UpdatePlayerDataCallbacks(const PlayerUpdateAchievements&) {}
    virtual void OnRecvActivityNotify(const PrizeActivityNotify&) {}
    virtual void OnRecvPrizeResult(const PrizeActivityReqPrizeResult&) {}
    virtual void OnNoPrizeResult() {}  // a claim got no answer, but new achievements have arrived
    virtual void OnRecvRefresh() {}
    virtual void OnRecvPrizeInfo(ExtraMessage) {}

protected:
    ~PrizeActivityModelCallbacks() = default;
};

/// Groups of tasks for the lobby, a game or a room. Each task has its own prize.
class PrizeActivityModel : public PokerServiceModel, public HasCallBackDelegate<PrizeActivityModelCallbacks> {
public:
    using PokerServiceModel::PokerServiceModel;
    void Start() override;  // requests the tasks of the room, game or lobby that were requested last
    void Stop() override;
    void ProcessCommand() override;
    void Clear();  // clears the tasks and achievements; the list for `GetIsComplete` and an open claim stay

    /// Requests everything if the data is old, or if it is missing and no answer is on its way.
    void RequestMissing(std::uint16_t gameId);
    void RequestIsHavePrizeActivity(std::uint16_t gameId);  // asks whether there are tasks; if so, they are requested next
    void RequestByGameId(std::uint16_t gameId);
    void RequestByThemeId(std::uint32_t themeId);
    void RequestReceivePrize(std::uint32_t activityId);
    /// Changes a task's status after a claim. The page on which players claim prizes calls this. If no view listens,
    /// the model changes the status itself.
    void OnChangeReceiveStatus(std::uint32_t groupId, std::uint32_t activityId, PokerActivityGiveType status);

    bool GetIsHaveActivity() const { return m_hasActivity; }
    bool GetIsHaveActivity(std::uint32_t themeId) const;
    std::uint16_t GetGameId() const { return m_gameId; }
    bool IsClaimOpen() const { return m_claim.IsOpen(); }  // true while the result of a claim is unknown
    bool GetIsRecvAllData() const;
    std::uint32_t GetListCount() const { return m_listCount; }  // how many lists of tasks or achievements have arrived
    void GetGroupId(std::vector<std::uint32_t>& out) const;
    bool GetGroupSetting(std::uint32_t groupId, NewPrizeGroupData& out) const;
    /// The tasks of a group: those for one room, or all if `themeId` is 0.
    bool GetPrizeData(std::uint32_t groupId, std::vector<ZynPrizeDataSetting>& out, std::uint32_t themeId = 0) const;
    bool GetAchievements(std::uint32_t groupId, std::vector<PlayerAchievementsNew>& out) const;
    bool GetAchievement(std::uint32_t groupId, std::uint32_t activityId, PlayerAchievementsNew& out) const;
    bool GetIsHavePrizeToGet() const;
    bool GetIsComplete(FinishedTasks& out);  // returns each task only once; replaces the content of `out`

private:
    template <class T>
    using ByGroup = std::map<std::uint32_t, T>;

    static const CommandTable<PrizeActivityModel> kCommands;
    bool SendPrizeCommand(const Command& command);
    void RequestLists();  // requests the tasks and achievements of `m_themeId`, or else of `m_gameId`
    void OnRecvCheckActivityAck(bool hasActivity);
    void OnSettingPart(const Command& part);
    void OnAchievementPart(const Command& part);
    void OnUpdate(const PlayerUpdateAchievements& update);
    void OnPrizeResult(const PrizeActivityReqPrizeResult& result);
    void OnRefresh();
    void OnRecvActivityNotify(const PrizeActivityNotify& notice);
    void OnExtraMessage(const ExtraMessage& message);
    void ChangeAchievement(std::uint32_t groupId, std::uint32_t activityId, const std::function<void(PlayerAchievementsNew&)>& change);

    // The room or the game whose tasks were requested last. Both are 0 for the lobby's tasks.
    std::uint32_t m_themeId = 0;
    std::uint16_t m_gameId = 0;

    std::uint32_t m_listCount = 0;
    bool m_hasActivity = false;
    bool m_noActivity = false;   // the service has said that there are no tasks
    bool m_isElsewhere = false;  // the service was last asked about the lobby's tasks, but those of a room or game are wanted
    OpenClaim m_claim;
    JustPaid<std::uint32_t> m_paid;  // the tasks whose prize was just claimed
    ByGroup<NewPrizeGroupData> m_groups;
    ByGroup<std::vector<ZynPrizeDataSetting>> m_prizeData;
    ByGroup<std::vector<PlayerAchievementsNew>> m_achievements;
    SequenceCommandReceiver<ZynPrizeDataSetting, NewPrizeGroupData> m_settingParts;
    SequenceCommandReceiver<PlayerAchievementsNew, std::uint32_t> m_achievementParts;
    FinishedTasks m_completed;
};

}
