#pragma once
#include <map>
#include <optional>
#include <set>

#include "models/base/PokerServiceModel.h"
#include "models/wire/contests/MonsterRecords.h"
#include "models/wire/table/JackPotRecords.h"
#include "net/SequenceCommand.h"

namespace Pv2 {

class PassMessageModelCallbacks : public Velkor::Watched {
public:
    virtual void OnPassMessageModelStart() {}
    virtual void OnPassMessageModelStop() {}
    virtual void OnRecvRankingInfo(unsigned /*rankingId*/) {}  // the details of one contest are complete
    virtual void OnRecvRankingInfoFinish() {}                  // the details of all contests are complete
    virtual void OnThemeStateChange(const ThemeStatNotify&) {}
    virtual void OnRecvMonsterLocation() {}
    virtual void OnRecvMonsterSetting() {}
    virtual void OnRecvMonsterFinalAttack() {}
    virtual void OnRecvJackPotBrocase() {}
    virtual void OnRecvJackPotReward() {}
    virtual void OnRecvJackPotRenew() {}

protected:
    ~PassMessageModelCallbacks() = default;
};

/// The contests. When their list arrives, the model starts an update: for one contest after the other it requests the details, which are
/// the standing, descriptions, awards, extra awards and conditions. If an answer gets lost, the update stops until the list is requested
/// again. Main thread only.
class PassMessageModel : public PokerServiceModel, public HasCallBackDelegate<PassMessageModelCallbacks> {
public:
    enum ContestState { CONTEST_IDLE, CONTEST_REQUESTED, CONTEST_RUNNING, CONTEST_NOT_RUNNING };

    PassMessageModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceModelHost* host);

    void Start() override;
    void Stop() override { Clear(); }
    void ProcessCommand() override;
    void Clear();  // clears the list of contests and ends the update of their details; the known details stay

    void RequsetPreRankingInfo();  // requests the contests of all games
    void RequsetPreRankingInfo(unsigned short gameId);
    void RequsetRankingInfo(unsigned rankingId);  // requests one contest's details again

    // Requests for single details of a contest, and for jackpots. When one of the first four requests is answered, the model goes on with
    // the next one by itself, up to `RequestUpdateCondition`.
    void RequestCheckRankingInfo(unsigned rankingId) { Ask(ContestCode::AskStanding, rankingId); }
    void RequestUpdateConditionDescription(unsigned rankingId) { Ask(ContestCode::AskDescriptions, rankingId); }
    void RequestUpdateAwardDescription(unsigned rankingId) { Ask(ContestCode::AskAwards, rankingId); }
    void RequestUpdateExtraAward(unsigned rankingId) { Ask(ContestCode::AskExAwards, rankingId); }
    void RequestUpdateCondition(unsigned rankingId) { Ask(ContestCode::AskConditions, rankingId); }
    void RequestExtraPlayerInfo(unsigned rankingId) { Ask(ContestCode::AskExtraPlayers, rankingId); }
    void RequestExtraSetting(unsigned rankingId) { Ask(ContestCode::AskExtraSetting, rankingId); }
    void RequestAllJackPotSetting();
    void RequestJackPotSetting(unsigned jackPotId) { Ask(ContestCode::AskJackPot, jackPotId); }

    // The update of the contests' details
    bool IsFinished() const { return m_finished || !IsServiceAvailable(); }
    bool IsUpdating() const { return GetUpdateIndex() >= 0; }
    int GetUpdateIndex() const;  // the first contest whose details aren't complete; -1 if there is none
    int GetContestState();

    // These functions ignore contests whose details aren't complete yet or have no conditions.
    std::vector<PreRankingInfo> GetRankingInfoList();  // the contests, in the order in which their details were completed
    bool IsContest() const;
    bool IsContestRunning() const;

    // The contests of one room
    bool GetRankingId(const std::string& themeName, std::vector<unsigned>& out) const;
    bool IsContest(const std::string& themeName, unsigned score) const;
    bool IsContestRunning(const std::string& themeName, const Velkor::DateTime& time) const;

    // The data of one contest. These functions return false if it is missing.
    bool GetPreRankingInfo(unsigned rankingId, PreRankingInfo& out) const;
    bool GetRankingInfoWithRankingId(unsigned rankingId, RankingInfoWithRankingId& out) const;
    bool GetAwardDescriptionGroup(unsigned rankingId, AwardDescriptionGroup& out) const;
    bool GetConditionDescriptionGroup(unsigned rankingId, ConditionDescriptionGroup& out) const;
    bool GetConditionSet(unsigned rankingId, std::vector<ConditionData>& out) const;
    bool GetExAwardSet(unsigned rankingId, std::vector<ExAwardData>& out) const;

