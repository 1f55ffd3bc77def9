/*
 * Deals two posts and lets the player bet that a third card falls between them or, if they are a
 * pair, above or below it. `Bet`, `Deal` and `Shoot` lead `m_phase` from Idle through Staked to
 * Dealt, and `Settle` leads it back; a command in the wrong phase is answered with a refusal. A
 * paid round takes twice the stake in advance, because a hit post costs that much. While `m_fever`
 * is set, rounds are free, and their winnings are paid in one sum at the end. Hit posts fill
 * `m_box`, which outlasts the machine.
 */
#include "practice/games/dragon/GateMachine.h"

#include <algorithm>

#include "practice/games/table/rules/PokerJudge.h"

namespace practice::dragon {
namespace {

constexpr std::uint32_t kStakeBack = 100;  // percent of the stake that the player gets back if the posts are adjacent
constexpr int kMiddle = 7, kJack = 11;
constexpr std::uint64_t kUntilBoxOpens = 3500;  // milliseconds until the client shows the award, after it has shown the lost bet

CardData CardOf(int card) {
    const PokerCard plain = Machine::PlainCard(card);
    return {static_cast<CardSuit>(plain.suit), static_cast<CardRank>(plain.rank)};
}

// The ace counts as 1, below all other ranks, so it is never above a king.
int Height(CardData card) { return card.rank == CardRank::Ace ? 1 : static_cast<int>(card.rank); }
bool IsWithin(std::uint32_t stake, std::uint32_t least, std::uint32_t most) { return stake >= least && (most == 0 || stake <= most); }

// Multiplies in 64 bits and rounds down: 50 percent of 15 is 7. The cap keeps the result within
// the signed 32-bit fields of the records, such as `moneyChange`.
std::uint32_t Percent(std::uint64_t amount, std::uint32_t percent) {
    return static_cast<std::uint32_t>(std::min<std::uint64_t>(amount * percent / 100, INT32_MAX));
}

}

void GateSettings::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.U32("order", order);
    // `Bet` divides by this, so it can't be 0.
    v.U32("unitBet", unitBet).Between(1, 100'000'000);
    v.U32("betCountLimit", betCountLimit);
    v.List16("gapRates", gapRates);
    v.U32("pairRate", pairRate);
    v.U32("straightFlushRate", straightFlushRate);
    v.U32("feverMinBet", feverMinBet);
    v.U32("feverMaxBet", feverMaxBet);
    v.U32("feverRounds", feverRounds);
    v.U32("feverExtraRounds", feverExtraRounds);
    v.U32("suitBonus", suitBonus);
    v.Bool("hasBox", hasBox);
    v.U32("boxMinBet", boxMinBet);
    v.U32("boxMaxBet", boxMaxBet);
    v.U32("boxShare", boxShare);
    v.List16("boxRates", boxRates);
    // `Setting`, `RateOfWin`, `BoxSetting` and `FillBox` index these lists without checking their
    // size, so a wrong length must fail here.
    if (gapRates.size() != 4 || boxRates.size() != kNoHandType) throw std::invalid_argument("there are four gapRates and ten boxRates");
}

GateMachine::GateMachine(TableRoom& room, const GateSettings& settings, BonusPlayerData& box)
    : Machine(room), m_settings(settings), m_box(box) {}

void GateMachine::OnCommand(Chair& chair, const Message& command) {
    switch (command.type) {
        case Code::Setting:
            return Send(Message::Of(Code::Setting, Setting()));
        case Code::FeverSetting:
            return Send(Message::Of(Code::FeverSetting,
                                    FlushFeverSetting{m_settings.feverRounds > 0, m_settings.feverMaxBet, m_settings.feverMinBet}));
        // The cards follow the setting, since the box may still hold some from an earlier visit.
        case Code::CrashSetting:
            Send(Message::Of(Code::CrashSetting, BoxSetting()));
            return Send(Message::Of(Code::CrashCards, m_box));
        case Code::Bet:
            return Bet(command.Read().ReadObject<ArcadeBetRequest>().amount);
        case Code::Deal:
            return Deal();
        case Code::LastCard:
            return Shoot(command.Read().ReadObject<ArcadeShootRequest>().choice);
        case Code::Leave:
            return Leave(*chair.seat);
    }
}

