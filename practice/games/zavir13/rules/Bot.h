#pragma once
#include <vector>

#include "practice/games/zavir13/rules/Judge.h"

// How a bot arranges its thirteen cards, and which ones it gives away.
namespace practice::thirteen {

/// Of all arrangements that aren't fouled, returns the one that promises the most points.
Piles Arrange(const Hand& hand);

/// Up to three cards below the queen that aren't part of a combination, the lowest first. The bot gives them away in the exchange.
std::vector<Card> PoorCards(const Hand& hand);

}
