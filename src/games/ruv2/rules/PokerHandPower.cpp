/*
 * Turns a combination into one number: a base for its type and the rank of its deciding card, plus
 * a small bonus for that card's suit. The overload for whole hands finds the deciding card with
 * `KeyIndex` and passes it to the other one. Dragons have fixed powers by suit.
 */
#include "games/ruv2/rules/PokerHandPower.h"

#include "games/ruv2/wire/Codes.h"

namespace Ruv2 {
namespace {

// clang-format off
constexpr std::uint16_t kPowers[][RANK_NONE] = {
    //  3    4    5    6    7    8    9   10    J    Q    K    A    2
    {   1,   5,   9,  13,  17,  21,  25,  29,  33,  37,  41,  45,  49},  // single
    {   1,   5,   9,  13,  17,  21,  25,  29,  33,  37,  41,  45,  49},  // pair
    {   1,   5,   9,  13,  17,  21,  25,  29,  33,  37,  41,  45,  49},  // three of a kind
    {   0,   0,   1,   0,   5,   9,  13,  17,  21,  25,  29,  33,  37},  // straight
    {   0,   0,   0,   0,   0,  41,  45,  49,  53,  57,  61,  65,  69},  // flush
    {  73,  77,  81,  85,  89,  93,  97, 101, 105, 109, 113, 117, 121},  // full house
    { 125, 126, 127, 128, 129, 130, 131, 132, 133, 134, 135, 136, 137},  // four of a kind
    {   0,   0, 140,   0, 150, 160, 170, 180, 190, 200, 210, 220, 230},  // straight flush
};
static_assert(std::size(kPowers) == HAND_DRAGON);
// clang-format on
constexpr std::uint16_t kSuitBonus[][SUIT_NONE] = {{0, 1, 2, 3}, {1, 0, 2, 3}};
constexpr std::uint16_t kDragonPowers[][SUIT_NONE] = {{300, 400, 500, 600}, {700, 800, 900, 1000}};

std::size_t KeyIndex(PokerHandType type, const Cards& cards) {
    const bool isStraight = type == HAND_STRAIGHT || type == HAND_STRAIGHT_FLUSH;
    if (isStraight && cards[3].rank == RANK_A) return 2;  // in A-2-3-4-5, the 5 decides
    // In 4-4-4-9-9 the three come first, so the card at 2 decides; 4-4-9-9-9 falls through to the
    // last card.
    if (type == HAND_FULL_HOUSE && cards[0].rank == cards[2].rank) return 2;
    if (type == HAND_FOUR_OF_A_KIND && cards[0].rank == cards[1].rank) return 3;
    return CardCountOf(type) - 1;
}

}

unsigned PokerHandPower(PokerHandType type, const Ruv2Card& key, unsigned flags) {
    if (CardCountOf(type) == 0 || key.suit < CLUBS || key.suit > SPADES) return 0;
    if (type >= HAND_DRAGON) return kDragonPowers[type - HAND_DRAGON][key.suit];
    // Bases of singles lie 4 apart, so the bonus of 0 to 3 only orders equal ranks: the highest
    // king has 41 + 3 = 44, the lowest ace 45.
    const unsigned base = key.rank >= RANK_3 && key.rank <= RANK_2 ? kPowers[type][key.rank] : 0;
    // Zero must stay zero, or the bonus would give an impossible combination some strength.
    return base == 0 ? 0 : base + kSuitBonus[(flags & RULE_DIAMONDS_LOWEST) != 0][key.suit];
}

unsigned PokerHandPower(PokerHandType type, const Cards& cards, unsigned flags) {
    if (CardCountOf(type) == 0 || cards.size() < CardCountOf(type)) return 0;
    return PokerHandPower(type, cards[KeyIndex(type, cards)], flags);
}

}
