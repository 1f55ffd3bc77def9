/*
 * Holds the local player's cards and turns touches into a choice. A touch selects an index in
 * `m_handCards`, which also decides the card's place and depth. A second tap, or a drag over the
 * line, calls `onPlay`; the card stays in the hand until the owner removes it with `TakeCard`.
 * `RefreshHandCard` decides which cards can be chosen, and `SetLocked` whether touches count at
 * all.
 */
#include "games/fantan/views/HandCardsButton.h"

#include <algorithm>

#include "core/trace/Trace.h"
#include "engine/input/Input.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/CardManager.h"

namespace Fantan {

using namespace engine;

namespace {

constexpr float kLift = 40, kDragLine = 198;
constexpr int kFrontZ = 5300, kDraggedZ = 5400;

}

HandCardsButton::~HandCardsButton() { Velkor::Trace::WriteInfo("HandCardsButton::~HandCardsButton"); }

bool HandCardsButton::Init(std::span<const Card> cards, Callback<void()> onPlay) {
    if (!Layer::Init()) return false;
    m_onPlay = std::move(onPlay);
    for (const Card card : CardManager::SortCardsByEntryDecrease(cards)) {
        Table::CardNode* sprite = CardManager::GetCardSprite(card, kCardScale);
        sprite->SetTint(kGrey);
        AddChild(sprite);
        m_handCards.push_back({sprite, card});
    }
    ResetAllPos();
    // The layer only covers the hand. If it also covered the table, a second finger there could end the touch of a finger on a card.
    SetContentSize({ContentSize().width, kDragLine});
    SetSteadyTouches(true);
    SetTakesTouches(true);
    SetSwallowsTouches(false);
    return true;
}

void HandCardsButton::RefreshHandCard(std::span<const Card> playable) {
    for (CardEntry& entry : m_handCards) {
        const bool fits = std::ranges::count(playable, ValueOf(entry.card), ValueOf) > 0;
        entry.sprite->SetTint(fits ? kWhite : kGrey);
        // With no playable card, `fits` is false for the whole hand, but nothing is disabled, so
        // that the player can choose a card to cover.
        entry.isDisabled = !fits && !playable.empty();
    }
    Select(-1);
}

void HandCardsButton::SetLocked(bool on) {
    m_isLocked = on;
    // Forgets a drag in progress, so that its end doesn't count as a play if the hand is unlocked
    // before the finger lifts.
    m_hasMoved = false;
}

std::optional<Card> HandCardsButton::GetSelectCard() const {
    if (m_selectedIndex < 0) return std::nullopt;
    return m_handCards[m_selectedIndex].card;
}

std::optional<Vec2> HandCardsButton::TakeCard(Card card) {
    const auto entry = std::ranges::find(m_handCards, ValueOf(card), [](const CardEntry& held) { return ValueOf(held.card); });
    if (entry == m_handCards.end()) return std::nullopt;
    // For a dragged card, this is the place where the finger let go, so its flight can start
    // there.
    const Vec2 place = entry->sprite->Position();
    entry->sprite->RemoveFromParent();
    m_handCards.erase(entry);
    // Removing an entry shifts the later indices, so the old selection could point to another card
    // or past the end.
    m_selectedIndex = -1;
    return place;
}

// --- Places

void HandCardsButton::SetPokerXY(int index, float lift) {
    Table::CardNode& sprite = *m_handCards[index].sprite;
    // Index 0 is the rightmost card, and each further one lies 0.071 to the left: index 12 is at
    // 0.928 - 12 * 0.071 = 0.076.
    sprite.SetPosition(DisplayFix::Percent({0.928f - 0.071f * index, 0}) + DisplayFix::Points(Vec2{0, lift}));
    sprite.SetLocalZ(kFrontZ - index);
    sprite.SetMarked(lift != 0);
}

void HandCardsButton::ResetAllPos() {
    for (int index = 0; index < std::ssize(m_handCards); ++index) SetPokerXY(index, index == m_selectedIndex ? kLift : 0);
}

void HandCardsButton::Select(int index) {
    m_selectedIndex = index;
    ResetAllPos();
}

// --- Touches

int HandCardsButton::GetSelectedPokerIndex(Vec2 world) const {
    const float down = DisplayFix::Percent({0, 0}).y;
    // Cards overlap, and a lower index lies further in front. The first hit is therefore the card
    // that the player sees on top.
    const auto entry = std::ranges::find_if(m_handCards, [=](const CardEntry& held) { return held.sprite->IsTouched(world, down); });
    return entry == m_handCards.end() ? -1 : static_cast<int>(entry - m_handCards.begin());
}

// The touch must also have begun below the line, so a finger that comes down above it can't drag a
// card out.
bool HandCardsButton::HasCrossedLine(Vec2 world) const { return world.y >= kDragLine && m_touchBeganPos.y < kDragLine; }

bool HandCardsButton::OnTouchBegan(Touch& touch) {
    if (m_isLocked) return false;
    m_touchBeganPos = touch.location;
    m_hasMoved = false;
    const int index = GetSelectedPokerIndex(touch.location);
    // This must be found out before `Select`, which would make any newly tapped card look like the
    // chosen one.
    m_isTappedAgain = index >= 0 && index == m_selectedIndex;
    if (index >= 0 && !m_handCards[index].isDisabled) Select(index);
    return true;
}

void HandCardsButton::OnTouchMoved(Touch& touch) {
    if (m_isLocked) return;
    const int touched = GetSelectedPokerIndex(touch.location);
    const bool slides = touched >= 0 && touched != m_selectedIndex && !Table::GoesUp(touch.location - touch.start);
    if (!slides && m_selectedIndex < 0) return;
    m_hasMoved = true;
    // Once the finger leaves the card or crosses the line, this stays false for the rest of the
    // touch, even if the finger comes back.
    m_isTappedAgain = m_isTappedAgain && touched == m_selectedIndex && !HasCrossedLine(touch.location);
    if (slides) return Select(m_handCards[touched].isDisabled ? m_selectedIndex : touched);
    // A card dragged back below the line returns to its raised place in the hand.
    if (!HasCrossedLine(touch.location)) return ResetAllPos();
    m_handCards[m_selectedIndex].sprite->SetPosition(WorldToNode(touch.location));
    m_handCards[m_selectedIndex].sprite->SetLocalZ(kDraggedZ);
}

void HandCardsButton::OnTouchEnded(Touch& touch) {
    if (m_isLocked || m_selectedIndex < 0) return;
    // `std::exchange` comes first in the condition, so the flag is reset even if the finger is
    // below the line.
    const bool isDragged = std::exchange(m_hasMoved, false) && HasCrossedLine(touch.location);
    isDragged || m_isTappedAgain ? m_onPlay() : ResetAllPos();
}

// If the finger was on the chosen card, no card is chosen any more, so that the next tap on this card doesn't play it.
void HandCardsButton::OnTouchCancelled(Touch& touch) {
    Select(GetSelectedPokerIndex(touch.location) == m_selectedIndex ? -1 : m_selectedIndex);
}

}
