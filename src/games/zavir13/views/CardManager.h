#pragma once
#include <vector>

#include "games/table/views/CardNode.h"
#include "games/zavir13/rules/Card.h"

namespace engine {
class SpriteFrame;
}

namespace Zavir13 {

/// One of the local player's cards, in the row or in a pile.
struct CardEntry {
    enum State { InRow, Raised, InPile };

    engine::Strong<Table::CardNode> m_cardSprite;  // null if there is no card
    State m_state = InRow;
    Card m_cardInfo;
};

/// The pictures of cards, and the order in which they are shown.
class CardManager {
public:
    static Table::CardFace FaceOf(Card card) { return {card.Suit(), card.Number() + 2}; }
    static Table::CardNode* GetCardSprite(Card card) { return Table::CardNode::Create(FaceOf(card)); }
    static Table::CardNode* GetSmallCard(Card card) { return GetCardSprite(card); }  // returns the card in full size; the caller scales it
    static Table::CardNode* GetDoorCardSprite(Card card) { return GetSmallCard(card); }
    static engine::SpriteFrame* GetSpriteFrame(Card card);  // loads the card's picture, but doesn't keep it in the cache

    static std::vector<CardEntry> MakeEntries(const Hand& hand);  // returns the hand's cards, sorted
    static Hand SortCards(Hand hand);
    static void SortCardsByEntry(std::vector<CardEntry>& entries);
};

}
