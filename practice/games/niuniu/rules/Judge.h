#pragma once
#include <span>
#include <string_view>

#include "games/niuniu/wire/Cards.h"

// The rules of bull-bull, as the server applies them. A card is a number, and a higher number means a higher card. The aces are the lowest,
// then come the twos, and so on up to the kings, the small joker and the big joker. Within a rank, the order is diamonds, clubs, hearts,
// spades.
namespace practice::niuniu {

inline constexpr int kDeckSize = 54;

int ReadCard(std::string_view word);  // reads "AS", "TD", "joker" or "JOKER" (the big one); negative if the word isn't a card

NiuNiu::tagHAND_CARD Judge(std::span<const int, NiuNiu::kHandSize> cards);
bool Beats(const NiuNiu::tagHAND_CARD& hand, const NiuNiu::tagHAND_CARD& other);
int Multiple(NiuNiu::CardKind winner);
const char* Word(NiuNiu::CardKind kind);  // the name by which missions and jackpots know this kind of hand

}
