/*
 * Counts cards, names the kind of a hand, tells which actions it allows and judges it against the
 * dealer. Everything is computed from the cards and flags at hand, so the dealer can ask at any
 * point of a round.
 */
#include "practice/games/blackjack/rules/Hand.h"

#include <algorithm>
#include <set>

namespace practice::blackjack {
namespace {

constexpr int kBest = 21, kDealerStands = 17, kAce = 11;
constexpr std::size_t kMostCards = 5;
constexpr int kJack = 11, kSpades = 3;

int Rank(CardCode card) { return card % 16; }
// The remainder drops the high bit of the code: 0xBB / 16 is 11, which leaves suit 3.
int Suit(CardCode card) { return card / 16 % 8; }

std::int64_t Winnings(BJ_CARD_KIND kind, std::int64_t bet, const Payouts& payouts) {
    switch (kind) {
        case BCK_BLACK_JACK:
            // Whole coins only: a bet of 25 wins 37.
            return bet * 3 / 2;
        case BCK_ROYAL_BLACK_JACK:
            return bet * payouts.royal;
        case BCK_FLUSH_678:
            return bet * payouts.flush;
        case BCK_777:
            return bet * payouts.sevens;
        case BCK_FIVE_CARDS:
            return bet * payouts.fiveCards;
        default:
            return bet;
    }
}

}

void Payouts::Fields(Velkor::FieldVisitor& v) {
    v.U32("fiveCards", fiveCards);
    v.U32("flush", flush);
    v.U32("sevens", sevens);
    v.U32("royal", royal);
}

int Points(CardCode card) { return Rank(card) == 1 ? kAce : std::min(Rank(card), 10); }

Count CountOf(const Cards& cards) {
    int points = 0, highAces = 0;
    for (const CardCode card : cards) {
        points += Points(card);
        highAces += Points(card) == kAce;
    }
    // Aces drop from 11 to 1 one by one, as far as needed. Two aces and a nine go from 31 to 21,
    // and stay soft.
    for (; points > kBest && highAces > 0; --highAces) points -= kAce - 1;
    return {points, highAces > 0};
}

bool IsNatural(const Cards& cards) { return cards.size() == 2 && CountOf(cards).points == kBest; }

void PlayDealer(Cards& cards, const std::function<CardCode()>& draw) {
    while (CountOf(cards).points < kDealerStands) cards.push_back(draw());
}

bool Hand::IsOver() const { return hasStood || hasSurrendered || cards.size() >= kMostCards || CountOf(cards).points >= kBest; }
bool Hand::IsBust() const { return CountOf(cards).points > kBest; }

BJ_CARD_KIND Hand::Kind() const {
    if (IsBust()) return BCK_NORMAL;
    // Five cards come before the other kinds, whatever they add up to, as long as the hand isn't
    // bust.
    if (cards.size() >= kMostCards) return BCK_FIVE_CARDS;
    std::set<int> ranks, suits;
    for (const CardCode card : cards) {
        ranks.insert(Rank(card));
        suits.insert(Suit(card));
    }
    // After a split, an ace with a ten is an ordinary 21.
    if (IsNatural(cards) && !isSplit) return ranks.contains(kJack) && suits == std::set{kSpades} ? BCK_ROYAL_BLACK_JACK : BCK_BLACK_JACK;
    if (cards.size() == 3 && ranks == std::set{7}) return BCK_777;
    return ranks == std::set{6, 7, 8} && suits.size() == 1 ? BCK_FLUSH_678 : BCK_NORMAL;
}

bool Hand::NeedsDealer() const { return !hasSurrendered && !IsBust() && Kind() == BCK_NORMAL; }

std::uint8_t Hand::AllowedActions(std::uint32_t money) const {
    if (IsOver()) return 0;
    std::uint8_t allowed = PA_HIT | PA_STAND;
    if (cards.size() != 2) return allowed;
    // The first bet is already paid, so doubling or splitting needs the same amount once more.
    if (money >= bet) allowed |= PA_DOUBLE;
    if (isSplit) return allowed;
    if (money >= bet && Points(cards[0]) == Points(cards[1])) allowed |= PA_SPLIT;
    return allowed | PA_SURRENDER;
}

Verdict Judge(const Hand& hand, const Cards& dealer, const Payouts& payouts) {
    if (hand.hasSurrendered) return {BRT_LOSE, hand.bet / 2};
    if (hand.IsBust()) return {BRT_OVER, 0};
    // The bet comes back on top: 100 on a flush that pays 3 gives 400.
    const Verdict win{BRT_WIN, hand.bet + Winnings(hand.Kind(), hand.bet, payouts)};
    const int his = CountOf(dealer).points, own = CountOf(hand.cards).points;
    // Surrendered and bust hands are gone by now, so a hand that doesn't need the dealer is a
    // special kind, and wins even against a dealer's blackjack.
    if (!hand.NeedsDealer() || his > kBest || own > his) return win;
    // An ordinary 21 loses to a dealer's blackjack, although the points are equal.
    return own == his && !IsNatural(dealer) ? Verdict{BRT_DRAW, hand.bet} : Verdict{BRT_LOSE, 0};
}

}
