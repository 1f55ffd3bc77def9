#pragma once
#include <array>

#include "games/blackjack/wire/Codes.h"

namespace BlackJack {

using Money = std::int64_t;  // large enough for sums of the server's 32-bit amounts

/// A player's money, and what they have at stake. The server sends the money once, with the player's data. After that, the table counts it.
struct SeatMoney {
    Money money = 0;
    Money pending = 0;  // chips that the local player has chosen; `money` contains them until the server confirms the bet
    std::array<Money, kHands> bets{};
    Money insurance = 0;

    Money Staked() const { return bets[0] + bets[1] + insurance; }
};

/// A hand's total, as the table shows it.
struct CardNum {
    bool isOver = false;  // the hand is finished
    bool isSoft = false;  // an ace can count as 11
    int minValue = 0;     // the total with every ace as 1
};

}
