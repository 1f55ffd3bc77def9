/*
 * Turns card numbers into the client's card records, judges a hand, and picks the cards that are
 * worth holding. Judge() passes the natural cards to JudgePoker() and translates its answer to a
 * kind of odds, from which MarkWorthKeeping() starts when it sets the `hold` flags. Suits and
 * ranks differ between the records and JudgePoker(), so they are converted on the way in and out.
 */
#include "practice/games/fpk/rules/Hands.h"

#include <algorithm>

#include "practice/games/table/Machine.h"
#include "practice/games/table/rules/PokerJudge.h"

namespace practice::fpk {
namespace {

constexpr int kSeven = 7, kAce = 14;

// By `PokerHandType`
constexpr FPK_KIND_OF_ODDS kKinds[] = {FPK_ODDS_NONE,           FPK_ODDS_BIG_PAIR,      FPK_ODDS_TWO_PAIRS,  FPK_ODDS_THREE_OF_A_KIND,
                                       FPK_ODDS_STRAIGHT,       FPK_ODDS_FLUSH,         FPK_ODDS_FULL_HOUSE, FPK_ODDS_FOUR_OF_A_KIND,
                                       FPK_ODDS_STRAIGHT_FLUSH, FPK_ODDS_FIVE_OF_A_KIND};

int RankOf(const FPK_CARD_DATA& card) { return card.point == FPK_CARD_DATA::kAce ? kAce : card.point; }
std::uint8_t PointOf(int rank) { return static_cast<std::uint8_t>(rank == kAce ? FPK_CARD_DATA::kAce : rank); }
// Judge() undoes this with the same subtraction, so the two must change together.
FPK_CARD_KIND KindOf(int suit) { return static_cast<FPK_CARD_KIND>(FPK_CARD_CLUB - suit); }
bool IsJoker(const FPK_CARD_DATA& card) { return card.kind == FPK_CARD_JOKER; }

/// Sets `hold` for the jokers and for the cards that `fits` accepts. If these are fewer than `least`, changes nothing and returns false.
template <class Fits>
bool Keep(Hand& hand, int least, Fits fits) {
    const auto keeps = [&](const FPK_CARD_DATA& card) { return IsJoker(card) || fits(card); };
    if (std::ranges::count_if(hand, keeps) < least) return false;
    for (FPK_CARD_DATA& card : hand) card.hold = keeps(card);
    return true;
}

}

FPK_CARD_DATA CardOf(int card) {
    if (card >= Machine::kPlainCards) return {FPK_CARD_JOKER, card % 2 == 0 ? FPK_CARD_DATA::kBigJoker : FPK_CARD_DATA::kAce};
    const PokerCard plain = Machine::PlainCard(card);
    return {KindOf(plain.suit), PointOf(plain.rank)};
}

FPK_WIN_INFO Judge(const Hand& hand) {
    PokerCard plain[kHandSize];
    std::size_t count = 0;
    for (const FPK_CARD_DATA& card : hand) {
        // Jokers are left out, so `count` is 3 for a hand with two of them.
        if (!IsJoker(card)) plain[count++] = {RankOf(card), FPK_CARD_CLUB - card.kind};
    }
    if (count == 0) return {FPK_ODDS_FIVE_JOKERS};

    const PokerHand best = JudgePoker({plain, count});
    const FPK_KIND_OF_ODDS kind = best.isRoyal ? FPK_ODDS_ROYAL_FLUSH : kKinds[static_cast<int>(best.type)];
    // A pair of sixes counts as nothing, a pair of sevens as a big pair.
    if (kind == FPK_ODDS_BIG_PAIR && best.rank < kSeven) return {};
    if (IsFlush(kind)) return {kind, KindOf(best.suit)};
    return {kind, kind == FPK_ODDS_FOUR_OF_A_KIND || kind == FPK_ODDS_FIVE_OF_A_KIND ? PointOf(best.rank) : std::uint8_t{}};
}

void MarkWorthKeeping(Hand& hand) {
    const FPK_KIND_OF_ODDS made = Judge(hand).kind;
    // This relies on the order of the odds constants. Four of a kind goes on, because its fifth
    // card can still be exchanged.
    if (made >= FPK_ODDS_STRAIGHT && made != FPK_ODDS_FOUR_OF_A_KIND) return void(Keep(hand, 0, [](const auto&) { return true; }));

    const auto isPaired = [cards = hand](const FPK_CARD_DATA& card) {
        return std::ranges::count_if(cards, [&](const auto& other) { return !IsJoker(other) && other.point == card.point; }) >= 2;
    };
    const auto jokers = static_cast<int>(std::ranges::count_if(hand, IsJoker));
    if (made != FPK_ODDS_NONE && Keep(hand, jokers + 2, isPaired)) return;
    // A big pair that gets here needed a joker, since a natural one was kept above. Four cards of
    // a suit, jokers included, are preferred to it and to a low pair.
    for (int suit = 0; made <= FPK_ODDS_BIG_PAIR && suit < 4; ++suit) {
        if (Keep(hand, kHandSize - 1, [&](const auto& card) { return card.kind == KindOf(suit); })) return;
    }
    if (Keep(hand, jokers + 2, isPaired)) return;

    int highest = kSeven;
    // A joker can carry the ace's point, so it must not count as the highest card.
    for (const FPK_CARD_DATA& card : hand) highest = std::max(highest, IsJoker(card) ? 0 : RankOf(card));
    // If the best natural card is a six, `highest` is still 7, and nothing but jokers is kept.
    Keep(hand, 0, [&](const auto& card) { return RankOf(card) == highest; });
}

}
