#pragma once
#include <array>

#include "core/records/Fields.h"

namespace NiuNiu {

inline constexpr int kHandSize = 5;

/// Three cards whose points add up to a multiple of ten are a bull. 0 to 9 are hands with a bull: the last digit of the sum of the other
/// two cards.
enum CardKind : std::uint32_t {
    KIND_BULL_BULL = 0,
    KIND_BULL_7 = 7,
    KIND_BULL_9 = 9,
    KIND_NO_BULL = 10,
    KIND_ONE_JOKER = 11,
    KIND_FIVE_FACES = 12,
    KIND_FIVE_SMALL = 13,
    KIND_TWO_JOKERS = 14,
    KIND_COUNT,
};

struct tagCARD_DATA {
    static constexpr std::uint8_t kJoker = 2, kSmallJokerRank = 14;

    std::uint8_t suit = 0;  // diamonds, clubs, hearts, spades
    std::uint8_t rank = 0;  // 1 (ace) to 13; higher for a joker
    std::uint8_t type = 0;
    std::uint8_t point = 0;

    bool operator==(const tagCARD_DATA&) const = default;
    void Fields(Velkor::FieldVisitor& v);
};

/// A hand as the server has judged it.
struct tagHAND_CARD {
    std::array<tagCARD_DATA, kHandSize> cards{};
    tagCARD_DATA maxCard{};
    CardKind kind = KIND_NO_BULL;

    void Fields(Velkor::FieldVisitor& v);
    Velkor::FieldCheck<CardKind> UncheckedFields(Velkor::FieldVisitor& v);

    // These functions apply the game's rules. They are defined in `rules/Hands.cpp`.
    int SortCard();  // moves the three cards of the bull to the front; returns 0 if this kind of hand has no bull
    void Swap(int i, int j);
    bool operator>(const tagHAND_CARD& other) const;
};

}
