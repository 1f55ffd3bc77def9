/*
 * Builds the sprites of a hand and finds out which card a touch means. `InitRow` gives each later
 * card a higher z, and `CardAt` relies on that order. A touch goes from `OnTouchBegan` through
 * `CardAt` to the derived class's `OnCardTouched`, whose answer decides whether the touch is
 * claimed and the sound is played.
 */
#include "games/zavir13/views/HandCardsButton.h"

#include <algorithm>

#include "core/trace/Trace.h"
#include "games/zavir13/views/Assets.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

HandCardsButton::~HandCardsButton() { Trace::WriteInfo("HandCardsButton::~HandCardsButton"); }

bool HandCardsButton::InitRow(const Hand& hand, engine::Vec2 anchor) {
    if (!Layer::Init()) return false;
    m_handCards = CardManager::MakeEntries(hand);
    int z = kRowZ;
    for (const CardEntry& entry : m_handCards) {
        entry.m_cardSprite->SetAnchor(anchor);
        entry.m_cardSprite->SetScale(kHandScale);
        AddChild(entry.m_cardSprite, z++);
    }
    SetName("handRow");
    SetSteadyTouches(true);
    SetTakesTouches(true);
    return true;
}

std::vector<tagPK13_CARD> HandCardsButton::Codes() const {
    std::vector<tagPK13_CARD> codes;
    for (const CardEntry& entry : m_handCards) codes.push_back(entry.m_cardInfo.Code());
    return codes;
}

int HandCardsButton::CheckHandCardNumber() const {
    return static_cast<int>(std::ranges::count(m_handCards, CardEntry::Raised, &CardEntry::m_state));
}

int HandCardsButton::CardAt(engine::Vec2 world) const {
    // Where two cards overlap, the later one is on top. The search therefore runs from the last
    // card to the first; the other way round, it would return the covered card.
    for (int index = static_cast<int>(m_handCards.size()) - 1; index >= 0; --index) {
        if (m_handCards[index].m_cardSprite->IsTouched(world, m_restingY)) return index;
    }
    return kNoCard;
}

bool HandCardsButton::OnTouchBegan(engine::Touch& touch) {
    if (m_touchLocked || !IsWholeChainVisible()) return false;
    const int index = CardAt(touch.location);
    if (index == kNoCard) {
        Trace::WriteInfo("selected index is -1");
        return false;
    }
    if (!OnCardTouched(index, touch)) return false;
    PlayOpenCardSound();
    return true;
}

void HandCardsButton::PlayOpenCardSound() { PlayOwnSound("PutCardSound.mp3"); }

}
