#pragma once
#include <span>

#include "net/records/PokerCards.h"
#include "practice/games/table/Chance.h"

namespace practice {

struct PokerHand {
    Pv2::Poker::PokerHandType type = Pv2::Poker::PokerHandType::HighCard;
    int rank = 0;          // of the largest group, the highest of equal ones
    int suit = -1;         // where all cards have one
    bool isRoyal = false;  // it can be a straight flush up to the ace, whatever its type
};

/// The best that five cards make, of which those that are missing here are wild. One at least is there; a card may come twice.
PokerHand JudgePoker(std::span<const PokerCard> cards);

}
