#pragma once
#include "core/records/Fields.h"
#include "games/mahjong/wire/Tile.h"

// Fields whose values become indexes. Reading refuses what no table of the game has a row for.
namespace Mj {

/// Refuses the number just read unless `holds`.
template <class T>
void Require(const Velkor::FieldCheck<T>& field, bool holds) {
    if (!holds) field.Below(0);
}

/// One of the 42, or none; the high byte stays as it is.
constexpr bool FitsTileField(Tile tile) { return tile.IsTile() || tile.Plain().value == 0xFF; }

void TileField(Velkor::FieldVisitor& v, const char* name, Tile& tile);
void MeldField(Velkor::FieldVisitor& v, const char* name, Meld& meld);

template <class Tiles>
void TileArray(Velkor::FieldVisitor& v, const char* name, Tiles& tiles) {
    v.Array(name, tiles, [](Velkor::FieldVisitor& each, Tile& tile) { TileField(each, "", tile); });
}
template <class Dice>
void DiceArray(Velkor::FieldVisitor& v, const char* name, Dice& dice) {
    v.Array(name, dice, [](Velkor::FieldVisitor& each, std::uint8_t& die) { each.U8("", die).Between(1, 6); });
}

}
