#pragma once
#include <span>
#include <string_view>

#include "games/niuniu/wire/Cards.h"

// The dealer's reading of the rules. A card is a number, and the higher number is the higher card: the four aces, the twos and so on up to
// the kings, each rank as diamond, club, heart, spade; then the small and the big joker.
namespace practice::niuniu {

inline constexpr int kDeckSize = 54;

int ReadCard(std::string_view word);  // "AS", "TD", "joker", "JOKER" (the big one); negative: none

NiuNiu::tagHAND_CARD Judge(std::span<const int, NiuNiu::kHandSize> cards);
bool Beats(const NiuNiu::tagHAND_CARD& hand, const NiuNiu::tagHAND_CARD& other);
int Multiple(NiuNiu::CardKind winner);
const char* Word(NiuNiu::CardKind kind);  // for missions

}
