#pragma once
#include "games/fantan/rules/CardGen.h"
#include "games/table/views/CardNode.h"

namespace engine {
class SpriteFrame;
}

/// Functions to show and sort cards.
namespace Fantan::CardManager {

Table::CardFace FaceOf(Card card);
Table::CardNode* GetCardSprite(Card card, float scale);  // face up; the position is the middle of its lower edge
engine::SpriteFrame* GetSpriteFrame(Card card);          // loads the face's picture, but doesn't keep it in the texture cache

Cards SortCards(std::span<const Card> cards);  // by suit, then from the ace to the king
/// Sorts the cards as the player's hand shows them, from right to left. Diamonds come last, so that red and black suits alternate.
Cards SortCardsByEntryDecrease(std::span<const Card> cards);

}
