#include "engine/motion/Action.h"
#include "games/blackjack/room/CommandMgr.h"
#include "games/blackjack/rules/BlackJackFunc.h"
#include "games/blackjack/stage/PlayStage.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/InsurancePanel.h"
#include "games/blackjack/views/Places.h"
#include "games/blackjack/views/ResultActor.h"
#include "games/blackjack/views/TokenManager.h"
#include "games/table/views/Sounds.h"

namespace BlackJack {

using namespace engine;

namespace {

constexpr float kBustPause = 0.2f;  // seconds until the dealer takes the chips

/// By `BJ_CARD_KIND`; null if the kind has no sound.
constexpr const char* kKindSounds[] = {nullptr,      nullptr,    "BJ_BlackJack.mp3", "BJ_StraightFlush.mp3",
                                       "BJ_777.mp3", "BJ_5.mp3", "BJ_BlackJack.mp3"};
static_assert(std::size(kKindSounds) == BCK_ROYAL_BLACK_JACK + 1);

}

/// True if the seat's player is in this round. Cards alone don't prove it: they may be those of a player who has left the seat.
bool PlayStage::IsDealt(int seat) const { return m_seats->GetSeatBetCount(seat, 0) > 0 && m_cards->GetEffectValid(seat, 0); }

/// True if the seat's insurance has paid. `SettleInsurance` has then returned the bet, too, so the hand is settled already.
bool PlayStage::IsShielded(int seat) const {
    return m_round.isDealerBlackJack && m_cards->IsBlackJack(kDealerSeat, 0) && m_seats->Of(seat).insurance > 0;
}

void PlayStage::ShowCardResult(const CardResult& result) {
    const int seat = result.seat, hand = result.handNo - 1;
    const bool isOwn = m_commandMgr->IsOnTable() && seat == OwnSeat();
    m_results->ShowCardKind(result);
    if (isOwn && kKindSounds[result.kind]) PlayOwnSound(kKindSounds[result.kind]);
    if (result.resultType != BRT_OVER || !IsPlayerSeat(seat)) return;

    if (isOwn) Table::PlayCommonSound("SoundBurst.mp3");
    const auto takeBet = [this, seat, hand, isOwn] {
        m_tokens->LoseBet(seat, hand);
        m_seats->LoseMoney(seat, m_seats->GetSeatBetCount(seat, hand));
        if (isOwn) PlayChip();
    };
    RunAction(Sequence({Delay(kBustPause), Call({this, takeBet})}));
}

void PlayStage::SettleInsurance(const InsureResultData& data) {
    Log("==InsuranceResult==");
    Log("Dealer is BJ %d", data.isDealerBlackJack);
    m_round.isDealerBlackJack = data.isDealerBlackJack;
    m_insurancePanel->Hide();
    ChangeState(data.isDealerBlackJack ? BJ_SHOW_DEALER_CARD : BJ_ACTION);
    if (data.isDealerBlackJack && m_cards->GetCardData(kDealerSeat, 0).size() == 2) m_cards->ShowDealerHandCard(data.dealerCards);

    for (int seat = 0; seat < kSeats; ++seat) {
        if (!IsDealt(seat)) continue;
        const Money bet = m_seats->GetSeatBetCount(seat, 0), insurance = m_seats->GetInsurenceCount(seat);
        if (insurance > 0 && seat == OwnSeat()) PlayChip();
        if (insurance > 0 && data.isDealerBlackJack) {
            m_seats->AddMoney(seat, bet + insurance);
            m_seats->WinMoney(seat, bet + insurance);
            m_tokens->ReturnInsurance(seat);
            m_tokens->ReturnBet(seat, 0);
        } else if (insurance > 0) {
            m_seats->LoseMoney(seat, insurance);
            m_tokens->LoseInsurance(seat);
        } else if (data.isDealerBlackJack && !m_cards->IsBlackJack(seat, 0)) {
            m_seats->LoseMoney(seat, bet);
            m_tokens->LoseBet(seat, 0);
        }
    }
}

void PlayStage::SettleRound(const RoundResultData& round) {
    std::array<Tally, kSeats> tallies;
    for (const CardResult& result : round.results) {
        const bool isPlayers = IsPlayerSeat(result.seat);
        if (isPlayers && !IsDealt(result.seat)) continue;
        Velkor::Trace::WriteInfo("**RoundResult** Seat: %d Result: %d", result.seat, result.resultType);
        if (isPlayers && IsShielded(result.seat)) continue;
        if (result.resultType != BRT_OVER) {
            m_results->ShowCardResult(result);
            m_tips->SetPlayArrow(kDealerSeat, 0, false);
        }
        if (isPlayers) SettleHand(result, tallies[result.seat]);
    }
    for (int seat = 0; seat < kSeats; ++seat) {
        if (IsDealt(seat)) SettleSeat(seat, tallies[seat], round.amounts[seat]);
    }
}

void PlayStage::SettleHand(const CardResult& result, Tally& tally) {
    const int seat = result.seat, hand = result.handNo - 1;
    const Money bet = m_seats->GetSeatBetCount(seat, hand);
    switch (result.resultType) {
        case BRT_OVER:
            tally.isBust = tally.hasLost = true;
            return Log("====BRT_OVER Seat: %d hand: %d locolBet: %d BetMoney: %d", seat, hand, bet, tally.back);
        case BRT_LOSE:
            tally.hasLost = true;
            tally.won -= bet;
            m_tokens->LoseBet(seat, hand);
            return PlayChip();
        case BRT_WIN:
            tally.hasWon = true;
            tally.won += bet;
            [[fallthrough]];
        case BRT_DRAW:
            tally.back += bet;
            m_tokens->ReturnBet(seat, hand);
            return PlayChip();
        default:
            return;
    }
}

/// `balance` is what the seat has won or lost in the whole round. `shown` decides whether that is presented as a win, a draw or a loss. It
/// doesn't contain a lost insurance, which the player has already seen disappear. After a bust, what the seat's other hand has won or
/// lost counts twice, so that its win isn't presented as a draw.
void PlayStage::SettleSeat(int seat, const Tally& tally, Money balance) {
    const SeatMoney& stakes = m_seats->Of(seat);
    Money shown = balance;
    if (tally.isBust) {
        shown += tally.won;
        Log("tatalVal: %d winCount: %d betMoney: %d", shown, tally.won, tally.back);
    }
    if (!m_round.isDealerBlackJack) shown += stakes.insurance;

    // If one hand has won and the other one has lost, the balance contains both. The player then gets the balance and everything at stake.
    const bool isMixed = tally.hasWon && tally.hasLost;
    const Money paid = isMixed ? stakes.Staked() + balance : tally.back + std::max<Money>(shown, 0);
    m_seats->AddMoney(seat, paid);
    m_seats->WinMoney(seat, paid);

    const bool isOwn = seat == OwnSeat();
    if (shown < 0) {
        const bool hasHeardIt = m_cards->GetCardNum(seat, 0).minValue >= kTwentyOne && m_cards->GetCardNum(seat, 1).minValue == 0;
        if (isOwn && !m_round.isDealerBlackJack && !hasHeardIt) PlayOwnSound("BJ_Lose.mp3");
        return;
    }
    m_tokens->DealerLose(seat, balance);
    if (!isOwn) return;
    if (shown > 0) m_results->ShowMyWin(paid);
    PlayOwnSound(shown > 0 ? "BJ_Win.mp3" : "BJ_Drew.mp3");
}

}
