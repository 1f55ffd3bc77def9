/*
 * Lists the fields of the records about a waiting table for a visitor, each under its name and
 * with its width.
 */
#include "lobby/rooms/WaitJoinInfo.h"

#include "core/records/Fields.h"

namespace PvMobile {

void WaitJoinPlayerNames::Fields(Velkor::FieldVisitor& v) { v.List16("playerNames", playerNames); }

void WaitJoinInfo::Fields(Velkor::FieldVisitor& v) {
    v.U8("rounds", rounds);
    v.U8("seconds", seconds);
    v.U32("score", score);
    v.U32("dei", dei);
    v.I32("type", type);
    v.I32("roomKey", roomKey);
    v.List16("playerNames", playerNames);
}

}
