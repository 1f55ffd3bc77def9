#pragma once
#include "games/ruv2/wire/Cards.h"

namespace Ruv2 {

/// Of two hands of one type, the one with the greater power wins. 0: there is no such hand.
unsigned PokerHandPower(PokerHandType type, const Ruv2Card& key, unsigned flags);
/// The cards are ascending, or in the order of an enumeration.
unsigned PokerHandPower(PokerHandType type, const Cards& cards, unsigned flags);
inline unsigned PokerHandPower(const PokerHand& hand, unsigned flags) { return PokerHandPower(hand.type, hand.cards, flags); }

}
