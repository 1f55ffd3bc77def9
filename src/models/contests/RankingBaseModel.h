/*
 * Holds the state that the kinds of rankings share, and the interface by which commands fill it
 * and screens read it. The `OnReceive...` methods mostly replace one stored record, which the
 * getters then expose by reference. Requests go the other way, through the model's own channel,
 * and carry the id from the list entry, so the entry and a sender, if one is needed, must be set
 * before the first request. Messages are the exception to plain replacement: they wait in two
 * bounded queues until they are popped.
 */
#pragma once
#include "models/base/Listeners.h"
#include "models/contests/RankingChannel.h"
#include "models/wire/contests/RankingRecords.h"

namespace Pv2 {

// The methods have empty bodies, so a listener overrides just those it needs. The monster calls
// come from `RankingMonsterModel`.
class RankingBaseModelCallbacks : public Velkor::Watched {
public:
    virtual ~RankingBaseModelCallbacks() = default;

    // Comes after the result is stored and its two messages are queued.
    virtual void OnRankingResult() {}
    virtual void OnRankingPlayerRankInfo() {}
    virtual void OnRecvRankingMonsterSetting() {}
    // Sent for a location record, which also holds the monster's state.
    virtual void OnRecvRankingMonsterState() {}
    // Isn't sent for a monster whose setting hasn't arrived.
    virtual void OnRecvRankingMonsterLife() {}
};

// The two groups arrive in separate commands, so one may be filled while the other is still empty.
struct RankingInfoDescription {
    ConditionDescriptionGroup conditions;
    AwardDescriptionGroup awards;
};

/// The data of one ranking. A `RankingMultipleModel` creates it, and fills it with the commands that arrive. After its creation,
/// main thread only, except where a comment says otherwise.
class RankingBaseModel : public HasCallBackDelegate<RankingBaseModelCallbacks> {
public:
    // The limit of each of the two message queues, not of both together.
    static constexpr std::size_t kMostMessages = 21;

    // Unless both clients are given, the channel doesn't use a game, and requests need the
    // function from `SetRankingCmdSender`.
    explicit RankingBaseModel(IUserClient* userClient = nullptr, IGameClient* gameClient = nullptr) : m_channel(userClient, gameClient) {}
    virtual ~RankingBaseModel() = default;

    // Has no effect on sending if the model was made with both clients, because the channel then
    // uses the game.
    void SetRankingCmdSender(RankingCmdSender sender) { m_channel.sender = std::move(sender); }
    // Must come before any request, since `Ask` takes the ranking's id from this entry.
    void SetRankingListInfo(const NewRankingListInfo& entry) { m_entry = entry; }

    void RequestStart() { Ask(RankingCode::AskStart); }
    void RequestCurrentOrderScore() { Ask(RankingCode::AskScore); }
    void SendRankingCommand(const Command& command) const { m_channel.Send(command); }

    // The ranking itself
    const NewRankingListInfo& GetRankingListInfo() const { return m_entry; }
    unsigned GetRankingId() const { return m_entry.rankingId; }
    RankingType GetRankingType() const { return m_entry.rankingType; }  // from the list of rankings, so it is known before `GetRankingInfo`
    // The reference stays valid as long as the model, but the next `Info` command changes what it
    // shows. The same holds for the other getters that return references to records.
    const RankingInfo& GetRankingInfo() const { return m_info; }
    const std::wstring& GetRankingName() const { return m_announcement.rankName; }
    const std::wstring& GetBeginMsg() const { return m_announcement.beginMsg; }
    std::string GetWebLink() const;
    bool HasRanking() const { return m_hasRanking; }       // true from the ranking's announcement to its result
    bool IsRankingRunning() const { return m_isRunning; }  // stays true after the ranking's end
    // Needs both flags, so a ranking that hasn't begun isn't over. A result alone isn't enough
    // either: without a `Running` command this stays false.
    bool IsOver() const { return m_isRunning && !m_hasRanking; }
    const ScoreMultipleData& GetScoreMultipleData() const { return m_info.multipleInfo; }
    const RankingInfoDescription& GetRankingInfoDescription() const { return m_description; }
    const std::vector<ConditionData>& GetConditionSet() const { return m_conditions; }
    const std::vector<ExAwardData>& GetExAwardSet() const { return m_exAwards; }

    // The current scores and ranks
    int GetCurrentScore() const { return m_score; }
    // The value lasts until the next score record replaces it. In an accumulation ranking, later
    // wins are added to it.
    void SetCurrentScore(int score) { m_score = score; }
    // Belongs to the last full score record. A win changes the score, but not this text.
    const std::wstring& GetRankingDesc() const { return m_lastScore.description; }
    const PlayerRankInfo& GetPlayerRankInfo() const { return m_playerRank; }
    int GetPlayerRank() const { return m_playerRank.myRank; }
    int GetBefoerPlayerScore() const { return m_playerRank.befoerPlayerScore; }
    const PlayerRankOrder& GetPlayerRankOrder() const { return m_neighbours; }
    const RankOrderInfoGroup& GetRankOrderInfoGroup() const { return m_tableRanks; }
    void GetTopPlayerInfo(std::vector<PlayerInfo>& out) const;  // appends to `out`
    // The latest text in one piece, even if it was split in two for the queue.
    const std::wstring& GetMsg() const { return m_playMessage; }
    const std::wstring& GetResultInfo() const { return m_result.result; }

