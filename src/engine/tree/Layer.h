#pragma once
#include "engine/input/Input.h"
#include "engine/tree/Node.h"

namespace engine {

/// A node that can take touches, by default as large as the design area. It is positioned by its lower left corner until an anchor is set.
class Layer : public Node {
public:
    static Layer* Create();
    Layer();
    ~Layer() override;
    bool Init() override;
    void SetAnchor(Vec2 anchor) override;
    using Node::SetAnchor;

    bool TakesTouches() const { return m_touches != nullptr; }
    void SetTakesTouches(bool on);
    void SetSwallowsTouches(bool on);
    /// Whether the layer may claim a second finger while it holds the first.
    void SetClaimsSeveralTouches(bool on);
    /// Whether small movements during a tap are ignored, and a new finger replaces one that rests on the layer.
    void SetSteadyTouches(bool on);
    /// Whether `OnTilt` is called with the values of the device's tilt sensor.
    void SetTakesTilt(bool on);

protected:
    /// Returns true to claim the touch. `OnTouchMoved`, `OnTouchEnded` and `OnTouchCancelled` are only called for claimed touches.
    virtual bool OnTouchBegan(Touch& touch);
    virtual void OnTouchMoved(Touch& touch);
    virtual void OnTouchEnded(Touch& touch);
    virtual void OnTouchCancelled(Touch& touch);
    virtual void OnTilt(float x, float y, float z);
    /// If true, the layer also gets touches that were swallowed inside it, as lists do. Must be set before `SetTakesTouches`.
    bool m_scrolls = false;

private:
    Strong<TouchListener> m_touches;
    Strong<TiltListener> m_tilt;
    bool m_swallows = true, m_claimsSeveral = false, m_steady = false;
};

/// A layer filled with one colour.
class ColourLayer : public Layer {
public:
    static ColourLayer* Create(Rgba colour);
    static ColourLayer* Create(Rgba colour, Size size);
    bool Init(Rgba colour, Size size);
    using Layer::Init;

protected:
    void Draw(Renderer& renderer) override;
};

}
