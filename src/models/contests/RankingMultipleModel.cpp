#include "models/contests/RankingMultipleModel.h"

#include "models/base/Lookup.h"
#include "net/IGameClient.h"
#include "net/IUserClient.h"

namespace Pv2 {
namespace {

namespace Code = RankingCode;
using Base = RankingBaseModel;
using Round = RankingRoundModel;
using Ticket = RankingTicketModel;
using Monster = RankingMonsterModel;

// A type without a case of its own becomes an accumulation model, so the result is never a plain
// `RankingBaseModel`. `IsStandIn` relies on this.
std::shared_ptr<Base> MakeModel(RankingType type, IUserClient* user, IGameClient* game) {
    switch (type) {
        case RANKING_ROUND:
            return std::make_shared<Round>(user, game);
        case RANKING_TICKET:
            return std::make_shared<Ticket>(user, game);
        case RANKING_MONSTER:
            return std::make_shared<Monster>(user, game);
        default:
            return std::make_shared<RankingAccumulationModel>(user, game);
    }
}

// Compares the exact type, since a `dynamic_cast` to the base would succeed for every model.
bool IsStandIn(const Base& model) { return typeid(model) == typeid(Base); }
/// Sorts rankings by their start, with those that are over at the end.
bool GoesBefore(const Base& a, const Base& b) {
    // False sorts before true, so a ranking that starts at 12:00 and isn't over goes before a
    // finished one from 9:00. The start time counts only between two of the same state.
    const auto order = [](const Base& model) { return std::pair(model.IsOver(), model.GetRankingInfo().startTime); };
    return order(a) < order(b);
}

}

template <class Model, class Record, void (Model::*receive)(const Record&)>
void RankingMultipleModel::IdAfter(const Record& record, std::uint32_t id) {
    if (const auto model = Get<Model>(id)) (*model.*receive)(record);
}

template <class Model, class Record, void (Model::*receive)(const Record&)>
void RankingMultipleModel::IdInside(const Record& record) {
    IdAfter<Model, Record, receive>(record, record.rankingId);
}

template <class T, void (RankingBaseModel::*receive)(const std::vector<T>&)>
void RankingMultipleModel::IdAtEnd(const Command& part) {
    // Picked by element type, so the types in `m_collectors` must all differ. Each collector
    // serves all rankings.
    auto& collector = std::get<Collector<T>>(m_collectors);
    // Nothing reaches the model until the last part is in.
    if (!collector.Receive(part)) return;
    std::vector<T> list;
    collector.AssignTo(list);
    collector.Reset();
    (*GetRankingBaseModel(collector.GetTrailer()).*receive)(list);
}

// clang-format off
const CommandTable<RankingMultipleModel> RankingMultipleModel::kListCommands = {
    {Code::List,      &Self::OnList},
    {Code::ListEntry, &Self::OnReceiveRankingListInfo},
};

// Most rows use `IdAfter`, `IdInside` or `IdAtEnd`, depending on whether the ranking's id follows
// the record, is one of its fields, or comes after a list sent in parts. A new row must use the
// one that fits its command. The first template argument also filters: a `Monster` row does
// nothing for a ranking of another kind.
const CommandTable<RankingMultipleModel> RankingMultipleModel::kCommands = {
    {Code::HaveRanking,    &Self::OnHaveRanking},
    {Code::Score,          &Self::IdAfter<Base, ScoreWithDescription, &Base::OnReceiveScoreWithDescription>},
    {Code::WinScore,       &Self::IdAfter<Base, ScoreWithDescription, &Base::OnReceiveWinScore>},
    {Code::TopPlayers,     &Self::IdAfter<Base, TopPlayerInfo, &Base::OnReceiveTopPlayerInfo>},
    {Code::Play,           &Self::IdAfter<Base, PlayMsg, &Base::OnReceivePlayMsg>},
    {Code::Result,         &Self::OnResult},
    {Code::Info,           &Self::IdAfter<Base, RankingInfo, &Base::OnReceiveRankingInfo>},
    {Code::PlayerRank,     &Self::IdAfter<Base, PlayerRankInfo, &Base::OnReceivePlayerRankInfo>},
    {Code::Running,        &Self::OnRunning},
    {Code::Descriptions,   &Self::IdAtEnd<ConditionDescription, &Base::OnReceiveConditionDescription>},
    {Code::Awards,         &Self::IdAtEnd<AwardDescription, &Base::OnReceiveAwardDescription>},
    {Code::Conditions,     &Self::IdAtEnd<ConditionData, &Base::OnReceiveConditionSet>},
    {Code::ExAwards,       &Self::IdAtEnd<ExAwardData, &Base::OnReceiveExAwardSet>},
    {Code::OldList,        nullptr},
    {Code::Multiple,       &Self::OnMultiple},
    {Code::MultiplePeriod, &Self::OnMultiplePeriod},
    {Code::Neighbours,     &Self::IdInside<Base, PlayerRankOrder, &Base::OnReceivePlayerRankOrder>},
    {Code::TableRanks,     &Self::IdInside<Base, RankOrderInfoGroup, &Base::OnReceiveOrderInfoGroup>},
    {Code::Qualifications, &Self::IdInside<Base, QualificationsData, &Base::OnReceiveQualificationsData>},
    {Code::Validated,      &Self::IdInside<Base, ValidateResult, &Base::OnReceiveValidateResult>},

    {Code::RoundOver,      &Self::IdAfter<Round, RankingRoundInfo, &Round::OnReceiveRoundInfo>},
    {Code::RoundScore,     &Self::IdAfter<Round, RankingRoundCurScore, &Round::OnReceiveRoundCurScore>},
    {Code::RoundHistory,   &Self::IdAfter<Round, RoundScoreHistory, &Round::OnReceiveScoreHistory>},

    {Code::TicketScore,    &Self::IdInside<Ticket, TicketPlayerScore, &Ticket::OnReceiveTicketPlayerScore>},
    {Code::Tickets,        &Self::IdInside<Ticket, TicketSetting, &Ticket::OnReceiveTicketSetting>},
    {Code::TicketsUsedUp,  &Self::OnTicketsUsedUp},
    {Code::TicketsKept,    &Self::IdInside<Ticket, TicketBuffer, &Ticket::OnReceiveTicketBuffer>},
    {Code::TicketRank,     &Self::IdInside<Ticket, TicketPlayerRank, &Ticket::OnReceiveTicketPlayerRank>},

    {Code::Monster,        &Self::IdInside<Monster, MonsterSetting, &Monster::OnReceiveMonsterSetting>},
    {Code::Life,           &Self::IdInside<Monster, MonsterLife, &Monster::OnReceiveMonsterLife>},
    {Code::Attack,         &Self::IdInside<Monster, MonsterAttackHistory, &Monster::OnReceiveAttackHistory>},
    {Code::Attacks,        &Self::OnAttacks},
    {Code::Location,       &Self::IdInside<Monster, MonsterLocation, &Monster::OnReceiveMonsterLocation>},
    {Code::FinalAttack,    &Self::IdInside<Monster, MonsterFinalAttack, &Monster::OnReceiveFinalAttack>},
    {Code::AttackSpent,    &Self::IdInside<Monster, MonsterAttackPoint, &Monster::OnReceiveAttackPoint>},
    {Code::AttackFailed,   &Self::IdInside<Monster, MonsterAttackPoint, &Monster::OnReceiveErrorAttack>},
    {Code::AttackPoint,    &Self::IdInside<Monster, MonsterAttackPoint, &Monster::OnReceiveCurrentAttack>},
    {Code::MonsterScore,   &Self::IdInside<Monster, NewScoreWithDescription, &Monster::OnReceiveCurrentScore>},
    {Code::MonsterTop,     &Self::IdInside<Monster, MonsterTopPlayer, &Monster::OnReceiveCurrentScore>},
    {Code::MonsterOther,   nullptr},
};
// clang-format on

RankingMultipleModel::RankingMultipleModel(IUserClient* userClient, IGameClient* gameClient) : m_channel(userClient, gameClient) {
    m_channel.game.Listen([this](const Command& command) { OnRankingCommand(command); });
}

// The listener holds `this`, so it has to stop before the mutex and the queue are destroyed.
RankingMultipleModel::~RankingMultipleModel() { m_channel.game.StopListening(); }

void RankingMultipleModel::SetRankingCmdSender(RankingCmdSender sender) {
    std::lock_guard lock(m_mutex);
    // Kept for models that are created later. Those that exist have channels of their own and need
    // their own copy.
    m_channel.sender = sender;
    for (const auto& [id, model] : m_models) model->SetRankingCmdSender(sender);
}

void RankingMultipleModel::OnRankingCommand(const Command& command) {
    // The list handlers lock again on this thread, which is why the mutex is recursive. The lock
    // also keeps two threads from feeding `m_listCollector` at once.
    std::lock_guard lock(m_mutex);
    kListCommands.TryDispatch(*this, command.Type(), command.Content());
    if (command.Type() != Code::List) m_commands.PushBack(command);
}

void RankingMultipleModel::ProcessRankingCommand() {
    if (IsIdle()) return;
    if (Command command; m_commands.TryPopFront(command)) kCommands.Dispatch(*this, command, " UnProcess MultipleRanking Cmd : %d");
}

// The list

bool RankingMultipleModel::IsAcceptCmd() const {
    std::lock_guard lock(m_mutex);
    return !m_list.empty();
}

void RankingMultipleModel::OnList(const Command& part) {
    if (!m_listCollector.Receive(part)) return;
    std::vector<NewRankingListInfo> list;
    m_listCollector.AssignTo(list);
    m_listCollector.Reset();
    OnReceiveAllRankingList(list);
}

void RankingMultipleModel::OnReceiveAllRankingList(const std::vector<NewRankingListInfo>& list) {
    std::lock_guard lock(m_mutex);
    // Rankings missing from the new list lose their entry, but their models stay in `m_models`.
    m_list = list;
    for (const NewRankingListInfo& entry : list) CreateRankingModel(entry);
}

void RankingMultipleModel::OnReceiveRankingListInfo(const NewRankingListInfo& entry) {
    std::lock_guard lock(m_mutex);
    CreateRankingModel(entry);
    // Updates in place, which keeps one entry for each id and the order of the list.
    if (auto* const listed = FindBy(m_list, &NewRankingListInfo::rankingId, entry.rankingId))
        *listed = entry;
    else
        m_list.push_back(entry);
}

// The caller must hold the lock, as this changes `m_models` and reads the channel's sender.
void RankingMultipleModel::CreateRankingModel(const NewRankingListInfo& entry) {
    auto& model = m_models[entry.rankingId];
    if (model && !IsStandIn(*model)) return;
    // Without a game, both clients are null and the new model sends through the function set
    // below.
    const auto game = m_channel.game.GetGame();
    model = MakeModel(entry.rankingType, game ? game->GetParent().get() : nullptr, game.get());
    model->SetRankingListInfo(entry);
    model->SetRankingCmdSender(m_channel.sender);
    // Both requests need the entry and the sender from the lines above. They go out with the lock
    // held, so a sender must not wait for another thread that needs this model.
    model->RequestStart();
    model->RequestCurrentOrderScore();
}

NewRankingListInfo RankingMultipleModel::GetRankingListInfo(unsigned rankingId) const {
    std::lock_guard lock(m_mutex);
    const auto* const entry = FindBy(m_list, &NewRankingListInfo::rankingId, rankingId);
    return entry ? *entry : NewRankingListInfo();
}

unsigned RankingMultipleModel::GetRankingId(unsigned orderId) const {
    std::lock_guard lock(m_mutex);
    const Base* first = nullptr;
    for (const NewRankingListInfo& entry : m_list) {
        if (entry.orderId != orderId || !entry.valid) continue;
        // `at` can't fail here: a model is made for each listed entry under the same lock. With
        // equal rank, the entry that comes first in the list stays.
        if (const Base& model = *m_models.at(entry.rankingId); !first || GoesBefore(model, *first)) first = &model;
    }
    return first ? first->GetRankingId() : 0;
}

// The models

std::shared_ptr<RankingBaseModel> RankingMultipleModel::GetRankingBaseModel(unsigned rankingId) {
    std::lock_guard lock(m_mutex);
    auto& model = m_models[rankingId];
    if (model) return model;
    model = std::make_shared<Base>();
    SendRankingCommand(Command(Code::AskMultiple, rankingId));
    return model;
}

std::shared_ptr<RankingBaseModel> RankingMultipleModel::GetDefaultRankingModel() {
    std::lock_guard lock(m_mutex);
    std::shared_ptr<Base> first;
    // An id other than 0 comes from the list, so its model exists.
    if (const unsigned id = GetRankingId(m_defaultOrderId)) first = m_models.at(id);
    if (first && !first->IsOver()) return first;
    for (const auto& [id, model] : m_models) {
        // `IsRankingRunning` stays true after the end, so finished rankings take part as well, but
        // `GoesBefore` puts them last. If the default is over and another ranking is still going,
        // the other one wins.
        if (model->IsRankingRunning() && (!first || GoesBefore(*model, *first))) first = model;
    }
    // This empty model isn't stored, and no request is sent for it.
    return first ? first : std::make_shared<Base>();
}

// Commands that do more than pass one record to one model

void RankingMultipleModel::OnResult(const ResultInfoOld& result, std::uint32_t id) {
    // Converts the older record, with its three names, to the form that the model takes.
    GetRankingBaseModel(id)->OnReceiveResultInfo({result.result, {result.names[0], result.names[1], result.names[2]}});
}

void RankingMultipleModel::OnMultiple(const MultipleInfo& info) {
    // Listeners get the order id instead of the ranking id. For a ranking that isn't listed, it
    // comes from a default entry.
    m_listener.Tell(&RankingMultipleModelCallback::OnSlotMultipleInfo, GetRankingListInfo(info.rankingId).orderId, info);
}

void RankingMultipleModel::OnTicketsUsedUp(std::uint32_t id) {
    if (const auto model = GetTicketModel(id)) model->OnReceiveTicketRunOut();
}

void RankingMultipleModel::OnAttacks(const Command& part) {
    if (!m_attackCollector.Receive(part)) return;
    std::vector<MonsterAttackHistory> attacks;
    m_attackCollector.AssignTo(attacks);
    m_attackCollector.Reset();
    // The id is taken from the first attack, for the whole list. An empty list names no ranking,
    // so it leaves the history unchanged; any other replaces it.
    if (const auto model = attacks.empty() ? nullptr : GetMonsterModel(attacks.front().rankingId)) model->OnReceiveAttackHistory(attacks);
}

}
