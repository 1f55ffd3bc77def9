/*
 * Passes the fields of the monster contest records to a visitor, with a name and a wire type for
 * each. The visitor decides what happens to a value, so one `Fields` method can serve different
 * uses. The order of the calls is the order in which the visitor meets the values: moving a call
 * changes the layout even if the struct stays the same.
 */
#include "models/wire/contests/MonsterRecords.h"

namespace Pv2 {

// `flag1` and `flag2` take 32 bits in memory but are visited as one byte, so their range is 0 to
// 255.
void MonsterSetting::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.I32("monsterNo", monsterNo);
    v.U8("flag1", flag1);
    v.I32("life", life);
    v.I32("value1", value1);
    v.I32("value2", value2);
    v.U8("flag2", flag2);
    v.I32("value3", value3);
}

void MonsterLife::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.I32("monsterNo", monsterNo);
    v.U32("life", life);
}

void MonsterLocation::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.I32("value", value);
    v.U8("state", state);
    v.Date("time", time);
}

void MonsterFinalAttack::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.U32("value1", value1);
    v.WideText("text1", text1);
    v.I32("index", index);
    v.U32("value2", value2);
    v.I32("value3", value3);
    v.WideText("text2", text2);
}

void MonsterAttackOrder::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.I32("value", value);
    v.List16("ranks", ranks);
}

// `value1` comes before `rankingId` here, and `text` comes last. `MonsterAttackHistory` has both
// the other way round, so the two layouts can't be exchanged.
void MonsterAttackPoint::Fields(Velkor::FieldVisitor& v) {
    v.I32("value1", value1);
    v.U32("rankingId", rankingId);
    v.U32("value2", value2);
    v.I32("attackPoint", attackPoint);
    v.WideText("text", text);
}

void MonsterAttackHistory::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.I32("value1", value1);
    v.U32("value2", value2);
    v.WideText("text", text);
    v.I32("attackPoint", attackPoint);
    v.Date("time", time);
}

void NewScoreWithDescription::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.U32("value1", value1);
    v.I32("score", score);
    v.WideText("text", text);
}

void MonsterTopPlayer::Fields(Velkor::FieldVisitor& v) {
    v.I32("value1", value1);
    v.U32("rankingId", rankingId);
    v.Record("topPlayerInfo", topPlayerInfo);
}

}
