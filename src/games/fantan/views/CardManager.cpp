/*
 * Maps the game's cards to the faces that the shared card sprites draw, and returns sorted copies
 * of hands, so the caller's cards keep their order.
 */
#include "games/fantan/views/CardManager.h"

#include <algorithm>

#include "models/PokerCommon.h"

namespace Fantan::CardManager {

Table::CardFace FaceOf(Card card) { return {SuitOf(card), static_cast<int>(Pv2::Poker::PokerCommon::FTTransCard(RankOf(card)))}; }

Table::CardNode* GetCardSprite(Card card, float scale) {
    Table::CardNode* sprite = Table::CardNode::Create(FaceOf(card));
    sprite->SetAnchor(0.5f, 0);
    sprite->SetScale(scale);
    return sprite;
}

engine::SpriteFrame* GetSpriteFrame(Card card) { return FaceOf(card).LoadFrame(); }

Cards SortCards(std::span<const Card> cards) {
    Cards sorted(cards.begin(), cards.end());
    std::ranges::stable_sort(sorted, {}, ValueOf);
    return sorted;
}

Cards SortCardsByEntryDecrease(std::span<const Card> cards) {
    Cards sorted(cards.begin(), cards.end());
    // The order is descending, and true is greater than false, so the other suits come before
    // diamonds. Even the king of diamonds follows the ace of clubs.
    std::ranges::stable_sort(sorted, std::greater(),
                             [](Card card) { return std::pair(SuitOf(card) != Table::CardFace::kDiamonds, ValueOf(card)); });
    return sorted;
}

}
