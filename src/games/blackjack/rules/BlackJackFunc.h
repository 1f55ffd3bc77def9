#pragma once
#include "games/blackjack/wire/Codes.h"

namespace BlackJack {

inline constexpr int kTwentyOne = 21;

/// Functions that evaluate cards. The server decides every result; the table only needs the totals and the names of hands.
class BlackJackFunc {
public:
    static int GetCardValue(CardCode card);            // 1 for an ace, 0 for a card that is face down
    static int CalcCardsMinValue(const Cards& cards);  // counts every ace as 1
    static int CalcCardsValue(const Cards& cards);     // counts one ace as 11 if the total stays at 21 or below
    static BJ_CARD_KIND GetCardKind(const Cards& cards, bool isSplitHand);
    static bool IsBlackJack(const Cards& cards);  // also true for a royal blackjack: the ace and jack of spades

    /// Returns what the basic strategy advises. The app doesn't use it. `firstDecision` is true while the hand has only its first two
    /// cards. `splitBarred` is true if the player can't split.
    static PLAYER_ACTION EstimateStrategy(CardCode dealerCard, const Cards& cards, bool firstDecision, bool splitBarred);
};

}
