/*
 * Lists the fields of move records in wire order and checks tiles as they are visited. Draws,
 * ready declarations and chows share the layout in `FieldsWhere` and differ only in the tile check
 * that they pass to it.
 */
#include "games/mahjong/wire/MoveRecords.h"

#include "games/mahjong/wire/TileFields.h"

using Velkor::FieldVisitor;

namespace PvMobile {

void tagMjServerPlayPermission::Fields(FieldVisitor& v) { FieldsWhere(v, Mj::FitsTileField); }

void tagMjServerPlayPermission::FieldsWhere(FieldVisitor& v, bool (*tileFits)(Mj::Tile)) {
    v.U32("actor", actor);
    v.U32("source", source);
    v.U8("action", action);
    const auto field = v.U16("tile", tile.value);
    // The check has to follow `U16`, which fills in the tile when a record is decoded.
    Mj::Require(field, tileFits(tile));
    v.Bool("flag", flag);
    v.U8("imageCode", imageCode);
}

void tagRequest::Fields(FieldVisitor& v) { v.U8("type", type); }

void tagMjPlayNotify::Fields(FieldVisitor& v) { v.U8("claims", claims); }

void tagMjClientRoleSelect::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    v.U32("value", value);
}

}

namespace Mj {

// An opponent's draw passes with any value; the receiver's own must be a real tile.
bool PlayTake::IsSoundFor(std::uint32_t receiver) const { return actor != receiver || tile.IsTile(); }

void PlayTake::Fields(FieldVisitor& v) {
    FieldsWhere(v, [](Tile) { return true; });
}

void PlayTin::Fields(FieldVisitor& v) {
    FieldsWhere(v, [](Tile) { return true; });
}

void PlayEat::Fields(FieldVisitor& v) {
    // A claimed nine marked as the lowest of its run fails here, since no run starts at nine.
    FieldsWhere(v, [](Tile word) { return static_cast<bool>(Meld::OfChow(word, ChowTypeOf(word))); });
}

void PlayThrow::Fields(FieldVisitor& v) {
    v.U32("thrower", thrower);
    v.U32("source", source);
    v.U8("action", action);
    TileField(v, "tile", tile);
    v.Bool("flag", flag);
    // Visited as a plain number, without the tile check that `tile` gets.
    v.U16("secondTile", secondTile.value);
    v.U8("claims", claims);
}

void PlayPass::Fields(FieldVisitor& v) {
    v.U32("discarder", discarder);
    TileField(v, "tile", tile);
}

void ThrowAck::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    v.U16("throwCount", throwCount);
    // The gap belongs to the layout although it carries no field.
    v.Gap(2);
}

void AutoPlay::Fields(FieldVisitor& v) { v.Bool("on", on); }

}

namespace Tw16 {

void MjClientPlayCard::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    Mj::TileField(v, "tile", tile);
}

void MjClientPlayPermission::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    v.Gap(1);
}

void MjUserGamePass::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    v.U16("tile", tile.value);
}

void MjClientEmote::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    v.U8("emote", emote);
}

}
