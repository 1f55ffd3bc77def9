/*
 * Lists the wire fields of a pile and an arrangement, limiting the card check to the 3, 5 and 5
 * used entries.
 */
#include "games/zavir13/wire/Cards.h"

namespace Zavir13 {

void tagPK13_PUT_CARDS::Fields(Velkor::FieldVisitor& v) {
    v.U32("type", type).Below(PACK_NONE + 1);
    v.Array("cards", cards);
}

void tagPK13_CLIENT_STAGE_CARD::Fields(Velkor::FieldVisitor& v) {
    v.Array("piles", piles);
    for (int p = 0; p < kPiles; ++p) Velkor::ListCheck(v, "cards", piles[p].cards.data(), PK13_PILE_SIZE[p]).Below(kDeckSize);
}

}
