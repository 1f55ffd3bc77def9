/*
 * Describes a card to a field visitor, with upper bounds for suit and rank, and gives the Chinese
 * names of poker hands.
 */
#include "net/records/PokerCards.h"

#include "core/text/Format.h"

namespace Pv2::Poker {

void CardData::Fields(Velkor::FieldVisitor& v) {
    v.U8("suit", suit).Below(6);
    v.U8("rank", rank).Below(16);
}

std::string Translate(PokerHandType type) {
    // The order must follow the numbers of PokerHandType, since these are the indexes.
    static constexpr const char* kNames[] = {"單張", "對子", "兩對", "三條", "順子", "同花", "葫蘆", "鐵支", "同花順", "五梅"};
    const auto value = static_cast<std::uint32_t>(type);
    return value < std::size(kNames) ? kNames[value] : Velkor::Sprintf("%u (unknown value)", value);
}

}
