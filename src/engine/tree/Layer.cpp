/*
 * Connects a node to touch and tilt input through listeners that exist only while that input is
 * switched on. The touch options are stored in the layer, so they can be set before or after the
 * listener is made. The listeners are bound to virtual methods, which subclasses override to
 * react. The colour layer adds a filled rectangle.
 */
#include "engine/tree/Layer.h"

#include "engine/Loop.h"
#include "engine/draw/Renderer.h"

namespace engine {

Layer* Layer::Create() { return Make<Layer>(); }

Layer::Layer() {
    // Calls the base version, because this class's own `SetAnchor` would switch on placement by
    // the anchor.
    Node::SetAnchor({0.5f, 0.5f});
    SetPlacedByAnchor(false);
}

Layer::~Layer() = default;

bool Layer::Init() {
    SetContentSize(Screen::WindowSize());
    return true;
}

void Layer::SetAnchor(Vec2 anchor) {
    SetPlacedByAnchor(true);
    Node::SetAnchor(anchor);
}

void Layer::SetTakesTouches(bool on) {
    // A repeated call must not register a second listener.
    if (on == TakesTouches()) return;
    if (!on) {
        Input::Remove(m_touches);
        m_touches = nullptr;
        return;
    }
    // A new listener starts with the stored options, including those set while touches were off.
    m_touches = TouchListener::Create();
    m_touches->staysWithNode = true;
    m_touches->swallows = m_swallows;
    m_touches->claimsSeveral = m_claimsSeveral;
    m_touches->scrolls = m_scrolls;
    m_touches->steady = m_steady;
    m_touches->began = {this, &Layer::OnTouchBegan};
    m_touches->moved = {this, &Layer::OnTouchMoved};
    m_touches->ended = {this, &Layer::OnTouchEnded};
    m_touches->cancelled = {this, &Layer::OnTouchCancelled};
    Input::Add(m_touches, this);
}

void Layer::SetSwallowsTouches(bool on) {
    m_swallows = on;
    if (m_touches) m_touches->swallows = on;
}

void Layer::SetClaimsSeveralTouches(bool on) {
    m_claimsSeveral = on;
    if (m_touches) m_touches->claimsSeveral = on;
}

void Layer::SetSteadyTouches(bool on) {
    m_steady = on;
    if (m_touches) m_touches->steady = on;
}

void Layer::SetTakesTilt(bool on) {
    if (on == (m_tilt != nullptr)) return;
    if (!on) {
        Input::Remove(m_tilt);
        m_tilt = nullptr;
        return;
    }
    m_tilt = TiltListener::Create();
    m_tilt->staysWithNode = true;
    m_tilt->tilted = {this, &Layer::OnTilt};
    Input::Add(m_tilt, this);
}

// By default every offered touch is claimed. A subclass that wants to leave some to others must
// override this.
bool Layer::OnTouchBegan(Touch&) { return true; }
void Layer::OnTouchMoved(Touch&) {}
void Layer::OnTouchEnded(Touch&) {}
void Layer::OnTouchCancelled(Touch&) {}
void Layer::OnTilt(float, float, float) {}

ColourLayer* ColourLayer::Create(Rgba colour) { return Create(colour, Screen::WindowSize()); }

ColourLayer* ColourLayer::Create(Rgba colour, Size size) { return Make<ColourLayer>(colour, size); }

bool ColourLayer::Init(Rgba colour, Size size) {
    // The base sets the size of the window, which the given size then replaces.
    if (!Layer::Init()) return false;
    SetColour(colour.Colour());
    SetOpacity(colour.a);
    SetContentSize(size);
    return true;
}

void ColourLayer::Draw(Renderer& renderer) {
    if (!renderer.IsDrawing() || ShownOpacity() == 0) return;
    const Size size = ContentSize();
    // The corners are in the node's own coordinates; the world transform that `Node::Visit` set
    // just before places them.
    const Rgba colour = Premultiplied(ShownColour(), ShownOpacity());
    renderer.Quad(
        nullptr,
        {{0, 0, 0, 0, colour}, {size.width, 0, 0, 0, colour}, {size.width, size.height, 0, 0, colour}, {0, size.height, 0, 0, colour}},
        renderer.World());
}

}
