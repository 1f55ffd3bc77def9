/*
 * Recognizes hands that count as a whole instead of pile by pile, and puts their cards in order.
 * `CheckSpecialType` decides from the counts of suits and numbers, and uses a split search where
 * counts aren't enough. `GetSpecialCard` turns such a type into thirteen places, and runs the same
 * kind of search to get the piles. Cards are only removed from copies, so the hand itself stays
 * whole.
 */
#include <algorithm>
#include <cstdio>
#include <functional>

#include "games/zavir13/rules/CardGen.h"

namespace Zavir13 {
namespace {

// Needs the cards in ascending order. The ace is the highest number, so ace, two, three arrives as
// 2, 3, A and needs its own case.
bool IsShortRun(Cards three) {
    const int x = NumberOf(three[0]), y = NumberOf(three[1]), z = NumberOf(three[2]);
    return y == x + 1 && (z == x + 2 || (x == kTwo && z == kAce));
}

bool IsOneSuit(Cards three) { return SuitOf(three[0]) == SuitOf(three[1]) && SuitOf(three[0]) == SuitOf(three[2]); }

/// The conditions for the three piles of a special hand.
struct Split {
    std::vector<eCARD_PACK> types;                  // allowed types for the second and third pile
    bool (*fitsFirst)(Cards three);                 // true if these cards can be the first pile
    bool (*isAbove)(const Pile& a, const Pile& b);  // true if `a` must come after `b`
};

bool StartsHigher(const Pile& a, const Pile& b) { return NumberOf(a.cards[0]) > NumberOf(b.cards[0]); }
// Rates `a` as the second pile and `b` as the third, the places that they have before a swap.
bool IsStronger(const Pile& a, const Pile& b) { return CardGen::GetPowerValue(a, THROW_SECOND) > CardGen::GetPowerValue(b, THROW_THIRD); }

/// Splits a hand into three piles that meet the conditions. Returns false if that isn't possible. `out` may be null. It doesn't always get
/// the strongest piles: one of them can be a plain flush although a straight flush is possible.
bool FindSplit(const CardGen& hand, const Split& split, Hand* out) {
    const auto take = [](CardGen from, const Pile& pile) {
        from.EraseCard(pile, THROW_THIRD, false);
        return from;
    };
    if (hand.Size() != kHandSize) return false;
    for (const eCARD_PACK outerType : split.types) {
        const Candidates outer = hand.FindTypeBy(outerType);
        for (auto s = outer.rbegin(); s != outer.rend(); ++s) {
            const CardGen eight = take(hand, *s);
            bool found = false;
            for (const eCARD_PACK innerType : split.types) {
                const Candidates inner = eight.FindTypeBy(innerType);
                const auto t = std::find_if(inner.rbegin(), inner.rend(),
                                            [&](const Pile& pile) { return split.fitsFirst(take(eight, pile).GetCardByBuffer()); });
                if (t == inner.rend()) continue;
                found = true;
                // With an `out`, the loop goes on after a hit, and a later type in `split.types`
                // overwrites an earlier one. So a plain flush replaces a straight flush that was
                // found for the same outer pile.
                if (!out) continue;
                DEALLPUTCARD arrangement{{Pile(), *t, *s}};
                std::ranges::copy(take(eight, *t).GetCardByBuffer(), arrangement.piles[0].cards.begin());
                if (split.isAbove(*t, *s)) std::swap(arrangement.piles[1], arrangement.piles[2]);
                *out = PlacesOf(arrangement);
            }
            if (found) return true;
        }
    }
    return false;
}

}

bool CardGen::IsThree_Straight_Test(Hand* out) const { return FindSplit(*this, {{PACK_STRAIGHT}, IsShortRun, StartsHigher}, out); }

bool CardGen::IsThreeGrandStraight_Test(Hand* out) const {
    return FindSplit(*this, {{PACK_GRAND_STRAIGHT}, [](Cards three) { return IsShortRun(three) && IsOneSuit(three); }, IsStronger}, out);
}

bool CardGen::IsThree_Same_Flower_Test(Hand* out) const {
    return FindSplit(*this, {{PACK_GRAND_STRAIGHT, PACK_SAME_FLOWER}, IsOneSuit, IsStronger}, out);
}

// Takes each run from the lowest card left, so an ace only counts as high. In 3 4 5 5 6 6 7 7 8 9
// 9 10 J, a short first or second run fails, but a short last one gives 3-7, 5-9 and 9-J.
bool CardGen::IsThree_Straight() const {
    // One of the three runs has only three cards. This tries it as the first, the second and the last one.
    for (int shortOne = 0; shortOne < kPiles; ++shortOne) {
        std::printf("測試迴圈%d\n", shortOne);
        CardGen left = *this;
        bool fits = Size() == kHandSize;
        for (int run = 0; run < kPiles && fits; ++run) {
            std::printf("找敦%d  ", run);
            const int lowest = NumberOf(left.GetCardByBuffer().front()), length = run == shortOne ? 3 : 5;
            int taken = 0;
            for (; taken < length && left.CountOfNumber(lowest + taken) > 0; ++taken) {
                std::printf("刪除牌為%d", lowest + taken);
                left.EraseCard(left.OfNumber(lowest + taken).front());
            }
            std::printf("%d VS %d\n", taken, length);
            fits = taken == length;
        }
        if (fits) return true;
    }
    return false;
}

// The order of the tests matters, because the first match wins. Thirteen cards from jack up are
// also all eight or higher, but they return `PACK_TWELVE_KING`, since that test comes before
// `PACK_ALL_BIG`.
eCARD_PACK CardGen::CheckSpecialType() const {
    if (Size() != kHandSize) return PACK_NONE;
    std::array<int, kHandSize + 1> suitsWith{};  // how many suits have n cards, by n
    for (int suit = 0; suit < kSuits; ++suit) ++suitsWith[CountOfSuit(suit)];
    std::array<int, kSuits + 1> numbersWith{};  // how many numbers have n cards, by n
    for (int number = kTwo; number <= kAce; ++number) ++numbersWith[CountOfNumber(number)];
    const auto cards = GetCardByBuffer();
    const int lowest = NumberOf(cards.front()), highest = NumberOf(cards.back());
    const int black = CountOfSuit(0) + CountOfSuit(3);
    // Four cards of one number count as two pairs: with four other pairs, this is 4 + 2 * 1 = 6.
    const int pairs = numbersWith[2] + 2 * numbersWith[4];
    // A suit with 8 or 10 cards fills two piles. The suit sizes 3-5-5, 5-8 and 3-10 all give two
    // big flushes and one small one.
    const int bigFlushes = suitsWith[5] + suitsWith[8] + 2 * suitsWith[10], smallFlushes = suitsWith[3] + suitsWith[8];

    if (suitsWith[kHandSize] == 1) return PACK_SUPREME_DRAGON;
    if (AllStraight()) return PACK_DRAGON;
    if (lowest >= kJack) return PACK_TWELVE_KING;
    if (IsThreeGrandStraight_Test(nullptr)) return PACK_THREE_GRAND_STRAIGHT;
    if (numbersWith[4] == 3) return PACK_TRIPLE_PARTITION;
    if (lowest >= kEight) return PACK_ALL_BIG;
    if (highest <= kEight) return PACK_ALL_SMALL;
    if (black == 0 || black == kHandSize) return PACK_ALIKE_COLOR;
    if (numbersWith[3] == 4) return PACK_FOUR_TRIPLES;
    if (pairs == 5 && numbersWith[3] == 1) return PACK_FIVE_PAIRS_AND_TRIPLES;
    if (pairs == 6) return PACK_SIX_PAIRS;
    if (IsThree_Straight_Test(nullptr)) return PACK_THREE_STRAIGHT;
    if (bigFlushes == 2 && smallFlushes == 1) return PACK_THREE_SAME_FLOWER;
    return PACK_NONE;
}

// `out` gets the sorted cards first, so it has all thirteen even if a split search finds nothing.
// It isn't touched if the result is false.
bool CardGen::GetSpecialCard(Hand& out, eCARD_PACK code) const {
    if (!IsSpecialPack(code) || Size() != kHandSize) return false;
    std::ranges::copy(GetCardByBuffer(), out.begin());
    const auto isHeld = [this](int times) { return [this, times](tagPK13_CARD card) { return CountOfNumber(NumberOf(card)) == times; }; };
    if (code == PACK_THREE_SAME_FLOWER) IsThree_Same_Flower_Test(&out);
    if (code == PACK_THREE_STRAIGHT) IsThree_Straight_Test(&out);
    if (code == PACK_THREE_GRAND_STRAIGHT) IsThreeGrandStraight_Test(&out);
    // Hands of these types have one single card. It moves to the front, and the others keep their
    // order.
    if (code == PACK_SIX_PAIRS || code == PACK_FOUR_TRIPLES || code == PACK_TRIPLE_PARTITION) std::ranges::stable_partition(out, isHeld(1));
    // The triple moves to the end, behind the five pairs.
    if (code == PACK_FIVE_PAIRS_AND_TRIPLES) std::ranges::stable_partition(out, std::not_fn(isHeld(3)));
    return true;
}

}
