/*
 * Lays out layers on an ellipse and turns it by finger, tilt or call. The state of the turn is one
 * angle, and changes to it go through `UpdateCarouseCircle`, which finds the front item, computes
 * a `Spot` for each item and lets `PlaceItem` apply it. `m_mode` decides how: items keep their
 * positions while pressed, follow at once while dragged, and can glide after a release. When a
 * touch ends, `LetGo` flings or snaps to an item, depending on the sampled speed.
 */
#include "ui/lists/Carousel.h"

#include <cmath>
#include <numbers>

#include "core/time/TickClock.h"
#include "engine/motion/Action.h"

namespace PvMobile {

using engine::Layer;
using engine::Touch;
using engine::Vec2;
using Velkor::TickClock;

namespace {

constexpr float kFrontSpan = 90;  // degrees of the ellipse that belong to the item in front
constexpr float kScale = 0.8f;
constexpr float kSnapTime = 0.2f;
constexpr float kNoTilt = 0.15f, kTiltSpeed = 8;
constexpr float kFling = 1;                // points per millisecond
constexpr std::uint64_t kSampleTime = 10;  // milliseconds
constexpr std::uint64_t kRestTime = 50;    // milliseconds; a finger that rests for longer before it is lifted doesn't fling
constexpr char kTurn[] = "turn";
constexpr int kMove = 1;  // tag of the action that moves an item

// `%` keeps the sign of its left side, so `n` is added: with 5 items, -1 becomes (-1 + 5) % 5 = 4.
// `count` must not be 0.
int Wrapped(int index, std::size_t count) {
    const int n = static_cast<int>(count);
    return (index % n + n) % n;
}

float WithinCircle(float angle) {
    const float rest = std::fmod(angle, 360.0f);
    return rest < 0 ? rest + 360 : rest;
}

}

/// Where an item is and how it looks there.
struct Carousel::Spot {
    bool inFront = false;
    float angle = 0;  // degrees on the ellipse; 0 is nearest
    float depth = 0;  // from 1 (nearest) to -1 (farthest)
    float scale = 0;  // relative to the item in front
    Vec2 position;
};

Carousel* Carousel::CarouselCircleWithLayer(const Items& layers, float radiusX, float radiusY) {
    return engine::Make<Carousel>(layers, radiusX, radiusY);
}

bool Carousel::Init(const Items& layers, float radiusX, float radiusY) {
    if (!Layer::Init()) return false;
    m_items = layers;
    m_radiusX = radiusX;
    m_radiusY = radiusY;
    for (const auto& item : m_items) item->SetContentSize({});
    SetTakesTouches(!m_items.empty());
    UpdateCarouseCircle(0, 0);
    return true;
}

// --- Places

int Carousel::IndexInFront(float angle) const { return Wrapped(-static_cast<int>(std::round(angle / ItemAngle())), m_items.size()); }

void Carousel::UpdateCarouseCircle(float angle, float duration) {
    if (m_items.empty()) return;
    m_angle = WithinCircle(angle);
    // The layout uses whole degrees, while `m_angle` keeps its fraction so that slow drags add up.
    const float whole = std::floor(m_angle);
    const int count = static_cast<int>(m_items.size());
    m_front = IndexInFront(whole);
    // `remainder` gives the shorter way round, with a sign. With 4 items at 350 degrees, item 0 is
    // in front and the offset is -10.
    const float offset = std::remainder(whole + static_cast<float>(m_front) * ItemAngle(), 360.0f);
    for (int i = 0; i < count; ++i) {
        Layer& item = *m_items[static_cast<std::size_t>(i)];
        // Items are stacked by their distance from the front, counted the shorter way round. With
        // 5 items, z is 5, 4, 3, 3, 4, beginning at the front.
        const int distance = Wrapped(i - m_front, m_items.size()), z = count - std::min(distance, count - distance);
        if (!item.Parent()) AddChild(&item, z, i);
        if (item.LocalZ() != z) item.SetLocalZ(z);
        for (const auto& child : item.Children()) child->SetOpacity(i == m_front ? 255 : 150);
        PlaceItem(item, SpotOf(i, m_front, offset), duration);
    }
}

/// `offset` is the number of degrees that the item in front has moved from its place.
Carousel::Spot Carousel::SpotOf(int index, int front, float offset) const {
    Spot spot;
    spot.inFront = index == front;
    const float share = offset / ItemAngle();
    if (spot.inFront) {
        spot.angle = share * kFrontSpan;
    } else {
        // The other items share the remaining 270 degrees. With 4 items at rest, they stand at 90,
        // 180 and 270. At a share of 0.5, the front item is at 45 and the last one at 315, which
        // is -45, so the two can swap roles without a jump. A single item is in front and doesn't
        // get here, so the divisor isn't 0.
        const float step = (360 - kFrontSpan) / static_cast<float>(m_items.size() - 1);
        spot.angle = kFrontSpan / 2 + step * (static_cast<float>(Wrapped(index - front, m_items.size())) - 0.5f + share);
    }
    const float radians = (spot.angle - 90) * std::numbers::pi_v<float> / 180;
    spot.position = {m_radiusX * std::cos(radians), m_radiusY * std::sin(radians)};

    // The position is already set, so the corrections below change only the depth, scale and skew.
    spot.angle = WithinCircle(spot.angle);
    if (spot.angle == 90) spot.angle = 100;  // an item that is seen exactly from the side would be invisible
    if (spot.angle == 270) spot.angle = 260;
    spot.depth = std::abs(2 * (spot.angle - 180) / 180) - 1;
    const float flatness = m_radiusY / m_radiusX;
    // If `m_radiusY` is half of `m_radiusX`, the farthest item gets (1 - 0.25 * 2) * 0.8 = 0.4.
    spot.scale = (1 + flatness * flatness * (spot.depth - 1)) * kScale;
    return spot;
}

void Carousel::PlaceItem(Layer& item, const Spot& spot, float duration) {
    item.StopActionByTag(kMove);
    const float scale = spot.inFront ? 1 : spot.scale;
    // With skew, the width follows the depth. It is negative on the far half, which mirrors the
    // item.
    const float width = !m_skewed ? scale : spot.inFront && IsTurning() ? 1 : scale * spot.depth;
    if (m_skewed) {
        const float lean = spot.angle < 90    ? 1 - spot.depth
                           : spot.angle < 180 ? -1 - spot.depth
                           : spot.angle < 270 ? spot.depth + 1
                                              : spot.depth - 1;
        item.SetSkew(0, m_radiusY * 100 / m_radiusX * lean);
    }
    // `duration` has an effect only after a release. In the other modes, and during the steps of a
    // turn, nothing is animated.
    if (m_mode == Mode::Released && duration > 0 && !IsTurning()) {
        item.RunAction(engine::Together({engine::MoveTo(duration, spot.position), engine::ScaleTo(duration, width, scale)}), kMove);
        return;
    }
    if (m_mode != Mode::Pressed) item.SetPosition(spot.position);
    if (m_mode == Mode::Dragged && spot.inFront) {
        // The item shrinks as it leaves the front. Near the front, it doesn't grow again until the movement ends.
        constexpr float kNear = 0.85f;
        // Falls evenly from 1 at depth 1 to `spot.scale` at depth 0.85, which is 13.5 degrees from
        // the front.
        const float leaving = (spot.scale * (1 - spot.depth) + spot.depth - kNear) / (1 - kNear);
        if (spot.depth <= kNear)
            item.SetScale(spot.scale);
        else if (item.ScaleY() > leaving)
            item.SetScale(leaving);
        return;
    }
    item.SetScale(width, scale);
}

void Carousel::UpdateCarouseCircleById(int index, float duration) {
    if (!m_items.empty()) UpdateCarouseCircle(static_cast<float>(-index) * ItemAngle(), duration);
}

bool Carousel::IsTurning() const { return HasTimer(kTurn); }
// The items start their moves together and with the same duration, so the first one stands for
// all. `Init` enables touches only if there is one.
bool Carousel::IsMoving() const { return IsTurning() || m_items.front()->ActionByTag(kMove); }

void Carousel::UpdateCarouseCircledDelay(float target, float seconds) {
    const float start = m_angle, step = (target - start) / std::max(std::floor(seconds * 60), 1.0f);
    const auto turn = [this, target, step, now = start]() mutable {
        // Unlike `m_angle`, `now` isn't wrapped, so it can pass 0 or 360 on its way to a target
        // beyond them.
        now += step;
        const bool arrived = step > 0 ? now >= target : now <= target;
        UpdateCarouseCircle(arrived ? target : now, 0);
        if (arrived) EndTimer(kTurn);
    };
    Every(kTurn, 1 / 60.0f, {this, turn});
}

// --- Fingers

bool Carousel::IsInTouchArea(const Touch& touch) const {
    return engine::Rect{-m_radiusX, -1.5f * m_radiusY, 2 * m_radiusX, 3 * m_radiusY}.Contains(touch.LocationIn(*this));
}

bool Carousel::OnTouchBegan(Touch& touch) {
    if (m_refusesTouches || IsMoving() || !IsInTouchArea(touch)) return false;
    SetAccelerometerEnabled(false);
    m_mode = Mode::Pressed;
    m_touching = true;
    m_lastX = m_sampleX = touch.location.x;
    m_sampleTime = TickClock::Now();
    m_speed = 0;
    UpdateCarouseCircle(m_angle, 0);
    return true;
}

void Carousel::OnTouchMoved(Touch& touch) {
    if (!m_touching) return;
    // Leaving the area counts as lifting the finger. `LetGo` clears `m_touching`, so the rest of
    // the touch is ignored.
    if (!IsInTouchArea(touch)) return LetGo(touch.location.x);
    m_mode = Mode::Dragged;
    SampleSpeed(touch.location.x);
    const float moved = touch.location.x - std::exchange(m_lastX, touch.location.x);
    UpdateCarouseCircle(m_angle + moved / m_radiusX * kFrontSpan, 0);
}

void Carousel::OnTouchEnded(Touch& touch) {
    if (m_touching) LetGo(touch.location.x);
}

void Carousel::SampleSpeed(float x) {
    const std::uint64_t now = TickClock::Now(), passed = now - m_sampleTime;
    if (passed < kSampleTime) return;
    m_speed = (x - std::exchange(m_sampleX, x)) / static_cast<float>(passed);
    m_sampleTime = now;
}

void Carousel::LetGo(float x) {
    m_touching = false;
    m_mode = Mode::Released;
    // A finger lifted at the last sampled x keeps its speed for a short time. After a longer rest,
    // the new sample gives 0 and there is no fling.
    if (x != m_sampleX || TickClock::Now() - m_sampleTime > kRestTime) SampleSpeed(x);
    if (std::abs(m_speed) <= kFling) return Snap(m_angle + (x - m_lastX) / m_radiusX * kFrontSpan);
    // With 5 items and 2 points per millisecond, this is 2 * (250 / 5) = 100 degrees. From 10
    // degrees, that makes 110 / 72 = 1.5 items, which is rounded up to 2, so the turn ends at 144.
    const float way = std::clamp(m_speed * static_cast<float>(250 / static_cast<int>(m_items.size())), -360.0f, 360.0f);
    const float steps = (m_angle + way) / ItemAngle();
    UpdateCarouseCircledDelay((steps > 0 ? std::ceil(steps) : std::floor(steps)) * ItemAngle(), kSnapTime);
}

void Carousel::Snap(float angle) { UpdateCarouseCircleById(IndexInFront(angle), kSnapTime); }

// --- Tilt

void Carousel::SetAccelerometerEnabled(bool on) {
    m_takesTilt = on && !m_items.empty();
    m_tilt = 0;
    m_tilted = false;
    SetTakesTilt(on);
    WantFrames(on);
}

void Carousel::OnTilt(float x, float, float) { m_tilt = std::abs(x) <= kNoTilt ? 0 : x; }

void Carousel::OnFrame(float) {
    if (!m_takesTilt || IsTurning()) return;
    if (m_tilt != 0) {
        m_mode = Mode::Dragged;
        m_tilted = true;
        UpdateCarouseCircle(m_angle + m_tilt * kTiltSpeed, 0);
    } else if (std::exchange(m_tilted, false)) {
        // Reached once after a tilt, when the device is level again. The mode must be set before
        // `Snap`, or `PlaceItem` wouldn't animate.
        m_mode = Mode::Released;
        Snap(m_angle);
    }
}

}
