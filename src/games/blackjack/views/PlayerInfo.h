#pragma once
#include "games/blackjack/views/SeatView.h"

namespace BlackJack {

/// Who sits where, with what money and bets, and the totals of all hands. Seats are the players' unless said otherwise.
class PlayerInfo : public engine::Node {
public:
    static PlayerInfo* create(engine::Node* table) { return engine::Make<PlayerInfo>(table); }
    using Node::Init;
    bool Init(engine::Node* table);
    void Reset();  // for another round

    // Players. One without an account or a seat is ignored; one who sits elsewhere moves.
    void AddPlayerInfo(const std::vector<GamePlayerInfo>& players);
    void RemovePlayerInfo(int seat);
    void RemoveAllPlayerInfo();
    int GetOldSeat(const GamePlayerInfo& player) const;  // where his account sits; else `kNoSeat`
    std::vector<int> GetEmptySeat() const;
    void SetWaiting(int seat, bool waiting);

    // Money
    const SeatMoney& Of(int seat) const { return m_seats[seat].money; }
    Money GetMoney(int seat) const { return IsPlayerSeat(seat) ? Of(seat).money : 0; }
    Money GetSeatBetCount(int seat, int hand) const { return IsPlayerSeat(seat) ? Of(seat).bets[hand] : 0; }
    void AddMoney(int seat, Money amount);

    // Bets. One that the money doesn't cover is not taken.
    void StartBet();
    bool AddBet(int seat, Money amount);  // laid out, and not confirmed yet
    void SetSeatBetCount(int seat, Money amount, int hand);
    void DoubleBet(int seat, int hand) { SetSeatBetCount(seat, Of(seat).bets[hand], hand); }
    void ShowSplit(int seat);  // with the second bet
    void SetSplit(int seat) { m_seats[seat].view.ShowSplit(false); }
    void SetInsurence(int seat);
    void HideBet();

    // Only for the eye
    void WinMoney(int seat, Money amount);
    void LoseMoney(int seat, Money amount) { m_seats[seat].view.FloatAmount(amount, false); }
    void SetCardNum(int hand, int seat, const CardNum& num);  // the dealer's too

private:
    struct Seat {
        std::uint32_t accountId = 0;  // 0: it is empty
        SeatMoney money;
        SeatView view;
    };

    std::array<Seat, kSeats> m_seats;
    TotalView m_dealerTotal;
};

}
