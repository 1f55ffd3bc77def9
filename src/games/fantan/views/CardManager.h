#pragma once
#include "games/fantan/rules/CardGen.h"
#include "games/table/views/CardNode.h"

namespace engine {
class SpriteFrame;
}

/// Card bytes on the screen.
namespace Fantan::CardManager {

Table::CardFace FaceOf(Card card);
Table::CardNode* GetCardSprite(Card card, float scale);  // its face, standing on its position
engine::SpriteFrame* GetSpriteFrame(Card card);          // the whole face, whose picture the cache doesn't keep

Cards SortCards(std::span<const Card> cards);  // by suit, then from the ace to the king
/// As the hand lies from right to left. Diamonds come last, so that red and black alternate.
Cards SortCardsByEntryDecrease(std::span<const Card> cards);

}
