#pragma once
#include "games/ruv2/rules/PlayerHandCardDetection.h"

namespace Ruv2 {

/// One player's cards, in ascending order.
class PlayerHandCardManager {
public:
    void Initialize(const Cards& cards);
    void Assign(Ruv2Card card);
    void Assign(const Cards& cards);
    void Erase(Ruv2Card card);  // does nothing if the player doesn't have the card
    void Erase(const Cards& cards);
    void Clear() { Initialize({}); }

    const Cards& GetCards() const { return m_cards; }
    std::size_t Size() const { return m_cards.size(); }
    bool Empty() const { return m_cards.empty(); }
    std::size_t GetSizeBy(CardRank rank) const { return m_detection.GetSizeBy(rank); }
    bool HaveThreeBy(CardSuit suit) const { return m_detection.HaveThreeBy(suit); }

    /// True if the cards belong to the player and form a combination of this type. False for a pass.
    bool IsKindOfPokerHandType(const PokerHand& hand) const;
    std::vector<PokerHand> GetCombinationsBy(PokerHandType type) const;
    PokerHandType CheckHasDragon() const;

private:
    Cards m_cards;
    PlayerHandCardDetection m_detection;
};

}
