#pragma once
#include <map>
#include <span>

#include "games/ruv2/wire/Cards.h"

namespace Ruv2 {

/// One player's cards by rank and by suit. Tests whether some cards belong to the player and form a combination, and lists the combinations
/// that the player can form.
class PlayerHandCardDetection {
public:
    using Candidate = std::span<const Ruv2Card>;  // ascending cards, exactly as many as the type needs
    using Hands = std::vector<PokerHand>;

    void Assign(Ruv2Card card);
    void Erase(Ruv2Card card);
    void Clear() { *this = {}; }

    std::size_t GetSizeBy(CardRank rank) const;
    bool HaveThreeBy(CardSuit suit) const { return havedCard({suit, RANK_3}); }
    bool havedCard(Ruv2Card card) const;

    // Each function only tests its own type: a straight flush also passes the tests for a straight and for a flush.
    bool IsSingle(Candidate cards) const { return IsOfOneRank(cards); }
    bool IsPair(Candidate cards) const { return IsOfOneRank(cards); }
    bool IsThreeOfAKind(Candidate cards) const { return IsOfOneRank(cards); }
    bool IsStraight(Candidate cards) const;
    bool IsFlush(Candidate cards) const;
    bool IsFullHouse(Candidate cards) const;
    bool IsFourOfAKind(Candidate cards) const;
    bool IsStraightFlush(Candidate cards) const { return IsFlush(cards) && IsStraight(cards); }
    bool IsDragon() const { return m_byRank.size() == kHandSize; }
    bool IsDragonFlush() const { return !m_bySuit.empty() && m_bySuit.begin()->second.size() == kHandSize; }

    // These functions append combinations to `out`. They may leave out some choices of suits, but never the weakest and the strongest.
    // Flushes are never listed.
    void GetCombinationsBySingle(Hands& out) const { AddOfOneRank(HAND_SINGLE, out); }
    void GetCombinationsByPair(Hands& out) const { AddOfOneRank(HAND_PAIR, out); }
    void GetCombinationsByThreeOfAKind(Hands& out) const { AddOfOneRank(HAND_THREE_OF_A_KIND, out); }
    void GetCombinationsByStraight(Hands& out) const;
    void GetCombinationsByFullHouse(Hands& out) const;
    void GetCombinationsByFourOfAKind(Hands& out) const;
    void GetCombinationsByStraightFlush(Hands& out) const;

private:
    bool HoldsAll(Candidate cards) const;
    bool IsOfOneRank(Candidate cards) const;
    void AddOfOneRank(PokerHandType type, Hands& out) const;

    // The lists are ascending, and never empty.
    std::map<CardRank, std::vector<CardSuit>> m_byRank;
    std::map<CardSuit, std::vector<CardRank>> m_bySuit;
};

}
