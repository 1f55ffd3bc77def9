#pragma once
#include "games/ruv2/rules/PlayerHandCardDetection.h"

namespace Ruv2 {

/// One player's cards, ascending.
class PlayerHandCardManager {
public:
    void Initialize(const Cards& cards);
    void Assign(Ruv2Card card);
    void Assign(const Cards& cards);
    void Erase(Ruv2Card card);  // one that he doesn't hold changes nothing
    void Erase(const Cards& cards);
    void Clear() { Initialize({}); }

    const Cards& GetCards() const { return m_cards; }
    std::size_t Size() const { return m_cards.size(); }
    bool Empty() const { return m_cards.empty(); }
    std::size_t GetSizeBy(CardRank rank) const { return m_detection.GetSizeBy(rank); }
    bool HaveThreeBy(CardSuit suit) const { return m_detection.HaveThreeBy(suit); }

    /// Is it of the type that it claims, and made of his cards? A pass isn't.
    bool IsKindOfPokerHandType(const PokerHand& hand) const;
    std::vector<PokerHand> GetCombinationsBy(PokerHandType type) const;
    PokerHandType CheckHasDragon() const;

private:
    Cards m_cards;
    PlayerHandCardDetection m_detection;
};

}
