/*
 * Swaps cards between four chairs, with fifty seeds per case, and checks that no chair receives
 * its own card and that the expected number of cards moves.
 */
#include <gtest/gtest.h>

#include "practice/games/table/CardSwap.h"

using namespace practice;

TEST(CardSwap, PlayersNeverGetBackACardThatTheyGave) {
    using Counts = std::vector<std::size_t>;
    // In {3, 1, 1, 0} the others give two cards in all, so chair 0 can swap two of its three. A
    // chair that gives alone swaps none.
    const std::pair<Counts, Counts> kCases[] = {
        // given     swapped
        {{3, 3, 3, 3}, {3, 3, 3, 3}}, {{3, 0, 2, 1}, {3, 0, 2, 1}}, {{1, 1, 0, 0}, {1, 1, 0, 0}},
        {{3, 1, 1, 0}, {2, 1, 1, 0}}, {{0, 3, 0, 0}, {0, 0, 0, 0}}, {{0, 0, 0, 0}, {0, 0, 0, 0}},
    };
    for (const auto& [given, swapped] : kCases) {
        for (std::uint32_t seed = 0; seed < 50; ++seed) {
            Chance chance{seed};
            std::vector<std::vector<int>> hands;
            // A card's value is the chair that gave it.
            for (std::size_t chair = 0; chair < given.size(); ++chair) hands.push_back(std::vector(given[chair], static_cast<int>(chair)));
            const auto received = Swapped(hands, chance);
            for (std::size_t chair = 0; chair < given.size(); ++chair) {
                // Swapped also shortens `hands` to the cards that really went, so both sizes are
                // compared.
                EXPECT_EQ(std::pair(hands[chair].size(), received[chair].size()), std::pair(swapped[chair], swapped[chair]));
                EXPECT_EQ(std::ranges::count(received[chair], static_cast<int>(chair)), 0);
            }
        }
    }
}
