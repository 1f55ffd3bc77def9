/*
 * Holds the rule decisions that need no game state beyond their arguments: the automatic move, the
 * fine for leaving, the display order of a combination and the signets. Automatic play either
 * leads, when the table is empty, or looks for an answer of the table's type. Several functions
 * find cards by position, so they depend on ascending input.
 */
#include "games/ruv2/rules/Decisions.h"

#include <algorithm>
#include <limits>

#include "games/ruv2/rules/PokerHandPower.h"
#include "games/ruv2/wire/Codes.h"
#include "net/PlatformGames.h"

namespace Ruv2 {
namespace {

constexpr std::size_t kManyCards = 10;

PokerHand Lead(const UserHandCard& hand) {
    // The type to try first, by the number of cards in the hand
    constexpr PokerHandType kFirstTry[] = {HAND_SINGLE, HAND_SINGLE, HAND_PAIR, HAND_THREE_OF_A_KIND, HAND_SINGLE, HAND_STRAIGHT_FLUSH};
    // Steps down through the types until one is found. Two cards try a pair before a single; six
    // or more start with a single. An empty hand finds nothing and passes.
    for (int type = hand.Size() < std::size(kFirstTry) ? kFirstTry[hand.Size()] : HAND_SINGLE; type >= HAND_SINGLE; --type) {
        if (type == HAND_THREE_OF_A_KIND && !hand.HasRule(RULE_THREE_OF_A_KIND)) continue;
        if (const auto hands = hand.GetCombinationsBy(PokerHandType(type)); !hands.empty()) return hands.back();
    }
    return {HAND_PASS};
}

}

PokerHand ChooseAutomatically(const UserHandCard& hand, const PokerHand& table, bool isOpening) {
    if (table.type == HAND_NONE) {
        const bool opens = isOpening && hand.HaveThreeBy(hand.LowestSuit());
        return opens ? PokerHand{HAND_SINGLE, {hand.LowestCard()}} : Lead(hand);
    }
    const unsigned flags = hand.roomSetting.ruleFlags;
    for (const PokerHand& answer : hand.GetCombinationsBy(table.type)) {
        // Takes the first answer in the list that is stronger, which needn't be the strongest.
        if (PokerHandPower(answer, flags) > PokerHandPower(table, flags)) return answer;
    }
    return {HAND_PASS};
}

// Before the deal, a full hand and all four doublings are assumed. With 100 per card and a
// magnification of 2, that is 100 * 13 * 2^4 = 20800. After the deal, ten cards without a 2, when
// two players have played, give one doubling: 100 * 10 * 2 = 2000.
std::uint64_t FineForLeaving(const FineBasis& basis) {
    constexpr std::uint64_t kMost = std::numeric_limits<std::int64_t>::max();
    constexpr int kAllDoublings = 4;
    const int cards = basis.isDealt ? basis.cardsHeld : kHandSize;
    int doublings = kAllDoublings;
    if (basis.isDealt) doublings = (cards >= int{kManyCards}) + (cards >= kHandSize) + basis.holdsTwo + (basis.playersWhoPlayed < 2);
    if (basis.ruleFlags & RULE_LAST_THREE_DOUBLES) ++doublings;

    std::uint64_t fine = std::uint64_t{basis.scorePerCard} * cards;
    for (; doublings > 0; --doublings) {
        // Tests by division before multiplying, so the product can't wrap; the zero check protects
        // the division.
        const bool overflows = basis.magnification != 0 && fine > kMost / basis.magnification;
        fine = overflows ? kMost : fine * basis.magnification;
    }
    return std::max(fine, std::uint64_t{basis.scorePerCard} * Pv2::PlatformGame::BigTwo.limitMultiple);
}

Cards PermutationCard(Cards cards, PokerHandType type) {
    if (cards.size() != CardCountOf(HAND_STRAIGHT)) return cards;
    const auto rank = [&](int i) { return cards[i].rank; };
    int first = 0;
    if (type == HAND_STRAIGHT || type == HAND_STRAIGHT_FLUSH) {  // an ace comes first or, without one, a 2
        // The order of these two checks matters: 3-4-5-A-2 sets 4, then 3, and becomes A-2-3-4-5.
        // 3-4-5-6-2 keeps 4 and becomes 2-3-4-5-6.
        if (rank(4) >= RANK_A) first = 4;
        if (rank(3) == RANK_A) first = 3;
    }
    // Puts the triple in front: 3-3-5-5-5 becomes 5-5-5-3-3.
    if (type == HAND_FULL_HOUSE && rank(2) == rank(4)) first = 2;
    if (type == HAND_FOUR_OF_A_KIND && rank(1) == rank(4)) first = 1;
    std::rotate(cards.begin(), cards.begin() + first, cards.end());
    return cards;
}

bool EarnsSignet(Ruv2Signet signet, const Cards& left, bool endDiscardThree, bool homeRun) {
    // The entries must stay in the order of Ruv2Signet, which is the index.
    const bool earned[SIGNET_COUNT] = {
        left.size() >= kManyCards, !left.empty() && left.back().rank == RANK_2, left.size() == kHandSize, left.empty() && endDiscardThree,
        left.empty() && homeRun,
    };
    return earned[signet];
}

}
