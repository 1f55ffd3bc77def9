/*
 * Answers clients' requests about the contests and pushes changes to them. Requests from rooms,
 * the lobby and the slot machine are turned into a Channel and go through OnCommand, which finds
 * the contest and picks the answer; Deliver then sends it back by the channel's own route. Asking
 * for the list puts a channel in m_open, and the events from Contests and the timed refresh reach
 * only the channels there. OnOpened must run before any command, because it sets m_contests.
 */
#include "practice/services/contests/Rankings.h"

#include "core/EmptyType.h"
#include "models/wire/chance/SlotRecords.h"
#include "practice/Hub.h"
#include "practice/services/chance/Slot.h"
#include "practice/wire/Parts.h"

namespace practice {
namespace {

namespace Code = Pv2::RankingCode;

constexpr int kPassType = 12;
constexpr Address kLobbyAddress{Pv2::ServiceType::Poker, 53};
constexpr std::size_t kLinesInPart = 5;
constexpr std::uint64_t kRefreshEvery = 60000;  // milliseconds between updates, because the scores of invented players grow with time

const Module::Kind s_kind = Module::Kind::Of<Rankings>("rankings");

}

// Decides which contests a channel may see. The lobby goes by a flag of the plan, the other two by
// the theme. A channel of kind OfRoom must have its room set, since it is read here without a
// check.
bool Rankings::Channel::Lists(const Contest& contest) const {
    if (kind == OfLobby) return contest.plan.inLobby;
    return contest.themeId == (kind == OfSlot ? Slot::kThemeId : room->GetTheme().id);
}

Rankings::Rankings(Hub& hub) : Module(hub) {
    hub.exchange.ServePass(kPassType,
                           [this](Seat& seat, const Message& command) { OnCommand({Channel::OfRoom, &seat.player, &seat.room}, command); });
    hub.exchange.Serve(kLobbyAddress, [this](Player& player, const Message& command) { OnCommand({Channel::OfLobby, &player}, command); });
}

void Rankings::OnOpened() {
    m_contests = m_hub.Find<Contests>();
    m_contests->Watch(*this);
    RefreshRooms();
}

void Rankings::OnGone(Player& player) {
    // The channels hold plain pointers to the player, so none may stay behind for later events.
    std::erase_if(m_open, [&](const Channel& channel) { return channel.player == &player; });
}

void Rankings::OnCommand(const Channel& channel, const Message& command) {
    // clang-format off
    static const std::map<std::uint8_t, Answer> kAnswers = {
        {Code::AskStart,        &Rankings::SendStart},
        {Code::AskScore,        &Rankings::SendScore},
        {Code::AskPlayerRank,   &Rankings::SendPlayerRank},
        {Code::AskRoundScore,   &Rankings::SendRoundScore},
        {Code::AskDescriptions, &Rankings::SendDescriptions},
        {Code::AskAwards,       &Rankings::SendAwards},
        {Code::AskMultiple,     &Rankings::SendMultiple},
    };
    // clang-format on
    if (command.type == Code::AskList) return SendList(channel);
    // These requests begin with the id of a contest, four bytes long. Shorter or unknown ones get
    // no answer, and neither do those for a contest that this channel doesn't list.
    const auto answer = kAnswers.find(command.type);
    if (answer == kAnswers.end() || command.content.size() < sizeof(std::uint32_t)) return;
    const Contest* const contest = m_contests->Find(command.Read().ReadUint32());
    if (contest && channel.Lists(*contest)) (this->*answer->second)(channel, *contest);
}

// Sending

void Rankings::Deliver(const Channel& channel, const Message& command) const {
    // A command for the slot machine travels inside one of the slot's own messages. For a room,
    // the command is dropped if the player has no seat there any more.
    if (channel.kind == Channel::OfLobby)
        m_hub.exchange.Send(*channel.player, kLobbyAddress, command);
    else if (channel.kind == Channel::OfSlot)
        m_hub.exchange.Send(*channel.player, Slot::kAddress, Message::Of(Pv2::SlotCode::Ranking, command));
    else if (Seat* const seat = channel.FindSeat())
        m_hub.exchange.SendPass(*seat, kPassType, command);
}

template <class T, class Trailer>
void Rankings::SendLines(const Channel& channel, Code::Answer code, const std::vector<T>& lines, const Trailer& trailer) const {
    SendParts(code, m_hub.exchange.NextSerial(), lines, kLinesInPart, trailer, [&](const Message& part) { Deliver(channel, part); });
}

void Rankings::Push(const Contest& contest, Answer answer) const {
    for (const Channel& channel : m_open) {
        if (channel.Lists(contest)) (this->*answer)(channel, contest);
    }
}

// Answers

void Rankings::SendList(const Channel& channel) {
    // A client may ask for the list again. A second entry would make it receive each later event
    // twice.
    if (std::ranges::find(m_open, channel) == m_open.end()) m_open.push_back(channel);
    std::vector<Pv2::NewRankingListInfo> list;
    for (const Contest& contest : m_contests->All()) {
        // Contests that haven't begun stay in the list, so a client can already ask for their
        // details.
        if (!channel.Lists(contest) || contest.IsOver()) continue;
        const ContestPlan& plan = contest.plan;
        list.push_back({plan.order, plan.name, contest.id, contest.ExAwards(), true, {}, {}, plan.type});
    }
    SendLines(channel, Code::List, list, Velkor::EmptyType());
    // Whether scores are multiplied now is part of the answer to AskStart, which a client sends only once for each ranking. But the page of
    // the slot machine is new at each visit, and has to know it again.
    for (const Contest& contest : m_contests->All()) {
        if (channel.kind == Channel::OfSlot && channel.Lists(contest) && contest.Multiple() > 1) SendMultiple(channel, contest);
    }
}

// Sent on request and also pushed when a contest begins. A client that asked earlier got it
// without the parts that need IsRunning, and the push brings them.
void Rankings::SendStart(const Channel& channel, const Contest& contest) const {
    const std::uint32_t id = contest.id;
    const ContestPlan& plan = contest.plan;
    if (contest.IsRunning()) Send(channel, Code::HaveRanking, Pv2::HaveRankingMsg{plan.name, L"比賽進行中！", contest.Url()}, id);
    Send(channel, Code::Info, contest.Info(), id);
    if (contest.IsRunning()) Send(channel, Code::Running, id);
    SendLines(channel, Code::Conditions, contest.Conditions(), id);
    SendLines(channel, Code::ExAwards, contest.ExAwards(), id);
    if (contest.Multiple() > 1) SendMultiple(channel, contest);

    if (plan.type == Pv2::RANKING_ROUND) {
        const Pv2::RoundScoreHistory history{static_cast<std::int32_t>(plan.bestRounds), contest.EntryOf(*channel.player).bestRounds};
        Send(channel, Code::RoundHistory, history, id);
        SendRoundScore(channel, contest);
        SendPlayerRank(channel, contest);
    } else if (plan.type == Pv2::RANKING_TICKET) {
        Send(channel, Code::Tickets, Pv2::TicketSetting{id, {1, 0, 0}, {}});  // the client ignores these values
        SendTickets(channel, contest);
    } else if (const auto& monster = contest.monster) {
        Send(channel, Code::Monster, monster->Setting());
        Send(channel, Code::Location, monster->Location());
        // Each attack already contains the ranking's id, so this list carries none of its own.
        SendLines(channel, Code::Attacks, monster->Attacks(), Velkor::EmptyType());
        Send(channel, Code::AttackPoint, monster->PointsOf(channel.player->account));
    }
}

void Rankings::SendScore(const Channel& channel, const Contest& contest) const {
    const std::int32_t score = contest.EntryOf(*channel.player).score;
    Send(channel, Code::Score, Pv2::ScoreWithDescription{0, score, L"目前積分 " + std::to_wstring(score)}, contest.id);
    SendRanks(channel, contest);
}

// Sends three views of the ranks: the top, the player's neighbours and the players at the same
// table. All come from a single GetStanding, so they agree with each other.
void Rankings::SendRanks(const Channel& channel, const Contest& contest) const {
    const Standing standing = contest.GetStanding();
    const Account& account = channel.player->account;
    Send(channel, Code::TopPlayers, standing.Top(), contest.id);

    const std::int32_t rank = standing.RankOf(account.id);
    // RankOf gives 0 to a player who isn't ranked. He is placed after the last: with 7 ranked
    // players his place is 8, and ranks 7 to 9 are requested. A player of rank 4 gets 3 to 5.
    const auto place = rank ? rank : static_cast<std::int32_t>(standing.players.size()) + 1;
    Pv2::PlayerRankOrder neighbours{contest.id, standing.Ranks(place - 1, place + 1)};
    // The standing has no line for an unranked player, so his own is added with zeros.
    if (!rank) neighbours.ranks.push_back({0, 0, account.nickname});
    Send(channel, Code::Neighbours, neighbours);

    Pv2::RankOrderInfoGroup table{contest.id, {{account.id, rank}}};
    // Without a seat, as in the lobby and the slot machine, the table holds only the player. His
    // own entry is already first, so the loop skips his seat.
    if (const Seat* const seat = channel.FindSeat()) {
        for (const Seat* other : seat->room.TableOf(*seat)) {
            if (other != seat) table.orders.push_back({other->player.account.id, standing.RankOf(other->player.account.id)});
        }
    }
    Send(channel, Code::TableRanks, table);
}

void Rankings::SendPlayerRank(const Channel& channel, const Contest& contest) const {
    Send(channel, Code::PlayerRank, contest.GetStanding().For(channel.player->account.id), contest.id);
}

void Rankings::SendRoundScore(const Channel& channel, const Contest& contest) const {
    const Contest::Entry entry = contest.EntryOf(*channel.player);
    const auto turns = static_cast<std::int32_t>(contest.plan.bestRounds);
    // Runs from 0 to bestRounds - 1 and starts over: with bestRounds 10, it is 3 after 23 rounds
    // and 0 after 30. bestRounds must not be 0 in this type of contest.
    const auto turn = static_cast<std::int32_t>(entry.rounds % contest.plan.bestRounds);
    Send(channel, Code::RoundScore, Pv2::RankingRoundCurScore{turn, turns, entry.lastRound}, contest.id);
}

void Rankings::SendDescriptions(const Channel& channel, const Contest& contest) const {
    SendLines(channel, Code::Descriptions, contest.Descriptions(), contest.id);
}

void Rankings::SendAwards(const Channel& channel, const Contest& contest) const {
    SendLines(channel, Code::Awards, contest.Awards(), contest.id);
}

void Rankings::SendMultiple(const Channel& channel, const Contest& contest) const {
    // A factor of 1 means that nothing is multiplied, so the same message can report the start and
    // the end.
    Send(channel, Code::Multiple, Pv2::MultipleInfo{contest.id, contest.Multiple() > 1, contest.Multiple()});
}

// Events of the contests

void Rankings::OnScored(const Contest& contest, Player& player) {
    for (const Channel& channel : m_open) {
        if (!channel.Lists(contest)) continue;
        // The players share one monster, so an attack goes to each channel that lists the contest,
        // whoever made it. A round that brought no points isn't reported as an attack.
        if (contest.monster && contest.EntryOf(player).lastRound) SendAttack(channel, contest);
        if (channel.player == &player) SendWin(channel, contest);
        // Other players' rounds renew the ranks only in rooms. The lobby and the slot machine get
        // them just for their own player's rounds.
        if (channel.player == &player || channel.FindSeat()) SendRanks(channel, contest);
    }
}

void Rankings::SendWin(const Channel& channel, const Contest& contest) const {
    const std::int32_t won = contest.EntryOf(*channel.player).lastRound;
    // This type reports a round even if it brought 0 points, because the turn has moved on. The
    // others report only a result other than 0.
    if (contest.plan.type == Pv2::RANKING_ROUND) {
        Send(channel, Code::RoundOver, Pv2::RankingRoundInfo{won}, contest.id);
        SendRoundScore(channel, contest);
        SendPlayerRank(channel, contest);
    } else if (won) {
        Send(channel, Code::WinScore, Pv2::ScoreWithDescription{0, won, L"積分 +" + std::to_wstring(won)}, contest.id);
    }
    if (contest.plan.type == Pv2::RANKING_TICKET) SendTickets(channel, contest);
}

void Rankings::SendTickets(const Channel& channel, const Contest& contest) const {
    const Contest::Entry entry = contest.EntryOf(*channel.player);
    const Standing standing = contest.GetStanding();
    const std::int32_t rank = standing.RankOf(channel.player->account.id);
    Send(channel, Code::TicketScore, Pv2::TicketPlayerScore{contest.id, {entry.score, entry.lastRound}});
    Send(channel, Code::TicketRank, Pv2::TicketPlayerRank{contest.id, rank, entry.score, standing.Ranks(rank - 1, rank + 1)});
}

// Must follow an attack, since it reads the last one. OnScored makes sure of that with lastRound.
void Rankings::SendAttack(const Channel& channel, const Contest& contest) const {
    const Monster& monster = *contest.monster;
    Send(channel, Code::Attack, monster.Attacks().back());
    if (const auto& blow = monster.FinalAttack()) {
        // The monster has already been replaced by the next at full life. So the zero life of the
        // defeated one is built from the blow, and the new one is presented after it.
        Send(channel, Code::Life, Pv2::MonsterLife{contest.id, blow->index, 0});
        Send(channel, Code::FinalAttack, *blow);
        Send(channel, Code::Monster, monster.Setting());
        Send(channel, Code::Location, monster.Location());
    } else {
        Send(channel, Code::Life, monster.Life());
    }
    Send(channel, Code::AttackPoint, monster.PointsOf(channel.player->account));
}

void Rankings::SendResult(const Channel& channel, const Contest& contest) const {
    const auto top = contest.GetStanding().Top().players;
    const Pv2::ResultInfoOld result{contest.plan.name + L" 比賽結束，得獎的是：", {top[0].nickname, top[1].nickname, top[2].nickname}};
    Send(channel, Code::Result, result, contest.id);
}

// Only the rankings of rooms are refreshed. The client doesn't read those of the slot machine while it is closed, so they would pile up.
void Rankings::RefreshRooms() {
    // Each run orders the next, so the single call in OnOpened is enough.
    m_hub.loop.After(kRefreshEvery, [this] { RefreshRooms(); });
    // Drops the rooms that players have left. Channels without a room stay until OnGone.
    std::erase_if(m_open, [](const Channel& channel) { return channel.room && !channel.FindSeat(); });
    for (const Channel& channel : m_open) {
        for (const Contest& contest : m_contests->All()) {
            // Contests whose rivalsPace is 0 aren't refreshed; their ranks are sent when a round
            // counts.
            if (!channel.room || !channel.Lists(contest) || !contest.IsRunning() || !contest.plan.rivalsPace) continue;
            if (contest.plan.type == Pv2::RANKING_ROUND) SendPlayerRank(channel, contest);
            SendRanks(channel, contest);
        }
    }
}

}
