#include "games/zavir13/views/CardManager.h"

#include <algorithm>

#include "engine/pictures/SpriteFrame.h"

namespace Zavir13 {

engine::SpriteFrame* CardManager::GetSpriteFrame(Card card) {
    const std::string picture = FaceOf(card).Picture();
    engine::SpriteFrame* frame = engine::SpriteFrames::FrameOrFile(picture);
    engine::Textures::Remove(picture);
    return frame;
}

std::vector<CardEntry> CardManager::MakeEntries(const Hand& hand) {
    std::vector<CardEntry> entries;
    for (const Card card : SortCards(hand)) entries.push_back({GetCardSprite(card), CardEntry::InRow, card});
    return entries;
}

Hand CardManager::SortCards(Hand hand) {
    std::ranges::sort(hand);
    return hand;
}

void CardManager::SortCardsByEntry(std::vector<CardEntry>& entries) { std::ranges::sort(entries, {}, &CardEntry::m_cardInfo); }

}
