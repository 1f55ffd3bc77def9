#pragma once
#include <array>

#include "games/blackjack/wire/Codes.h"

namespace BlackJack {

using Money = std::int64_t;  // sums of the server's amounts fit

/// What a seat has, and what it has at stake. The server tells the money once; from then on the table counts.
struct SeatMoney {
    Money money = 0;
    Money pending = 0;  // chips that are laid out and not bet yet; still part of the money
    std::array<Money, kHands> bets{};
    Money insurance = 0;

    Money Staked() const { return bets[0] + bets[1] + insurance; }
};

/// A hand's total as it is shown.
struct CardNum {
    bool isOver = false;  // the hand is finished
    bool isSoft = false;  // an ace may count 11
    int minValue = 0;
};

}
