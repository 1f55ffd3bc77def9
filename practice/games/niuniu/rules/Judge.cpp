/*
 * Turns card numbers into the records that the client gets, finds the kind of a hand, and compares
 * hands. `kKinds` holds the ranking, the odds and the words together: `Beats` compares the
 * positions of two rows, so their order is a rule of the game. `Judge` fills in the kind and the
 * highest card, on which `Beats` relies.
 */
#include "practice/games/niuniu/rules/Judge.h"

#include <algorithm>

#include "practice/games/table/Chance.h"

namespace practice::niuniu {
namespace {

using namespace NiuNiu;

constexpr int kSuits = 4, kSmallJoker = 52, kBigJoker = 53;

struct KindRow {
    int kind;
    int multiple;
    const char* word;
};

/// The kinds of hand, the weakest first.
// clang-format off
constexpr KindRow kKinds[] = {
    {KIND_NO_BULL, 1, "noBull"},
    {1, 1, "bull1"}, {2, 1, "bull2"}, {3, 1, "bull3"}, {4, 1, "bull4"}, {5, 1, "bull5"}, {6, 1, "bull6"},
    {7, 2, "bull7"}, {8, 2, "bull8"},
    {9, 3, "bull9"},
    {KIND_BULL_BULL,   4, "bullBull"},
    {KIND_ONE_JOKER,   5, "oneJoker"},
    {KIND_FIVE_FACES,  8, "fiveFaces"},
    {KIND_FIVE_SMALL, 10, "fiveSmall"},
    {KIND_TWO_JOKERS, 12, "twoJokers"},
};
// clang-format on

const KindRow* RowOf(CardKind kind) { return std::ranges::find(kKinds, static_cast<int>(kind), &KindRow::kind); }

tagCARD_DATA Describe(int card) {
    const auto byte = [](int value) { return static_cast<std::uint8_t>(value); };
    if (card >= kSmallJoker)
        return {.rank = byte(tagCARD_DATA::kSmallJokerRank + card - kSmallJoker), .type = tagCARD_DATA::kJoker, .point = 10};
    // Card 41 is 41 / 4 + 1 = 11, a jack, with suit 41 % 4 = 1, clubs, and counts 10 points.
    const int rank = card / kSuits + 1;
    return {.suit = byte(card % kSuits), .rank = byte(rank), .point = byte(std::min(rank, 10))};
}

CardKind KindOf(const std::array<tagCARD_DATA, kHandSize>& cards) {
    int sum = 0, jokers = 0, faces = 0, small = 0;
    for (const tagCARD_DATA& card : cards) {
        sum += card.point;
        jokers += card.type == tagCARD_DATA::kJoker;
        faces += card.type != tagCARD_DATA::kJoker && card.rank > 10;
        small += card.point < 5;
    }
    // These two kinds are tested before the bulls. Five faces add up to 50 and would otherwise
    // count as a bull-bull. Two aces, two twos and a three add up to 9, so they are five small.
    if (small == kHandSize && sum <= 10) return KIND_FIVE_SMALL;
    if (faces == kHandSize) return KIND_FIVE_FACES;

    // The sum of three cards is a multiple of ten if the sum of the other two has the same last digit as the sum of all five.
    bool hasBull = false;
    // For 4, 6, 10, 3 and 5, the sum is 28. The pair 3 and 5 gives 8, so the others make 20, and
    // the hand is a bull 8.
    for (int i = 0; i < kHandSize; ++i) {
        for (int j = 0; j < i; ++j) hasBull = hasBull || (cards[i].point + cards[j].point) % 10 == sum % 10;
    }
    if (!hasBull) return KIND_NO_BULL;
    if (sum % 10 != 0) return static_cast<CardKind>(sum % 10);
    return jokers == 2 ? KIND_TWO_JOKERS : jokers == 1 ? KIND_ONE_JOKER : KIND_BULL_BULL;
}

}

int ReadCard(std::string_view word) {
    if (word == "joker") return kSmallJoker;
    if (word == "JOKER") return kBigJoker;
    constexpr int kAce = 14;
    // Translates the suits of `ReadPokerCard` into this game's order. The ace moves from 14 to the
    // lowest place, so "AS" becomes 3 and "2D" becomes 4.
    constexpr int kOwnSuits[kSuits] = {1, 0, 2, 3};
    const PokerCard card = ReadPokerCard(word);
    if (card.rank == 0) return -1;
    return (card.rank == kAce ? 0 : card.rank - 1) * kSuits + kOwnSuits[card.suit];
}

tagHAND_CARD Judge(std::span<const int, kHandSize> cards) {
    tagHAND_CARD hand;
    std::ranges::transform(cards, hand.cards.begin(), Describe);
    hand.maxCard = Describe(std::ranges::max(cards));
    hand.kind = KindOf(hand.cards);
    return hand;
}

bool Beats(const tagHAND_CARD& hand, const tagHAND_CARD& other) {
    if (hand.kind != other.kind) return RowOf(hand.kind) > RowOf(other.kind);
    // The rank decides before the suit. A hand doesn't beat itself, which the dealer uses for the
    // banker.
    return hand.maxCard.rank * kSuits + hand.maxCard.suit > other.maxCard.rank * kSuits + other.maxCard.suit;
}

int Multiple(CardKind winner) { return RowOf(winner)->multiple; }
const char* Word(CardKind kind) { return RowOf(kind)->word; }

}
