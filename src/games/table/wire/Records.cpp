/*
 * Lays out the shared table records on the wire. A visitor goes through a Fields method in order,
 * and the same list serves for reading and writing, so the order and width of the calls are the
 * format itself. A Gap stands for bytes that have no member; dropping one shifts what follows or
 * shortens the record.
 */
#include "games/table/wire/Records.h"

namespace Table {

void Request::Fields(Velkor::FieldVisitor& v) { v.I8("value", value); }

void IdWithValue::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U8("value", value);
    v.Gap(3);
}

void PlayerData::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U32("value1", value1);
    v.I32("money", money);
    v.U16("value2", value2);
    v.U16("value3", value3);
    v.Bool("isMale", isMale);
    v.U8("level", level);
    v.I16("value4", value4);
    // The text takes 15 bytes and the gap 9, together 24; changing one length moves loginKind
    // unless the other makes up for it.
    v.FixedText("nickname", nickname, 15, Velkor::Encoding::Big5);
    v.Gap(9);
    v.I32("loginKind", loginKind);
    v.FixedText("socialId", socialId, 20);
}

void AllPlayerInfo::Fields(Velkor::FieldVisitor& v) { v.Array("players", players); }

void UpdatePlayer::Fields(Velkor::FieldVisitor& v) {
    v.Gap(4);
    v.Record("player", player);
}

void Replacement::Fields(Velkor::FieldVisitor& v) { v.Array("ids", ids); }

void PlayerLostLink::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U32("newId", newId);
    v.U8("kind", kind);
    v.Gap(3);
}

void GameFinish::Fields(Velkor::FieldVisitor& v) {
    v.U32("winnerId", winnerId);
    v.Array("ids", ids);
    v.Array("scores", scores);
    v.Array("points", points);
    v.Array("money", money);
    v.Array("levels", levels);
    v.U8("continueCode", continueCode);
    v.Gap(3);
}

// Unlike GameFinish, this layout has neither a winner nor the money: 56 bytes against 76.
void GameForceFinish::Fields(Velkor::FieldVisitor& v) {
    v.Array("ids", ids);
    v.Array("scores", scores);
    v.Array("points", points);
    v.Array("levels", levels);
    v.U8("continueCode", continueCode);
    v.Gap(3);
}

void Ready::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U32("value", value);
}

void ScoreNotify::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.Gap(4);
}

void Quit::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U8("reason", reason);
    v.Gap(3);
}

}