// Finishes an open hand and all free rounds without the client. A paid bet that hasn't been dealt
// is left alone. The stake of 0 is fine here, because `Bet` ignores the amount in free rounds. On
// a pair it bets on the side with more ranks, so a pair of fives gets Big, and sevens get Small.
void GateMachine::PlayOn() {
    while (m_phase == Phase::Dealt || m_fever) {
        if (m_phase == Phase::Idle)
            Bet(0);
        else if (m_phase == Phase::Staked)
            Deal();
        else
            Shoot(Height(m_low) < Height(m_high) ? Choice::Shoot : Height(m_low) < kMiddle ? Choice::Big : Choice::Small);
    }
}

ArcadeSetting GateMachine::Setting() const {
    ArcadeSetting setting{
        .betCountLimit = m_settings.betCountLimit, .doubleMultiple = 2, .crashRate = 100, .regionRates = {}, .bets = {m_settings.unitBet}};
    // Gaps of four or more share the last rate: a gap of 6 reads `gapRates[3]`, 190 by default.
    for (std::uint8_t gap = 1; gap <= Region::WidestGap; ++gap)
        setting.regionRates.push_back({gap, m_settings.gapRates[std::min<int>(gap, 4) - 1]});
    setting.regionRates.push_back({Region::Adjacent, kStakeBack});
    setting.regionRates.push_back({Region::Pair, m_settings.pairRate});
    setting.regionRates.push_back({Region::StraightFlush, m_settings.straightFlushRate});
    return setting;
}

CrashBonusSetting GateMachine::BoxSetting() const {
    CrashBonusSetting setting{m_settings.hasBox, 0, m_settings.boxMaxBet, m_settings.boxMinBet, {}};
    for (std::uint8_t type = 0; type < kNoHandType; ++type) setting.rates.push_back({type, m_settings.boxRates[type]});
    return setting;
}

// --- A round

void GateMachine::Bet(std::uint32_t stake) {
    if (m_phase == Phase::Staked) {  // no deal followed the last bet, for example because a fault refused the deal
        // Free rounds took no money, so there is nothing to give back.
        if (!m_fever) Return(OnlyChair());
        m_phase = Phase::Idle;
    }
    // With a unit of 10 and a limit of 10, the valid stakes are 10, 20 and so on up to 100.
    const bool isOnTheScale = stake > 0 && stake % m_settings.unitBet == 0 && stake / m_settings.unitBet <= m_settings.betCountLimit;
    // The player needs twice the stake: with 150, a stake of 70 passes and one of 80 doesn't.
    // Halving the money avoids an overflow from doubling a huge stake.
    if (m_phase != Phase::Idle || !(m_fever || (isOnTheScale && OnlyChair().Money() / 2 >= stake)))
        return Send(Message::Of(Code::Bet, ArcadeBetResult{}));

    // Free rounds repeat the stake that won them, whatever the client asks for.
    m_stake = m_fever ? m_fever->stake : stake;
    m_isDoubled = false;
    m_phase = Phase::Staked;
    if (!m_fever) Take(OnlyChair(), 2 * stake);
    Send(Message::Of(Code::Bet, ArcadeBetResult{BetResult::Accepted, m_stake}));
}

void GateMachine::Deal() {
    if (m_phase != Phase::Staked) return Send(Message::Of(Code::Deal, ArcadeDealResult{}));
    // The third card is fixed now but stays on the server until `Settle`, so the player's choice
    // can't influence it.
    const std::vector<int> deck = NextDeck();
    m_low = CardOf(deck[0]);
    m_high = CardOf(deck[1]);
    m_shot = CardOf(deck[2]);
    if (Height(m_low) > Height(m_high)) std::swap(m_low, m_high);

    const int distance = Height(m_high) - Height(m_low);
    const DealResult result = distance == 0 ? DealResult::Pair : distance == 1 ? DealResult::Adjacent : DealResult::Interval;
    m_phase = Phase::Dealt;
    Send(Message::Of(Code::Deal, ArcadeDealResult{result, {m_low, m_high}}));
    // No rank fits between adjacent posts, so the round ends without a choice. The phase must
    // already have been Dealt and the posts sent, since `Settle` resets the phase and sends the
    // result.
    if (result == DealResult::Adjacent) Settle(GameResult::Skipped);
}

