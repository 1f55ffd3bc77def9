/*
 * Turns piles into numbers that can be compared. A table rates a type by the number of its key
 * card, and `GetPowerValue` adds the other cards where they are needed to break ties. `GetKeyCard`
 * expects sorted cards, while `FindKeyCard` reads candidates whose type-making cards come first
 * and whose other places may be empty. `Compare` builds on these values to set the order of the
 * finders' lists, on which callers that take the last entry rely.
 */
#include <algorithm>

#include "core/trace/Trace.h"
#include "games/zavir13/rules/CardGen.h"

namespace Zavir13 {
namespace {

/// The strength of each type by the number of its key card; 0 if a straight or flush can't have this key card. Two pairs have the sum of
/// both pairs' values. A stronger type always has a higher value.
constexpr auto PK13_POWER_TABLE = [] {
    std::array<std::array<std::uint16_t, kNumbers>, kPileTypes> table{};
    for (int n = 0; n < kNumbers; ++n) {
        // Steps of 10 keep the ranges apart: threes of a kind end at 6200 + 120 = 6320, and
        // straights start at 6330.
        const auto from = [n](int lowest, int power) { return n < lowest ? 0 : power + 10 * (n - lowest); };
        // Powers of two let the higher pair outweigh the lower one: aces and twos give 52 + 4096 +
        // 1 = 4149, kings and queens only 52 + 2048 + 1024 = 3124. The maximum, 6196 for aces and
        // kings, stays below the lowest three of a kind.
        const int powers[kPileTypes] = {n + 1,         14 + n,        26 + (1 << n), from(0, 6200), from(3, 6330),
                                        from(5, 6430), from(0, 6510), from(0, 6640), from(3, 6770)};
        for (int type = 0; type < kPileTypes; ++type) table[type][n] = static_cast<std::uint16_t>(powers[type]);
    }
    return table;
}();

bool Alike(Cards cards, int a, int b) { return NumberOf(cards[a]) == NumberOf(cards[b]); }

/// Returns the place of a straight's highest card. In the lowest straight, the ace has the last place but counts as a one.
int TopOfStraight(Cards cards) { return NumberOf(cards[4]) == kAce && NumberOf(cards[3]) == kFive ? 3 : 4; }

// Equal numbers are adjacent in sorted cards, so it is enough to compare both ends of a run.
int FirstRun(Cards cards, int size, int length) {
    for (int place = 0; place + length <= size; ++place) {
        if (Alike(cards, place, place + length - 1)) return place;
    }
    return CardGen::kNoKeyCard;
}

int PairPower(tagPK13_CARD card) { return CardGen::GetTypePower(PACK_PAIRS, card); }

}

int CardGen::GetKeyCard(eCARD_PACK type, Cards cards, int index) {
    if (index < 0 || index >= kPiles || std::ssize(cards) < PK13_PILE_SIZE[index]) return kNoKeyCard;
    const int size = PK13_PILE_SIZE[index];
    // Three cards can't form these types, and the cases below would read up to place 4.
    if (index == THROW_FIRST && (type == PACK_TWO_PAIRS || CommonType(type))) return kNoKeyCard;
    // clang-format off
    switch (type) {
        case PACK_SINGLE:
        case PACK_SAME_FLOWER:
        case PACK_DRAGON:
        case PACK_SUPREME_DRAGON: return size - 1;
        case PACK_PAIRS:          return FirstRun(cards, size, 2);
        case PACK_TWO_PAIRS:      return !Alike(cards, 0, 1) ? 0 : !Alike(cards, 2, 3) ? 2 : 4;  // the card that isn't in a pair
        case PACK_TRIPLES:        return FirstRun(cards, size, 3);
        case PACK_STRAIGHT:
        case PACK_GRAND_STRAIGHT: return TopOfStraight(cards);
        // Place 2 belongs to the three whether the pair comes before or after it.
        case PACK_FULL_HOUSE:     return Alike(cards, 0, 2) ? 0 : 2;
        case PACK_FOUR_OF_A_KIND: return Alike(cards, 0, 1) ? 0 : 4;
        default:                  return kNoKeyCard;
    }
    // clang-format on
}

// A list that is too short gives `kNoType`, which is no card of the deck, so `GetTypePower` rates
// it 0.
tagPK13_CARD CardGen::FindKeyCard(eCARD_PACK type, Cards cards) {
    if (type >= kPileTypes || std::ssize(cards) < GetTypeSize(type)) return kNoType;
    if (type == PACK_STRAIGHT || type == PACK_GRAND_STRAIGHT) return cards[TopOfStraight(cards)];
    if (type == PACK_FULL_HOUSE) return cards[Alike(cards, 0, 2) ? 2 : 4];
    if (type == PACK_FOUR_OF_A_KIND) return cards[Alike(cards, 0, 1) ? 3 : 4];
    return cards[GetTypeSize(type) - 1];
}

int CardGen::GetTypePower(eCARD_PACK type, tagPK13_CARD card) {
    return type < kPileTypes && card < kDeckSize ? PK13_POWER_TABLE[type][NumberOf(card)] : 0;
}

int CardGen::GetTypePower(eCARD_PACK type, Cards candidate) {
    // Relies on the layout from `CombinePairs`, with one pair in places 0 and 1 and the other in
    // places 2 and 3.
    if (type == PACK_TWO_PAIRS) return GetTypePower(type, candidate[0]) + GetTypePower(type, candidate[2]);
    return GetTypePower(type, FindKeyCard(type, candidate));
}

tagPK13_Power CardGen::GetPowerValue(eCARD_PACK type, Cards given, int index) {
    tagPK13_Power power{};
    if (type >= kPileTypes || index < 0 || index >= kPiles || std::ssize(given) < PK13_PILE_SIZE[index]) return power;
    std::array<tagPK13_CARD, 5> buffer{};
    const auto cards = std::span(buffer).first(PK13_PILE_SIZE[index]);
    std::copy_n(given.begin(), cards.size(), cards.begin());
    // Works on a copy, because `GetKeyCard` needs ascending cards and the caller's pile must keep
    // its order.
    std::ranges::sort(cards);
    const int key = GetKeyCard(type, cards, index);
    if (key == kNoKeyCard) return power;

    std::size_t words = 0;
    const auto add = [&](int word) { power[words++] = static_cast<std::uint16_t>(word); };
    if (type == PACK_TWO_PAIRS) {
        // In sorted cards, places 0, 2 and 4 hold one card of each pair and the kicker, wherever
        // the kicker is. For 4 4 9 K K these are 4, 9 and K, and subtracting the nine leaves both
        // pairs.
        add(GetTypePower(type, cards[0]) + GetTypePower(type, cards[2]) + GetTypePower(type, cards[4]) - GetTypePower(type, cards[key]));
        add(GetTypePower(PACK_SINGLE, cards[key]));
        return power;
    }
    add(GetTypePower(type, cards[key]));
    // From three of a kind upwards, only flushes need more than the key card: one deck has no two threes of a kind with the same number.
    if (type != PACK_SINGLE && type != PACK_PAIRS && type != PACK_SAME_FLOWER) return power;
    // Adds the other cards from the highest down. Unused words stay 0, so a shorter pile loses a
    // tie: K K 5 gives 25, 4 and K K 5 3 2 gives 25, 4, 2, 1.
    for (int place = static_cast<int>(cards.size()) - 1; place >= 0; --place) {
        if (place != key && (type != PACK_PAIRS || place != key + 1)) add(GetTypePower(PACK_SINGLE, cards[place]));
    }
    return power;
}

int Compare(const Pile& a, const Pile& b) {
    const int stronger = CardGen::GetTypePower(a.type, a.cards) - CardGen::GetTypePower(b.type, b.cards);
    // The negative sign puts the strongest pairs and threes of a kind first.
    if (a.type == PACK_PAIRS || a.type == PACK_TRIPLES) return -stronger;
    if (a.type == PACK_FULL_HOUSE && stronger == 0) return PairPower(a.cards[4]) - PairPower(b.cards[4]);
    if (a.type != PACK_TWO_PAIRS) return stronger;

    // The braces matter: `std::minmax` returns values for a list, but references for two
    // arguments, and these would refer to temporaries that are already gone.
    const auto [lowA, highA] = std::minmax({PairPower(a.cards[1]), PairPower(a.cards[3])});
    const auto [lowB, highB] = std::minmax({PairPower(b.cards[1]), PairPower(b.cards[3])});
    // The highest higher pair comes first, but among equal ones the lowest lower pair does: K-4,
    // K-9, 9-4.
    return highA != highB ? highB - highA : lowA - lowB;
}

void CardGen::SortBuffer(Candidates& candidates) {
    std::ranges::stable_sort(candidates, [](const Pile& a, const Pile& b) { return Compare(a, b) < 0; });
}

void CardGen::InvertBuffer(Candidates& candidates) { std::ranges::reverse(candidates); }

int CardGen::CompareTypePower(const DEALLPUTCARD& a, const DEALLPUTCARD& b) {
    const auto sum = [](const DEALLPUTCARD& arrangement) {
        int total = 0;
        for (int index = 0; index < kPiles; ++index) {
            const Pile& pile = arrangement.piles[index];
            if (const int key = GetKeyCard(pile.type, pile.cards, index); key != kNoKeyCard)
                total += GetTypePower(pile.type, pile.cards[key]);
        }
        return total;
    };
    // Equal sums give -1 in both directions, so the stable sort below sees neither as better and
    // keeps their order.
    return sum(b) >= sum(a) ? -1 : 1;
}

void CardGen::SortCardsByTypePower(Arrangements& list) {
    std::ranges::stable_sort(list, [](const DEALLPUTCARD& a, const DEALLPUTCARD& b) { return CompareTypePower(a, b) > 0; });
    if (list.size() > 1) std::swap(list[0], list[1]);
}

void CardGen::SortSingleBuffer(std::span<tagPK13_CARD> cards) {
    std::array<int, 64> counts{};
    for (const tagPK13_CARD card : cards) ++counts[NumberOf(card)];
    // Brings the most frequent number to the front, so that `most` can be read from the first
    // card.
    std::ranges::stable_sort(cards, [&](tagPK13_CARD a, tagPK13_CARD b) { return counts[NumberOf(a)] > counts[NumberOf(b)]; });
    const int most = cards.empty() ? 0 : counts[NumberOf(cards[0])];
    // After three or four of a kind, the remaining cards keep their order.
    if (most < 3) {
        // Groups equal numbers even if the pairs were interleaved: 5 K 5 9 K becomes 5 5 K K 9.
        std::ranges::stable_sort(cards, {}, [&](tagPK13_CARD card) { return std::pair(-counts[NumberOf(card)], NumberOf(card)); });
    }
    if (most < 2) return;

    // Counts the numbers that occur exactly twice, to tell two pairs from one.
    const char* line = std::ranges::count(counts, 2) == 2 ? "(2Pair 花色: %d, %d" : "(Pair 花色: %d, %d";
    if (most > 2) line = most == 3 ? "(三條 or 葫蘆 花色: %d, %d" : "四梅 花色: %d, %d";
    for (const tagPK13_CARD card : cards) Velkor::Trace::WriteInfo(line, SuitOf(card), NumberOf(card));
}

}
