/*
 * Turns the course of a touch into drags, taps, double taps, holds and flicks for one listener.
 * The start of a touch sets the reference point and may start the hold timer, moves update the
 * flick speed, and the end decides between tap and flick. A flag that is cleared by movement or by
 * a hold keeps either from also counting as a tap.
 */
#include "ui/layers/GestureLayer.h"

#include "core/time/TickClock.h"

using engine::Vec2;
using Velkor::TickClock;

namespace {

constexpr float kTapWay = 10;
constexpr std::uint64_t kDoubleTapTime = 300;
constexpr float kDoubleTapWay = 40;
constexpr char kHold[] = "GestureHold";

}

GestureLayer* GestureLayer::CreateGestureLayer(GestureLayerCallbacks* listener) {
    auto* layer = engine::Make<GestureLayer>();
    layer->m_listener = listener;
    layer->SetSwallowsTouches(false);
    layer->SetTakesTouches(true);
    return layer;
}

void GestureLayer::OpenGestureHold(const engine::Rect& area, float seconds) {
    m_hold = area;
    m_holdTime = seconds;
}

bool GestureLayer::OnTouchBegan(engine::Touch& touch) {
    m_sample = touch.location;
    m_sampleTime = TickClock::Now();
    m_speed = 0;
    m_still = true;
    if (Counts(m_hold, touch.location)) Once(kHold, m_holdTime, {this, &GestureLayer::Held});
    return true;
}

void GestureLayer::OnTouchMoved(engine::Touch& touch) {
    // Measured from the start of the touch. Once cleared, the flag stays so, even if the finger
    // returns.
    if (touch.start.Distance(touch.location) > kTapWay) m_still = false;
    if (m_listener && Counts(m_drag, touch.location)) m_listener->OnGestureDrag(touch.Moved());
    if (Counts(m_flick, touch.location)) Sample(touch.location);
}

void GestureLayer::Sample(Vec2 at) {
    const std::uint64_t now = TickClock::Now();
    // Without this, two moves in the same millisecond would divide by zero. The sample stays, so
    // the next move includes this way.
    if (now <= m_sampleTime) return;
    const Vec2 way = at - m_sample;
    struct {
        GESTURE_DIRECTION direction;
        float length;
    } candidates[] = {{way.y > 0 ? GESTURE_UP : GESTURE_DOWN, std::abs(way.y)},
                      {way.x > 0 ? GESTURE_RIGHT : GESTURE_LEFT, std::abs(way.x)}};
    // The longer axis is tried first, the other only if that direction is disabled: (30, 12) in 20
    // ms is a flick to the right at 1.5, or up at 0.6 if right is off.
    if (candidates[1].length > candidates[0].length) std::swap(candidates[0], candidates[1]);
    for (const auto& [direction, length] : candidates) {
        if (!m_directions[direction]) continue;
        m_direction = direction;
        m_speed = length / static_cast<float>(now - m_sampleTime);
        m_sample = at;
        m_sampleTime = now;
        return;
    }
    m_speed = 0;
}

void GestureLayer::OnTouchEnded(engine::Touch& touch) {
    EndTimer(kHold);
    if (m_still) Tapped(touch.location);
    if (m_listener && m_flick && m_speed != 0) m_listener->OnGestureFlick(m_direction, m_speed);
}

void GestureLayer::OnTouchCancelled(engine::Touch&) { EndTimer(kHold); }

// --- Taps

void GestureLayer::Tapped(Vec2 at) {
    const std::uint64_t now = TickClock::Now();
    const bool second = m_lastTapTime && now - m_lastTapTime <= kDoubleTapTime && m_lastTap.Distance(at) <= kDoubleTapWay;
    const bool isDouble = second && Counts(m_doubleTap, at);
    m_lastTap = at;
    // A double tap forgets its time, so three quick taps give tap, double tap, tap.
    m_lastTapTime = isDouble ? 0 : now;
    if (!m_listener) return;
    if (isDouble) {
        m_listener->OnGestureDoubleTap();
    } else if (Counts(m_tap, at)) {
        m_listener->OnGestureTap();
    }
}

void GestureLayer::Held() {
    if (!std::exchange(m_still, false)) return;
    if (m_listener && m_hold) m_listener->OnGestureHold();
}
