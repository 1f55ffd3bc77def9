/*
 * Builds whole arrangements from a hand of thirteen cards. Three of the searches fix one pile,
 * remove it from a copy of the hand and form the other piles from the rest. They pass each result
 * to `Found`, which drops fouled ones, and they stop once it is full. `AutoOrderByPairs` follows
 * fixed plans without `Found`, so the plans themselves must put the piles in the right order.
 */
#include <algorithm>

#include "games/zavir13/rules/CardGen.h"

namespace Zavir13 {
namespace {

/// The rating of each type in each pile, for `GetUnLaunderPower`.
// clang-format off
constexpr std::uint8_t PK13_UNLAUNDER_TABLE[kPiles][kPileTypes] = {
    {0, 3, 0, 14, 0, 0,  0,  0,  0},
    {0, 2, 3,  4, 5, 6, 10, 20, 24},
    {0, 1, 2,  3, 4, 5,  6, 19, 23},
};
// clang-format on

/// Collects arrangements, but leaves out those that are fouled. Clears the unused entries of the first pile.
struct Found {
    Arrangements list;

    void Offer(const Pile& first, const Pile& second, const Pile& third) {
        const tagPK13_Power middle = CardGen::GetPowerValue(second, THROW_SECOND);
        // Piles of equal strength are accepted; only a stronger pile in front of a weaker one is
        // fouled.
        if (CardGen::GetPowerValue(first, THROW_FIRST) > middle || middle > CardGen::GetPowerValue(third, THROW_THIRD)) return;
        DEALLPUTCARD& added = list.emplace_back(DEALLPUTCARD{{first, second, third}});
        // `Triples` fills five places, so the last two would otherwise still be `CARD_NONE`.
        std::fill(added.piles[0].cards.begin() + PK13_PILE_SIZE[THROW_FIRST], added.piles[0].cards.end(), 0);
    }
    bool IsFull() const { return list.size() >= CardGen::kMostArrangements; }
};

// Both helpers need consecutive enum values. The loops that use `Weaker` stop at pairs or threes
// of a kind, so it never steps below `PACK_SINGLE`.
constexpr eCARD_PACK Weaker(eCARD_PACK type) { return static_cast<eCARD_PACK>(type - 1); }
constexpr eCARD_PACK Stronger(eCARD_PACK type) { return static_cast<eCARD_PACK>(type + 1); }

}

// Adds one table entry per pile. Three of a kind, a full house and four of a kind give 14 + 10 +
// 19 = 43. Types outside the table add nothing.
int CardGen::GetUnLaunderPower(const DEALLPUTCARD& arrangement) {
    int sum = 0;
    for (int index = 0; index < kPiles; ++index) {
        if (const eCARD_PACK type = arrangement.piles[index].type; type < kPileTypes) sum += PK13_UNLAUNDER_TABLE[index][type];
    }
    return sum;
}

Arrangements CardGen::AutoOrderByFirst() const {
    Found found;
    for (const eCARD_PACK firstType : {PACK_TRIPLES, PACK_PAIRS}) {
        for (const Pile& first : FindWholePiles(firstType, THROW_FIRST)) {
            const CardGen ten = Without(first, THROW_FIRST);
            for (eCARD_PACK type = PACK_GRAND_STRAIGHT; type >= PACK_TRIPLES; type = Weaker(type)) {
                const Candidates thirds = ten.FindWholePiles(type, THROW_THIRD);
                // Walking backwards tries the strongest pile first for the five-card types, but
                // the weakest first for threes of a kind, whose list has the opposite order.
                for (auto third = thirds.rbegin(); third != thirds.rend(); ++third) {
                    if (IsHiddenGrandStraight(*third)) continue;
                    Pile second{PACK_GRAND_STRAIGHT};
                    // The hand must have thirteen cards: 13 - 3 - 5 leaves exactly the five that
                    // fit here. They arrive in ascending order, as `IsKindof` needs, and the type
                    // is then lowered until one matches.
                    std::ranges::copy(ten.Without(*third, THROW_THIRD).GetCardByBuffer(), second.cards.begin());
                    while (second.type >= PACK_TRIPLES && IsKindof(second, THROW_SECOND) == PACK_NONE) second.type = Weaker(second.type);
                    // If the five remaining cards are weaker than three of a kind, this split is
                    // given up.
                    if (second.type >= PACK_TRIPLES) found.Offer(first, second, *third);
                    if (found.IsFull()) return found.list;
                }
            }
        }
    }
    return found.list;
}

Arrangements CardGen::AutoOrderBySecond() const {
    Found found;
    // Begins with the weakest middle piles, so these fill the list first if there are many.
    for (eCARD_PACK type = PACK_PAIRS; type <= PACK_GRAND_STRAIGHT; type = Stronger(type)) {
        for (const Pile& second : FindWholePiles(type, THROW_SECOND)) {
            if (IsHiddenGrandStraight(second)) continue;
            const CardGen eight = Without(second, THROW_SECOND);
            // The third pile gets first choice of the eight cards, because it must be the
            // strongest. That leaves three, which `GetCardByPile` requires for the first pile.
            const Pile third = eight.GetCardByPile(THROW_THIRD);
            found.Offer(eight.Without(third, THROW_THIRD).GetCardByPile(THROW_FIRST), second, third);
            if (found.IsFull()) return found.list;
        }
    }
    return found.list;
}

Arrangements CardGen::AutoOrderByLast() const {
    Found found;
    for (eCARD_PACK type = PACK_GRAND_STRAIGHT; type >= PACK_PAIRS; type = Weaker(type)) {
        const Candidates thirds = FindWholePiles(type, THROW_THIRD);
        for (auto third = thirds.rbegin(); third != thirds.rend(); ++third) {
            if (IsHiddenGrandStraight(*third)) continue;
            const CardGen eight = Without(*third, THROW_THIRD);
            // Takes the best type for the middle. If that beats the third pile, `Offer` drops the
            // arrangement, and no weaker middle is tried.
            const Pile second = eight.GetCardByPile(THROW_SECOND);
            found.Offer(eight.Without(second, THROW_SECOND).GetCardByPile(THROW_FIRST), second, *third);
            if (found.IsFull()) return found.list;
        }
    }
    return found.list;
}

Arrangements CardGen::AutoOrderByPairs() const {
    // Without threes of a kind, each number is held at most twice. So `pairs` has one entry per
    // paired number, and 3, 4, 5 or 6 pairs leave 7, 5, 3 or 1 single cards.
    if (Size() != kHandSize || !Triples().empty()) return {};
    const Candidates pairs = Pairs();
    std::vector<tagPK13_CARD> s = GetCardByBuffer();  // the single cards, lowest first
    std::erase_if(s, [this](tagPK13_CARD card) { return CountOfNumber(NumberOf(card)) > 1; });

    // Pair 1 is the highest.
    const auto one = [&](int p, tagPK13_CARD a, tagPK13_CARD b = 0, tagPK13_CARD c = 0) {
        return Pile{PACK_PAIRS, {pairs[p - 1].cards[0], pairs[p - 1].cards[1], a, b, c}};
    };
    const auto two = [&](int p, int q, tagPK13_CARD kicker) {
        return Pile{PACK_TWO_PAIRS, {pairs[p - 1].cards[0], pairs[p - 1].cards[1], pairs[q - 1].cards[0], pairs[q - 1].cards[1], kicker}};
    };
    const auto of = [](const Pile& first, const Pile& second, const Pile& third) { return DEALLPUTCARD{{first, second, third}}; };
    switch (pairs.size()) {
        case 3:
            return {of(one(3, s[6]), one(2, s[3], s[4], s[5]), one(1, s[0], s[1], s[2]))};
        case 4:
            return {of(one(2, s[4]), one(1, s[1], s[2], s[3]), two(4, 3, s[0])),
                    of({PACK_SINGLE, {s[2], s[3], s[4]}}, two(3, 2, s[1]), two(4, 1, s[0]))};
        case 5:
            // The higher pair decides between two pairs, so pairs 5 and 2 beat pairs 4 and 3.
            return {of(one(1, s[2]), two(4, 3, s[1]), two(5, 2, s[0]))};
        case 6:
            // There is only one single card, so the highest pair is split to give both two pairs a
            // kicker.
            return {of(one(2, s[0]), two(5, 4, pairs[0].cards[0]), two(6, 3, pairs[0].cards[1]))};
        default:
            return {};
    }
}

}
