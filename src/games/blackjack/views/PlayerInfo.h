#pragma once
#include "games/blackjack/views/CardActor.h"
#include "games/blackjack/views/SeatView.h"

namespace BlackJack {

/// The players at the table with their money and bets, and the totals of all hands. Most functions need a player's seat, from 0 to 4.
class PlayerInfo : public engine::Node {
public:
    static PlayerInfo* create(engine::Node* table, CardActor* cards) { return engine::Make<PlayerInfo>(table, cards); }
    using Node::Init;
    bool Init(engine::Node* table, CardActor* cards);
    void Reset();  // prepares the seats for the next round

    // Players
    /// Ignores players without an account or a seat, and moves those who are shown at another seat.
    void AddPlayerInfo(const std::vector<GamePlayerInfo>& players);
    void RemovePlayerInfo(int seat);
    void RemoveAllPlayerInfo();
    int GetOldSeat(const GamePlayerInfo& player) const;  // the seat where this player is shown; `kNoSeat` if there is none
    std::vector<int> GetEmptySeat() const;
    void SetWaiting(int seat, bool waiting);  // greys the avatar of a player who isn't in the round

    // Seats with a bet. Functions that return a single seat return `kDealerSeat` if there is none.
    int GetFirstActiveSeat() const;
    std::vector<int> GetActiveSeat() const;  // returns the seats with a bet but without cards
    int GetNextActiveSeat(int seat) const;   // the next seat with a bet but without cards; always `kDealerSeat` after the deal

    // The players' money, and what they have at stake
    const SeatMoney& Of(int seat) const { return m_seats[seat].money; }
    Money GetMoney(int seat) const { return IsPlayerSeat(seat) ? Of(seat).money : 0; }
    Money GetSeatBetCount(int seat, int hand) const;
    Money GetInsurenceCount(int seat) const;
    void AddMoney(int seat, Money amount);
    void SubMoeny(int seat, Money amount) { AddMoney(seat, -amount); }
    void RaiseMoney(int seat, Money least);  // if the money is lower than `least`, sets it to that

    // Placing bets
    void StartBet();
    bool AddBet(int seat, Money amount);  // adds chips that aren't confirmed yet; returns false if the player can't afford them
    void SetSeatBetCount(int seat, Money amount, int hand);  // adds a confirmed bet, and subtracts it from the money
    void DoubleBet(int seat, int hand) { SetSeatBetCount(seat, Of(seat).bets[hand], hand); }
    void ShowSplit(int seat);  // shows the split with an animation, and adds the second hand's bet
    /// Only moves the labels: for a hand that was split before the local player arrived.
    void SetSplit(int seat) { m_seats[seat].view.ShowSplit(false); }
    void SetInsurence(int seat);

    // Functions that only change what is shown
    void ShowInfo(int seat) { m_seats[seat].view.ShowPanel(true); }
    void HideInfo(int seat) { m_seats[seat].view.ShowPanel(false); }
    void HideBet(int seat) { m_seats[seat].view.HideBets(); }
    void HideBet();
    void HideCardNum(int seat) { m_seats[seat].view.HideTotals(); }
    void WinMoney(int seat, Money amount);
    void LoseMoney(int seat, Money amount) { m_seats[seat].view.FloatAmount(amount, false); }
    void SetCardNum(int hand, int seat, const CardNum& num);  // `seat` can also be the dealer's

private:
    void Stake(int seat, Money amount);

    struct Seat {
        std::uint32_t accountId = 0;  // 0 if the seat is empty
        SeatMoney money;
        SeatView view;
    };

    engine::Strong<CardActor> m_cards;
    std::array<Seat, kSeats> m_seats;
    TotalView m_dealerTotal;
};

}
