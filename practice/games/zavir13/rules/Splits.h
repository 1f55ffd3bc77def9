#pragma once
#include <bit>

#include "practice/games/zavir13/rules/Judge.h"

// Functions that choose some cards of a hand. A mask says which: it has a bit for each place in the hand.
namespace practice::thirteen {

constexpr unsigned kWholeHand = (1u << Zavir13::kHandSize) - 1;

/// Copies the chosen cards to `out`, and returns the end of the copies.
inline Card* Pick(const Hand& hand, unsigned mask, Card* out) {
    for (; mask != 0; mask &= mask - 1) *out++ = hand[std::countr_zero(mask)];
    return out;
}

inline Strength Rate(const Hand& hand, unsigned mask) {
    Card pile[5];
    return Rate({pile, Pick(hand, mask, pile)});
}

inline Hand Places(const Hand& hand, unsigned middle, unsigned back) {
    Hand places;
    Pick(hand, back, Pick(hand, middle, Pick(hand, kWholeHand & ~(middle | back), places.data())));
    return places;
}

/// For each way to choose five places from the mask `places`, calls `visit` with the mask of these five.
template <class Visit>
void ForEachFive(unsigned places, Visit visit) {
    for (unsigned mask = places; mask != 0; mask = (mask - 1) & places) {
        if (std::popcount(mask) == 5) visit(mask);
    }
}

}
