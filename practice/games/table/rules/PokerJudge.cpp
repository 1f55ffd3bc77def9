/*
 * Judges a poker hand of one to five cards by counting ranks and collecting them as bits. Missing
 * cards are never filled in: they enlarge the largest group, and a straight only needs the known
 * ranks to fit into a run of five.
 */
#include "practice/games/table/rules/PokerJudge.h"

#include <algorithm>

namespace practice {
namespace {

constexpr int kHandSize = 5, kTen = 10, kAce = 14;
constexpr unsigned kRun = 0b11111;

/// True if a straight can contain these ranks, which have a bit each. The ace may also come before the two.
bool FitsRun(unsigned ranks) {
    // Moves the ace from bit 14 to bit 1, so that ace to five is the run that starts at 1.
    const unsigned aceLow = ranks >> kAce ? (ranks & ~(1u << kAce)) | 1u << 1 : ranks;
    for (int lowest = 1; lowest <= kTen; ++lowest) {
        // Gaps are allowed, because wild cards can fill them: 5, 7 and 8 fit into the run from 4
        // to 8.
        if (((lowest == 1 ? aceLow : ranks) & ~(kRun << lowest)) == 0) return true;
    }
    return false;
}

}

PokerHand JudgePoker(std::span<const PokerCard> cards) {
    int counts[kAce + 1] = {};
    unsigned ranks = 0;
    int suit = cards.front().suit;
    for (const PokerCard& card : cards) {
        ++counts[card.rank];
        ranks |= 1u << card.rank;
        if (card.suit != suit) suit = -1;
    }
    int best = 0, groups = 0;
    for (int rank = 2; rank <= kAce; ++rank) {
        // On equal counts the later rank wins, so kings and fives give the king.
        if (counts[rank] >= counts[best]) best = rank;
        groups += counts[rank] >= 2;
    }
    // The wild cards join the largest group: two kings and a five make 2 + 5 - 3 = 4 alike. With
    // two pairs and one wild card, alike is 3 and groups is 2, which is a full house.
    const int alike = counts[best] + kHandSize - static_cast<int>(cards.size());
    const bool isFlush = suit >= 0, isStraight = groups == 0 && FitsRun(ranks);

    using enum Pv2::Poker::PokerHandType;
    // clang-format off
    const std::pair<bool, Pv2::Poker::PokerHandType> kinds[] = {
        {alike == 5,                FiveOfAKind},
        {isFlush && isStraight,     StraightFlush},
        {alike == 4,                FourOfAKind},
        {alike == 3 && groups == 2, FullHouse},
        {isFlush,                   Flush},
        {isStraight,                Straight},
        {alike == 3,                ThreeOfAKind},
        {groups == 2,               TwoPairs},
        {alike == 2,                OnePair},
        {true,                      HighCard},
    };
    // clang-format on
    const auto kind = std::ranges::find_if(kinds, [](const auto& row) { return row.first; });
    return {kind->second, best, suit, isFlush && isStraight && (ranks & ~(kRun << kTen)) == 0};
}

}
