#pragma once
#include <array>

#include "core/records/Fields.h"

namespace Zavir13 {

/// A card: its number × 4 + its suit. Numbers run from 0 for the two to 12 for the ace. The suits are clubs, diamonds, hearts, spades.
using tagPK13_CARD = std::uint8_t;

constexpr tagPK13_CARD CARD_NONE = 0xFF;
constexpr int kDeckSize = 52, kHandSize = 13, kPiles = 3;
inline constexpr std::array<int, kPiles> PK13_PILE_SIZE = {3, 5, 5};

constexpr int SuitOf(tagPK13_CARD card) { return card & 3; }
constexpr int NumberOf(tagPK13_CARD card) { return card >> 2; }
constexpr tagPK13_CARD MakeCard(int suit, int number) { return static_cast<tagPK13_CARD>((suit & 3) | (number & 0x3F) << 2); }

/// The type of a pile. The types from `PACK_THREE_SAME_FLOWER` to `PACK_SUPREME_DRAGON` are special hands of all thirteen cards.
enum eCARD_PACK : std::uint32_t {
    PACK_SINGLE = 0,
    PACK_PAIRS,
    PACK_TWO_PAIRS,
    PACK_TRIPLES,
    PACK_STRAIGHT,
    PACK_SAME_FLOWER,
    PACK_FULL_HOUSE,
    PACK_FOUR_OF_A_KIND,
    PACK_GRAND_STRAIGHT,
    PACK_THREE_SAME_FLOWER,
    PACK_THREE_STRAIGHT,
    PACK_SIX_PAIRS,
    PACK_FIVE_PAIRS_AND_TRIPLES,
    PACK_FOUR_TRIPLES,
    PACK_ALIKE_COLOR,
    PACK_ALL_SMALL,
    PACK_ALL_BIG,
    PACK_TRIPLE_PARTITION,
    PACK_THREE_GRAND_STRAIGHT,
    PACK_TWELVE_KING,
    PACK_DRAGON,
    PACK_SUPREME_DRAGON,
    PACK_NONE,
};

constexpr bool IsSpecialPack(eCARD_PACK type) { return type >= PACK_THREE_SAME_FLOWER && type <= PACK_SUPREME_DRAGON; }

/// One pile. It uses only the first three or five entries of `cards`.
struct tagPK13_PUT_CARDS {
    eCARD_PACK type = PACK_SINGLE;
    std::array<tagPK13_CARD, 8> cards{};

    void Fields(Velkor::FieldVisitor& v);
    bool operator==(const tagPK13_PUT_CARDS&) const = default;
};

/// An arrangement: a player's thirteen cards in three piles. If the player has declared a special hand, the first pile has its type.
struct tagPK13_CLIENT_STAGE_CARD {
    std::array<tagPK13_PUT_CARDS, kPiles> piles{};

    void Fields(Velkor::FieldVisitor& v);
    bool operator==(const tagPK13_CLIENT_STAGE_CARD&) const = default;
};

}
