#pragma once
#include <optional>

#include "games/mahjong/wire/TableRecords.h"
#include "practice/games/mahjong/rules/Wall.h"
#include "practice/games/table/Chance.h"

namespace practice::mahjong {

/// Reads tiles such as "123m 55p 7s 17z 28f ?3": characters, dots, bamboo, honours (1 to 7 are 東南西北白發中), flowers, and three random
/// tiles, which become empty entries. Throws if the text is invalid.
Tiles ReadTiles(std::string_view text);

/// The preset tiles of one round. The README of this folder describes their text form. Players have the numbers 0 ("me") to 3, in the order
/// of turns.
struct Layout {
    static Layout Read(const std::string& text);  // throws if the text is invalid
    /// Builds the wall of a round with these tiles, and random ones everywhere else. `me` is the place of player 0 in the order of turns,
    /// counted from the dealer. Throws if a tile is preset too often.
    Wall BuildWall(Chance& chance, int me) const;

    Mj::BySeat<Tiles> hands;
    Tiles draws, tail, exchange, gold;
    std::optional<int> banker;
    std::optional<Mj::Dice> dice;
    Mj::BySeat<bool> isIdle{};
};

}
