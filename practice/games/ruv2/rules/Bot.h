#pragma once
#include "practice/games/ruv2/rules/Judge.h"

namespace practice::bigtwo {

/// What a bot knows on its turn.
struct Situation {
    Cards held;
    PokerHand table;                               // the combination to beat; `HAND_NONE` if the bot leads
    bool opens = false;                            // true if the bot begins the round because it has the lowest 3
    std::size_t fewestOfOthers = Ruv2::kHandSize;  // number of cards of the opponent who has the fewest left
};

/// Returns the combination that a bot plays, or `HAND_PASS`. The bot tries to need few turns for its cards, and plays low ones first. When
/// an opponent is about to win, the bot also plays what it would otherwise keep.
PokerHand Choose(const Judge& judge, const Situation& situation);
Cards PoorCards(const Judge& judge, const Cards& held);  // up to three cards that a bot gives away in the exchange

}
