#pragma once
#include <array>
#include <optional>

#include "engine/tree/Layer.h"

enum GESTURE_DIRECTION { GESTURE_LEFT = 0, GESTURE_RIGHT = 1, GESTURE_UP = 2, GESTURE_DOWN = 3 };

class GestureLayerCallbacks : public Velkor::Watched {
public:
    virtual ~GestureLayerCallbacks() = default;
    virtual void OnGestureDrag(engine::Vec2) {}  // argument: how far the finger has just moved, in points
    virtual void OnGestureTap() {}
    virtual void OnGestureDoubleTap() {}  // replaces `OnGestureTap` for the second tap
    virtual void OnGestureHold() {}
    virtual void OnGestureFlick(GESTURE_DIRECTION, float) {}  // arguments: direction, and speed in points per millisecond
};

/// Recognises gestures. It doesn't swallow touches: nodes behind it get them, too.
class GestureLayer : public engine::Layer {
public:
    static GestureLayer* CreateGestureLayer(GestureLayerCallbacks* listener);

    // Each gesture is recognised only within its area, in world coordinates. All are off by default.
    void OpenGestureDrag(const engine::Rect& area) { m_drag = area; }
    void CloseGestureDrag() { m_drag.reset(); }
    void OpenGestureTap(const engine::Rect& area) { m_tap = area; }
    void CloseGestureTap() { m_tap.reset(); }
    void OpenGestureDoubleTap(const engine::Rect& area) { m_doubleTap = area; }
    void CloseGestureDoubleTap() { m_doubleTap.reset(); }
    void OpenGestureHold(const engine::Rect& area, float seconds);
    void CloseGestureHold() { m_hold.reset(); }
    void OpenGestureFlick(const engine::Rect& area) { m_flick = area; }
    void CloseGestureFlick() { m_flick.reset(); }
    void SetFlickDirectionEnable(GESTURE_DIRECTION direction, bool on) { m_directions[direction] = on; }

    // Public, so that another node can pass its own touches on to this layer.
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override;

private:
    using Area = std::optional<engine::Rect>;
    static bool Counts(const Area& area, engine::Vec2 at) { return area && area->Contains(at); }
    void Sample(engine::Vec2 at);
    void Tapped(engine::Vec2 at);
    void Held();

    Velkor::WatchedPtr<GestureLayerCallbacks> m_listener;
    Area m_drag, m_tap, m_doubleTap, m_hold, m_flick;
    std::array<bool, 4> m_directions{true, true, true, true};

    engine::Vec2 m_sample;  // the point from which the speed is measured
    std::uint64_t m_sampleTime = 0;
    float m_speed = 0, m_holdTime = 0;
    GESTURE_DIRECTION m_direction = GESTURE_LEFT;
    bool m_still = false;  // true while the touch can still become a tap
    engine::Vec2 m_lastTap;
    std::uint64_t m_lastTapTime = 0;
};
