#pragma once
#include "engine/input/Input.h"

namespace PvMobile {

/// The mouse over one node, for buttons, widgets, lists, sliders and tables. A member; off until it is switched on.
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

    /// Whether the mouse is over what scrolls or over its slider.
    static bool IsOver(const engine::MouseEvent& event, const engine::Node& scroller, const engine::Node* slider);
    /// For what scrolls, with each move of the mouse: over it nothing else is hovered, nor hears what lies behind.
    void Cover(engine::MouseEvent& event, bool over);

private:
    engine::Strong<engine::MouseListener> m_listener;
    bool m_over = false;
};

/// Whole steps of the wheel. Greater than 0: on in the content.
int WheelSteps(const engine::MouseEvent& event);
/// How far they move a container, to the left and up.
engine::Vec2 WheelWay(int steps);

/// Keeps the wheel from what lies behind a modal node: while that shows, and wherever it says so.
void StopWheel(engine::Node& modal, engine::Callback<bool(engine::Vec2 world)> blocks = [] { return true; });

}
