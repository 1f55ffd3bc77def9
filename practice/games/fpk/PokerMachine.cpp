/*
 * Runs a draw poker machine for one player as a series of phases, which the client's commands move
 * forward. A bet leads to a deal and a redraw, a flush may add free games, and the winnings gather
 * in m_pool, which the player can risk on guesses before taking them. Each step first checks its
 * phase with IsIn, so commands out of order change nothing. PlayOn takes the same steps without
 * the player, and PayOut ends every game by emptying the pool and returning to Idle.
 */
#include "practice/games/fpk/PokerMachine.h"

#include <algorithm>

#include "practice/Hub.h"
#include "practice/services/table/JackPots.h"

namespace practice::fpk {
namespace {

constexpr int kSeven = 7;

// Caps the amount at the largest signed 32-bit number, where a plain cast would wrap around.
std::uint32_t OnWire(std::uint64_t amount) { return static_cast<std::uint32_t>(std::min<std::uint64_t>(amount, INT32_MAX)); }

/// Returns by what a guess multiplies the pool; 0 if it was wrong. The ace is the lowest card here.
int FactorOf(FPK_DU_CHOICE_TYPE choice, const FPK_CARD_DATA& card) {
    // A suit is harder to guess and pays four times the pool, the other choices twice. Those index
    // `isRight` directly, so the array must keep the order of the enum. A seven loses for both
    // higher and lower.
    if (choice >= FPK_DU_SPADE) return card.kind - FPK_CARD_SPADE == choice - FPK_DU_SPADE ? 4 : 0;
    const bool isRed = card.kind == FPK_CARD_HEART || card.kind == FPK_CARD_DIAMOND;
    const bool isRight[] = {card.point > kSeven, card.point < kSeven, isRed, !isRed};
    return isRight[choice] ? 2 : 0;
}

}

void PokerSettings::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.U32("level", level);
    // Must not be zero, because Bet divides by it.
    v.U32("betStep", betStep).Between(1, 100'000'000);
    v.U32("maxBet", maxBet);
    table.Fields(v);
    v.U32("doubleUpMax", doubleUpMax);
    v.U32("feverMinBet", feverMinBet);
    // Zero turns the free games off.
    v.U32("feverGames", feverGames).Below(100);
}

PokerMachine::PokerMachine(TableRoom& room, const PokerSettings& settings) : Machine(room), m_settings(settings) {}

void PokerMachine::OnCommand(Chair& chair, const Message& command) {
    switch (command.type) {
        case U2G_GLOBAL_INFO:
            return SendSettings();
        case U2G_GAME_INFO:
            return Send(Message::Of(G2U_GAME_INFO, FPK_GAME_INFO{chair.Money()}));
        case U2G_BET:
            return Bet(command.Read().ReadObject<FPK_DEAL_ONE_REQ>().bet);
        case U2G_HOLD:
            return Hold(command.Read().ReadObject<FPK_DEAL_TWO_REQ>().cards);
        case U2G_FLUSH_FEVER:
            return DealFreeGame();
        case U2G_FLUSH_FEVER_HOLD:
            return HoldFreeGame(command.Read().ReadObject<FPK_FEVER_DEAL_TWO_REQ>().cards);
        case U2G_DOUBLE_UP:
            return OfferDoubleUp();
        case U2G_DOUBLE_UP_CHOICE:
            return Guess(command.Read().ReadObject<FPK_DOUBLE_UP_CHOICE>().choice);
        case U2G_TAKE_MONEY:
            return TakeMoney();
        case U2G_RESERVE_ARCADE:  // every player has their own machine, so its number only has to be different for each player
            return Send(Message::Of(G2U_RESERVE_ACK, FPK_ARCADE_ACK{0, static_cast<std::uint16_t>(chair.id % 1000 + 1)}));
        case U2G_LEFT:
            Send(Message::Of(G2U_LEFT_ACK, FPK_ARCADE_ACK{}));
            return Leave(*chair.seat);
    }
}

// Tells the client about a command in the wrong phase, so callers only have to return.
bool PokerMachine::IsIn(Phase phase) const {
    if (m_phase != phase) Send(Message::Of(G2U_ERROR, FPK_ERROR{OutOfTurn}));
    return m_phase == phase;
}

void PokerMachine::SendSettings() const {
    const JackPots& pots = *m_room.GetHub().Find<JackPots>();
    Send(Message::Of(G2U_GLOBAL_INFO, FPK_GLOBAL_INFO{m_settings.table, m_settings.betStep, m_settings.maxBet, pots.ValueIn(m_room),
                                                      m_settings.doubleUpMax, m_settings.feverMinBet, pots.LeastStakeIn(m_room)}));
}

