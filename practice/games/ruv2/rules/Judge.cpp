/*
 * Recognizes combinations of cards and decides whether they may be played. Cards are sorted with
 * the ace and the 2 last, and their ranks become a bit mask, in which repeated ranks merge and
 * straights show as adjacent bits. `Classify` gives raw cards a type, and `Refusal` then checks
 * the type, the room's rules and the opening card before `Beats` compares the hand with the table.
 * `AllHands` applies the same checks to every choice of held cards that has a possible size.
 */
#include "practice/games/ruv2/rules/Judge.h"

#include <algorithm>
#include <array>
#include <bit>

namespace practice::bigtwo {
namespace {

using namespace Ruv2;

constexpr unsigned Bit(int rank) { return 1u << rank; }
constexpr unsigned kLowestStraight = Bit(RANK_A) | Bit(RANK_2) | Bit(RANK_3) | Bit(RANK_4) | Bit(RANK_5);
constexpr unsigned kHighestStraight = Bit(RANK_2) | Bit(RANK_3) | Bit(RANK_4) | Bit(RANK_5) | Bit(RANK_6);

unsigned RanksOf(const Cards& cards) {
    unsigned ranks = 0;
    for (const Ruv2Card card : cards) ranks |= Bit(card.rank);
    return ranks;
}

// The shift moves the lowest rank to bit 0, so 10-J-Q-K-A becomes 0b11111. J-Q-K-A-2 would, too,
// because the 2 follows the ace, and is excluded by the last test. The two straights that continue
// from the 2 to the 3 have gaps in the mask and are compared as a whole.
bool IsStraight(unsigned ranks) {
    return ranks == kLowestStraight || ranks == kHighestStraight || (ranks >> std::countr_zero(ranks) == 0b11111 && !(ranks & Bit(RANK_2)));
}

PokerHandType TypeOf(const Cards& ascending) {
    const int size = static_cast<int>(ascending.size());
    const unsigned ranks = RanksOf(ascending);
    const int different = std::popcount(ranks);
    // Relies on single, pair and three of a kind having consecutive values: two equal ranks give
    // `HAND_SINGLE` + 1.
    if (different == 1 && size <= 3) return PokerHandType(HAND_SINGLE + size - 1);
    if (different == kHandSize && size == kHandSize) return HAND_DRAGON;
    if (size != 5) return HAND_NONE;
    // Five cards of two ranks are split 4-1 or 3-2. Only with four equal ones do the second and
    // the fourth card match, as in 3-9-9-9-9 or 3-3-3-3-9, but not in 3-3-9-9-9.
    if (different == 2) return ascending[1].rank == ascending[3].rank ? HAND_FOUR_OF_A_KIND : HAND_FULL_HOUSE;
    const bool isFlush = std::ranges::count(ascending, ascending[0].suit, &Ruv2Card::suit) == size;
    if (IsStraight(ranks)) return isFlush ? HAND_STRAIGHT_FLUSH : HAND_STRAIGHT;
    return isFlush ? HAND_FLUSH : HAND_NONE;
}

}

PokerHand Judge::Classify(Cards cards) {
    std::sort(cards.begin(), cards.end());
    // Sorting puts identical cards side by side. Without this check, the same 7 sent twice would
    // count as a pair.
    const PokerHandType type = std::ranges::adjacent_find(cards) == cards.end() ? TypeOf(cards) : HAND_NONE;
    return {type, std::move(cards)};
}

int Judge::Height(const PokerHand& hand) const {
    // In a full house or a four of a kind, the middle card always belongs to the three or four equal ones. In the lowest straight, it is
    // the 5, because the ace and the 2 are sorted to the end.
    const bool byMiddle = hand.type == HAND_FULL_HOUSE || hand.type == HAND_FOUR_OF_A_KIND || RanksOf(hand.cards) == kLowestStraight;
    const auto height = [this](Ruv2Card card) {
        const bool swapped = Has(RULE_DIAMONDS_LOWEST) && card.suit <= DIAMONDS;
        // The rank outweighs the suit, which only breaks ties. The swap gives diamonds 0 and clubs
        // the value of `DIAMONDS`, and leaves the higher suits alone.
        return card.rank * int{SUIT_NONE} + (swapped ? DIAMONDS - card.suit : card.suit);
    };
    return height(byMiddle ? hand.cards[2] : hand.cards.back());
}

bool Judge::Beats(const PokerHand& hand, const PokerHand& table) const {
    if (table.type == HAND_NONE) return true;
    if (hand.type == table.type) return Height(hand) > Height(table);
    if (hand.type == HAND_STRAIGHT_FLUSH && table.type == HAND_STRAIGHT) return true;
    // A four of a kind or better beats all lower types, even a single card. With
    // `RULE_DIAMONDS_LOWEST`, it beats just its own type, apart from a straight flush on a
    // straight.
    return !Has(RULE_DIAMONDS_LOWEST) && hand.type >= HAND_FOUR_OF_A_KIND && hand.type > table.type;
}

std::optional<PLAY_RUV2_HINT> Judge::Refusal(const PokerHand& hand, const PokerHand& table, bool opens) const {
    if (hand.type == HAND_NONE) return WRONG_HAND_TYPE;
    // Flushes have a type only so that the player can be told this reason.
    if (hand.type == HAND_FLUSH) return NO_FLUSH;
    if (hand.type == HAND_THREE_OF_A_KIND && !Has(RULE_THREE_OF_A_KIND)) return NO_THREE_OF_A_KIND;
    if (opens && !Has(RULE_FREE_FIRST_LEAD) && !Contains(hand.cards, LowestCard()))
        return LowestCard().suit == CLUBS ? MUST_DISCARD_CLUB_THREE : MUST_DISCARD_DIAMOND_THREE;
    return Beats(hand, table) ? std::nullopt : std::optional(WRONG_DISCARD);
}

std::vector<PokerHand> Judge::AllHands(const Cards& held) const {
    std::vector<PokerHand> hands;
    Cards cards;
    // Each bit of `choice` stands for a held card, so thirteen cards make 8191 choices. Sizes from
    // 6 to 12 can't be combinations and are skipped before the costly sorting.
    for (unsigned choice = 1; choice < 1u << held.size(); ++choice) {
        if (const int size = std::popcount(choice); size > 5 && size != kHandSize) continue;
        cards.clear();
        for (unsigned rest = choice; rest; rest &= rest - 1) cards.push_back(held[std::countr_zero(rest)]);
        std::sort(cards.begin(), cards.end());
        if (const PokerHandType type = TypeOf(cards); type != HAND_NONE) hands.push_back({type, cards});
    }
    std::erase_if(hands, [this](const PokerHand& hand) { return Refusal(hand, {}, false).has_value(); });
    return hands;
}

// The signets add up: thirteen cards with a 2 count three, ten without a 2 count one, and nine
// without a 2 count none.
int Judge::SignetsOf(const Cards& left) { return (left.size() >= 10) + (left.size() == kHandSize) + ((RanksOf(left) & Bit(RANK_2)) != 0); }

// The winner isn't known yet. So the penalty includes the signet for a win with the lowest 3 if the room has it, and the one for a home
// run until two players have played.
int Judge::FineSignets(const Cards& held, int playersWhoPlayed) const {
    return SignetsOf(held) + (playersWhoPlayed < 2) + Has(RULE_LAST_THREE_DOUBLES);
}

bool Contains(const Cards& cards, Ruv2Card card) { return std::ranges::find(cards, card) != cards.end(); }

Cards Without(Cards cards, const Cards& gone) {
    std::erase_if(cards, [&](Ruv2Card card) { return Contains(gone, card); });
    return cards;
}

}
