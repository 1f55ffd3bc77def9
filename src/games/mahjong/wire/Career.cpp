/*
 * Lists the fields of a career record for a visitor, with the nested condition last. The order of
 * the calls and the width that each one names form the wire layout, so moving a line changes the
 * format.
 */
#include "games/mahjong/wire/Career.h"

namespace Mj {

using Velkor::FieldVisitor;

void UserGameCareer::Condition::Fields(FieldVisitor& v) {
    v.Array("TitleNumber", TitleNumber);
    v.Array("DiamondValue", DiamondValue);
    // Each type is held in 32 bits but takes a single byte on the wire.
    v.Array("type", type, [](FieldVisitor& each, std::uint32_t& one) { each.U8("", one); });
    v.Array("ConditionName", ConditionName, [](FieldVisitor& each, std::string& name) { each.Text("", name, Velkor::Encoding::Big5); });
    v.Array("nowCount", nowCount);
    v.Array("targetCount", targetCount);
    v.U32("PreExp", PreExp);
}

void UserGameCareer::Fields(FieldVisitor& v) {
    v.U8("level", level);
    v.U32("exp", exp);
    v.U32("score", score);
    v.I16("ring", ring);
    v.I16("merit", merit);
    v.U32("playTime", playTime);
    v.U32("gameTimes", gameTimes);
    v.U32("lostLink", lostLink);
    v.U32("winBySelf", winBySelf);
    v.U32("win", win);
    v.U32("beWon", beWon);
    v.U32("entireWin", entireWin);
    v.U32("entireLoss", entireLoss);
    v.U32("entireDraw", entireDraw);
    v.U32("monthlyWin", monthlyWin);
    v.U32("monthlyLoss", monthlyLoss);
    v.U32("monthlyDraw", monthlyDraw);
    v.U8("title", title);
    // `contestLostLink` isn't visited, so it keeps whatever value it had.
    v.Record("condition", condition);
}

}
