#pragma once
#include "engine/input/Input.h"
#include "engine/tree/Node.h"

namespace engine {

/// A node as large as the window that can take touches. Placed by its corner until it is given an anchor.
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
    /// Whether it may claim a second finger while it holds the first.
    void SetClaimsSeveralTouches(bool on);
    /// Whether a tap's tremble is no move, and a finger that rests on it gives way to the next one.
    void SetSteadyTouches(bool on);
    /// The host's tilt sensor: `OnTilt` hears it.
    void SetTakesTilt(bool on);

protected:
    /// Says whether the layer claims the touch; the other three come only for claimed ones.
    virtual bool OnTouchBegan(Touch& touch);
    virtual void OnTouchMoved(Touch& touch);
    virtual void OnTouchEnded(Touch& touch);
    virtual void OnTouchCancelled(Touch& touch);
    virtual void OnTilt(float x, float y, float z);
    bool m_scrolls = false;  // what its listener is, set before it takes touches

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
