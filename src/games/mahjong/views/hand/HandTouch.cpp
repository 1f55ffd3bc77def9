/*
 * Turns presses, moves and releases on the hand into selected, raised and discarded tiles. `Began`
 * selects a tile and notes in `m_state` whether it was selected already; `Drag` changes the state
 * to `Dragged` once the tile is pulled far enough up. `Ended` uses the tile after a drag or a
 * second tap, and `UseSelected` decides whether that means a discard, a chow or a kong. During a
 * chow or kong choice, `HandClaims` raises the tiles instead. If the hand takes no touches, a
 * press or move only has the table look for equal tiles.
 */
#include "games/mahjong/views/hand/HandTouch.h"

#include <cmath>

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/tiles/TileDrawing.h"
#include "games/table/views/Idioms.h"

namespace LumoMJ {

using engine::Screen;
using engine::Vec2;

namespace {

constexpr int kNone = TouchMj::kNone, kLift = TouchMj::kPickLift;
constexpr float kOutOfHand = 44;  // points by which a tile must be dragged upwards to be discarded

/// Returns the distance in whole points. Up to 5 points count as 0, because a finger trembles.
float Travel(float distance) { return std::abs(distance) <= 5 ? 0 : std::trunc(distance); }

}

// Moves no tile, so a raised one must be lowered before, while `m_selected` still points to it.
void HandTouch::Reset() {
    m_state = State::Idle;
    m_lifted = false;
    m_selected = kNone;
}

bool HandTouch::Began(Vec2 point) {
    if (!m_hand.isTouchEnabled()) {
        ShowEqualTiles(point);
        return true;
    }
    const int slot = m_hand.SlotAt(point);
    if (slot == kNone) return false;

    HandClaims& claims = m_hand.Claims();
    // For a kong, each copy of the shown tile counts as tapped again; otherwise it must be the
    // same slot.
    const bool isShown = claims.IsChoosingKong() ? claims.IsKongShown(slot) : slot == m_selected;
    State state = isShown ? State::TappedAgain : State::Down;
    if (claims.IsChoosingChow()) {
        // If the run is already shown, nothing happens yet: it is sent on release, by `Ended`.
        if (!isShown) claims.EatSelectProcess(slot);
    } else if (claims.IsChoosingKong()) {
        if (!isShown) claims.GunSelectProcess(slot);
    } else if (m_hand.Exchange().IsActive()) {
        m_hand.ChangeCardControl(slot, false);
        // `ChangeCardControl` has already dealt with the touch, so the state stays as it was.
        state = m_state;
    } else {
        // Must be set before `onMousePosition`, which takes the point from here.
        m_begin = point;
        onMousePosition();
    }
    // Replaces whatever `onMousePosition` has set. `state` was worked out before that call changed
    // `m_selected`.
    m_state = state;
    m_lifted = false;
    m_selected = m_beginSlot = slot;
    return true;
}

bool HandTouch::onMousePosition() {
    const int slot = m_hand.GetSelectedMjIndexByPoint(m_begin);
    HandClaims& claims = m_hand.Claims();
    if (slot == m_selected) {
        // Pointing at the selected tile counts like a first tap, so that a release on it uses the
        // tile.
        if (slot != kNone && !claims.IsChoosingChow() && !claims.IsChoosingKong()) m_state = State::TappedAgain;
        return slot != kNone && m_hand.isTouchEnabled();
    }
    // Lowers the old tile while `m_selected` still points to it.
    m_hand.SetMJXY(m_selected, 0);
    m_selected = slot;
    if (slot == kNone) return false;

    if (claims.IsChoosingChow()) {
        Velkor::Trace::WriteInfo("吃牌--选牌吃的流程");
        claims.EatSelectMoveProcess(slot);
    } else if (claims.IsChoosingKong()) {
        Velkor::Trace::WriteInfo("杠牌--选牌的流程");
        claims.GunSelectMoveProcess(slot);
    } else {
        Select(slot);
        m_hand.SetMJXY(slot, kLift);
        // Remembers which tile is raised, so that `Drag` doesn't raise it again with each move.
        m_hoverSlot = slot;
        m_hoverLift = kLift;
    }
    return m_hand.isTouchEnabled();
}

// Doesn't raise the tile; the callers do that.
void HandTouch::Select(int slot) {
    m_selected = slot;
    m_hand.Tips().CheckNotify(slot);
    m_hand.Table().CheckSeaCardTheSameHandCrad(m_hand.TileAt(slot));
    TouchMj::PlayPickSound();
}

void HandTouch::ShowEqualTiles(Vec2 point) {
    if (const int slot = m_hand.SlotAt(point); slot != kNone) m_hand.Table().CheckSeaCardTheSameHandCrad(m_hand.TileAt(slot));
}

void HandTouch::Moved(Vec2 point) {
    if (!m_hand.isTouchEnabled()) return ShowEqualTiles(point);
    if (m_state == State::Idle) return;  // for example, the touch began before the hand took touches
    const int under = m_hand.SlotAt(point);
    // A finger that has left the hand still holds the selected tile, so it can be dragged over the
    // table.
    const int slot = under == kNone ? m_selected : under;
    const engine::Node* sprite = m_hand.SpriteAt(slot);
    if (!sprite || sprite->Opacity() != kOpaque || m_beginSlot == kNone || m_hand.Exchange().IsActive()) return;
    if (!m_hand.Claims().IsChoosingChow() && !m_hand.Claims().IsChoosingKong()) Drag(slot, point);
}

void HandTouch::Drag(int slot, Vec2 point) {
    // Measured from where the touch began. A move by 5 points gives 0, and one by 6.7 gives 6.
    const Vec2 travel{Travel(point.x - m_begin.x), Travel(point.y - m_begin.y)};
    // A tile counts as along the hand up to twice the height of its normal position: with a height
    // of 50, up to 100.
    const auto isAlongHand = [&](int at) { return point.y <= 2 * m_hand.getCardInitPos(at).y; };
    // Only a sideways move changes the selection. Without the other two tests, a tile pulled up at
    // a slant would be swapped for its neighbour.
    const bool slides = slot != m_selected && travel.y < kOutOfHand && !Table::GoesUp(travel);
    const int current = slides ? slot : m_selected;
    if (slides && isAlongHand(slot)) {
        m_hand.SetMJXY(m_selected, 0);
        Select(slot);
        if (m_state == State::TappedAgain) m_state = State::Down;  // the finger has left the tile that it tapped again
    }

    // Starts from the raised position of the first tile touched, so the dragged tile keeps its
    // distance from the finger.
    Vec2 dragged = m_hand.getCardInitPos(m_beginSlot) + Vec2{0, kLift} + travel;
    dragged.x = std::clamp(dragged.x, 0.0f, Screen::VisibleSize().width);
    // Exactly 44 points aren't enough, and since fractions are cut off, the tile comes loose at
    // 45.
    m_lifted = travel.y > kOutOfHand;
    if (m_lifted) {
        dragged.y = std::min(dragged.y, Screen::VisibleSize().height);
        m_hand.SetMJXY2(m_hoverSlot, dragged + Vec2{0, Screen::Points(10)});
        m_state = State::Dragged;
        // No longer at the usual height, so that the tile is raised anew if the finger comes back
        // to the hand.
        m_hoverLift = 0;
    } else if (isAlongHand(current) && (current != m_hoverSlot || m_hoverLift != kLift)) {
        m_hoverSlot = current;
        m_hoverLift = kLift;
        return m_hand.SetMJXY(current, kLift);
    }
    m_lastDrag = dragged;
}

void HandTouch::Ended(Vec2 point) {
    if (!m_hand.isTouchEnabled()) return m_hand.Table().ResetSeaCard();
    if (m_state == State::Dragged) {
        // The point of release decides, not the highest one: a tile pulled up by 60 points but
        // released at 20 goes back.
        std::trunc(point.y - m_begin.y) < kOutOfHand ? AbandonDrag() : UseSelected(true);
    } else if (m_state == State::TappedAgain && m_selected != kNone && m_hand.SlotAt(point) == m_selected &&
               !m_hand.Exchange().IsActive()) {
        UseSelected(false);
    }
}

void HandTouch::Cancelled() {
    if (!m_hand.isTouchEnabled()) return m_hand.Table().ResetSeaCard();
    if (m_state == State::Idle) return;
    m_hand.Claims().ForgetShownKong();
    m_hand.SetMJXY(m_selected, 0);
    Reset();  // otherwise the next tap on this tile would count as the second
}

// The tile goes back to the hand but stays raised and selected, so outside a kong choice the next
// tap on it counts as the second.
void HandTouch::AbandonDrag() {
    m_hand.Claims().ForgetShownKong();
    m_hand.SetMJXY(m_selected, kLift);
    m_hoverLift = kLift;
    m_lifted = false;
}

void HandTouch::UseSelected(bool dragged) {
    HandClaims& claims = m_hand.Claims();
    if (claims.IsChoosingChow()) {
        m_hand.playCardEffect(m_selected);
        claims.EatSelectProcess(m_selected);
    } else if (!claims.IsChoosingKong()) {
        // Set before the throw, so that code run by it finds the value for this discard.
        PlayDataMgr::Instance()->setIsMoveShowCard(dragged);
        m_hand.playTouchThrowCard(m_selected);
        if (dragged)
            m_hand.OpenTouch(false, false);
        else
            m_hand.timeOutCount = 0;
    } else if (claims.IsKongShown()) {
        m_hand.playCardEffect(m_selected);
        m_hand.EatPonLockClear();
        m_hand.SetMjHyaline();
        // The shown kong is the one of this tile, so this call sends it.
        claims.GunSelectProcess(m_selected);
    }
}

}
