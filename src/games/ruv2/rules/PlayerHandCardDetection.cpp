/*
 * Keeps a hand in two indexes, suits by rank and ranks by suit, and uses them to test given cards
 * against a pattern or to list the combinations the hand contains. Assign and Erase change both
 * indexes together, because the tests and lists read whichever suits them and rely on the two
 * agreeing. The values under each key stay ascending, which the binary search and the search for
 * runs need. The lists are selections: for some types, they leave out certain mixes of suits.
 */
#include "games/ruv2/rules/PlayerHandCardDetection.h"

#include <algorithm>
#include <array>

namespace Ruv2 {
namespace {

using Run = std::array<CardRank, 5>;

template <class Key, class Value>
void Enter(std::map<Key, std::vector<Value>>& index, Key key, Value value) {
    std::vector<Value>& values = index[key];
    // Inserting at the upper bound keeps the values sorted without a separate sort.
    values.insert(std::ranges::upper_bound(values, value), value);
}

template <class Key, class Value>
void Strike(std::map<Key, std::vector<Value>>& index, Key key, Value value) {
    const auto entry = index.find(key);
    if (entry == index.end()) return;
    std::vector<Value>& values = entry->second;
    if (const auto found = std::ranges::find(values, value); found != values.end()) values.erase(found);
    // Drops a key with its last value, so that the straight search doesn't see a rank that is no
    // longer held. It also keeps suits.size() - 1 from wrapping there.
    if (values.empty()) index.erase(entry);
}

/// Returns the straights that these ascending ranks contain. A-2-3-4-5 and 2-3-4-5-6 are straights, too.
std::vector<Run> FindRuns(const std::vector<CardRank>& ranks) {
    std::vector<Run> runs;
    Run run;
    if (ranks.size() < run.size()) return runs;
    for (std::size_t start = 0; start < ranks.size(); ++start) {
        // The window wraps around the end: from 3-4-5-A-2, the start at A reads A-2-3-4-5.
        for (std::size_t i = 0; i < run.size(); ++i) run[i] = ranks[(start + i) % ranks.size()];
        // A run may not begin with J, Q or K, which rules out J-Q-K-A-2, Q-K-A-2-3 and K-A-2-3-4.
        const bool mayBegin = run[0] < RANK_J || run[0] > RANK_K;
        // The ranks must be distinct. Then it is enough to compare the ends: if the fifth rank is
        // four steps after the first, there is no gap between them.
        if (!mayBegin || (run[0] + 4) % RANK_NONE != run[4]) continue;
        // Restores ascending order after wrapping, so A-2-3-4-5 is stored as 3-4-5-A-2.
        std::ranges::sort(run);
        runs.push_back(run);
    }
    return runs;
}

PokerHand Joined(PokerHandType type, Cards first, const Cards& second) {
    first.insert(first.end(), second.begin(), second.end());
    return {type, std::move(first)};
}

}

void PlayerHandCardDetection::Assign(Ruv2Card card) {
    Enter(m_byRank, card.rank, card.suit);
    Enter(m_bySuit, card.suit, card.rank);
}

void PlayerHandCardDetection::Erase(Ruv2Card card) {
    Strike(m_byRank, card.rank, card.suit);
    Strike(m_bySuit, card.suit, card.rank);
}

std::size_t PlayerHandCardDetection::GetSizeBy(CardRank rank) const {
    const auto suits = m_byRank.find(rank);
    return suits == m_byRank.end() ? 0 : suits->second.size();
}

bool PlayerHandCardDetection::havedCard(Ruv2Card card) const {
    const auto suits = m_byRank.find(card.rank);
    return suits != m_byRank.end() && std::ranges::binary_search(suits->second, card.suit);
}

// --- Patterns

bool PlayerHandCardDetection::HoldsAll(Candidate cards) const {
    return std::ranges::all_of(cards, [this](Ruv2Card card) { return havedCard(card); });
}

bool PlayerHandCardDetection::IsOfOneRank(Candidate cards) const {
    const CardRank rank = cards[0].rank;
    // HoldsAll looks at each card separately, so the size check is needed too: one held 3, named
    // twice, would pass HoldsAll but isn't a pair.
    return std::ranges::count(cards, rank, &Ruv2Card::rank) == std::ssize(cards) && GetSizeBy(rank) >= cards.size() && HoldsAll(cards);
}

// Expects five ascending cards. The loop counts how many ranks follow each other from the start,
// and stops before a 2, so J-Q-K-A-2 reaches only 4 and is rejected.
bool PlayerHandCardDetection::IsStraight(Candidate cards) const {
    std::size_t length = 1;
    while (length < cards.size() && cards[length].rank != RANK_2 && cards[length].rank == cards[length - 1].rank + 1) ++length;
    // Accepts the two straights with a 2 at the end: 3-4-5-6-2 has length 4, and 3-4-5-A-2 has
    // length 3 with an ace next.
    const bool wraps = cards[0].rank == RANK_3 && cards[4].rank == RANK_2 && (length == 4 || (length == 3 && cards[3].rank == RANK_A));
    return (length == cards.size() || wraps) && HoldsAll(cards);
}

bool PlayerHandCardDetection::IsFlush(Candidate cards) const {
    const CardSuit suit = cards[0].suit;
    // HoldsAll must come before the size check, since at() throws if the hand has no card of this
    // suit.
    return std::ranges::count(cards, suit, &Ruv2Card::suit) == std::ssize(cards) && HoldsAll(cards) &&
           m_bySuit.at(suit).size() >= cards.size();
}

bool PlayerHandCardDetection::IsFullHouse(Candidate cards) const {
    // In ascending order, the triple may come first or last, as in 3-3-3-5-5 and 3-3-5-5-5.
    return (IsThreeOfAKind(cards.first(3)) && IsPair(cards.last(2))) || (IsPair(cards.first(2)) && IsThreeOfAKind(cards.last(3)));
}

bool PlayerHandCardDetection::IsFourOfAKind(Candidate cards) const {
    return cards[0].rank != cards[4].rank && (IsOfOneRank(cards.first(4)) || IsOfOneRank(cards.last(4))) && HoldsAll(cards);
}

// --- Enumerations

// Combines the lowest suits of each rank. Only the last card may have any of the other suits.
void PlayerHandCardDetection::AddOfOneRank(PokerHandType type, Hands& out) const {
    const std::size_t fixed = CardCountOf(type) - 1;
    for (const auto& [rank, suits] : m_byRank) {
        // With clubs, hearts and spades of a rank, the pairs are clubs-hearts and clubs-spades,
        // but not hearts-spades. A rank with too few suits adds nothing.
        for (std::size_t last = fixed; last < suits.size(); ++last) {
            PokerHand& hand = out.emplace_back(PokerHand{type});
            for (std::size_t i = 0; i < fixed; ++i) hand.cards.push_back({suits[i], rank});
            hand.cards.push_back({suits[last], rank});
        }
    }
}

void PlayerHandCardDetection::GetCombinationsByStraight(Hands& out) const {
    std::vector<CardRank> ranks;
    for (const auto& [rank, suits] : m_byRank) ranks.push_back(rank);
    const std::vector<Run> runs = FindRuns(ranks);
    for (std::size_t variant = 0; variant < SUIT_NONE; ++variant) {
        for (const Run& run : runs) {
            // Variant 0 takes the lowest suit of each rank, variant 1 the second, and so on; a
            // rank with fewer suits gives its highest. If no rank in the run has more suits than
            // the variant's number, the result would repeat the previous variant. With two 3s and
            // single 4, 5, 6 and 7, only variants 0 and 1 are listed.
            if (std::ranges::none_of(run, [&](CardRank rank) { return GetSizeBy(rank) > variant; })) continue;
            PokerHand& hand = out.emplace_back(PokerHand{HAND_STRAIGHT});
            for (const CardRank rank : run) {
                const std::vector<CardSuit>& suits = m_byRank.at(rank);
                hand.cards.push_back({suits[std::min(variant, suits.size() - 1)], rank});
            }
        }
    }
}

void PlayerHandCardDetection::GetCombinationsByFullHouse(Hands& out) const {
    Hands threes, pairs;
    GetCombinationsByThreeOfAKind(threes);
    GetCombinationsByPair(pairs);
    for (const PokerHand& three : threes) {
        for (const PokerHand& pair : pairs) {
            // The triple always goes first, so 5-5-5-3-3 isn't in ascending order.
            if (pair.cards[0].rank != three.cards[0].rank) out.push_back(Joined(HAND_FULL_HOUSE, three.cards, pair.cards));
        }
    }
}

void PlayerHandCardDetection::GetCombinationsByFourOfAKind(Hands& out) const {
    for (const auto& [rank, suits] : m_byRank) {
        if (suits.size() != SUIT_NONE) continue;
        Cards four;
        for (const CardSuit suit : suits) four.push_back({suit, rank});
        Hands singles;
        GetCombinationsBySingle(singles);
        for (const PokerHand& single : singles) {
            // The four cards stay together, and each single of another rank completes one
            // combination.
            if (single.cards[0].rank != rank) out.push_back(Joined(HAND_FOUR_OF_A_KIND, four, single.cards));
        }
    }
}

void PlayerHandCardDetection::GetCombinationsByStraightFlush(Hands& out) const {
    for (const auto& [suit, ranks] : m_bySuit) {
        // Each suit is searched on its own, so every run found is a flush as well. The straight
        // list may contain the same cards as a plain straight.
        for (const Run& run : FindRuns(ranks)) {
            PokerHand& hand = out.emplace_back(PokerHand{HAND_STRAIGHT_FLUSH});
            for (const CardRank rank : run) hand.cards.push_back({suit, rank});
        }
    }
}

}
