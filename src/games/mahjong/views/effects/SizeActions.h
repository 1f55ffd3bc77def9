#pragma once
#include "engine/motion/Action.h"
#include "engine/tree/Node.h"

namespace LumoMJ {

/// Keeps a node at the right end of another node, whose width may change.
class AlignBy : public engine::TimedAction {
public:
    static AlignBy* Create(float seconds, engine::Node* view);
    AlignBy* Clone() const override { return Create(Duration(), m_view); }
    void Update(float share) override;

private:
    AlignBy(float seconds, engine::Node* view) : TimedAction(seconds), m_view(view) {}

    engine::Weak<engine::Node> m_view;
};

/// Changes a node's size by an amount. Other changes of its size in the meantime stay.
class ResizeBy : public engine::TimedAction {
public:
    static ResizeBy* Create(float seconds, engine::Size delta);
    ResizeBy* Clone() const override { return Create(Duration(), m_delta); }
    ResizeBy* Reverse() const override { return Create(Duration(), m_delta * -1); }
    void Start(engine::Node* target) override;
    void Update(float share) override;

private:
    ResizeBy(float seconds, engine::Size delta) : TimedAction(seconds), m_delta(delta) {}

    engine::Size m_delta;
    float m_done = 0;  // the share of `m_delta` that has been added
};

}
