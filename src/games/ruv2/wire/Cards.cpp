/*
 * One list of visits serves both reading and writing, so the order of the calls is the order on
 * the wire.
 */
#include "games/ruv2/wire/Cards.h"

#include <stdexcept>
#include <string>

#include "core/records/Fields.h"

namespace Ruv2 {

void Ruv2Card::Fields(Velkor::FieldVisitor& v) {
    v.U8("suit", suit).Below(SUIT_NONE);
    v.U8("rank", rank).Below(RANK_NONE);
}

void PokerHand::Fields(Velkor::FieldVisitor& v) {
    v.U8("type", type).Between(HAND_SINGLE, HAND_NONE);
    // The type has to come first because it sets the exact count: 2 cards for HAND_PAIR, none for
    // HAND_PASS.
    CardList(v, "cards", cards, CardCountOf(type), CardCountOf(type));
}

void CardList(Velkor::FieldVisitor& v, const char* name, Cards& cards, std::size_t least, std::size_t most) {
    v.List16(name, cards);
    if (v.Reads() && (cards.size() < least || cards.size() > most))
        throw std::out_of_range(std::string(name) + " can't be " + std::to_string(cards.size()));
}

}
