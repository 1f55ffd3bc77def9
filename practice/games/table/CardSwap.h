#pragma once
#include <algorithm>
#include <numeric>
#include <vector>

#include "practice/games/table/Chance.h"

namespace practice {

/// Exchanges the cards that players give away, and returns what each one gets. Both lists are by chair. A player gets as many cards as they
/// give, and none of their own. If one player gives more than all others together, they keep the surplus, which is removed from `given`.
template <class Card>
std::vector<std::vector<Card>> Swapped(std::vector<std::vector<Card>>& given, Chance& chance) {
    const auto size = [](const std::vector<Card>& cards) { return cards.size(); };
    std::size_t all = 0;
    for (const auto& cards : given) all += cards.size();
    auto& most = *std::ranges::max_element(given, {}, size);
    most.resize(std::min(most.size(), all - most.size()));
    const std::size_t largest = size(*std::ranges::max_element(given, {}, size));

    // All cards form a circle, chair by chair. Each player gets the cards that are `largest` places further on. No player gives more cards
    // than that, or more than half of all cards, so nobody gets their own.
    std::vector<int> order(given.size());
    std::iota(order.begin(), order.end(), 0);
    chance.Shuffle(order);
    std::vector<Card> circle;
    for (const int chair : order) {
        std::vector<Card> cards = given[chair];
        chance.Shuffle(cards);
        circle.insert(circle.end(), cards.begin(), cards.end());
    }
    std::ranges::rotate(circle, circle.begin() + largest);

    std::vector<std::vector<Card>> received(given.size());
    auto next = circle.begin();
    for (const int chair : order) {
        received[chair].assign(next, next + given[chair].size());
        next += given[chair].size();
    }
    return received;
}

}
