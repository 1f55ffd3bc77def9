/*
 * Keeps, for each player's seat, the account, the money and the stakes, and passes every change on
 * to that seat's `SeatView`. A bet goes through two stages: `AddBet` collects unconfirmed chips in
 * `pending`, and `SetSeatBetCount` later takes the confirmed amount out of `money` and adds it to
 * `bets`. Splits, doubles and insurance are paid through the same `Stake`. An account id of 0
 * marks an empty seat, and the seat searches depend on that. `Init` must run first, because it
 * attaches the views and stores the cards that `GetActiveSeat` asks about.
 */
#include "games/blackjack/views/PlayerInfo.h"

#include "games/blackjack/views/Places.h"

namespace BlackJack {

bool PlayerInfo::Init(engine::Node* table, CardActor* cards) {
    m_cards = cards;
    for (int seat = 0; seat < kSeats; ++seat) m_seats[seat].view.Attach(*table, seat);
    m_dealerTotal.Attach(*table, "DealerCardNum");
    return true;
}

void PlayerInfo::Reset() {
    for (Seat& seat : m_seats) {
        // Keeps only the money: the braces fill the first member and set the others, such as bets,
        // pending chips and insurance, back to their defaults.
        seat.money = {seat.money.money};
        seat.view.SetMoney(seat.money.money);
        seat.view.Reset();
    }
    m_dealerTotal.Reset();
}

// --- Players

void PlayerInfo::AddPlayerInfo(const std::vector<GamePlayerInfo>& players) {
    std::vector<std::uint32_t> newcomers;
    for (const GamePlayerInfo& player : players) {
        const int old = GetOldSeat(player);
        // A player who is already shown at this seat is skipped, so their money and bets here stay
        // as they are. One who has moved is removed from the old seat first, so that no account is
        // in two seats.
        if (player.accountId == 0 || !IsPlayerSeat(player.seat) || old == player.seat) continue;
        if (old != kNoSeat) RemovePlayerInfo(old);
        Seat& seat = m_seats[player.seat];
        seat.accountId = player.accountId;
        seat.money = {player.money};
        seat.view.SetMoney(player.money);
        seat.view.ShowPlayer(player);
        newcomers.push_back(player.accountId);
    }
    if (!newcomers.empty()) PvMobile::FramedAvatar::RequestAvatarIds(newcomers);
}

void PlayerInfo::RemovePlayerInfo(int seat) {
    m_seats[seat].accountId = 0;
    m_seats[seat].money = {};
    m_seats[seat].view.RemovePlayer();
}

void PlayerInfo::RemoveAllPlayerInfo() {
    for (int seat = 0; seat < kSeats; ++seat) RemovePlayerInfo(seat);
}

int PlayerInfo::GetOldSeat(const GamePlayerInfo& player) const {
    const auto seat = std::ranges::find(m_seats, player.accountId, &Seat::accountId);
    // Empty seats have the id 0 too, so without the check for 0, a player without an account would
    // be "found" at the first empty seat.
    return player.accountId == 0 || seat == m_seats.end() ? kNoSeat : static_cast<int>(seat - m_seats.begin());
}

std::vector<int> PlayerInfo::GetEmptySeat() const {
    std::vector<int> empty;
    for (int seat = 0; seat < kSeats; ++seat) {
        if (m_seats[seat].accountId == 0) empty.push_back(seat);
    }
    return empty;
}

void PlayerInfo::SetWaiting(int seat, bool waiting) {
    // `m_seats` has no entry for the dealer, so that seat must be turned away before the index is
    // used.
    if (CheckSeat(seat) && seat != kDealerSeat) m_seats[seat].view.SetWaiting(waiting);
}

int PlayerInfo::GetFirstActiveSeat() const {
    const auto first = std::ranges::find_if(m_seats, [](const Seat& seat) { return seat.money.bets[0] > 0; });
    // Without any bet, the search stops at the end and the result is `kSeats`. Callers expect
    // `kDealerSeat` then, so the two constants must stay equal.
    return static_cast<int>(first - m_seats.begin());
}

std::vector<int> PlayerInfo::GetActiveSeat() const {
    std::vector<int> active;
    for (int seat = 0; seat < kSeats; ++seat) {
        if (Of(seat).bets[0] > 0 && m_cards->GetCardKind(seat, 0) == BCK_NONE) active.push_back(seat);
    }
    return active;
}

int PlayerInfo::GetNextActiveSeat(int seat) const {
    const std::vector<int> active = GetActiveSeat();
    // Needs the ascending order in which `GetActiveSeat` collects the seats. With {0, 2, 4}, seat
    // 2 leads to 4, and seat 4 to `kDealerSeat`.
    const auto next = std::ranges::upper_bound(active, seat);
    return next == active.end() ? kDealerSeat : *next;
}

// --- Money and bets

Money PlayerInfo::GetSeatBetCount(int seat, int hand) const {
    if (!IsPlayerSeat(seat) || hand >= kHands) {
        Log("[Error] GetSeatBetCount Seat: %d  isInsure: %d hand: %d ", seat, 0, hand);
        return 0;
    }
    Log("GetSeatBetCount Seat: %d  Bet: %d ", seat, Of(seat).bets[hand]);
    return Of(seat).bets[hand];
}

Money PlayerInfo::GetInsurenceCount(int seat) const {
    Log("GetSeatBetCount Seat: %d  InsureCount: %d ", seat, Of(seat).insurance);
    return Of(seat).insurance;
}

void PlayerInfo::AddMoney(int seat, Money amount) { m_seats[seat].view.SetMoney(m_seats[seat].money.money += amount); }

// With 300 in the seat and a `least` of 500, this adds 200; with 800 it adds 0, so the money never
// goes down here.
void PlayerInfo::RaiseMoney(int seat, Money least) { AddMoney(seat, std::max<Money>(least - Of(seat).money, 0)); }

void PlayerInfo::StartBet() {
    for (Seat& seat : m_seats) {
        seat.money.pending = 0;
        seat.money.bets = {};
        seat.view.SetWaiting(false);
        seat.view.HideBets();
    }
}

bool PlayerInfo::AddBet(int seat, Money amount) {
    SeatMoney& own = m_seats[seat].money;
    // Pending chips are still part of `money`, so they must be subtracted before the comparison.
    // With 1000 and 300 pending, 800 more is refused, but 200 is accepted: the bet label then
    // shows 500, and so does the money label.
    if (own.money - own.pending < amount) return false;
    own.pending += amount;
    m_seats[seat].view.SetBet(0, own.pending);
    m_seats[seat].view.SetMoney(own.money - own.pending);
    return true;
}

/// Subtracts an amount that the server has accepted. If the seat has less money, the player must have received coins elsewhere.
void PlayerInfo::Stake(int seat, Money amount) {
    RaiseMoney(seat, amount);
    SubMoeny(seat, amount);
}

void PlayerInfo::SetSeatBetCount(int seat, Money amount, int hand) {
    if (m_seats[seat].accountId == 0) return;
    Stake(seat, amount);
    // Adds to the hand's bet instead of replacing it, which is how `DoubleBet` turns 100 into 200.
    m_seats[seat].view.SetBet(hand, m_seats[seat].money.bets[hand] += amount);
}

void PlayerInfo::ShowSplit(int seat) {
    // The second hand gets a stake equal to the first one's, and the player pays for it: with a
    // bet of 100, money of 900 falls to 800.
    SetSeatBetCount(seat, Of(seat).bets[0], 1);
    m_seats[seat].view.ShowSplit(true);
}

void PlayerInfo::SetInsurence(int seat) {
    SeatMoney& own = m_seats[seat].money;
    own.insurance = own.bets[0] / 2;
    Stake(seat, own.insurance);
    Log("玩家: %d 買保險: %d ", seat, own.insurance);
}

void PlayerInfo::HideBet() {
    for (int seat = 0; seat < kSeats; ++seat) HideBet(seat);
}

void PlayerInfo::WinMoney(int seat, Money amount) {
    if (amount > 0) m_seats[seat].view.FloatAmount(amount, true);
}

// Any seat that isn't a player's goes to the dealer's single total, where `hand` has no effect.
void PlayerInfo::SetCardNum(int hand, int seat, const CardNum& num) {
    (IsPlayerSeat(seat) ? m_seats[seat].view.Total(hand) : m_dealerTotal).Show(num);
}

}