// Goes to everyone in the room, not just to this player, because they share the jackpot.
void PokerMachine::SendJackPot() const {
    const Message value = Message::Of(G2U_JACKPOT, m_room.GetHub().Find<JackPots>()->ValueIn(m_room));
    for (Seat* seat : m_room.Seats()) seat->Send(value);
}

// --- A game

void PokerMachine::Bet(std::uint32_t bet) {
    if (!IsIn(Phase::Idle)) return;
    // Zero needs its own test, since it is a multiple of every step. With a step of 50 and a
    // maximum of 500, a bet of 120 is refused and 500 is accepted if the player has the money.
    if (bet == 0 || bet % m_settings.betStep != 0 || bet > m_settings.maxBet || bet > OnlyChair().Money())
        return Send(Message::Of(G2U_ERROR, FPK_ERROR{BadBet}));
    m_bet = Take(OnlyChair(), bet);
    m_phase = Phase::Holding;
    const FPK_WIN_INFO made = Deal();
    Send(Message::Of(G2U_DEAL_ONE, FPK_DEAL_ONE_ACK{m_hand, made}));
}

FPK_WIN_INFO PokerMachine::Deal() {
    // The deck is kept until the redraw, which takes its new cards from behind the hand.
    // MarkWorthKeeping sets the flags that PlayOn later uses as the player's choice.
    m_deck = NextDeck(kJokers);
    for (int i = 0; i < kHandSize; ++i) m_hand[i] = CardOf(m_deck[i]);
    MarkWorthKeeping(m_hand);
    return {Judge(m_hand).kind};  // without the detail, which would highlight a second kind in the client's pay table
}

// Of the cards that the client sends, only the flags `hold` are used.
FPK_WIN_INFO PokerMachine::Redraw(const Hand& holds) {
    // If only positions 0, 2 and 3 of five are held, they keep their cards, and positions 1 and 4
    // get deck cards 5 and 6.
    for (int i = 0, next = kHandSize; i < kHandSize; ++i) m_hand[i] = CardOf(m_deck[holds[i].hold ? i : next++]);
    return Judge(m_hand);
}

std::uint32_t PokerMachine::Win(FPK_KIND_OF_ODDS kind) {
    JackPots& pots = *m_room.GetHub().Find<JackPots>();
    const bool winsJackPot = kind == FPK_ODDS_FIVE_JOKERS && m_bet >= pots.LeastStakeIn(m_room);
    const std::uint32_t jackPot = winsJackPot ? pots.Claim(*OnlyChair().player, m_room) : 0;
    // If the claim yields nothing, the normal odds apply. The product is formed in 64 bits so that
    // it cannot overflow before it is capped.
    const std::uint32_t amount = jackPot ? jackPot : OnWire(std::uint64_t{m_settings.table.odds[kind]} * m_bet);
    m_pool += amount;
    return amount;
}

bool PokerMachine::AddFever(const FPK_WIN_INFO& win) {
    if (!IsFlush(win.kind) || m_bet < m_settings.feverMinBet || m_settings.feverGames == 0) return false;
    // Capped at 255 because the count is sent as a single byte.
    m_freeGames = std::min<int>(m_freeGames + static_cast<int>(m_settings.feverGames), UINT8_MAX);
    // Suits stay lit through all free games of this bet, until PayOut clears them.
    m_suitLights[win.detail - FPK_CARD_SPADE] = true;
    return true;
}

void PokerMachine::Hold(const Hand& holds) {
    if (!IsIn(Phase::Holding)) return;
    const FPK_WIN_INFO win = Redraw(holds);
    const FPK_DEAL_TWO_ACK result{m_hand, win, Win(win.kind), AddFever(win)};
    m_phase = result.flushFever ? Phase::AwaitsFreeGame : Phase::Finished;
    Send(Message::Of(G2U_DEAL_TWO, result));
}

// --- The free games

void PokerMachine::DealFreeGame() {
    if (!IsIn(Phase::AwaitsFreeGame)) return;
    m_phase = Phase::HoldingFree;
    const FPK_WIN_INFO made = Deal();
    // The game is counted off when it is dealt, so the client sees how many are left after this
    // one. No money is taken; m_bet still holds the stake of the paid game.
    Send(Message::Of(G2U_FEVER_GAME, FPK_FEVER_GAME_ACK{static_cast<std::uint8_t>(--m_freeGames), m_hand, made, m_suitLights}));
}

