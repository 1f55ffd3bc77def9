#pragma once
#include "games/blackjack/wire/Codes.h"

namespace BlackJack {

inline constexpr int kTwentyOne = 21;

/// What cards are worth. The server decides every outcome; these only name and count what lies on the table.
class BlackJackFunc {
public:
    static int GetCardValue(CardCode card);  // an ace is 1, a card that lies face down 0
    static int CalcCardsMinValue(const Cards& cards);
    static int CalcCardsValue(const Cards& cards);  // with an ace as 11 where that doesn't bust
    static BJ_CARD_KIND GetCardKind(const Cards& cards, bool isSplitHand);
    static bool IsBlackJack(const Cards& cards);  // a royal one too

    /// The basic strategy. `firstDecision`: the hand holds its first two cards.
    static PLAYER_ACTION EstimateStrategy(CardCode dealerCard, const Cards& cards, bool firstDecision, bool splitBarred);
};

}
