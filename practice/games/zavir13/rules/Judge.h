#pragma once
#include <span>

#include "games/zavir13/wire/Cards.h"

// The rules for piles and special hands, as the server applies them.
namespace practice::thirteen {

using Card = Zavir13::tagPK13_CARD;
using Hand = std::array<Card, Zavir13::kHandSize>;
using Piles = Zavir13::tagPK13_CLIENT_STAGE_CARD;
using Type = Zavir13::eCARD_PACK;

/// The strength of a pile. It can be compared between piles of three and of five cards. Suits don't count.
struct Strength {
    Type type = Zavir13::PACK_SINGLE;
    std::array<std::uint8_t, 5> ranks{};  // 2 to 14, in the order in which they count; unused entries are 0

    auto operator<=>(const Strength&) const = default;
};

Strength Rate(std::span<const Card> pile);  // three or five cards in any order
Strength Rate(const Piles& piles, int index);

/// Divides the cards into three piles: the first three cards, the next five, and the last five. Each pile gets its type, such as a pair,
/// and the cards that make this type come first.
Piles Lay(const Hand& places);
Hand CardsOf(const Piles& piles);
bool IsFouled(const Piles& piles);

Type SpecialOf(const Hand& hand);  // the most valuable special hand that the cards form; `PACK_NONE` if there is none
int PointsOf(Type special);        // points that a special hand wins from each hand that it beats
Piles Declare(const Hand& hand);   // arranges a special hand so that players recognise it
inline bool IsDeclared(const Piles& piles) { return Zavir13::IsSpecialPack(piles.piles[0].type); }

}
