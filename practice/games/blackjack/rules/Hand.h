#pragma once
#include <functional>

#include "games/blackjack/wire/Records.h"

// The rules of blackjack, as the server applies them.
namespace practice::blackjack {

using namespace BlackJack;

/// What some kinds of hand win for a bet of one coin. `practice/world` sets these values. If you change them there, change the app's help
/// pages, too (`resources/art/blackjack.list`).
struct Payouts {
    std::uint32_t fiveCards = 2, flush = 3, sevens = 5, royal = 4;

    void Fields(Velkor::FieldVisitor& v);
};

struct Count {
    int points = 0;
    bool isSoft = false;  // true if an ace counts as 11
};

int Points(CardCode card);  // 11 for an ace
Count CountOf(const Cards& cards);
bool IsNatural(const Cards& cards);

/// Draws to 16 and stands on every 17.
void PlayDealer(Cards& cards, const std::function<CardCode()>& draw);

/// One hand of a player. After a split, they have two.
struct Hand {
    Cards cards = {};
    std::uint32_t bet = 0;
    bool isSplit = false;
    bool hasStood = false;  // also set after doubling
    bool hasSurrendered = false;

    bool IsOver() const;
    bool IsBust() const;
    BJ_CARD_KIND Kind() const;
    bool NeedsDealer() const;                                // true if the result depends on the dealer's cards
    std::uint8_t AllowedActions(std::uint32_t money) const;  // bits of PLAYER_ACTION; none if the hand is over
};

struct Verdict {
    BJ_RESULT_TYPE result = BRT_NONE;
    std::int64_t payment = 0;  // coins that the player gets, including the returned bet
};
Verdict Judge(const Hand& hand, const Cards& dealer, const Payouts& payouts);

}