    // In some contests, the players attack monsters.
    bool GetMonsterSetting(unsigned rankingId, MonsterSetting& out) const;  // the newest monster's setting
    bool GetMonsterLocation(unsigned rankingId, MonsterLocation& out) const;
    bool GetMonsterAttackOrder(unsigned rankingId, MonsterAttackOrder& out) const;
    bool GetMonsterRankingList(unsigned rankingId, std::vector<RankInfo>& out) const;
    int GetMonsterAttackPoint(unsigned rankingId) const;
    /// For each attack, `settings` gets the newest monster of the same contest. The attack may have been on an older one.
    void GetMonsterFinalAttack(std::vector<MonsterFinalAttack>& attacks, std::vector<MonsterSetting>& settings) const;

    bool GetJackPotInfo(const std::string& name, JackPotInfo& out) const;
    bool GetJackPotBracast(const std::string& name) const { return m_jackPotNotices.contains(name); }

private:
    using Callbacks = PassMessageModelCallbacks;
    template <class T>
    using ById = std::map<std::uint32_t, T>;

    /// One kind of list that every contest has, such as its awards.
    template <class T>
    struct Lists {
        std::optional<std::uint32_t> Receive(const Command& part);  // returns the contest's id when its list is complete

        SequenceCommandReceiver<T, std::uint32_t> receiver;
        ById<std::vector<T>> stored;
    };

    static const CommandTable<PassMessageModel> kCommands;

    void Ask(ContestCode::Request request, std::uint32_t id);
    void RequestList(Command request);
    void RequsetRankingInfoProcess();

    void OnList(const Command& part);
    void OnStanding(const RankingInfoWithRankingId& standing);
    void OnDescriptions(const Command& part);
    void OnAwards(const Command& part);
    void OnExAwards(const Command& part);
    void OnConditions(const Command& part);
    void OnThemeState(const ThemeStatNotify& notice);
    void EndContestIn(std::uint32_t themeId);
    void OnAttackPoint(const MonsterAttackPoint& point) { m_attackPoints[point.rankingId] = point; }
    void OnMonster(const MonsterSetting& setting);
    void OnLife(const MonsterLife& life);
    void OnLocation(const MonsterLocation& location);
    void OnFinalAttack(const MonsterFinalAttack& attack);
    void OnAttackOrder(const MonsterAttackOrder& order) { m_attackOrders[order.rankingId] = order; }
    void OnJackPots(const std::vector<JackPotInfo>& jackPots);
    void OnJackPot(const JackPotInfo& jackPot) { m_jackPots[jackPot.name] = jackPot; }
    void OnJackPotValue(const JPValueInfo& info);
    void OnJackPotWon(const JPRewardInfo& reward);
    void OnJackPotNotice(const JPValueInfo& info);

    SequenceCommandReceiver<PreRankingInfo, std::uint16_t> m_listReceiver;
    std::vector<PreRankingInfo> m_list, m_ready;
    std::vector<bool> m_updated;  // for each contest in `m_list`: whether its details are complete
    int m_updateIndex = -1;
    std::optional<Command> m_listRequest;  // the last request for a list of contests
    bool m_finished = false;
    ContestState m_state = CONTEST_IDLE;
    std::vector<ThemeStatNotify> m_deferred;  // notices that wait until the update of the contests' details has finished

    ById<PreRankingInfo> m_contests;
    std::set<std::uint32_t> m_closed;  // the ids of contests whose end the platform has announced
    ById<RankingInfoWithRankingId> m_standings;
    Lists<ConditionDescription> m_descriptions;
    Lists<AwardDescription> m_awards;
    Lists<ExAwardData> m_exAwards;
    Lists<ConditionData> m_conditions;

    ById<std::map<std::int32_t, MonsterSetting>> m_monsters;
    ById<std::map<std::int32_t, MonsterFinalAttack>> m_finalAttacks;
    ById<MonsterLocation> m_locations;
    ById<MonsterAttackPoint> m_attackPoints;
    ById<MonsterAttackOrder> m_attackOrders;

    std::map<std::string, JackPotInfo> m_jackPots;
    std::map<std::string, JPValueInfo> m_jackPotNotices;
};

}