    // Messages for a marquee, oldest first. Nothing shows them. Thread-safe.
    std::wstring GetRankingMsg();  // empty if there is none
    // Takes the message out of the queue, so two readers would share the messages between them.
    // Returns false if there is none.
    bool GetRankingMsg(std::wstring& out) { return m_messages.TryPopFront(out); }
    std::size_t GetRankingMsgSize() const { return m_messages.Size(); }
    // Reads the separate queue of win messages, which `GetRankingMsg` doesn't touch.
    bool PopWinScoreMsg(std::wstring& out) { return m_winMessages.TryPopFront(out); }

    // Received commands
    void OnReceiveHaveRankingMsg(unsigned rankingId, const HaveRankingMsg& message);
    void OnReceiveScoreWithDescription(const ScoreWithDescription& score);
    void OnReceiveWinScore(const ScoreWithDescription& score);
    // `GetTopPlayerInfo` reads this for accumulation rankings; for rounds it takes the players
    // from the rank record.
    void OnReceiveTopPlayerInfo(const TopPlayerInfo& top) { m_top = top; }
    void OnReceivePlayMsg(const PlayMsg& message);
    void OnReceiveResultInfo(const ResultInfo& result);
    // Replaces the multiple data too, and sets the type on which `OnReceiveWinScore` and
    // `GetTopPlayerInfo` depend.
    void OnReceiveRankingInfo(const RankingInfo& info) { m_info = info; }
    void OnReceivePlayerRankInfo(const PlayerRankInfo& rank);
    void OnReceiveRankingRunning() { m_isRunning = true; }
    void OnReceiveConditionDescription(const ConditionDescriptionGroup& group) { m_description.conditions = group; }
    void OnReceiveAwardDescription(const AwardDescriptionGroup& group) { m_description.awards = group; }
    void OnReceiveQualificationsData(const QualificationsData& data) { m_qualifications = data; }
    void OnReceiveValidateResult(const ValidateResult&) {}
    // Changes one part of `m_info`. A later `Info` record overwrites it with its own data.
    void OnReceiveMultipleData(const ScoreMultipleData& period) { m_info.multipleInfo = period; }
    void OnReceiveOrderInfoGroup(const RankOrderInfoGroup& group) { m_tableRanks = group; }
    void OnReceivePlayerRankOrder(const PlayerRankOrder& order) { m_neighbours = order; }
    void OnReceiveConditionSet(const std::vector<ConditionData>& conditions) { m_conditions = conditions; }
    void OnReceiveExAwardSet(const std::vector<ExAwardData>& awards) { m_exAwards = awards; }
    void OnReceiveRankingMessage(const std::wstring& text) { m_messages.PushBack(text); }
    void OnBaseCommand(const Command& command);

protected:
    // Sends a request that carries nothing but this ranking's id.
    void Ask(RankingCode::Request request) const;

private:
    RankingChannel m_channel;
    NewRankingListInfo m_entry;
    // `RankingMultipleModel` sorts by its start time, which has its default value until the `Info`
    // record arrives.
    RankingInfo m_info;
    HaveRankingMsg m_announcement;
    // Independent flags: the result clears the first, while nothing clears the second.
    bool m_hasRanking = false, m_isRunning = false;
    RankingInfoDescription m_description;
    std::vector<ConditionData> m_conditions;
    std::vector<ExAwardData> m_exAwards;
    QualificationsData m_qualifications;

    // Replaced by score records, raised or lowered by wins in accumulation rankings, and set
    // directly by `SetCurrentScore`.
    int m_score = 0;
    ScoreWithDescription m_lastScore;
    PlayerRankInfo m_playerRank;
    TopPlayerInfo m_top;
    PlayerRankOrder m_neighbours;
    RankOrderInfoGroup m_tableRanks;
    std::wstring m_playMessage;
    ResultInfo m_result;
    BoundedQueue<std::wstring> m_messages{kMostMessages}, m_winMessages{kMostMessages};
};

/// A ranking by the sum of all won scores.
class RankingAccumulationModel : public RankingBaseModel {
public:
    using RankingBaseModel::RankingBaseModel;
};

/// A ranking with tickets. Its commands are decoded, but the app doesn't use their data.
class RankingTicketModel : public RankingBaseModel {
public:
    using RankingBaseModel::RankingBaseModel;

    void OnReceiveTicketPlayerScore(const TicketPlayerScore&) {}
    void OnReceiveTicketSetting(const TicketSetting&) {}
    // Takes no record, because the command names only the ranking.
    void OnReceiveTicketRunOut() {}
    void OnReceiveTicketBuffer(const TicketBuffer&) {}
    void OnReceiveTicketPlayerRank(const TicketPlayerRank&) {}
};

}
