/*
 * Slides door cards in from the upper edge and shows the multiplier beside them. The multiplier
 * drives it: 1 starts afresh with one card, 2 adds a second card and the label, and 4 or 8 only
 * changes the label. That label exists only after a 2, so a 4 or 8 without it changes nothing.
 */
#include "games/zavir13/views/DoorCards.h"

#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/CardManager.h"

namespace Zavir13 {

using namespace engine;

namespace {

// Counts from a point on the upper edge, 70 percent across: Place(118, 47) lies 118 points to the
// right of it and 47 below.
Vec2 Place(float shift, float depth) { return DisplayFix::Percent({0.7f, 1}) + DisplayFix::Points(Vec2{shift, -depth}); }

}

void DoorCards::Show(Card door, int multiplier) {
    Velkor::Trace::WriteInfo("門牌 花色(%d), 數字(%d)", door.Suit(), door.Number());
    if (multiplier == 1) {
        Clear();
        SlideIn(door, 0);
    } else if (multiplier == 2) {
        SlideIn(door, 46);
        AddLabel();
    } else if (m_doorLabel && (multiplier == 4 || multiplier == 8)) {
        m_doorLabel->SetText(multiplier == 4 ? "x4" : "x8");
        m_doorLabel->SetTextColour(multiplier == 4 ? Rgb{255, 20, 147} : kRed);
    }
}

void DoorCards::SlideIn(Card door, float shift) {
    // A code outside the deck has no picture, so no card is added.
    if (door.Code() >= kDeckSize) return;
    Table::CardNode* card = CardManager::GetDoorCardSprite(door);
    const Vec2 halfHeight = card->ContentSize().At(0, 0.5f);
    card->SetScale(0.8f);
    card->SetPosition(Place(shift, 0) + halfHeight);
    card->RunAction(BackOut(MoveTo(0.3f, Place(shift, 0) - halfHeight)));
    AddChild(card);
}

void DoorCards::AddLabel() {
    if (m_doorLabel) m_doorLabel->RemoveFromParent();
    ui::Look look = Bold(50, kYellow);
    look.box = {100, 80};
    look.align = AlignX::Right;  // so that the text doesn't cover the second card
    m_doorLabel = ui::MakeText("x2", look);
    m_doorLabel->SetAnchor(ui::kCentre);
    m_doorLabel->SetPosition(Place(118, 47));
    m_doorLabel->SetVisible(false);
    // The card takes 0.3 to slide in, so the label appears only after it has arrived.
    m_doorLabel->RunAction(Sequence({Delay(0.4f), ShowNode()}));
    AddChild(m_doorLabel, 1, "multiplier");
}

void DoorCards::Clear() {
    RemoveAllChildren();
    // Show tests this pointer, so it must not keep a label that is no longer on the screen.
    m_doorLabel = nullptr;
}

}
