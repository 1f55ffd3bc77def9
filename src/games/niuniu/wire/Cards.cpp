/*
 * Lists the fields of cards and hands in wire order; `Fields` limits the hand's kind, while
 * `UncheckedFields` leaves that to its caller.
 */
#include "games/niuniu/wire/Cards.h"

namespace NiuNiu {

void tagCARD_DATA::Fields(Velkor::FieldVisitor& v) {
    v.U8("suit", suit);
    v.U8("rank", rank);
    v.U8("type", type);
    v.U8("point", point);
}

void tagHAND_CARD::Fields(Velkor::FieldVisitor& v) { UncheckedFields(v).Below(KIND_COUNT); }

Velkor::FieldCheck<CardKind> tagHAND_CARD::UncheckedFields(Velkor::FieldVisitor& v) {
    v.Array("cards", cards);
    v.Record("maxCard", maxCard);
    return v.U8("kind", kind);
}

}