void GateMachine::Shoot(Choice choice) {
    // `Judge` changes nothing, so after a refusal the hand stays Dealt and the player can choose
    // again.
    const GameResult result = m_phase == Phase::Dealt ? Judge(choice) : GameResult::Refused;
    const bool cannotDouble = choice == Choice::Double && (m_fever || m_chairs.front().Money() / 2 < m_stake);
    if (result == GameResult::Refused || cannotDouble) return Send(Message::Of(Code::LastCard, ArcadeGameResult{GameResult::Refused}));
    m_isDoubled = choice == Choice::Double;
    // Doubling takes the same amount again: with a stake of 10, 40 are now held in total.
    if (m_isDoubled) Take(OnlyChair(), 2 * m_stake);
    Settle(result);
}

GameResult GateMachine::Judge(Choice choice) const {
    const int low = Height(m_low), high = Height(m_high), shot = Height(m_shot);
    // The client asks players who want to leave to confirm that they lose the stake. A hit post would cost twice as much, so it counts as a
    // plain loss.
    const bool hasLeft = !m_chairs.front().seat;
    if (low != high) {
        if (choice != Choice::Shoot && choice != Choice::Double) return GameResult::Refused;
        if (shot == low || shot == high) return hasLeft ? GameResult::Lost : GameResult::Crash;
        return shot > low && shot < high ? GameResult::Won : GameResult::Lost;
    }
    if (choice != Choice::Big && choice != Choice::Small) return GameResult::Refused;
    if (shot == low) return hasLeft ? GameResult::GuessLost : GameResult::GuessCrash;
    // With a pair of fives and a nine, the first comparison is true, so Big wins and Small loses.
    return (shot > low) == (choice == Choice::Big) ? GameResult::GuessWon : GameResult::GuessLost;
}

bool GateMachine::IsSuited() const { return m_low.suit == m_shot.suit && m_high.suit == m_shot.suit; }

// The gap is the number of ranks strictly between the posts: 4 and 6 give 1, adjacent posts 0, and
// a pair -1. By default, a five between 4 and 6 pays 1100 percent, or 5000 if all three suits
// match.
std::uint32_t GateMachine::RateOfWin() const {
    const int gap = Height(m_high) - Height(m_low) - 1;
    if (gap <= 0) return gap == 0 ? kStakeBack : m_settings.pairRate;
    return gap == 1 && IsSuited() ? m_settings.straightFlushRate : m_settings.gapRates[std::min(gap, 4) - 1];
}

// --- The money

void GateMachine::Settle(GameResult result) {
    m_phase = Phase::Idle;
    ArcadeGameResult game{.result = result, .lastCard = result == GameResult::Skipped ? kFaceDown : m_shot};
    if (game.IsPaid()) game.moneyChange = static_cast<std::int32_t>(Percent(m_stake * (m_isDoubled ? 2 : 1), RateOfWin()));
    // The round that wins free games is still settled as a paid one, because `m_fever` is only set
    // during that call.
    m_fever ? SettleFreeRound(game) : SettlePaidRound(game);
    // The series is paid before any command goes out, but the client gets the last round's result
    // before the totals.
    const std::optional<FlushFeverEnd> end = game.flushType == FlushType::Last ? std::optional(PayFever()) : std::nullopt;
    Send(Message::Of(Code::LastCard, game));
    if (end) Send(Message::Of(Code::FeverEnd, *end));
}

