#pragma once
#include "games/ruv2/wire/Cards.h"

namespace Ruv2 {

/// Returns the strength of a combination, or 0 if there is no such combination. Combinations of one type can be compared. A bomb is at
/// least as strong as any combination of a weaker type. `key` is the card that decides, and `flags` are the room's `ruleFlags`.
unsigned PokerHandPower(PokerHandType type, const Ruv2Card& key, unsigned flags);
/// The cards must be ascending, or in the order in which `PlayerHandCardDetection` lists them.
unsigned PokerHandPower(PokerHandType type, const Cards& cards, unsigned flags);
inline unsigned PokerHandPower(const PokerHand& hand, unsigned flags) { return PokerHandPower(hand.type, hand.cards, flags); }

}
