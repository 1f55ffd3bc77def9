/*
 * Answers clients' questions about contests and jackpots, and tells them about changes they didn't
 * ask for. OnOpened must run first, because it finds the Contests module that the handlers use.
 * OnCommand remembers the sender in `m_listening` and then dispatches the command through the
 * table. OnScored and OnEnded push news to these listeners, so a player who has never sent a
 * command here gets none.
 */
#include "practice/services/contests/ContestService.h"

#include "practice/Hub.h"
#include "practice/services/table/JackPots.h"

namespace practice {
namespace {

namespace Code = Pv2::ContestCode;

constexpr std::size_t kContestsInPart = 4, kLinesInPart = 3, kJackPotsInPart = 12;
constexpr std::int32_t kAttackersShown = 5;

const Module::Kind s_kind = Module::Kind::Of<ContestService>("contest service");

}

// One template serves four commands that differ just in the answer's code and the Contest method
// that makes the list. `list` is `auto` because those methods return different types. An unknown
// id gets no answer.
template <Code::Answer answer, auto list>
void ContestService::OnAskLines(Player& player, std::uint32_t id) {
    const Contest* const contest = m_contests->Find(id);
    if (!contest) return;
    SendList(player, answer, (contest->*list)(), kLinesInPart, id);
}

// clang-format off
const Pv2::CommandTable<ContestService, Player&> ContestService::kCommands = {
    {Code::AskList,         &ContestService::OnAskList},
    {Code::AskListOfGame,   &ContestService::OnAskListOfGame},
    {Code::AskStanding,     &ContestService::OnAskStanding},
    {Code::AskDescriptions, &ContestService::OnAskLines<Code::Descriptions, &Contest::Descriptions>},
    {Code::AskAwards,       &ContestService::OnAskLines<Code::Awards, &Contest::Awards>},
    {Code::AskExAwards,     &ContestService::OnAskLines<Code::ExAwards, &Contest::ExAwards>},
    {Code::AskConditions,   &ContestService::OnAskLines<Code::Conditions, &Contest::Conditions>},
    {Code::AskJackPots,     &ContestService::OnAskJackPots},
    {Code::AskJackPot,      &ContestService::OnAskJackPot},
};
// clang-format on

void ContestService::OnOpened() {
    m_contests = m_hub.Find<Contests>();
    m_contests->Watch(*this);
}

void ContestService::OnCommand(Player& player, const Message& command) {
    // Any command makes the player a listener, even one that the table doesn't know.
    m_listening.insert(&player);
    Dispatch(kCommands, player, command);
}

void ContestService::Push(const Message& command) const {
    for (Player* player : m_listening) Send(*player, command);
}

void ContestService::OnAskListOfGame(Player& player, std::uint16_t gameId) {
    std::vector<Pv2::PreRankingInfo> list;
    for (const Contest& contest : m_contests->All()) {
        const Room* const room = m_hub.FindRoom(contest.plan.theme);
        // A game id of 0 asks for the contests of all games. Contests whose theme isn't a room's
        // name are left out, as are those that are over.
        if (!room || contest.IsOver() || (gameId && room->GameId() != gameId)) continue;
        list.push_back({contest.themeId,
                        contest.plan.theme,
                        contest.id,
                        true,
                        contest.Url(),
                        {},
                        contest.ExAwards(),
                        contest.Info(),
                        m_hub.calendar.Now()});
    }
    SendList(player, Code::List, list, kContestsInPart, gameId);
}

void ContestService::OnAskStanding(Player& player, std::uint32_t id) {
    const Contest* const contest = m_contests->Find(id);
    if (!contest) return;
    // In a monster contest the monster, its place and the player's own attack points go out before
    // the standing.
    if (const auto& monster = contest->monster) {
        Send(player, Message::Of(Code::Monster, monster->Setting()));
        Send(player, Message::Of(Code::Location, monster->Location()));
        Send(player, Message::Of(Code::AttackPoint, monster->PointsOf(player.account)));
    }
    const Pv2::RankingInfoWithRankingId standing{id, contest->GetStanding().For(player.account.id), contest->Entrants()};
    Send(player, Message::Of(Code::Standing, standing));
}

void ContestService::OnAskJackPots(Player& player) {
    const std::vector<Pv2::JackPotInfo> all = m_hub.Find<JackPots>()->Describe();
    std::size_t at = 0;
    // The body runs at least once, so the client gets an empty list if there are no jackpots. 30
    // jackpots are sent as 12, 12 and 6.
    do {  // in parts: the client adds each list to those before
        const std::size_t end = std::min(at + kJackPotsInPart, all.size());
        Send(player, Message::Of(Code::JackPots, std::vector(all.begin() + at, all.begin() + end)));
        at = end;
    } while (at < all.size());
}

void ContestService::OnAskJackPot(Player& player, std::uint32_t id) {
    for (const Pv2::JackPotInfo& info : m_hub.Find<JackPots>()->Describe()) {
        if (info.id == id) Send(player, Message::Of(Code::JackPot, info));
    }
}

void ContestService::OnScored(const Contest& contest, Player& player) {
    const auto& monster = contest.monster;
    // Contest::Count must have handled the round already, since `lastRound` is read here. A round
    // of 0 points didn't hit the monster, so there is nothing to tell.
    if (!monster || !contest.EntryOf(player).lastRound) return;
    // After a final blow the monster's setting and location are sent again; an ordinary hit
    // changes just its life.
    if (const auto& blow = monster->FinalAttack()) {
        Push(Message::Of(Code::FinalAttack, *blow));
        Push(Message::Of(Code::Monster, monster->Setting()));
        Push(Message::Of(Code::Location, monster->Location()));
    } else {
        Push(Message::Of(Code::Life, monster->Life()));
    }
    const Pv2::MonsterAttackOrder order{contest.id, monster->Life().monsterNo, contest.GetStanding().Ranks(1, kAttackersShown)};
    Push(Message::Of(Code::AttackOrder, order));
    // The order of attackers goes to all listeners, but these points are the player's own and go
    // to nobody else.
    if (m_listening.contains(&player)) Send(player, Message::Of(Code::AttackPoint, monster->PointsOf(player.account)));
}

void ContestService::OnEnded(const Contest& contest) {
    // The message is about a room's theme, so the end of a contest without a room isn't announced
    // here.
    if (m_hub.FindRoom(contest.plan.theme))
        Push(Message::Of(Code::ThemeState, Pv2::ThemeStatNotify{contest.themeId, Pv2::ThemeStatNotify::kClosed}));
}

}
