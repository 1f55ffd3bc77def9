/*
 * Turns a hand into sorted entries with new sprites. SortCards works on its own copy, so the
 * caller's hand keeps its order.
 */
#include "games/zavir13/views/CardManager.h"

#include <algorithm>

namespace Zavir13 {

engine::SpriteFrame* CardManager::GetSpriteFrame(Card card) { return FaceOf(card).LoadFrame(); }

std::vector<CardEntry> CardManager::MakeEntries(const Hand& hand) {
    std::vector<CardEntry> entries;
    for (const Card card : SortCards(hand)) entries.push_back({GetCardSprite(card), CardEntry::InRow, card});
    return entries;
}

Hand CardManager::SortCards(Hand hand) {
    std::ranges::sort(hand);
    return hand;
}

// Moves whole entries, so each sprite and state stays with its card.
void CardManager::SortCardsByEntry(std::vector<CardEntry>& entries) { std::ranges::sort(entries, {}, &CardEntry::m_cardInfo); }

}
