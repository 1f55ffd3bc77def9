#pragma once
#include "games/ruv2/wire/Cards.h"

namespace Ruv2 {

/// Returns the strength of a combination, which only means something in comparison with others of the same type. `key` is the card that
/// decides, and `flags` are the room's `ruleFlags`. Returns 0 if there is no such combination.
unsigned PokerHandPower(PokerHandType type, const Ruv2Card& key, unsigned flags);
/// The cards must be ascending, or in the order in which `PlayerHandCardDetection` lists them.
unsigned PokerHandPower(PokerHandType type, const Cards& cards, unsigned flags);
inline unsigned PokerHandPower(const PokerHand& hand, unsigned flags) { return PokerHandPower(hand.type, hand.cards, flags); }

}
