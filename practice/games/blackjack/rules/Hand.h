#pragma once
#include <functional>

#include "games/blackjack/wire/Records.h"

// The house's reading of the rules.
namespace practice::blackjack {

using namespace BlackJack;

/// What each kind wins for a bet of one. The help pages show the shipped ones.
struct Payouts {
    std::uint32_t fiveCards = 2, flush = 3, sevens = 5, royal = 4;

    void Fields(Velkor::FieldVisitor& v);
};

struct Count {
    int points = 0;
    bool isSoft = false;  // an ace counts 11 in them
};

int Points(CardCode card);  // an ace has 11
Count CountOf(const Cards& cards);
bool IsNatural(const Cards& cards);

/// Draws to 16 and stands on every 17.
void PlayDealer(Cards& cards, const std::function<CardCode()>& draw);

/// One of a seat's hands.
struct Hand {
    Cards cards = {};
    std::uint32_t bet = 0;
    bool isSplit = false;
    bool hasStood = false;  // or has doubled
    bool hasSurrendered = false;

    bool IsOver() const;
    bool IsBust() const;
    BJ_CARD_KIND Kind() const;
    bool NeedsDealer() const;                                // its result depends on his cards
    std::uint8_t AllowedActions(std::uint32_t money) const;  // none when it is over
};

struct Verdict {
    BJ_RESULT_TYPE result = BRT_NONE;
    std::int64_t payment = 0;  // with the bet, where that comes back
};
Verdict Judge(const Hand& hand, const Cards& dealer, const Payouts& payouts);

}
