#include <cmath>

#include "core/time/TickClock.h"
#include "engine/Loop.h"
#include "engine/widgets/ScrollView.h"

// How fingers move a scroll view, and how it comes to rest.
namespace engine {

namespace {

constexpr float kTapInches = 0.04375f;     // a finger that moves less than this is tapping, not dragging
constexpr std::uint64_t kSpeedTime = 100;  // milliseconds over which the speed is measured
constexpr float kSlow = 20;                // points per second; below this speed, the view stops
// Points per second. If the view is this fast, a tap on it presses nothing, because the player's target may have moved away.
constexpr float kVisible = 60;
constexpr float kFriction = 3, kFrictionBeyond = 24;  // how fast it slows down, within its range and beyond its ends
constexpr float kSwingTime = 0.25f;

float Inches(float points) {
    return points * (Screen::ViewScaleX() + Screen::ViewScaleY()) / 2 / static_cast<float>(Screen::DotsPerInch());
}

}

float ScrollView::Along(Vec2 distance) const {
    if (m_direction == ScrollDirection::Both) return distance.Length();
    return m_direction == ScrollDirection::Down ? distance.y : distance.x;
}

Vec2 ScrollView::OnlyAlong(Vec2 distance) const {
    if (m_direction == ScrollDirection::Down) distance.x = 0;
    if (m_direction == ScrollDirection::Across) distance.y = 0;
    return distance;
}

// --- Fingers

bool ScrollView::OnTouchBegan(Touch& touch) {
    if (m_touches.size() >= 2 || m_movedByTouch || !IsWholeChainVisible()) return false;
    if (!Rect({}, m_view).Contains(touch.LocationIn(*this)) || IsClippedAt(touch.location)) return false;
    m_touches.push_back(touch);
    StartTouches();
    if (m_dragging) DragBegan();
    return true;
}

void ScrollView::StartTouches() {
    m_dragging = m_touches.size() == 1;
    m_speed = {};  // `m_coasts` stays true, so that the view still swings back if it is beyond an end
    m_touchPoint = WorldToNode(m_touches[0].location);
    if (m_dragging) return;
    m_pinchSpan = m_touches[0].location.Distance(m_touches[1].location);
    m_pinchPoint = m_container->WorldToNode((m_touches[0].location + m_touches[1].location) / 2);
    m_pinchZoom = Zoom();
}

void ScrollView::OnTouchMoved(Touch& touch) {
    const auto known = std::find_if(m_touches.begin(), m_touches.end(), [&](const Touch& t) { return t.id == touch.id; });
    if (known == m_touches.end() || !IsWholeChainVisible()) return;
    *known = touch;
    if (m_dragging) {
        Drag(touch);
    } else if (m_touches.size() == 2) {
        Pinch();
    }
}

void ScrollView::Drag(Touch& touch) {
    const Vec2 point = touch.LocationIn(*this);
    Vec2 move = point - m_touchPoint;
    if (!m_movedByTouch && std::abs(Inches(Along(move))) < kTapInches) return;
    if (!AllowsDrag(move)) return;
    m_touchPoint = point;
    if (!m_movedByTouch) {
        m_movedByTouch = true;
        move = {};  // otherwise the view would jump by the distance that still counted as a tap
        StopMoving();
        Input::TakeOver(touch);
        if (!m_dragging) return;  // a listener whose touch was cancelled may have ended this drag, too
    }
    if (!Rect({}, m_view).Contains(point)) return;
    MoveTo(Offset() + OnlyAlong(move));
}

void ScrollView::Pinch() {
    if (!m_movedByTouch) {
        m_movedByTouch = true;
        for (Touch touch : std::vector<Touch>(m_touches)) Input::TakeOver(touch);
        if (m_touches.size() != 2) return;
    }
    const Vec2 one = m_touches[0].location, other = m_touches[1].location;
    if (m_pinchSpan > 0) ZoomAt((one + other) / 2, m_pinchPoint, m_pinchZoom * one.Distance(other) / m_pinchSpan);
}

void ScrollView::OnTouchEnded(Touch& touch) {
    const bool wasDrag = m_dragging && m_movedByTouch && m_touches.size() == 1 && m_touches[0].id == touch.id;
    EndTouch(touch);
    if (wasDrag) DragEnded();
}

void ScrollView::OnTouchCancelled(Touch& touch) {
    const bool wasDrag = m_dragging && m_movedByTouch;
    EndTouch(touch);
    if (wasDrag && m_touches.empty()) DragCancelled();
}

void ScrollView::EndTouch(const Touch& touch) {
    std::erase_if(m_touches, [&](const Touch& t) { return t.id == touch.id; });
    if (m_touches.empty()) {
        m_dragging = m_movedByTouch = false;
    } else if (!m_dragging) {
        StartTouches();  // one finger of a pinch is left, and now drags
    }
}

// --- Movement without a finger

bool ScrollView::IsFlying(const Node* node) {
    for (; node; node = node->Parent()) {
        const auto* view = dynamic_cast<const ScrollView*>(node);
        if (!view || (!view->m_coasts && !view->m_move)) continue;
        // `Speed()` alone isn't enough: it is 0 if the last frame took longer than `kSpeedTime`.
        const bool coastsFast = view->m_coasts && view->m_speed.Length() >= kVisible;
        if (coastsFast || view->Speed().Length() >= kVisible) return true;
    }
    return false;
}

Vec2 ScrollView::Speed() const {
    const std::uint64_t now = Velkor::TickClock::Now();
    for (const Passed& passed : m_passed) {
        if (now > passed.time && now - passed.time <= kSpeedTime)
            return OnlyAlong(Offset() - passed.offset) * (1000 / static_cast<float>(now - passed.time));
    }
    return {};
}

void ScrollView::DragEnded() {
    m_speed = Speed();
    if (m_speed.Length() < kSlow) return SwingBack(true);
    m_coasts = true;
    WantFrames();
}

void ScrollView::DragCancelled() { SwingBack(true); }

void ScrollView::Coast(float dt) {
    const Vec2 offset = Offset(), rest = InRange(offset);
    const auto glide = [dt](float& speed, bool beyond) {
        const float friction = beyond ? kFrictionBeyond : kFriction, before = speed;
        speed *= std::exp(-friction * dt);
        return (before - speed) / friction;
    };
    const Vec2 way{glide(m_speed.x, offset.x != rest.x), glide(m_speed.y, offset.y != rest.y)};
    MoveTo(offset + way);
    if (!m_coasts) return;
    const bool stuck = Offset() == offset;  // true at an end that doesn't bounce
    if (!stuck && m_speed.Length() >= kSlow) return;
    m_coasts = false;
    SwingBack(true);
}

void ScrollView::SwingBack(bool animated) {
    if (!m_container) return;
    const Vec2 offset = Offset(), rest = InRange(offset);
    if (rest == offset) return;
    if (animated) {
        SetOffsetAnimated(rest, kSwingTime);
    } else {
        SetOffset(rest);
    }
}

}
