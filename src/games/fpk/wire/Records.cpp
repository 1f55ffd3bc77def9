/*
 * Passes the members of the game's records to a visitor, one typed call per member, with a label
 * for each. The order of the calls is the order in which the visitor meets the fields, so it
 * matters as much as the types do. A gap has no member behind it. Cards and wins are nested in
 * larger records, so a change to either one reaches those too.
 */
#include "games/fpk/wire/Records.h"

namespace FPK {

void FPK_GAME_CUSTOM_INFO::Fields(Velkor::FieldVisitor& v) {
    v.U8("themeKind", themeKind);
    v.U32("minMoney", minMoney);
    v.U32("maxMoney", maxMoney);
    v.U32("level", level);
    v.Gap(4);
}

void FPK_CARD_DATA::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.U8("point", point);
    v.Bool("hold", hold);
}

void FPK_WIN_INFO::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.U8("detail", detail);
}

// The array has `FPK_ODDS_MAX` entries, so a new kind of odds lengthens this record and also
// `FPK_GLOBAL_INFO`, which begins with it.
void FPK_ODDS_TABLE::Fields(Velkor::FieldVisitor& v) { v.Array("odds", odds); }

void FPK_ARCADE_ACK::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.U16("value", value);
}

void FPK_ERROR::Fields(Velkor::FieldVisitor& v) {
    v.U8("errorType", errorType);
    v.Gap(4);
}

void FPK_GLOBAL_INFO::Fields(Velkor::FieldVisitor& v) {
    v.Record("odds", odds);
    v.U32("betStep", betStep);
    v.U32("maxBet", maxBet);
    v.U32("jackPot", jackPot);
    // Must stay between `jackPot` and `doubleUpMax`, or the fields after it lose their places.
    v.Gap(4);
    v.U32("doubleUpMax", doubleUpMax);
    v.U32("feverMinBet", feverMinBet);
    v.U32("jackPotMinBet", jackPotMinBet);
    v.Gap(1);
}

void FPK_GAME_INFO::Fields(Velkor::FieldVisitor& v) { v.U32("money", money); }

void FPK_DEAL_ONE_ACK::Fields(Velkor::FieldVisitor& v) {
    v.Array("cards", cards);
    v.Record("win", win);
    v.Gap(8);
}

void FPK_DEAL_TWO_ACK::Fields(Velkor::FieldVisitor& v) {
    v.Array("cards", cards);
    v.Record("win", win);
    v.U32("winAmount", winAmount);
    v.Bool("flushFever", flushFever);
}

void FPK_TAKE_ACK::Fields(Velkor::FieldVisitor& v) { v.U32("value", value); }

void FPK_DOUBLE_UP_HISTORY::Fields(Velkor::FieldVisitor& v) {
    v.U32("pool", pool);
    v.Array("history", history);
}

void FPK_DOUBLE_UP_RESULT::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.Record("card", card);
    v.U32("pool", pool);
}

void FPK_FEVER_GAME_ACK::Fields(Velkor::FieldVisitor& v) {
    v.U8("freeGames", freeGames);
    v.Array("cards", cards);
    v.Record("win", win);
    v.Array("suitLights", suitLights);
}

void FPK_FEVER_DEAL_TWO_ACK::Fields(Velkor::FieldVisitor& v) {
    v.Array("cards", cards);
    v.Record("win", win);
    v.U32("winAmount", winAmount);
    // Five plain numbers, not nested records like `cards`, so they carry no separate kind, point
    // or hold flag.
    v.Array("bonusCards", bonusCards);
    v.U32("bonusAmount", bonusAmount);
    v.Bool("nextFreeGame", nextFreeGame);
    v.Bool("feverAgain", feverAgain);
}

void FPK_DEAL_ONE_REQ::Fields(Velkor::FieldVisitor& v) { v.U32("bet", bet); }

// Passes all five cards, held or not; the `hold` flag inside each card tells them apart.
void FPK_DEAL_TWO_REQ::Fields(Velkor::FieldVisitor& v) { v.Array("cards", cards); }

void FPK_DOUBLE_UP_CHOICE::Fields(Velkor::FieldVisitor& v) { v.U8("choice", choice).Below(FPK_DU_NONE); }

void FPK_RESERVE_ARCADE_REQ::Fields(Velkor::FieldVisitor& v) { v.Text("text", text); }

}
