#pragma once
#include <optional>

#include "games/mahjong/wire/TableRecords.h"
#include "practice/games/mahjong/rules/Wall.h"
#include "practice/games/table/Chance.h"

namespace practice::mahjong {

/// "123m 55p 7s 17z 28f ?3": characters, dots, bamboo, honours (東南西北白發中), flowers, and three places that are left to chance, which
/// give no tile. Throws for anything else.
Tiles ReadTiles(std::string_view text);

/// What is laid for one hand; the README has the form. Players are counted in turns from "me".
struct Layout {
    static Layout Read(const std::string& text);  // throws
    /// `me`: how many turns he is behind the banker. Throws when a tile is laid too often.
    Wall BuildWall(Chance& chance, int me) const;

    Mj::BySeat<Tiles> hands;
    Tiles draws, tail, exchange, gold;
    std::optional<int> banker;
    std::optional<Mj::Dice> dice;
    Mj::BySeat<bool> isIdle{};
};

}
