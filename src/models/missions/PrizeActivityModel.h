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
    virtual void UpdateDisplay() {}  // a group's tasks or achievements have come
    virtual void UpdatePlayerDataCallbacks(const PlayerUpdateAchievements&) {}
    virtual void OnRecvActivityNotify(const PrizeActivityNotify&) {}
    virtual void OnRecvPrizeResult(const PrizeActivityReqPrizeResult&) {}
    virtual void OnNoPrizeResult() {}  // a claim stays without its answer; the achievements have come anew
    virtual void OnRecvRefresh() {}
    virtual void OnRecvPrizeInfo(ExtraMessage) {}

protected:
    ~PrizeActivityModelCallbacks() = default;
};

/// Groups of tasks for the lobby, a game or a room, each with its own prize.
class PrizeActivityModel : public PokerServiceModel, public HasCallBackDelegate<PrizeActivityModelCallbacks> {
public:
    using PokerServiceModel::PokerServiceModel;
    void Start() override;  // the player may sit in a room by then
    void Stop() override;
    void ProcessCommand() override;
    void Clear();  // all but the finished tasks

    void RequestMissing(std::uint16_t gameId);              // what hasn't come, isn't on its way, or is old
    void RequestIsHavePrizeActivity(std::uint16_t gameId);  // and, if so, for them
    void RequestByGameId(std::uint16_t gameId);
    void RequestByThemeId(std::uint32_t themeId);
    void RequestReceivePrize(std::uint32_t activityId);
    /// The answer to a claim changes nothing here while a view listens: it says when it has shown it.
    void OnChangeReceiveStatus(std::uint32_t groupId, std::uint32_t activityId, PokerActivityGiveType status);

    bool GetIsHaveActivity() const { return m_hasActivity; }
    bool GetIsHaveActivity(std::uint32_t themeId) const;
    std::uint16_t GetGameId() const { return m_gameId; }
    bool IsClaimOpen() const { return m_claim.IsOpen(); }  // without an answer; the achievements tell what it brought
    bool GetIsRecvAllData() const;
    std::uint32_t GetListCount() const { return m_listCount; }  // of tasks and achievements that have come so far
    void GetGroupId(std::vector<std::uint32_t>& out) const;
    bool GetGroupSetting(std::uint32_t groupId, NewPrizeGroupData& out) const;
    bool GetPrizeData(std::uint32_t groupId, std::vector<ZynPrizeDataSetting>& out, std::uint32_t themeId = 0) const;  // 0: of every room
    bool GetAchievements(std::uint32_t groupId, std::vector<PlayerAchievementsNew>& out) const;
    bool GetAchievement(std::uint32_t groupId, std::uint32_t activityId, PlayerAchievementsNew& out) const;
    bool GetIsHavePrizeToGet() const;
    bool GetIsComplete(FinishedTasks& out);  // each once; replaces what `out` holds

private:
    template <class T>
    using ByGroup = std::map<std::uint32_t, T>;

    static const CommandTable<PrizeActivityModel> kCommands;
    bool SendPrizeCommand(const Command& command);
    void RequestLists();  // what was asked for last
    void OnRecvCheckActivityAck(bool hasActivity);
    void OnSettingPart(const Command& part);
    void OnAchievementPart(const Command& part);
    void OnUpdate(const PlayerUpdateAchievements& update);
    void OnPrizeResult(const PrizeActivityReqPrizeResult& result);
    void OnRefresh();
    void OnRecvActivityNotify(const PrizeActivityNotify& notice);
    void OnExtraMessage(const ExtraMessage& message);
    void ChangeAchievement(std::uint32_t groupId, std::uint32_t activityId, const std::function<void(PlayerAchievementsNew&)>& change);

    // What was asked for last: a room's tasks, or a game's. Without either, the lobby's.
    std::uint32_t m_themeId = 0;
    std::uint16_t m_gameId = 0;
    std::uint32_t m_listCount = 0;
    bool m_hasActivity = false;
    bool m_noActivity = false;   // so the service has said
    bool m_isElsewhere = false;  // it has been asked about the lobby, and he is at a game
    OpenClaim m_claim;
    JustPaid<std::uint32_t> m_paid;  // tasks
    ByGroup<NewPrizeGroupData> m_groups;
    ByGroup<std::vector<ZynPrizeDataSetting>> m_prizeData;
    ByGroup<std::vector<PlayerAchievementsNew>> m_achievements;
    SequenceCommandReceiver<ZynPrizeDataSetting, NewPrizeGroupData> m_settingParts;
    SequenceCommandReceiver<PlayerAchievementsNew, std::uint32_t> m_achievementParts;
    FinishedTasks m_completed;
};

}
