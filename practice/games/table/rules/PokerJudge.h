#pragma once
#include <span>

#include "net/records/PokerCards.h"
#include "practice/games/table/Chance.h"

namespace practice {

struct PokerHand {
    Pv2::Poker::PokerHandType type = Pv2::Poker::PokerHandType::HighCard;
    int rank = 0;          // rank of the largest group of equal cards; the highest one if there are several
    int suit = -1;         // suit of all cards; -1 if they have different ones
    bool isRoyal = false;  // true if the cards can be a straight flush up to the ace, even if four wild ones make `type` `FiveOfAKind`
};

/// Returns the best hand that five cards can form. If there are fewer than five, but at least one, the missing ones are wild. The same card
/// may appear twice.
PokerHand JudgePoker(std::span<const PokerCard> cards);

}