void PokerMachine::HoldFreeGame(const Hand& holds) {
    if (!IsIn(Phase::HoldingFree)) return;
    const FPK_WIN_INFO win = Redraw(holds);
    FPK_FEVER_DEAL_TWO_ACK result{.cards = m_hand, .win = win, .winAmount = Win(win.kind)};
    for (int i = 0; i < kHandSize; ++i) {
        // Jokers are ruled out before their kind could be used as an index of a suit. Each card of
        // a lit suit adds one bet: three of them at a bet of 100 bring 300.
        result.bonusCards[i] = m_hand[i].kind != FPK_CARD_JOKER && m_suitLights[m_hand[i].kind - FPK_CARD_SPADE];
        result.bonusAmount += result.bonusCards[i] ? m_bet : 0;
    }
    m_pool += result.bonusAmount;
    // Comes after the bonus, so a suit lit by this flush pays only from the next game on, and
    // before the next line, because it may add games.
    result.feverAgain = AddFever(win);
    result.nextFreeGame = m_freeGames > 0;
    m_phase = result.nextFreeGame ? Phase::AwaitsFreeGame : Phase::Finished;
    Send(Message::Of(G2U_FEVER_DEAL_TWO, result));
}

// --- The win

void PokerMachine::OfferDoubleUp() {
    if (!IsIn(Phase::Finished)) return;
    // There is nothing to risk without a win, and a pool that has reached its limit cannot grow.
    if (m_pool == 0 || m_isPoolStopped) return Send(Message::Of(G2U_ERROR, FPK_ERROR{OutOfTurn}));
    m_phase = Phase::Guessing;
    Send(Message::Of(G2U_DOUBLE_UP_HISTORY, FPK_DOUBLE_UP_HISTORY{OnWire(m_pool), m_history}));
}

void PokerMachine::Guess(FPK_DU_CHOICE_TYPE choice) {
    if (!IsIn(Phase::Guessing)) return;
    // Each guess gets a new deck without jokers, so earlier cards say nothing about the next one.
    const FPK_CARD_DATA card = CardOf(PlainDeck().front());
    std::shift_left(m_history.begin(), m_history.end(), 1);
    m_history.back() = card;

    const std::uint64_t most = std::max<std::uint64_t>(m_settings.doubleUpMax, m_pool);  // a right guess never lowers the pool
    // With a limit of 5000, a pool of 3000 doubles to 6000 and is cut to 5000, which stops it. A
    // pool of 8000 stays at 8000. A wrong guess gives 0, which is never equal to `most`, because
    // OfferDoubleUp only lets a pool above zero through.
    m_pool = std::min(m_pool * FactorOf(choice, card), most);
    m_isPoolStopped = m_pool == most;
    m_phase = Phase::Finished;
    const DoubleUp result = m_pool == 0 ? DoubleUp::Lost : m_isPoolStopped ? DoubleUp::Stopped : DoubleUp::Won;
    Send(Message::Of(G2U_DOUBLE_UP_RESULT, FPK_DOUBLE_UP_RESULT{result, card, OnWire(m_pool)}));
}

void PokerMachine::TakeMoney() {
    if (!IsIn(Phase::Finished)) return;
    // Read before PayOut empties the pool.
    const std::uint32_t won = OnWire(m_pool);
    PayOut();
    OnlyChair().seat->unshown = 0;  // the player has seen this amount
    Send(Message::Of(G2U_TAKE_ACK, FPK_TAKE_ACK{won}));
    SendJackPot();
}

// Finishes a game in progress, free games included, with the cards marked as worth keeping. An
// open double-up is not guessed: the pool is paid as it stands.
void PokerMachine::PlayOn() {
    for (;;) {
        const Hand worthKeeping = m_hand;
        if (m_phase == Phase::Holding)
            Hold(worthKeeping);
        else if (m_phase == Phase::AwaitsFreeGame)
            DealFreeGame();
        else if (m_phase == Phase::HoldingFree)
            HoldFreeGame(worthKeeping);
        else
            return PayOut();
    }
}

void PokerMachine::PayOut() {
    // Makes a second call harmless, so a game cannot be paid twice. Otherwise the round is settled
    // even if the pool is empty.
    if (std::exchange(m_phase, Phase::Idle) == Phase::Idle) return;
    PayRound(OnWire(std::exchange(m_pool, 0)), m_bet);
    m_isPoolStopped = false;
    m_freeGames = 0;
    m_suitLights = {};
}

}
