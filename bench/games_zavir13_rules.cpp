/*
 * Finds a hand for which Suggestions is slow, then times Suggestions and the practice bot's
 * Arrange on it. The search runs before the timed loops, and both benchmarks share its result.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <numeric>

#include "games/zavir13/rules/Suggestions.h"
#include "practice/games/table/Chance.h"
#include "practice/games/zavir13/rules/Bot.h"

namespace {

/// Returns the hand whose suggestions take longest, out of 100,000 hands.
const Zavir13::Hand& WorstHand() {
    // The static variable makes the search run once, at the first call.
    static const Zavir13::Hand worst = [] {
        const auto timeOf = [](const Zavir13::Hand& hand) {
            const auto start = std::chrono::steady_clock::now();
            benchmark::DoNotOptimize(Zavir13::Suggestions(hand));
            return std::chrono::steady_clock::now() - start;
        };
        // The fixed seed gives the same hands in each run, but which one wins still depends on the
        // measured times.
        practice::Chance chance({1});
        std::array<std::uint8_t, Zavir13::kDeckSize> deck;
        std::iota(deck.begin(), deck.end(), 0);
        Zavir13::Hand hand, slowest{};
        std::chrono::nanoseconds longest{0};
        for (int i = 0; i < 100000; ++i) {
            chance.Shuffle(deck);
            std::copy_n(deck.begin(), hand.size(), hand.begin());
            if (timeOf(hand) <= longest) continue;
            // Measure again, because the machine may have been busy with something else.
            const auto time = std::min({timeOf(hand), timeOf(hand), timeOf(hand)});
            // The shortest of three times counts. If longest is 50 µs and a hand takes 80 at
            // first, then 45, 48 and 60, its time is 45 and it isn't taken.
            if (time > longest) std::tie(longest, slowest) = std::pair(time, hand);
        }
        return slowest;
    }();
    return worst;
}

void ThirteenSuggestionsOfTheWorstHand(benchmark::State& state) {
    const Zavir13::Hand& hand = WorstHand();
    for (auto _ : state) benchmark::DoNotOptimize(Zavir13::Suggestions(hand));
}
BENCHMARK(ThirteenSuggestionsOfTheWorstHand)->Unit(benchmark::kMillisecond);

void ThirteenSearchOfAllArrangements(benchmark::State& state) {
    const Zavir13::Hand& hand = WorstHand();
    for (auto _ : state) benchmark::DoNotOptimize(practice::thirteen::Arrange(hand));
}
BENCHMARK(ThirteenSearchOfAllArrangements)->Unit(benchmark::kMillisecond);

}
