#pragma once
#include <span>

#include "games/zavir13/wire/Cards.h"

// The dealer's own reading of piles and hands.
namespace practice::thirteen {

using Card = Zavir13::tagPK13_CARD;
using Hand = std::array<Card, Zavir13::kHandSize>;
using Piles = Zavir13::tagPK13_CLIENT_STAGE_CARD;
using Type = Zavir13::eCARD_PACK;

/// Orders piles of three and of five cards alike. Suits never decide.
struct Strength {
    Type type = Zavir13::PACK_SINGLE;
    std::array<std::uint8_t, 5> ranks{};  // 2 to 14, what counts most first; 0: no card

    auto operator<=>(const Strength&) const = default;
};

Strength Rate(std::span<const Card> pile);  // three or five cards in any order
Strength Rate(const Piles& piles, int index);

/// Thirteen cards by their places, each pile typed and with what makes its type first.
Piles Lay(const Hand& places);
Hand CardsOf(const Piles& piles);
bool IsFouled(const Piles& piles);

Type SpecialOf(const Hand& hand);  // the dearest; `PACK_NONE`: it is none
int PointsOf(Type special);        // from each opponent
Piles Declare(const Hand& hand);   // of a special hand, laid so that one sees it
inline bool IsDeclared(const Piles& piles) { return Zavir13::IsSpecialPack(piles.piles[0].type); }

}
