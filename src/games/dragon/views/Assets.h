#pragma once
#include <optional>

#include "games/dragon/wire/Records.h"
#include "games/table/views/CardNode.h"
#include "games/table/views/Sounds.h"

// The paths of the game's own pictures and sounds, and the faces of its cards.
namespace DragonShoot {

inline std::string GameFile(const std::string& path) { return "Lua/DragonShootResource/" + path; }
inline std::string OwnSound(const std::string& name) { return GameFile("Sound/" + name); }
inline void PlayOwnSound(const std::string& name) { PvMobile::PlaySound(OwnSound(name)); }

/// Returns nullopt if the card isn't in this game's deck.
inline std::optional<Table::CardFace> FaceOf(CardData card) {
    if (card.suit > CardSuit::Spade || card.rank < CardRank::Two || card.rank > CardRank::Ace) return std::nullopt;
    return Table::CardFace{static_cast<int>(card.suit), static_cast<int>(card.rank)};
}

}
