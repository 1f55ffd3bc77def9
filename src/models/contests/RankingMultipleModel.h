#pragma once
#include <mutex>

#include "models/contests/RankingMonsterModel.h"
#include "models/contests/RankingRoundModel.h"
#include "net/CommandTable.h"
#include "net/SequenceCommand.h"

namespace Pv2 {

class RankingMultipleModelCallback : public Velkor::Watched {
public:
    virtual ~RankingMultipleModelCallback() = default;
    virtual void OnSlotMultipleInfo(unsigned orderId, MultipleInfo info) = 0;
};

/// All rankings that belong to a joined game, to the lobby or to the slot machine. The list of rankings is handled on the thread on which
/// it arrives. All other commands wait for `ProcessRankingCommand`. Main thread only, except where a comment says otherwise.
class RankingMultipleModel : public HasCallBackDelegate<RankingMultipleModelCallback> {
public:
    /// With both arguments, the model sends and receives through the game. Otherwise its owner must call `SetRankingCmdSender`, and pass
    /// received commands to `OnRankingCommand`.
    explicit RankingMultipleModel(IUserClient* userClient = nullptr, IGameClient* gameClient = nullptr);
    ~RankingMultipleModel();

    void SetRankingCmdSender(RankingCmdSender sender);
    void OnRankingCommand(const Command& command);  // any thread
    void ProcessRankingCommand();                   // called regularly; handles at most one command
    bool IsIdle() const { return m_commands.IsEmpty() || !IsAcceptCmd(); }

    void RequestAllRankingList() { SendRankingCommand(Command(RankingCode::AskList)); }
    void RequestPlayerRankInfo(unsigned rankingId) { SendRankingCommand(Command(RankingCode::AskPlayerRank, rankingId)); }
    void SendRankingCommand(const Command& command) const { m_channel.Send(command); }

    bool IsAcceptCmd() const;  // true if the list has at least one ranking

    // Never null. If there is no such ranking, the result is an empty model. The first call with an unknown id also sends a request to the
    // platform. An order id is the number by which screens choose a ranking.
    std::shared_ptr<RankingBaseModel> GetRankingBaseModel(unsigned rankingId);
    std::shared_ptr<RankingBaseModel> GetRankingModelByOrderId(unsigned orderId) { return GetRankingBaseModel(GetRankingId(orderId)); }
    /// The ranking with the order id `m_defaultOrderId`. If that is missing or over, another one that is running is preferred.
    std::shared_ptr<RankingBaseModel> GetDefaultRankingModel();
    // Null if the ranking is of another kind, or has never been in the list.
    std::shared_ptr<RankingAccumulationModel> GetAccumulationModel(unsigned id) { return Get<RankingAccumulationModel>(id); }
    std::shared_ptr<RankingRoundModel> GetRoundModel(unsigned id) { return Get<RankingRoundModel>(id); }
    std::shared_ptr<RankingTicketModel> GetTicketModel(unsigned id) { return Get<RankingTicketModel>(id); }
    std::shared_ptr<RankingMonsterModel> GetMonsterModel(unsigned id) { return Get<RankingMonsterModel>(id); }

    /// Returns the id of the valid ranking with this order id, or 0 if there is none. If there are several, prefers those that aren't over,
    /// and of these the one that starts first.
    unsigned GetRankingId(unsigned orderId) const;
    NewRankingListInfo GetRankingListInfo(unsigned rankingId) const;
    NewRankingListInfo GetRankingListInfoByOrderId(unsigned orderId) const { return GetRankingListInfo(GetRankingId(orderId)); }

    // Thread-safe
    void OnReceiveAllRankingList(const std::vector<NewRankingListInfo>& list);
    void OnReceiveRankingListInfo(const NewRankingListInfo& entry);

    unsigned m_defaultOrderId = 1;

private:
    using Self = RankingMultipleModel;
    template <class T>
    using Collector = SequenceCommandReceiver<T, std::uint32_t>;

    static const CommandTable<Self> kListCommands, kCommands;

    void CreateRankingModel(const NewRankingListInfo& entry);
    template <class Model>
    std::shared_ptr<Model> Get(unsigned id) {
        return std::dynamic_pointer_cast<Model>(GetRankingBaseModel(id));
    }

    // The usual ways in which a command names its ranking.
    template <class Model, class Record, void (Model::*receive)(const Record&)>
    void IdAfter(const Record& record, std::uint32_t id);
    template <class Model, class Record, void (Model::*receive)(const Record&)>
    void IdInside(const Record& record);
    template <class T, void (RankingBaseModel::*receive)(const std::vector<T>&)>
    void IdAtEnd(const Command& part);

    void OnList(const Command& part);
    void OnHaveRanking(const HaveRankingMsg& message, std::uint32_t id) { GetRankingBaseModel(id)->OnReceiveHaveRankingMsg(id, message); }
    void OnResult(const ResultInfoOld& result, std::uint32_t id);
    void OnRunning(std::uint32_t id) { GetRankingBaseModel(id)->OnReceiveRankingRunning(); }
    void OnMultiple(const MultipleInfo& info);
    void OnMultiplePeriod(std::uint32_t id, const ScoreMultipleData& period) { GetRankingBaseModel(id)->OnReceiveMultipleData(period); }
    void OnTicketsUsedUp(std::uint32_t id);
    void OnAttacks(const Command& part);

    mutable std::recursive_mutex m_mutex;  // guards `m_list`, `m_models` and the channel's sender
    std::vector<NewRankingListInfo> m_list;
    std::map<std::uint32_t, std::shared_ptr<RankingBaseModel>> m_models;

    Velkor::ConcurrentDeque<Command> m_commands;
    SequenceCommandReceiver<NewRankingListInfo> m_listCollector;
    std::tuple<Collector<ConditionDescription>, Collector<AwardDescription>, Collector<ConditionData>, Collector<ExAwardData>> m_collectors;
    SequenceCommandReceiver<MonsterAttackHistory> m_attackCollector;
    RankingChannel m_channel;
};

using IRankingMultipleModel = RankingMultipleModel;

}
