/*
 * Turns finger movements on one slot into moves of the card it holds. A touch that starts on the
 * slot's picture lifts the card, moving the finger drags it, and at the end `Drop` chooses by
 * distance between recycling it, offering it to the board, sending it home and marking it.
 * Whatever concerns other slots goes through `m_board`. Putting a card in, taking it out or
 * sending it home clears both `m_isTouched` and `m_exchangeMark`, so a touch that is still running
 * loses its hold on the card.
 */
#include "games/zavir13/views/arrangement/Trick.h"

#include <cmath>

#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/arrangement/SortCardManager.h"

namespace Zavir13 {

using namespace engine;
namespace Trace = Velkor::Trace;

namespace {

constexpr float kCardScale = 0.6236640f;
constexpr float kLift = 49.5f, kAboveFinger = 44;
constexpr int kDraggedZ = 200;
constexpr int kNearX = 29, kNearY = 64;

// Distances that a finger moves, in points
constexpr int kOutOfPile = -40, kSideways = 20, kTap = 9;
constexpr int kMarkedRise = 55;  // added to the distance if a tap has marked the card for a swap, so that the next tap moves it back

}

Trick::Trick() = default;
Trick::~Trick() = default;

bool Trick::Init(int index, Node* picture, SortCardManager* board) {
    if (!Layer::Init()) return false;
    m_index = index;
    m_slotPicture = picture;
    m_board = board;
    AddChild(picture);
    SetSteadyTouches(true);
    SetTakesTouches(true);
    return true;
}

void Trick::PutPoker(const CardEntry& entry) {
    m_card = entry;
    m_card.m_state = CardEntry::InPile;
    m_card.m_cardSprite->SetScale(kCardScale);
    m_card.m_cardSprite->SetLocalZ(m_index);
    MovePoker(false);
}

bool Trick::CheckAndPutPoker(const CardEntry& entry, bool force) {
    const Vec2 apart = entry.m_cardSprite->Position() - m_slotPicture->Position();
    // The casts drop the fraction, so a card 29.9 points aside still counts as near and one 30
    // points aside does not. A filled slot refuses the card even with `force`.
    const bool isNear = std::abs(static_cast<int>(apart.x)) <= kNearX && std::abs(static_cast<int>(apart.y)) <= kNearY;
    if (IsCardOnSlot() || !(isNear || force)) return false;
    ExchangePutPoker(entry);
    return true;
}

void Trick::ExchangePutPoker(const CardEntry& entry) {
    PutPoker(entry);
    PlayOwnSound("PutCardSound.mp3");
}

void Trick::ResetExchange() {
    if (IsCardOnSlot()) MovePoker(true);
}

CardEntry Trick::TakeCard() {
    m_exchangeMark = m_isTouched = false;
    return std::exchange(m_card, {});
}

void Trick::MovePoker(bool reorder) {
    m_exchangeMark = m_isTouched = false;
    Node& card = *m_card.m_cardSprite;
    card.SetRotation(PK13_SLOT_ROTATION[m_index]);
    card.StopAllActions();
    // `ResetExchange` asks for the reorder at the end, so that a dropped card keeps its high z
    // while it flies home. `PutPoker` has already set the z.
    card.RunAction(Sequence({MoveTo(0.09f, m_slotPicture->Position()), reorder ? Call({this, &Trick::ReorderPoker}) : nullptr}));
}

void Trick::ReorderPoker() {
    // The card can be taken out of the slot during the 0.09 seconds of the flight.
    if (!IsCardOnSlot()) return;
    Trace::WriteInfo("Card pos : %f : %f", m_card.m_cardSprite->Position().x, m_card.m_cardSprite->Position().y);
    m_card.m_cardSprite->SetLocalZ(m_index);
}

void Trick::Lift() {
    Node& card = *m_card.m_cardSprite;
    // A flight that is still running would pull the lifted card down again.
    card.StopAllActions();
    card.SetRotation(0);
    card.SetLocalZ(m_index);
    card.SetPosition(m_slotPicture->Position() + Vec2{0, kLift});
}

bool Trick::OnTouchBegan(Touch& touch) {
    if (!IsCardOnSlot() || !IsWholeChainVisible()) return false;
    // Tested against the picture, not the card, so a marked card is still tapped at its slot
    // although it is drawn higher.
    if (!Rect({}, m_slotPicture->ContentSize()).Contains(touch.LocationIn(*m_slotPicture))) return false;
    Lift();
    m_isTouched = true;
    return true;
}

void Trick::OnTouchMoved(Touch& touch) {
    if (!m_isTouched) return;
    m_card.m_cardSprite->SetLocalZ(kDraggedZ);
    m_card.m_cardSprite->SetPosition(touch.LocationIn(*this) + Vec2{0, kAboveFinger});
}

void Trick::OnTouchEnded(Touch& touch) {
    if (std::exchange(m_isTouched, false)) Drop(touch.location - touch.start);
    m_board->CheckChoiceSlot();
}

void Trick::OnTouchCancelled(Touch&) {
    if (m_isTouched) ResetExchange();
}

void Trick::Drop(Vec2 moved) {
    // For a marked card, no movement gives 55, which is above `kTap` and sends it home. To be
    // recycled it must go 96 points down, since -96 + 55 = -41.
    const int dx = std::abs(static_cast<int>(moved.x)), dy = static_cast<int>(moved.y) + (m_exchangeMark ? kMarkedRise : 0);
    if (dy < kOutOfPile) {
        Trace::WriteInfo("m_isTouched && m_card.card && moveY < -40");
        // `TakeCard` has emptied this slot by the time `RecycleCard` runs.
        m_board->RecycleCard(TakeCard());
    } else if (dx > kSideways) {
        if (m_board->CheckRange(m_card, 0, false)) {
            TakeCard();
        } else {
            Trace::WriteInfo("// 失敗");
            ResetExchange();
        }
        m_board->CheckAndShowSendCardPanel();
    } else if (dx > kTap || dy > kTap) {
        Trace::WriteInfo("m_isTouched && m_card.card");
        ResetExchange();
    } else {
        // Small movements may have shifted the card to the finger, so it is raised again.
        Lift();
        const Vec2 place = m_card.m_cardSprite->Position();
        Trace::WriteInfo("m_isTouched && m_card.card.x :%f, m_card.card.y :%f, 10 ", place.x, place.y);
        // Set before `Exchange`, so that `IsMarked` already returns true during that call.
        m_exchangeMark = true;
        m_board->Exchange();
    }
}

}
