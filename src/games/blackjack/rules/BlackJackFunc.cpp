/*
 * Evaluates blackjack hands and looks up the advised move in a strategy table. Everything rests on
 * GetCardValue, which reduces a card code to 0 to 10; totals add those values and then raise one
 * ace if it fits. The names of hands and the strategy build on these totals. The functions keep no
 * state, so they can be called in any order.
 */
#include "games/blackjack/rules/BlackJackFunc.h"

#include <algorithm>

namespace BlackJack {
namespace {

// The low four bits hold the rank and the three bits above them the suit, as GetCardValue and Suit
// read them.
constexpr CardCode kSpadeAce = 0xB1, kSpadeJack = 0xBB;
constexpr int kAceBonus = 10;

constexpr std::uint8_t H = PA_HIT, S = PA_STAND, P = PA_SPLIT;
constexpr std::uint8_t D = PA_DOUBLE | PA_HIT, T = PA_DOUBLE | PA_STAND;  // double if allowed, otherwise hit (D) or stand (T)

// A hard total's row is the total minus 5, so 5 to 17 fill rows 0 to 12. The eight soft rows start
// at 13 and the pairs at 21. Adding or removing a row means changing these numbers.
constexpr int kLeastHard = 5, kMostHard = 17;
constexpr int kSoftRows = 13, kPairRows = 21;  // the first rows for an ace with another card, and for a pair

// clang-format off
constexpr std::uint8_t ms_strategyArray[][10] = {
//   A  2  3  4  5  6  7  8  9  10 = the dealer's up card
    {H, H, H, H, H, H, H, H, H, H},  // hard 5
    {H, H, H, H, H, H, H, H, H, H},
    {H, H, H, H, H, H, H, H, H, H},
    {H, H, H, H, H, H, H, H, H, H},
    {H, H, D, D, D, D, H, H, H, H},
    {H, D, D, D, D, D, D, D, D, H},  // hard 10
    {H, D, D, D, D, D, D, D, D, D},
    {H, H, H, S, S, S, H, H, H, H},
    {H, S, S, S, S, S, H, H, H, H},
    {H, S, S, S, S, S, H, H, H, H},
    {H, S, S, S, S, S, H, H, H, H},
    {H, S, S, S, S, S, H, H, H, H},
    {S, S, S, S, S, S, S, S, S, S},  // hard 17

    {H, H, H, H, D, D, H, H, H, H},  // ace and 2
    {H, H, H, H, D, D, H, H, H, H},
    {H, H, H, D, D, D, H, H, H, H},
    {H, H, H, D, D, D, H, H, H, H},
    {H, H, D, D, D, D, H, H, H, H},
    {H, S, T, T, T, T, S, S, H, H},
    {S, S, S, S, S, S, S, S, S, S},
    {S, S, S, S, S, S, S, S, S, S},  // ace and 9

    {P, P, P, P, P, P, P, P, P, P},  // two aces
    {H, P, P, P, P, P, P, H, H, H},
    {H, P, P, P, P, P, P, H, H, H},
    {H, H, H, H, P, P, P, H, H, H},  // two fours; the usual strategy doesn't split them against a 7, but this one does
    {H, D, D, D, D, D, D, D, D, H},  // two fives
    {H, P, P, P, P, P, H, H, H, H},
    {H, P, P, P, P, P, P, H, H, H},
    {P, P, P, P, P, P, P, P, P, P},
    {S, P, P, P, P, P, S, P, P, S},
    {S, S, S, S, S, S, S, S, S, S},  // two tens
};
// clang-format on

int Suit(CardCode card) { return card >> 4 & 7; }

BJ_CARD_KIND KindOfTwo(const Cards& cards) {
    if (BlackJackFunc::CalcCardsValue(cards) != kTwentyOne) return BCK_NORMAL;
    return std::ranges::is_permutation(cards, Cards{kSpadeAce, kSpadeJack}) ? BCK_ROYAL_BLACK_JACK : BCK_BLACK_JACK;
}

// Sorting makes the order of the cards irrelevant. Three sevens count in any suits, but 6, 7 and 8
// must share one.
BJ_CARD_KIND KindOfThree(const Cards& cards) {
    std::vector<int> values(cards.size());
    std::ranges::transform(cards, values.begin(), BlackJackFunc::GetCardValue);
    std::ranges::sort(values);
    if (values == std::vector{7, 7, 7}) return BCK_777;
    const bool isSuited = Suit(cards[0]) == Suit(cards[1]) && Suit(cards[1]) == Suit(cards[2]);
    return isSuited && values == std::vector{6, 7, 8} ? BCK_FLUSH_678 : BCK_NORMAL;
}

// With mayDouble, D gives PA_DOUBLE. Without it, the double bit is removed and PA_HIT remains.
PLAYER_ACTION Choose(std::uint8_t cell, bool mayDouble) {
    return mayDouble && (cell & PA_DOUBLE) ? PA_DOUBLE : static_cast<PLAYER_ACTION>(cell & ~PA_DOUBLE);
}

}

int BlackJackFunc::GetCardValue(CardCode card) { return std::min(card & 15, 10); }

int BlackJackFunc::CalcCardsMinValue(const Cards& cards) {
    int sum = 0;
    for (const CardCode card : cards) sum += GetCardValue(card);
    return sum;
}

// One ace at most can count as 11, since two would already make 22. An ace and a 6 give 7 + 10 =
// 17; with a 9 added, 26 would be too much, so the total stays 16.
int BlackJackFunc::CalcCardsValue(const Cards& cards) {
    const int sum = CalcCardsMinValue(cards);
    const bool hasAce = std::ranges::count(cards, 1, GetCardValue) > 0;
    return hasAce && sum + kAceBonus <= kTwentyOne ? sum + kAceBonus : sum;
}

// Two cards from a split skip KindOfTwo and end as BCK_NORMAL even at 21. Five or more cards count
// as BCK_FIVE_CARDS only up to 21.
BJ_CARD_KIND BlackJackFunc::GetCardKind(const Cards& cards, bool isSplitHand) {
    if (cards.empty()) return BCK_NONE;
    if (cards.size() == 2 && !isSplitHand) return KindOfTwo(cards);
    if (cards.size() == 3) return KindOfThree(cards);
    return cards.size() >= 5 && CalcCardsValue(cards) <= kTwentyOne ? BCK_FIVE_CARDS : BCK_NORMAL;
}

bool BlackJackFunc::IsBlackJack(const Cards& cards) { return cards.size() == 2 && CalcCardsValue(cards) == kTwentyOne; }

PLAYER_ACTION BlackJackFunc::EstimateStrategy(CardCode dealerCard, const Cards& cards, bool firstDecision, bool splitBarred) {
    const int column = GetCardValue(dealerCard) - 1;
    // A dealer card that is face down has value 0, which gives column -1, so this check must come
    // before any table lookup.
    if (column < 0 || IsBlackJack(cards)) return PA_STAND;
    if (firstDecision && cards.size() >= 2) {
        const int a = GetCardValue(cards[0]), b = GetCardValue(cards[1]);
        const int low = std::min(a, b), high = std::max(a, b);
        if (low == high && low > 0) {
            // Two eights use row 21 + 8 - 1 = 28.
            const std::uint8_t cell = ms_strategyArray[kPairRows + low - 1][column];
            // If a split is advised but barred, the pair is played by its total below: two eights
            // as 16, two aces as 12.
            if (cell != PA_SPLIT || !splitBarred) return Choose(cell, true);
        } else if (low == 1 && high < 10) {
            // An ace and a 6 use row 13 + 6 - 2 = 17. An ace with a ten never gets here, because
            // IsBlackJack has already returned.
            return Choose(ms_strategyArray[kSoftRows + high - 2][column], true);
        }
    }
    const int total = CalcCardsValue(cards);
    if (total > kMostHard) return PA_STAND;
    // Two twos that can't be split total 4, which is below the first row.
    if (total < kLeastHard) return PA_HIT;
    return Choose(ms_strategyArray[total - kLeastHard][column], firstDecision);
}

}
