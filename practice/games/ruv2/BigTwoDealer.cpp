/*
 * Plays a match of several rounds among four players, driven by waits whose callbacks start the
 * next step. A round deals the cards, may exchange some, takes turns until a hand is empty, and
 * pays the winner. `m_holdings` has the cards of each chair, `m_table` the combination to beat,
 * `m_lastPlayer` who played it, and `m_turn` who comes next; `Play` keeps these in step for
 * players and bots alike. After each result, `IsLastRound` chooses between another deal and the
 * end of the match. The penalty for leaving is worked out from the same holdings, so it depends on
 * how far the round has come.
 */
#include "practice/games/ruv2/BigTwoDealer.h"

#include "net/PlatformGames.h"
#include "practice/Hub.h"
#include "practice/games/ruv2/rules/Bot.h"
#include "practice/games/table/CardSwap.h"
#include "practice/games/table/TableRoom.h"
#include "practice/services/player/Titles.h"

namespace practice::bigtwo {
namespace {

using namespace Ruv2;

// How long the client shows something, and how long the commands may take on their way. In milliseconds.
constexpr std::uint64_t kFullTableShow = 600, kDealShow = 8000, kExchangeOffer = 15000, kResultShow = 12000;
constexpr std::uint64_t kSlack = 4000, kAcknowledgement = 20000;
constexpr std::uint32_t kPauseSeconds = 15;
constexpr int kDeckSize = kSeats * kHandSize;

// Gives the reason for sending a player away, by the first command of the wait they missed. The
// exchange and the turns aren't listed, because their waits decide for a late player instead.
constexpr std::pair<RequestCode, LeaveRoomReason> kMissedSteps[] = {
    {U2G_CHANGE_FINISH, LEAVE_CHANGE_CARD_TIMEOUT},  {U2G_REPLACEMENT_INFO, LEAVE_REPLACEMENT_TIMEOUT},
    {U2G_ROUND_OPEN_INFO, LEAVE_GAME_START_TIMEOUT}, {U2G_PLAYING, LEAVE_GAME_START_TIMEOUT},
    {U2G_NEXT_ROUND, LEAVE_ROUND_RESULT_TIMEOUT},    {U2G_QUIT_GAME, LEAVE_FINAL_RESULT_TIMEOUT},
};

/// Words by which missions and jackpots know the winner's last combination, by its type.
constexpr const char* kHandWords[] = {"highCard",  "pair",        "threeOfAKind",  "straight", "flush",
                                      "fullHouse", "fourOfAKind", "straightFlush", "special"};

int ReadCard(std::string_view word) {
    const PokerCard card = ReadPokerCard(word);
    // The threes are the lowest with rank 0, and an ace, read as 14, gets 11. The two would get
    // -1, so it is moved to its own high rank.
    return card.rank == 0 ? -1 : (card.rank == 2 ? RANK_2 : card.rank - 3) * SUIT_NONE + card.suit;
}

const LaidCheck s_check("Ruv2", [](std::string cards, Chance& chance) { Stack(NumberedDeck(kDeckSize), chance, cards, ReadCard); });

// The sizes only add up if each card was found and removed. If one of three cards isn't among 13,
// 11 remain, and 11 + 3 isn't 13.
bool AreAmong(const Cards& some, const Cards& held) { return Without(held, some).size() + some.size() == held.size(); }

}

const Pv2::CommandTable<BigTwoDealer, Chair&> BigTwoDealer::kCommands = {
    {U2G_ROOM_INFO, &BigTwoDealer::OnRoomInfo},      {U2G_USER_INFO, &BigTwoDealer::OnUserInfo}, {U2G_DISCARD, &BigTwoDealer::OnOutOfTurn},
    {U2G_PASS, &BigTwoDealer::OnOutOfTurn},          {U2G_PAUSE, &BigTwoDealer::OnPause},        {U2G_AGENT, &BigTwoDealer::OnAgent},
    {U2G_MOBILE_AGENT, &BigTwoDealer::OnBackground},
};

BigTwoDealer::BigTwoDealer(TableRoom& room, const Terms& terms)
    : Dealer(room, {.botMoney = std::max<std::uint32_t>(terms.room.scorePerCard * 4 * Pv2::PlatformGame::BigTwo.limitMultiple, 1000)}),
      m_terms(terms),
      m_judge(terms.room.ruleFlags) {}

// --- The opening

void BigTwoDealer::TellCount() {
    if (Gathers()) Send(Message::Of(G2U_PENDING_NUMBER, static_cast<std::uint8_t>(NumTaken())));
}

void BigTwoDealer::Start() {
    for (const Chair& chair : m_chairs) {
        m_holdings[chair.index].nickname = chair.player->account.nickname;
        // `EndRound` may limit what each loser pays to the winner's money at this moment, and
        // `EndGame` subtracts the experience to show what was gained.
        m_holdings[chair.index].startMoney = chair.Money();
        m_holdings[chair.index].startExperience = chair.player->CareerIn(m_room.GameId()).Experience();
    }
    After(kFullTableShow, [this] { Open(); });
}

// Each client goes through these steps at its own pace.
void BigTwoDealer::Open() {
    Send(Message(G2U_GAME_START));
    // The cards must be dealt before the waits begin, because `TellCards` sends them along with
    // the leader. The three waits run side by side, so a fast client needn't stay behind a slow
    // one. Play only goes on when the last of them, for `U2G_PLAYING`, is over.
    Deal();
    Wait({.commands = {U2G_REPLACEMENT_INFO}, .time = kAcknowledgement, .each = [this](Chair& chair) { Welcome(chair); }});
    Wait({.commands = {U2G_ROUND_OPEN_INFO}, .time = kAcknowledgement + kSlack, .each = [this](Chair& chair) { TellCards(chair); }});
    AwaitPlayers();
}

void BigTwoDealer::Welcome(Chair& chair) {
    chair.Send(Message::Of(G2U_REPLACEMENT_INFO, SeatOrder{{AccountOf(0), AccountOf(1), AccountOf(2), AccountOf(3)}}));
    // Each pair of players is reported once in both directions, when the second of the two becomes
    // ready.
    for (const Chair& other : m_chairs) {
        if (!m_holdings[other.index].isReady) continue;
        chair.Send(Message::Of(G2U_CANCEL_HOUR_GLASS, AccountOf(other.index)));
        other.Send(Message::Of(G2U_CANCEL_HOUR_GLASS, AccountOf(chair.index)));
    }
    // Set after the loop, so that the chair isn't reported to itself.
    m_holdings[chair.index].isReady = true;
}

void BigTwoDealer::Deal() {
    std::vector<int> deck = Shuffled(NumberedDeck(kDeckSize), ReadCard);
    const int first = FirstComer();
    for (int i = 0; i < kSeats; ++i) {
        // The first comer gets the first share of the deck, and the others follow around the
        // table: if that is chair 2, the order is 2, 3, 0, 1.
        Holding& holding = m_holdings[(first + i) % kSeats];
        const auto share = std::span(deck).subspan(i * kHandSize, kHandSize);
        std::ranges::sort(share);
        holding.cards.clear();
        for (const int card : share) holding.cards.push_back({CardSuit(card % SUIT_NONE), CardRank(card / SUIT_NONE)});
        // Without this, a player who makes no choice in the next exchange would give the cards of
        // the last one again.
        holding.given.clear();
        holding.hasPaused = false;
    }
    ++m_round;
    m_isDealt = true;
    m_table = {};
    // Needs the new hands and the new round number, so it comes last.
    FindLeader();
}

void BigTwoDealer::FindLeader() {
    const auto holder = std::ranges::find_if(m_holdings, [this](const Holding& own) { return Contains(own.cards, m_judge.LowestCard()); });
    // The holder of the lowest card leads if the opening rule applies. Otherwise it is
    // `m_lastPlayer`, who still is the winner of the round before.
    m_turn = Opens() ? static_cast<int>(holder - m_holdings.begin()) : m_lastPlayer;
}

// True until someone has played a card, in the first round, or in each round if the winner doesn't
// lead. `TakePlay` and `PlayFor` pass it on, because the first combination is judged differently.
bool BigTwoDealer::Opens() const { return PlayersWhoPlayed() == 0 && (m_round == 1 || !m_judge.Has(RULE_WINNER_LEADS)); }

void BigTwoDealer::TellCards(const Chair& chair) {
    const RoundOpenInfo info{static_cast<std::uint8_t>(m_round), m_terms.room.roomByte1, m_holdings[chair.index].cards, AccountOf(m_turn),
                             m_terms.multiplier};
    chair.Send(Message::Of(G2U_ROUND_OPEN_INFO, info));
}

void BigTwoDealer::AwaitPlayers() {
    // From the second round on, the client may still be showing the last result when the cards are
    // dealt. So the time covers both displays and the way back: 12 + 8 + 20 = 40 seconds.
    Wait({.commands = {U2G_PLAYING}, .time = kResultShow + kDealShow + kAcknowledgement, .then = [this] {
              m_terms.exchanges ? AskForExchange() : StartPlay();
          }});
}

// --- The exchange

void BigTwoDealer::AskForExchange() {
    Send(Message(G2U_CHANGE_START));
    // A choice with cards that the player doesn't hold leaves `given` as it was, so the comparison
    // at the end of `take` fails and the choice is refused. If time runs out, only a chair without
    // a connected player gets its cards chosen; a late player's `given` stays empty.
    Wait({.commands = {U2G_CHANGE_THREE},
          .time = kExchangeOffer + kSlack,
          .take =
              [this](Chair& chair, const Message& command) {
                  Holding& holding = m_holdings[chair.index];
                  const Cards given = command.Read().ReadObject<ChangeThreeInfo>().cards;
                  if (AreAmong(given, holding.cards))
                      holding.given = given;
                  else
                      chair.Send(Message::Of(G2U_PLAY_PERMIT_CHANGE_THREE_ERROR, std::uint8_t{1}));
                  return holding.given == given;
              },
          .decide =
              [this](Chair& chair) {
                  if (!chair.seat) m_holdings[chair.index].given = PoorCards(m_judge, m_holdings[chair.index].cards);
              },
          .pause = {1000, 3500},
          .each = [this](Chair& chair) { Send(Message::Of(G2U_CHANGE_NOTICE, AccountOf(chair.index))); },
          .then = [this] { Exchange(); }});
}

void BigTwoDealer::Exchange() {
    // Copied for all chairs before any hand changes, because each player receives what another one
    // gives.
    std::vector<Cards> given;
    for (const Holding& holding : m_holdings) given.push_back(holding.given);
    const std::vector<Cards> received = Swapped(given, m_cards);
    for (int i = 0; i < kSeats; ++i) {
        Holding& holding = m_holdings[i];
        holding.cards = Without(holding.cards, given[i]);
        holding.cards.insert(holding.cards.end(), received[i].begin(), received[i].end());
        std::sort(holding.cards.begin(), holding.cards.end());
    }
    // The lowest card may have changed hands, and with it the lead.
    FindLeader();
    for (const Chair& chair : m_chairs)
        chair.Send(Message::Of(G2U_CHANGE_RESULT, ChangeThreeResult{given[chair.index], received[chair.index], AccountOf(m_turn)}));
    Wait({.commands = {U2G_CHANGE_FINISH}, .time = kAcknowledgement, .then = [this] { StartPlay(); }});
}

// --- The turns

void BigTwoDealer::StartPlay() {
    Send(Message(G2U_CHANGE_FINISH));
    m_takesTurns = true;
    AskForTurn();
}

void BigTwoDealer::AskForTurn() {
    // Asks one chair at a time and calls itself again, since `Play` has already moved `m_turn` on.
    // After a pass, the hand of the last player can't be empty, because the round would have ended
    // with their play. A `roomByte2` of 20 gives 20 * 1000 + 4000 = 24000 ms.
    Wait({.chairs = Only(m_turn),
          .commands = {U2G_DISCARD, U2G_PASS},
          .time = m_terms.room.roomByte2 * 1000u + kSlack,
          .take = [this](Chair& chair, const Message& command) { return TakePlay(chair, command); },
          .decide = [this](Chair& chair) { PlayFor(chair); },
          .pause = {900, 1900},
          .then = [this] { m_holdings[m_lastPlayer].cards.empty() ? EndRound() : AskForTurn(); }});
}

bool BigTwoDealer::TakePlay(Chair& chair, const Message& command) {
    PokerHand hand{HAND_PASS};
    std::optional<PLAY_RUV2_HINT> refusal;
    if (command.type == U2G_PASS) {
        // Whoever leads must play something.
        if (m_table.type == HAND_NONE) refusal = WRONG_HAND_TYPE;
    } else {
        // The type is worked out from the cards; the one in the client's message isn't used.
        hand = Judge::Classify(command.Read().ReadObject<PokerHand>().cards);
        // The cards are first looked up in the player's hand, and only then judged against the
        // table.
        refusal = AreAmong(hand.cards, m_holdings[chair.index].cards) ? m_judge.Refusal(hand, m_table, Opens()) : WRONG_HAND_TYPE;
    }
    refusal ? chair.Send(Message::Of(G2U_ACTION_ERROR, std::uint8_t{*refusal})) : Play(chair, hand);
    return !refusal;
}

void BigTwoDealer::PlayFor(Chair& chair) {
    Situation situation{m_holdings[chair.index].cards, m_table, Opens()};
    // Starts at 1 to leave out the chair itself. The bot's choice can thus depend on how close
    // another player is to winning.
    for (int i = 1; i < kSeats; ++i)
        situation.fewestOfOthers = std::min(situation.fewestOfOthers, m_holdings[(chair.index + i) % kSeats].cards.size());
    Play(chair, Choose(m_judge, situation));
}

void BigTwoDealer::Play(Chair& chair, const PokerHand& hand) {
    // Moved on first, because both the test for a finished trick and the message below need the
    // next player.
    m_turn = (chair.index + 1) % kSeats;
    if (hand.type != HAND_PASS) {
        Cards& cards = m_holdings[chair.index].cards;
        cards = Without(cards, hand.cards);
        m_table = hand;
        m_lastPlayer = chair.index;
        if (cards.empty()) return;  // this combination isn't sent here, because the round's result contains it
    } else if (m_turn == m_lastPlayer) {
        // All others have passed, so the last player leads again and may play any type. If chair 1
        // played and 2, 3 and 0 pass, `m_turn` is back at 1 after the third pass.
        m_table = {};
    }
    const PlayActionInfo action{m_table.type != HAND_NONE, AccountOf(m_turn), AccountOf(chair.index), hand};
    Send(Message::Of(hand.type == HAND_PASS ? G2U_PASS : G2U_DISCARD, action));
}

// --- The results

int BigTwoDealer::PlayersWhoPlayed() const {
    return static_cast<int>(std::ranges::count_if(m_holdings, [](const Holding& holding) { return holding.cards.size() < kHandSize; }));
}

std::int64_t BigTwoDealer::Multiplied(std::size_t cards, int signets) const {
    // Eight cards at a stake of 10 make 80. With a multiplier of 2, two signets raise this to 320.
    // An empty hand always gives 0.
    std::int64_t amount = std::int64_t{Stake()} * static_cast<int>(cards);
    while (signets-- > 0) amount *= m_terms.multiplier;
    return amount;
}

void BigTwoDealer::EndRound() {
    const int winner = m_lastPlayer;
    RoundResultInfo result{AccountOf(winner), m_table.type, m_table.cards};
    // Both flags count as one more signet for each loser: the first if nobody but the winner has
    // played a card, the second if the winner's last combination contains the lowest card and the
    // rule is on.
    result.signetFlag1 = PlayersWhoPlayed() == 1;
    result.signetFlag2 = m_judge.Has(RULE_LAST_THREE_DOUBLES) && Contains(m_table.cards, m_judge.LowestCard());

    std::vector<Outcome> outcomes(kSeats, {.stake = Stake()});
    std::int64_t pot = 0;
    for (const Chair& chair : m_chairs) {
        Holding& holding = m_holdings[chair.index];
        const int signets = Judge::SignetsOf(holding.cards) + result.signetFlag1 + result.signetFlag2;
        // A loser pays no more than they have and, if wins are limited, no more than the winner
        // brought to the match. The winner's hand is empty, so their own share is 0 and they need
        // no special case.
        std::int64_t due = std::min<std::int64_t>(Multiplied(holding.cards.size(), signets), chair.Money());
        if (m_terms.limitsWins) due = std::min<std::int64_t>(due, m_holdings[winner].startMoney);
        outcomes[chair.index].amount = -due;
        pot += due;
    }
    // The winner gets exactly what the others pay, so the amounts add up to 0 before `Pay`.
    outcomes[winner].amount += pot;
    outcomes[winner].hand = result.signetFlag1 ? "homeRun" : kHandWords[m_table.type];
    const std::vector<std::int64_t> paid = Pay(outcomes);

    for (const Chair& chair : m_chairs) {
        Holding& holding = m_holdings[chair.index];
        result.users[chair.index] = {.accountId = AccountOf(chair.index),
                                     .nickname = holding.nickname,
                                     .cards = holding.cards,
                                     .resultValue2 = OnWire(paid[chair.index]),
                                     .roundScore = OnWire(chair.total),
                                     .money = OnWire(chair.Money())};
        // Kept now, because the next deal replaces the cards from which it is worked out. `Quit`
        // may need it afterwards.
        holding.fineOfLastRound = FineOf(chair);
        holding.agentEnds = 0;
    }
    m_isDealt = m_takesTurns = false;
    // Tested after the payment, which may have left someone bankrupt. From here on, leaving a
    // decided match costs nothing.
    m_isDecided = IsLastRound();
    Send(Message::Of(G2U_ROUND_RESULT, result));
    Wait({.commands = {U2G_NEXT_ROUND}, .time = kResultShow + kAcknowledgement, .then = [this] { NextRound(); }});
}

bool BigTwoDealer::IsLastRound() const {
    // Running out of money only ends the match if there is a stake.
    return m_round >= m_terms.room.roomByte1 || (Stake() != 0 && IsAnyoneBankrupt()) || HasAnyoneLeft() || IsCalledOff();
}

void BigTwoDealer::NextRound() {
    // Asked again, because a player may have left while the result was shown.
    if (IsLastRound()) return EndGame();
    Deal();
    for (const Chair& chair : m_chairs) TellCards(chair);
    AwaitPlayers();
}

void BigTwoDealer::EndGame() {
    GameResultInfo result{static_cast<std::uint32_t>(m_round)};
    for (const Chair& chair : m_chairs) {
        const Holding& holding = m_holdings[chair.index];
        const std::uint32_t gained = chair.hasLeft ? 0 : chair.player->CareerIn(m_room.GameId()).Experience() - holding.startExperience;
        result.users[chair.index] = {AccountOf(chair.index), holding.nickname, OnWire(gained), OnWire(chair.total)};
    }
    Send(Message::Of(G2U_GAME_RESULT, result));
    End();
    Wait({.commands = {U2G_QUIT_GAME}, .time = kResultShow + kAcknowledgement});
}

// --- Leaving

std::uint32_t BigTwoDealer::FineOf(const Chair& chair) const {
    // The client asks players who want to leave to confirm the penalty. Before it shows the first deal, it can't name an amount. So the
    // player only pays the least penalty until the client has shown this deal.
    if (m_round == 0 || (m_round == 1 && IsWaitedFor(chair, U2G_PLAYING))) return *LeastFine();
    const Cards& cards = m_holdings[chair.index].cards;
    // The penalty grows with the cards still held, like a loss, but doesn't fall below the least
    // one.
    const std::int64_t fine = Multiplied(cards.size(), m_judge.FineSignets(cards, PlayersWhoPlayed()));
    return OnWire(std::max<std::int64_t>(fine, *LeastFine()));
}

std::optional<std::uint32_t> BigTwoDealer::LeastFine() const { return Stake() * Pv2::PlatformGame::BigTwo.limitMultiple; }

// A hand only counts once the client has asked for its cards, even though it is dealt earlier.
bool BigTwoDealer::HoldsHand(const Chair& chair) const { return m_isDealt && !IsWaitedFor(chair, U2G_ROUND_OPEN_INFO); }

bool BigTwoDealer::Fine(Chair& chair) {
    // An amount set by `Quit` takes precedence over one worked out from the present cards.
    if (!m_isDecided) Take(chair, m_holdings[chair.index].fine.value_or(FineOf(chair)));
    return false;
}

void BigTwoDealer::Quit(Seat& seat, LeaveRoomReason reason) {
    // The next round may be dealt already, while the player is still looking at the last result. Then the client has asked them to
    // confirm the penalty of the last round.
    const Chair* const chair = FindChair(seat);
    if (chair && reason == LEAVE_IN_ROUND_RESULT && m_round > 1 && IsWaitedFor(*chair, U2G_PLAYING))
        m_holdings[chair->index].fine = m_holdings[chair->index].fineOfLastRound;
    // Comes after the amount is set, so that the penalty agrees with what the player has
    // confirmed.
    Resign(seat);
}

void BigTwoDealer::OnLeft(Chair& chair) {
    if (chair.hasLeft && m_round > 0) Send(Message::Of(G2U_PLAYER_LOST_LINK, PlayerLostLink{AccountOf(chair.index)}), AllBut(chair));
}

void BigTwoDealer::Remove(Chair& chair, const Waiting& missed) {
    for (const auto& [request, reason] : kMissedSteps) {
        if (request == missed.commands.front()) chair.Send(Message::Of(G2U_LEAVE_ROOM, std::uint8_t{reason}));
    }
    Leave(*chair.seat);
}

// --- At any time

void BigTwoDealer::OnCommand(Chair& chair, const Message& command) {
    if (IsPlaying()) kCommands.TryDispatch(*this, command.type, command.content, chair);
}

void BigTwoDealer::OnRoomInfo(Chair& chair) { chair.Send(Message::Of(G2U_ROOM_INFO, RoomInfo{m_terms.room})); }

void BigTwoDealer::OnUserInfo(Chair& chair) {
    PlayUserInfo info;
    for (const Chair& other : m_chairs) {
        info.users[other.index] = {.accountId = AccountOf(other.index),
                                   .nickname = m_holdings[other.index].nickname,
                                   .money = OnWire(other.Money()),
                                   .level = TitleLevelOf(m_room.GetHub(), *other.player)};
    }
    chair.Send(Message::Of(G2U_USER_INFO, info));
}

void BigTwoDealer::OnOutOfTurn(Chair& chair) {
    // Before the turns begin, a stray discard or pass gets no answer.
    if (m_takesTurns) chair.Send(Message::Of(G2U_ACTION_ERROR, std::uint8_t{WRONG_DISCARD_PLAYER}));
}

void BigTwoDealer::OnPause(Chair& chair) {
    // One pause for each player and round: `Deal` clears the flag. It is only set if the player is
    // being waited for, so a request at the wrong time doesn't use it up.
    if (!IsWaitedFor(chair, U2G_DISCARD) || std::exchange(m_holdings[chair.index].hasPaused, true)) return;
    Extend(chair, U2G_DISCARD, kPauseSeconds * 1000);
    Send(Message::Of(G2U_PAUSE, kPauseSeconds));
}

void BigTwoDealer::OnAgent(Chair& chair, bool isOn) {
    // After a round, the client switches automatic play off twice: before it shows the result, and after it has shown it. So the second
    // time means that the player has seen what they won or lost.
    if (!isOn && ++m_holdings[chair.index].agentEnds == 2) chair.seat->unshown = 0;
    // Follows the count above, because the second switching off changes nothing and would return
    // here uncounted. The others are only told about real changes.
    if (std::exchange(m_holdings[chair.index].isAgent, isOn) == isOn) return;
    Send(Message::Of(G2U_AGENT, AgentInfo{AccountOf(chair.index), isOn}));
    UpdateAutomatic(chair);
}

void BigTwoDealer::OnBackground(Chair& chair, bool isOn) {
    chair.isAway = isOn;
    UpdateAutomatic(chair);
}

void BigTwoDealer::UpdateAutomatic(Chair& chair) {
    // One reason is enough. A player who returns from the background stays automatic if they had
    // switched automatic play on.
    SetAutomatic(chair, m_holdings[chair.index].isAgent || chair.isAway);
    Renew(chair);  // when the player comes back, the client may only now begin to show the current step
}

}
