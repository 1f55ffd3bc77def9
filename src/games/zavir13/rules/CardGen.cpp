/*
 * Keeps a set of cards as a 64-bit mask and tests whether piles made from it form a given pack. A
 * card's bit is its number times four plus its suit, so four neighbouring bits share a number and
 * every fourth bit shares a suit. IsKindof picks the test for a type, and the tests call HasAlike
 * or HoldsAll, so a card that has been erased no longer counts. They expect cards of the same
 * number side by side, and straights in ascending order; IsAnyOf sorts a pile first, but IsKindof
 * takes it as it is.
 */
#include "games/zavir13/rules/CardGen.h"

#include <algorithm>
#include <bit>

namespace Zavir13 {
namespace {

// Bit 0 of each group of four, once for each of the 13 numbers; shifted left by a suit, it selects
// that suit.
constexpr std::uint64_t kAllClubs = 0x1111111111111;

Pile As(Pile pile, eCARD_PACK type) {
    pile.type = type;
    return pile;
}

}

int CardGen::AssignCard(Cards cards) {
    for (const tagPK13_CARD card : cards) {
        // The check also keeps the shift within 64 bits. A duplicate sets the same bit again, so
        // the returned size can be lower than the number of cards passed in. Cards held before
        // stay.
        if (card < kDeckSize) m_held |= 1ull << card;
    }
    return Size();
}

bool CardGen::EraseCard(const Pile& pile, int index, bool byType) {
    // The index is a pile number, or with byType a pack type whose size tells how many leading
    // cards to remove.
    const std::size_t count = byType ? GetTypeSize(static_cast<eCARD_PACK>(index)) : PK13_PILE_SIZE.at(index);
    for (const tagPK13_CARD card : Cards(pile.cards).first(std::min(count, pile.cards.size()))) {
        if (CountOfSuit(SuitOf(card)) == 0 || CountOfNumber(NumberOf(card)) == 0) return false;
        EraseCard(card);
    }
    return true;
}

void CardGen::EraseCard(tagPK13_CARD card) {
    if (card < kDeckSize) m_held &= ~(1ull << card);
}

CardGen CardGen::Without(const Pile& pile, int index) const {
    CardGen rest = *this;
    for (const tagPK13_CARD card : CardsOf(pile, index)) rest.EraseCard(card);
    return rest;
}

std::vector<tagPK13_CARD> CardGen::GetCardByBuffer() const {
    std::vector<tagPK13_CARD> cards;
    cards.reserve(kHandSize);
    // Clearing the lowest set bit each time yields the cards in ascending order, by number and
    // then by suit. The mask 10010 in binary gives card 1, then card 4.
    for (std::uint64_t left = m_held; left != 0; left &= left - 1) cards.push_back(static_cast<tagPK13_CARD>(std::countr_zero(left)));
    return cards;
}

int CardGen::Size() const { return std::popcount(m_held); }
int CardGen::CountOfNumber(int number) const { return number < kNumbers ? std::popcount(m_held >> number * kSuits & 0xF) : 0; }
int CardGen::CountOfSuit(int suit) const { return std::popcount(m_held & kAllClubs << suit); }
// Folds the four suits of a number onto its lowest bit, so this counts different numbers: two
// fives and an ace give 2.
int CardGen::AloneNumSize() const { return std::popcount((m_held | m_held >> 1 | m_held >> 2 | m_held >> 3) & kAllClubs); }
int CardGen::GetCardNumSize(int face) const { return CountOfNumber(GetCardNumMapping(face)); }

int CardGen::GetCardNumMapping(int face) {
    if (face < 0 || face >= kNumbers) return kNumbers;
    return face == 0 ? 14 : face == 1 ? kAce : face - 2;
}

std::vector<tagPK13_CARD> CardGen::OfNumber(int number) const {
    CardGen some;
    some.m_held = m_held & 0xFull << number * kSuits;
    return some.m_held ? some.GetCardByBuffer() : std::vector<tagPK13_CARD>();
}

std::vector<tagPK13_CARD> CardGen::OfSuit(int suit) const {
    CardGen some;
    some.m_held = m_held & kAllClubs << suit;
    return some.GetCardByBuffer();
}

void CardGen::Deals(std::span<const tagPK13_CARD, kDeckSize> cards, int seat) {
    int block = 1;
    // The given seat gets the first 13 cards, and the others take the next blocks in turn. With
    // four hands and seat 2, hands 0 to 3 get blocks 1, 2, 0 and 3. The held cards don't change.
    for (int to = 0; to < std::ssize(m_deal); ++to) {
        const int from = to == seat ? 0 : block++ % static_cast<int>(m_deal.size());
        std::ranges::copy(cards.subspan(from * kHandSize, kHandSize), m_deal[to].begin());
    }
}

bool CardGen::HoldsAll(Cards cards) const {
    return std::ranges::all_of(cards, [this](tagPK13_CARD card) { return Holds(card); });
}

bool CardGen::HasAlike(const Pile& pile, int place, int count) const {
    // This checks against the whole array, not the pile's size, so a caller with the three-card
    // pile must limit the range itself, as runs does in IsKindof.
    if (place < 0 || place + count > std::ssize(pile.cards)) return false;
    return std::ranges::all_of(Cards(pile.cards).subspan(place, count),
                               [&](tagPK13_CARD card) { return Holds(card) && NumberOf(card) == NumberOf(pile.cards[place]); });
}

bool CardGen::IsSingle(const Pile& pile, int place, bool strict) const {
    return (!strict || pile.type == PACK_SINGLE) && Holds(pile.cards.at(place));
}

bool CardGen::IsPairs(const Pile& pile, int place, eCARD_PACK type) const {
    return pile.type == type && HasAlike(pile, place, GetTypeSize(type));
}

bool CardGen::IsStraight(const Pile& pile) const {
    if (pile.type != PACK_STRAIGHT || !HoldsAll(CardsOf(pile, THROW_THIRD))) return false;
    const int lowest = NumberOf(pile.cards[0]), top = NumberOf(pile.cards[4]);
    for (int place = 1; place < 4; ++place) {
        if (NumberOf(pile.cards[place]) != lowest + place) return false;
    }
    // The ace also counts as low: 2 3 4 5 A has the numbers 0, 1, 2, 3 and 12, so the top card is
    // compared apart from the first four.
    return top == lowest + 4 || (lowest == kTwo && top == kAce);
}

bool CardGen::IsSameFlower(const Pile& pile) const {
    return pile.type == PACK_SAME_FLOWER && std::ranges::all_of(CardsOf(pile, THROW_THIRD), [&](tagPK13_CARD card) {
               return Holds(card) && SuitOf(card) == SuitOf(pile.cards[0]);
           });
}

bool CardGen::IsFullHouse(const Pile& pile) const {
    // In a sorted pile the three equal cards may come before or after the pair, as in 5 5 5 9 9 or
    // 5 5 9 9 9.
    return pile.type == PACK_FULL_HOUSE &&
           ((HasAlike(pile, 0, 3) && HasAlike(pile, 3, 2)) || (HasAlike(pile, 0, 2) && HasAlike(pile, 2, 3)));
}

bool CardGen::IsFourOfAKind(const Pile& pile) const {
    return pile.type == PACK_FOUR_OF_A_KIND && (HasAlike(pile, 0, 4) || HasAlike(pile, 1, 4));
}

bool CardGen::IsGrandStraight(const Pile& pile) const {
    // Each test insists on its own type, so the copies are relabelled to let the same cards pass
    // through both.
    return pile.type == PACK_GRAND_STRAIGHT && IsSameFlower(As(pile, PACK_SAME_FLOWER)) && IsStraight(As(pile, PACK_STRAIGHT));
}

eCARD_PACK CardGen::IsKindof(const Pile& given, int index, eCARD_PACK type) const {
    if (index < 0 || index >= kPiles) return PACK_NONE;
    // PACK_NONE asks about the type that the pile already carries; another value is tried on a
    // copy.
    const Pile pile = type == PACK_NONE ? given : As(given, type);
    // The answer for a special pack comes from CheckSpecialType and can differ from the type asked
    // for, which is why IsAnyOf compares the result.
    if (IsSpecialPack(pile.type)) return CheckSpecialType();

    const int size = PK13_PILE_SIZE[index];
    if (CommonType(pile.type) && index == THROW_FIRST) return PACK_NONE;
    // Returns how often the pile has this many adjacent cards of the same number, or 0 if one of its cards isn't held.
    const auto runs = [&](int length) {
        int found = 0;
        if (!HoldsAll(CardsOf(pile, index))) return found;
        for (int place = 0; place + length <= size; ++place) {
            if (!HasAlike(pile, place, length)) continue;
            ++found;
            // Skips the rest of the run, so that its cards aren't counted twice: 5 5 5 7 9 has one
            // run of two, not two.
            place += length - 1;
        }
        return found;
    };
    // The tests ask whether the pile qualifies, not whether the type is its best: 5 5 5 9 9 also
    // passes as PACK_TWO_PAIRS and PACK_TRIPLES.
    const auto qualifies = [&] {
        // clang-format off
        switch (pile.type) {
            case PACK_SINGLE:         return HoldsAll(CardsOf(pile, index));
            case PACK_PAIRS:          return runs(2) == 1;
            case PACK_TWO_PAIRS:      return runs(2) == 2;
            case PACK_TRIPLES:        return runs(3) == 1;
            case PACK_STRAIGHT:       return IsStraight(pile);
            case PACK_SAME_FLOWER:    return IsSameFlower(pile);
            case PACK_FULL_HOUSE:     return IsFullHouse(pile);
            case PACK_FOUR_OF_A_KIND: return IsFourOfAKind(pile);
            case PACK_GRAND_STRAIGHT: return IsGrandStraight(pile);
            default:                  return false;
        }
        // clang-format on
    };
    return qualifies() ? pile.type : PACK_NONE;
}

bool CardGen::IsHiddenGrandStraight(const Pile& pile) const {
    // Finds cards that form a grand straight while the pile is labelled as something else, for
    // example PACK_SAME_FLOWER.
    return pile.type != PACK_GRAND_STRAIGHT && IsGrandStraight(As(pile, PACK_GRAND_STRAIGHT));
}

// The pile is passed by value, so sorting leaves the caller's order alone. The index must be
// valid, because the pile size is looked up before IsKindof checks the range.
bool CardGen::IsAnyOf(Pile pile, int index, std::initializer_list<eCARD_PACK> types) const {
    // The tests need cards of the same number to be adjacent.
    std::sort(pile.cards.begin(), pile.cards.begin() + PK13_PILE_SIZE[index]);
    return std::ranges::any_of(types, [&](eCARD_PACK type) { return IsKindof(pile, index, type) == type; });
}

}
