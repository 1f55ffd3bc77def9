#pragma once
#include "games/blackjack/views/CardActor.h"
#include "games/blackjack/views/SeatView.h"

namespace BlackJack {

/// Who sits where, with what money and bets, and the totals of all hands. Seats are the players' unless said otherwise.
class PlayerInfo : public engine::Node {
public:
    static PlayerInfo* create(engine::Node* table, CardActor* cards) { return engine::Make<PlayerInfo>(table, cards); }
    using Node::Init;
    bool Init(engine::Node* table, CardActor* cards);
    void Reset();  // for another round

    // Players. One without an account or a seat is ignored; one who sits elsewhere moves.
    void AddPlayerInfo(const std::vector<GamePlayerInfo>& players);
    void RemovePlayerInfo(int seat);
    void RemoveAllPlayerInfo();
    int GetOldSeat(const GamePlayerInfo& player) const;  // where his account sits; else `kNoSeat`
    std::vector<int> GetEmptySeat() const;
    void SetWaiting(int seat, bool waiting);

    // Seats with a bet. The dealer's stands for none.
    int GetFirstActiveSeat() const;
    std::vector<int> GetActiveSeat() const;  // those that have no cards yet
    int GetNextActiveSeat(int seat) const;   // of these; so after the deal there is none

    // Money
    const SeatMoney& Of(int seat) const { return m_seats[seat].money; }
    Money GetMoney(int seat) const { return IsPlayerSeat(seat) ? Of(seat).money : 0; }
    Money GetSeatBetCount(int seat, int hand) const;
    Money GetInsurenceCount(int seat) const;
    void AddMoney(int seat, Money amount);
    void SubMoeny(int seat, Money amount) { AddMoney(seat, -amount); }
    void RaiseMoney(int seat, Money least);  // where he is known to have so much

    // Bets
    void StartBet();
    bool AddBet(int seat, Money amount);  // laid out, and not confirmed yet; false: his money doesn't cover it
    void SetSeatBetCount(int seat, Money amount, int hand);
    void DoubleBet(int seat, int hand) { SetSeatBetCount(seat, Of(seat).bets[hand], hand); }
    void ShowSplit(int seat);  // with the second bet
    void SetSplit(int seat) { m_seats[seat].view.ShowSplit(false); }
    void SetInsurence(int seat);

    // Only for the eye
    void ShowInfo(int seat) { m_seats[seat].view.ShowPanel(true); }
    void HideInfo(int seat) { m_seats[seat].view.ShowPanel(false); }
    void HideBet(int seat) { m_seats[seat].view.HideBets(); }
    void HideBet();
    void HideCardNum(int seat) { m_seats[seat].view.HideTotals(); }
    void WinMoney(int seat, Money amount);
    void LoseMoney(int seat, Money amount) { m_seats[seat].view.FloatAmount(amount, false); }
    void SetCardNum(int hand, int seat, const CardNum& num);  // the dealer's too

private:
    void Stake(int seat, Money amount);

    struct Seat {
        std::uint32_t accountId = 0;  // 0: it is empty
        SeatMoney money;
        SeatView view;
    };

    engine::Strong<CardActor> m_cards;
    std::array<Seat, kSeats> m_seats;
    TotalView m_dealerTotal;
};

}
