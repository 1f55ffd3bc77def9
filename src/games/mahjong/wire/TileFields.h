#pragma once
#include "core/records/Fields.h"
#include "games/mahjong/wire/Tile.h"

// Fields with tiles, melds and dice. Their values are used as indexes later, so a record with a value out of range can't be decoded.
namespace Mj {

/// Makes decoding fail if `holds` is false. `field` is the return value of the call that reads the field, such as `v.U16`.
template <class T>
void Require(const Velkor::FieldCheck<T>& field, bool holds) {
    if (!holds) field.Below(0);
}

/// True for the 42 tiles and for "no tile", whatever the high byte is.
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
