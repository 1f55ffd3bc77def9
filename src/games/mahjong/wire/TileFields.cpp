/*
 * Reads tile and meld fields and makes decoding fail if a value is out of range.
 */
#include "games/mahjong/wire/TileFields.h"

namespace Mj {
namespace {

bool Fits(Meld meld) {
    if (!meld) return true;
    // A run's lowest rank is at most 6, counted from 0: that is 7-8-9.
    if (meld.GetKind() == Meld::Chow) return meld.GetTile().IsNumber() && meld.GetTile().Rank() <= 6 && meld.Place() <= 2;
    return meld.GetKind() <= Meld::ConcealedKong && FitsTileField(meld.GetTile());
}

}

void TileField(Velkor::FieldVisitor& v, const char* name, Tile& tile) {
    const auto field = v.U16(name, tile.value);
    Require(field, FitsTileField(tile));
}

void MeldField(Velkor::FieldVisitor& v, const char* name, Meld& meld) {
    const auto field = v.U16(name, meld.value);
    Require(field, Fits(meld));
}

}
