#pragma once
#include "engine/input/Input.h"

namespace PvMobile {

/// Listens to the mouse for a button, widget, list, slider or table, which has this object as a member. Off until `Listen` is called.
class MouseSense {
public:
    using Handler = engine::Callback<void(engine::MouseEvent&)>;
    struct Handlers {
        Handler moved = {}, wheel = {}, down = {}, up = {};
    };

    MouseSense() = default;
    MouseSense(const MouseSense&) = delete;
    ~MouseSense() { Stop(); }

    bool IsOn() const { return m_listener != nullptr; }
    void Listen(engine::Node* node, Handlers handlers);
    void Stop();

    /// True if the scrolling node is visible, and the mouse is over it or over its slider. The slider may be null.
    static bool IsOver(const engine::MouseEvent& event, const engine::Node& scroller, const engine::Node* slider);
    /// Scrolling nodes call this for each move of the mouse. While the mouse is over such a node, nodes behind it don't get the event; when
    /// it enters the node, other objects stop being hovered.
    void Cover(engine::MouseEvent& event, bool over);

private:
    engine::Strong<engine::MouseListener> m_listener;
    bool m_over = false;
};

/// Returns how many whole steps the wheel was turned. The number is positive for turns towards the player or to the right.
int WheelSteps(const engine::MouseEvent& event);
/// Returns by how much to move the content on each axis for these steps of the wheel: to the left and up if they are positive.
engine::Vec2 WheelWay(int steps);

/// Keeps wheel events from nodes behind a modal node while that is visible, at all points for which `blocks` returns true.
void StopWheel(engine::Node& modal, engine::Callback<bool(engine::Vec2 world)> blocks = [] { return true; });

}
