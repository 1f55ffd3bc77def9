/*
 * Connects a node to mouse events and holds the shared rules for hovering and scrolling. A
 * `MouseSense` owns at most one listener, and remembers whether the mouse was over its node at the
 * last move.
 */
#include "ui/buttons/MouseSense.h"

#include "core/Singleton.h"
#include "engine/Loop.h"
#include "engine/tree/Node.h"
#include "ui/buttons/MouseObj.h"

namespace PvMobile {

void MouseSense::Listen(engine::Node* node, Handlers handlers) {
    // Drops an earlier listener, so calling `Listen` twice doesn't handle events twice.
    Stop();
    m_listener = engine::MouseListener::Create();
    m_listener->staysWithNode = true;
    m_listener->moved = std::move(handlers.moved);
    m_listener->wheel = std::move(handlers.wheel);
    m_listener->down = std::move(handlers.down);
    m_listener->up = std::move(handlers.up);
    engine::Input::Add(m_listener, node);
}

void MouseSense::Stop() {
    if (m_listener) engine::Input::Remove(m_listener);
    m_listener = nullptr;
    m_over = false;
}

bool MouseSense::IsOver(const engine::MouseEvent& event, const engine::Node& scroller, const engine::Node* slider) {
    const auto covers = [&](const engine::Node& node) {
        return engine::Rect({}, node.ContentSize()).Contains(node.WorldToNode(event.location)) && !node.IsClippedAt(event.location);
    };
    return scroller.IsWholeChainVisible() && (covers(scroller) || (slider && covers(*slider)));
}

void MouseSense::Cover(engine::MouseEvent& event, bool over) {
    if (over) event.stop = true;
    // `std::exchange` returns the old value, so other objects are told only on the first move over
    // the node, not on each one.
    if (over && !std::exchange(m_over, over)) Velkor::Singleton<MouseObjMgr>::Instance()->UnHoverObjects();
    m_over = over;
}

void StopWheel(engine::Node& modal, engine::Callback<bool(engine::Vec2)> blocks) {
    auto* listener = engine::MouseListener::Create();
    listener->staysWithNode = true;
    listener->wheel = {&modal,
                       [&modal, blocks](engine::MouseEvent& event) { event.stop = modal.IsWholeChainVisible() && blocks(event.location); }};
    engine::Input::Add(listener, &modal);
}

int WheelSteps(const engine::MouseEvent& event) { return static_cast<int>(event.wheel.x != 0 ? event.wheel.x : event.wheel.y); }

// In a window of 1000 by 500, 2 steps give (-110, 98).
engine::Vec2 WheelWay(int steps) {
    const engine::Size window = engine::Screen::WindowSize();
    return {static_cast<float>(-steps * static_cast<double>(window.width) * 0.055),
            static_cast<float>(steps * static_cast<double>(window.height) * 0.098)};
}

}
