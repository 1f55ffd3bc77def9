#pragma once
#include <algorithm>
#include <numeric>
#include <vector>

#include "practice/games/table/Chance.h"

namespace practice {

/// Hands the cards that the chairs give to other chairs: each gets as many as it gives, and none of its own. Who gives more than all
/// others together keeps what is too much, and `given` loses it.
template <class Card>
std::vector<std::vector<Card>> Swapped(std::vector<std::vector<Card>>& given, Chance& chance) {
    const auto size = [](const std::vector<Card>& cards) { return cards.size(); };
    std::size_t all = 0;
    for (const auto& cards : given) all += cards.size();
    auto& most = *std::ranges::max_element(given, {}, size);
    most.resize(std::min(most.size(), all - most.size()));
    const std::size_t largest = size(*std::ranges::max_element(given, {}, size));

    // All in one circle, chair by chair. Turned by the largest share it has nobody's cards where they came from.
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
