/*
 * Rates piles, arranges thirteen cards into three piles, and recognises special hands. Everything
 * rests on `Rate`, which turns a pile into a `Strength` by counting equal ranks; `Lay` and
 * `IsFouled` use it for ordinary hands. `SpecialOf` tests the whole hand instead, and calls
 * `Split` for the kinds that need three matching piles. `Declare` repeats that search to lay the
 * cards out, so both must use the same tests. The functions keep no state between calls.
 */
#include "practice/games/zavir13/rules/Judge.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "practice/games/zavir13/rules/Splits.h"

namespace practice::thirteen {
namespace {

using namespace Zavir13;

constexpr int kAce = 14;

// Card numbers start at 0 for the two, so number 10 is the queen with rank 12, and number 12 is
// the ace with rank 14.
int RankOf(Card card) { return NumberOf(card) + 2; }

/// How many cards there are of each rank.
using Tally = std::array<int, kAce + 1>;
// Entries 0 and 1 stay 0 because no card has such a rank. `Rate` relies on this when a pile has
// only one group.
Tally Count(std::span<const Card> cards) {
    Tally tally{};
    for (const Card card : cards) ++tally[RankOf(card)];
    return tally;
}

bool IsOneSuit(std::span<const Card> cards) {
    return std::ranges::all_of(cards, [&](Card card) { return SuitOf(card) == SuitOf(cards[0]); });
}

/// Returns the highest rank of the straight that the cards form; 0 if they don't form one. The ace may also come before the two.
int TopOfRow(std::span<const Card> cards) {
    // Each rank sets one bit, so a pair leaves fewer bits than cards and can't fill the row. An
    // ace also sets bit 1: ace, 2, 3, 4, 5 sets bits 1 to 5, matches at `low` 1 and returns 5.
    // From ten to ace, the match is at `low` 10 and returns 14.
    unsigned ranks = 0;
    for (const Card card : cards) ranks |= 1u << RankOf(card);
    const unsigned row = (1u << cards.size()) - 1;
    if (ranks >> kAce) ranks |= 1u << 1;
    for (int low = 1; low + std::ssize(cards) - 1 <= kAce; ++low) {
        if ((ranks >> low & row) == row) return low + static_cast<int>(cards.size()) - 1;
    }
    return 0;
}

/// Puts larger groups of equal ranks before smaller ones. Groups of the same size are sorted from low to high.
void SortByGroups(std::span<Card> cards) {
    // The counts are taken before sorting, as the comparison needs them while the cards move. For
    // example, K 9 5 9 5 becomes 5 5 9 9 K.
    const Tally tally = Count(cards);
    std::ranges::sort(cards, {}, [&](Card card) { return std::pair(-tally[RankOf(card)], card); });
}

/// Finds three piles that `fits` accepts, and lists their cards from the first pile to the third. The third pile is at least as strong as
/// the second.
template <class Fits>
std::optional<Hand> Split(const Hand& hand, Fits fits) {
    const auto holds = [&](unsigned mask) {
        Card pile[5];
        return fits(std::span<const Card>(pile, Pick(hand, mask, pile)));
    };
    // Only fives that pass `fits` are kept, which shortens the search over pairs of piles below.
    std::vector<unsigned> fives;
    ForEachFive(kWholeHand, [&](unsigned mask) {
        if (holds(mask)) fives.push_back(mask);
    });
    for (const unsigned back : fives) {
        for (const unsigned middle : fives) {
            // The cheap overlap test comes first. Requiring the back to be at least as strong
            // loses no split, because the loops also try the same two piles the other way round.
            // The front isn't compared with the middle.
            if ((back & middle) == 0 && holds(kWholeHand & ~(back | middle)) && Rate(hand, middle) <= Rate(hand, back))
                return Places(hand, middle, back);
        }
    }
    return std::nullopt;
}

bool IsRow(std::span<const Card> cards) { return TopOfRow(cards) != 0; }
bool IsSuitedRow(std::span<const Card> cards) { return IsOneSuit(cards) && IsRow(cards); }

bool AllBetween(const Hand& hand, int low, int high) {
    return std::ranges::all_of(hand, [&](Card card) { return RankOf(card) >= low && RankOf(card) <= high; });
}

Piles Cut(const Hand& places) {
    Piles piles;
    auto next = places.begin();
    // The step in the loop header adds the size of the pile just copied, and only then moves
    // `index` on. The types of the piles are left to the caller.
    for (int index = 0; index < kPiles; next += PK13_PILE_SIZE[index++])
        std::copy_n(next, PK13_PILE_SIZE[index], piles.piles[index].cards.begin());
    return piles;
}

}

Strength Rate(std::span<const Card> pile) {
    const Tally tally = Count(pile);
    Strength strength;
    std::size_t groups = 0;
    // Larger groups come first, and higher ranks first within a size, so comparing `ranks` from
    // the left follows the rules. K K K 4 4 gives 13, 4, and 9 9 5 5 A gives 9, 5, 14.
    for (int size = 4; size > 0; --size) {
        for (int rank = kAce; rank >= 2; --rank) {
            if (tally[rank] == size) strength.ranks[groups++] = static_cast<std::uint8_t>(rank);
        }
    }
    // With a single group, `ranks[1]` is 0 and so is `tally[0]`, so `second` is 0 too.
    const int first = tally[strength.ranks[0]], second = tally[strength.ranks[1]];
    if (first == 4) strength.type = PACK_FOUR_OF_A_KIND;
    if (first == 3) strength.type = second == 2 ? PACK_FULL_HOUSE : PACK_TRIPLES;
    if (first == 2) strength.type = second == 2 ? PACK_TWO_PAIRS : PACK_PAIRS;
    // Straights and flushes need five different ranks. This also ends the rating of a front pile,
    // whose three cards never count as either.
    if (groups < 5) return strength;

    const auto top = static_cast<std::uint8_t>(TopOfRow(pile));
    // A straight keeps only its top rank, so the one from ace to five has 5 and loses to the one
    // from two to six. A flush below keeps all five ranks for comparison.
    if (top != 0) return {IsOneSuit(pile) ? PACK_GRAND_STRAIGHT : PACK_STRAIGHT, {top}};
    if (IsOneSuit(pile)) strength.type = PACK_SAME_FLOWER;
    return strength;
}

Strength Rate(const Piles& piles, int index) { return Rate(std::span(piles.piles[index].cards).first(PK13_PILE_SIZE[index])); }

Piles Lay(const Hand& places) {
    Piles piles = Cut(places);
    for (int index = 0; index < kPiles; ++index) {
        SortByGroups(std::span(piles.piles[index].cards).first(PK13_PILE_SIZE[index]));
        piles.piles[index].type = Rate(piles, index).type;
    }
    return piles;
}

Hand CardsOf(const Piles& piles) {
    Hand hand;
    auto next = hand.begin();
    for (int index = 0; index < kPiles; ++index) next = std::copy_n(piles.piles[index].cards.begin(), PK13_PILE_SIZE[index], next);
    return hand;
}

// Piles of equal strength are allowed; only a stronger pile before a weaker one fouls the hand.
bool IsFouled(const Piles& piles) { return Rate(piles, 0) > Rate(piles, 1) || Rate(piles, 1) > Rate(piles, 2); }

Type SpecialOf(const Hand& hand) {
    const Tally tally = Count(hand);
    const auto groupsOf = [&](int size) { return std::ranges::count(tally, size); };
    // Four of a kind counts as two pairs, so four equal cards, four pairs and a single card make
    // six pairs.
    const auto pairs = groupsOf(2) + 2 * groupsOf(4);
    const auto reds = std::ranges::count_if(hand, [](Card card) { return SuitOf(card) == 1 || SuitOf(card) == 2; });
    // clang-format off
    const std::pair<Type, bool> kinds[] = {
        {PACK_SUPREME_DRAGON,         IsOneSuit(hand)},
        {PACK_DRAGON,                 groupsOf(1) == kHandSize},
        {PACK_TWELVE_KING,            AllBetween(hand, 11, kAce)},
        {PACK_THREE_GRAND_STRAIGHT,   Split(hand, IsSuitedRow).has_value()},
        {PACK_TRIPLE_PARTITION,       groupsOf(4) == 3},
        {PACK_ALL_BIG,                AllBetween(hand, 8, kAce)},
        {PACK_ALL_SMALL,              AllBetween(hand, 2, 8)},
        {PACK_ALIKE_COLOR,            reds == 0 || reds == kHandSize},
        {PACK_FOUR_TRIPLES,           groupsOf(3) == 4},
        {PACK_FIVE_PAIRS_AND_TRIPLES, pairs == 5 && groupsOf(3) == 1},
        {PACK_SIX_PAIRS,              pairs == 6},
        {PACK_THREE_STRAIGHT,         Split(hand, IsRow).has_value()},
        {PACK_THREE_SAME_FLOWER,      Split(hand, IsOneSuit).has_value()},
    };
    // clang-format on
    const auto found = std::ranges::find(kinds, true, &std::pair<Type, bool>::second);
    // A hand can fit several kinds, and the first match in the table wins, so the order of the
    // entries decides. Thirteen different ranks in one suit fit both of the first two entries and
    // count as the first.
    return found == std::end(kinds) ? PACK_NONE : found->first;
}

int PointsOf(Type special) {
    constexpr int kPoints[] = {3, 4, 4, 5, 6, 10, 10, 10, 20, 20, 24, 36, 108};
    // The table is indexed by distance from `PACK_THREE_SAME_FLOWER`, so the special types must
    // have consecutive values in the order of the points.
    return IsSpecialPack(special) ? kPoints[special - PACK_THREE_SAME_FLOWER] : 0;
}

Piles Declare(const Hand& hand) {
    const Type special = SpecialOf(hand);
    Hand places = hand;
    std::ranges::sort(places);
    // `Split` can be dereferenced here and below because `SpecialOf` has already found a split
    // with the same test, and sorting the cards doesn't change whether one exists.
    if (special == PACK_THREE_SAME_FLOWER) places = *Split(places, IsOneSuit);
    if (special == PACK_THREE_STRAIGHT) places = *Split(places, IsRow);
    if (special == PACK_THREE_GRAND_STRAIGHT) places = *Split(places, IsSuitedRow);

    // In hands of pairs, threes or fours, the single card comes first. In five pairs and a three of a kind, the three come last.
    const Tally tally = Count(hand);
    if (special == PACK_SIX_PAIRS || special == PACK_FOUR_TRIPLES || special == PACK_TRIPLE_PARTITION)
        std::stable_partition(places.begin(), places.end(), [&](Card card) { return tally[RankOf(card)] == 1; });
    if (special == PACK_FIVE_PAIRS_AND_TRIPLES)
        std::stable_partition(places.begin(), places.end(), [&](Card card) { return tally[RankOf(card)] != 3; });

    // `Lay` would sort each pile again and give it an ordinary type. Here all three piles get the
    // special type, and `IsDeclared` reads it from the first.
    Piles piles = Cut(places);
    for (auto& pile : piles.piles) pile.type = special;
    return piles;
}

}
