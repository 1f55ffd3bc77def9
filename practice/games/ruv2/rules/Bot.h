#pragma once
#include "practice/games/ruv2/rules/Judge.h"

namespace practice::bigtwo {

/// What a chair knows at its turn.
struct Situation {
    Cards held;
    PokerHand table;     // `HAND_NONE`: he leads
    bool opens = false;  // with his lowest 3
    std::size_t fewestOfOthers = Ruv2::kHandSize;
};

/// Keeps his hand in as few pieces as he can, gets rid of the low ones first, and spends what he has when somebody is about to win.
PokerHand Choose(const Judge& judge, const Situation& situation);  // or `HAND_PASS`
Cards PoorCards(const Judge& judge, const Cards& held);            // up to three, for the exchange

}
