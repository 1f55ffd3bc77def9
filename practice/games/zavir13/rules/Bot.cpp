#include "practice/games/zavir13/rules/Bot.h"

#include <algorithm>

#include "games/zavir13/wire/PlayRecords.h"
#include "practice/games/zavir13/rules/Splits.h"

namespace practice::thirteen {
namespace {

using namespace Zavir13;

/// How much a pile is worth against one opponent: roughly its chance to win, in percent, and 50 for each point of its bonus. `low` is for
/// the lowest pile of its type, and `high` for the highest.
struct Promise {
    int low, high;
};
// clang-format off
constexpr Promise kPromises[kPiles][PACK_GRAND_STRAIGHT + 1] = {
    // nothing  pair      two pairs three       straight  flush     full house  four        straight flush
    {{0, 45},   {48, 97}, {},       {245, 250}},
    {{0, 3},    {4, 42},  {43, 65}, {66, 72},   {73, 87}, {88, 96}, {146, 150}, {299, 300}, {350, 351}},
    {{0, 1},    {1, 3},   {3, 14},  {15, 17},   {18, 35}, {36, 64}, {65, 95},   {288, 297}, {345, 350}},
};
// clang-format on

int Worth(const Strength& pile, int index) {
    constexpr int kRanks = 15, kSteps = kRanks * kRanks;
    const Promise promise = kPromises[index][pile.type];
    return promise.low * kSteps + (promise.high - promise.low) * (pile.ranks[0] * kRanks + pile.ranks[1]);
}

}

Piles Arrange(const Hand& hand) {
    std::vector<Strength> strengths(kWholeHand + 1);
    for (unsigned mask = 0; mask <= kWholeHand; ++mask) {
        if (const int size = std::popcount(mask); size == 3 || size == 5) strengths[mask] = Rate(hand, mask);
    }
    int most = -1;
    Hand best{};
    ForEachFive(kWholeHand, [&](unsigned back) {
        ForEachFive(kWholeHand & ~back, [&](unsigned middle) {
            const Strength& front = strengths[kWholeHand & ~(back | middle)];
            const int worth = Worth(front, 0) + Worth(strengths[middle], 1) + Worth(strengths[back], 2);
            if (worth <= most || front > strengths[middle] || strengths[middle] > strengths[back]) return;
            most = worth;
            best = Places(hand, middle, back);
        });
    });
    return Lay(best);
}

std::vector<Card> PoorCards(const Hand& hand) {
    constexpr int kQueen = 10;
    std::vector<Card> poor;
    if (SpecialOf(hand) != PACK_NONE) return poor;
    const Piles piles = Arrange(hand);
    for (int index = 0; index < kPiles; ++index) {
        const auto& [type, places] = piles.piles[index];
        if (type == PACK_STRAIGHT || type == PACK_SAME_FLOWER || type == PACK_GRAND_STRAIGHT) continue;
        const auto cards = std::span(places).first(PK13_PILE_SIZE[index]);
        for (const Card card : cards) {
            if (NumberOf(card) < kQueen && std::ranges::count(cards, NumberOf(card), NumberOf) == 1) poor.push_back(card);
        }
    }
    std::ranges::sort(poor);
    poor.resize(std::min<std::size_t>(poor.size(), kMostExchanged));
    return poor;
}

}