void GateMachine::SettlePaidRound(ArcadeGameResult& game) {
    const std::uint32_t whole = m_stake * (m_isDoubled ? 2 : 1);
    // Three cards of one suit are enough here, whatever the gap. Only the rate of a straight flush
    // needs a gap of 1.
    const bool isSuitedWin = game.result == GameResult::Won && IsSuited();
    const bool startsFever = isSuitedWin && m_settings.feverRounds > 0 && IsWithin(m_stake, m_settings.feverMinBet, m_settings.feverMaxBet);
    // Half of what was taken comes back unless a post was hit. With a stake of 10, 20 were taken:
    // a plain loss returns 10, a hit post nothing, and a win at 190 percent returns 10 + 19 = 29.
    game.refund = game.IsCrash() ? 0 : static_cast<std::int32_t>(whole);
    // A win that starts free games is held back as `entryMoney`, and `PayFever` pays it later.
    // Adding it here as well would pay it twice. As the ace is low, a suited win over a jack can
    // only be jack, queen and king.
    PayRound(std::int64_t{game.refund} + (startsFever ? 0 : game.moneyChange), m_stake,
             isSuitedWin && Height(m_low) == kJack ? "royal" : "");

    // The limits apply to the stake before doubling, but the box gets its share of the doubled
    // amount.
    if (game.IsCrash() && m_settings.hasBox && IsWithin(m_stake, m_settings.boxMinBet, m_settings.boxMaxBet)) FillBox(whole);
    if (!startsFever) return;
    m_fever = {m_stake, m_settings.feverRounds, {m_shot.suit}, {.entryMoney = static_cast<std::uint32_t>(game.moneyChange)}};
    game.flushType = FlushType::Starts;
    Send(Message::Of(Code::FeverStart, FlushFeverStart{m_stake, m_settings.feverRounds, m_shot.suit}));
}

void GateMachine::SettleFreeRound(ArcadeGameResult& game) {
    Fever& fever = *m_fever;
    FlushFeverBonus bonus;
    // Skipped rounds count no cards, as their third card isn't shown. Otherwise, with a stake of
    // 100 and a bonus of 50 percent, two matching cards earn 2 * 50 = 100.
    for (const CardData card : {m_low, m_high, m_shot})
        bonus.suitCount += game.result != GameResult::Skipped && fever.suits.contains(card.suit);
    bonus.suitBonus = bonus.suitCount * Percent(m_stake, m_settings.suitBonus);
    fever.won.playWin += static_cast<std::uint32_t>(game.moneyChange);
    fever.won.suitBonus += bonus.suitBonus;
    Send(Message::Of(Code::FeverBonus, bonus));

    game.flushType = --fever.roundsLeft > 0 ? FlushType::GoesOn : FlushType::Last;
    if (game.result != GameResult::Won || !IsSuited() || m_settings.feverExtraRounds == 0) return;
    // This also rescues a series whose last round has just been used up: 0 + 3 rounds go on, and
    // the flush type changes from Last to Extended. The new suit only earns bonuses from the next
    // round on, as this round's cards have been counted already.
    fever.roundsLeft += m_settings.feverExtraRounds;
    fever.suits.insert(m_shot.suit);
    game.flushType = FlushType::Extended;
    Send(Message::Of(Code::FeverAdd, FlushFeverAdd{m_settings.feverExtraRounds, m_shot.suit}));
}

FlushFeverEnd GateMachine::PayFever() {
    // Ends the series before paying, so the next bet is a paid one again.
    const FlushFeverEnd won = std::exchange(m_fever, std::nullopt)->won;
    PayRound(std::int64_t{won.entryMoney} + won.playWin + won.suitBonus, m_stake, "fever");
    return won;
}

void GateMachine::FillBox(std::uint32_t postAmount) {
    m_box.money += Percent(postAmount, m_settings.boxShare);
    m_box.cards.push_back({static_cast<std::uint8_t>(m_box.cards.size()), m_shot});
    Send(Message::Of(Code::CrashCards, m_box));
    // Until all slots are taken, money and cards just accumulate over the rounds.
    if (m_box.cards.size() < kBoxSlots) return;

    std::vector<PokerCard> cards;
    for (const auto& [slot, card] : m_box.cards) cards.push_back({static_cast<int>(card.rank), static_cast<int>(card.suit)});
    const auto type = static_cast<std::uint8_t>(JudgePoker(cards).type);
    // With 200 in the box and a hand rated 150 percent, the award is 300.
    const BonusAward award{type, m_box.money, Percent(m_box.money, m_settings.boxRates[type]), m_box.cards};
    Move(OnlyChair(), award.award);
    // The award is moved even if the player has left; only the seat's bookkeeping is skipped then.
    if (Seat* const seat = OnlyChair().seat) {
        seat->unshown += award.award;
        seat->paidAt += kUntilBoxOpens;  // the player sees the award later than the lost bet
    }
    m_box = {};
    Send(Message::Of(Code::CrashAward, award));
    // Sent a second time, now with the emptied box, after the award has shown the full hand.
    Send(Message::Of(Code::CrashCards, m_box));
}

}
