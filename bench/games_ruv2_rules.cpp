/*
 * Compares one call of ResetPokerHands with a check of each possible selection of five cards from
 * the same hand. Both run on each of the two rich hands.
 */
#include <benchmark/benchmark.h>

#include <bit>

#include "tests/games/ruv2/Hands.h"

namespace {

using namespace Ruv2;

/// A hand with many full houses and fours of a kind, and one with many straights.
constexpr const char* kRichHands[] = {"3C 3D 3H 3S 4C 4D 4H 4S 5C 5D 5H 5S 6C", "3C 3D 3H 4C 5C 6C 7C 7D 7H 8C 9C AC 2C"};

void BigTwoResetPokerHands(benchmark::State& state) {
    UserHandCard hand = Holding(CardsOf(kRichHands[state.range()]));
    for (auto _ : state) {
        hand.ResetPokerHands({});
        benchmark::DoNotOptimize(hand);
    }
}
BENCHMARK(BigTwoResetPokerHands)->DenseRange(0, 1)->Unit(benchmark::kMicrosecond);

void BigTwoTryingAllSelectionsOfFive(benchmark::State& state) {
    const UserHandCard hand = Holding(CardsOf(kRichHands[state.range()]));
    std::vector<Indexes> selections;
    // Each bit of choice stands for a card. Of the 8,192 choices from 13 cards, 1,287 have five
    // bits set.
    for (unsigned choice = 0; choice < 1u << kHandSize; ++choice) {
        if (std::popcount(choice) != 5) continue;
        Indexes& indexes = selections.emplace_back();
        // Takes the lowest set bit and then clears it, so 0b1011 gives the indexes 0, 1 and 3.
        for (unsigned rest = choice; rest; rest &= rest - 1) indexes.push_back(std::countr_zero(rest));
    }
    for (auto _ : state) {
        for (const Indexes& indexes : selections) benchmark::DoNotOptimize(hand.GetDiscardInfo(indexes, {}));
    }
}
BENCHMARK(BigTwoTryingAllSelectionsOfFive)->DenseRange(0, 1)->Unit(benchmark::kMicrosecond);

}
