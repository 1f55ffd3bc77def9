#pragma once
#include <cstdint>
#include <vector>

namespace Velkor {
class FieldVisitor;
}

namespace Ruv2 {

constexpr int kSeats = 4, kHandSize = 13;

enum CardSuit : std::int32_t { CLUBS, DIAMONDS, HEARTS, SPADES, SUIT_NONE };

/// Lowest first.
// clang-format off
enum CardRank : std::int32_t { RANK_3, RANK_4, RANK_5, RANK_6, RANK_7, RANK_8, RANK_9, RANK_10, RANK_J, RANK_Q, RANK_K, RANK_A, RANK_2, RANK_NONE };
// clang-format on

struct Ruv2Card {
    CardSuit suit = SUIT_NONE;
    CardRank rank = RANK_NONE;

    bool operator==(const Ruv2Card&) const = default;
    bool operator<(const Ruv2Card& other) const { return rank != other.rank ? rank < other.rank : suit < other.suit; }
    void Fields(Velkor::FieldVisitor& v);
};
using Cards = std::vector<Ruv2Card>;

/// The types of combinations.
enum PokerHandType : std::int32_t {
    HAND_SINGLE,
    HAND_PAIR,
    HAND_THREE_OF_A_KIND,
    HAND_STRAIGHT,
    HAND_FLUSH,
    HAND_FULL_HOUSE,
    HAND_FOUR_OF_A_KIND,
    HAND_STRAIGHT_FLUSH,
    HAND_DRAGON,        // thirteen cards of different ranks
    HAND_DRAGON_FLUSH,  // thirteen cards of one suit
    HAND_PASS,
    HAND_NONE,  // no combination: the cards can't be played, or the table is empty
};

constexpr std::size_t CardCountOf(PokerHandType type) {
    constexpr std::uint8_t kCounts[] = {1, 2, 3, 5, 5, 5, 5, 5, 13, 13, 0, 0};
    return type >= HAND_SINGLE && type <= HAND_NONE ? kCounts[type] : 0;
}

/// A combination: cards that are played together.
struct PokerHand {
    PokerHandType type = HAND_NONE;
    Cards cards = {};

    bool operator==(const PokerHand&) const = default;
    void Fields(Velkor::FieldVisitor& v);  // reading fails if the number of cards doesn't fit the type
};

/// Reads or writes a list of cards. Reading fails if there are fewer than `least` or more than `most`.
void CardList(Velkor::FieldVisitor& v, const char* name, Cards& cards, std::size_t least, std::size_t most);

}
