#include "engine/widgets/Widget.h"

#include "engine/scenes/SceneFile.h"

namespace engine {

Widget* Widget::Create() { return Make<Widget>(); }

Widget::Widget() {
    SetAnchor(0.5f, 0.5f);
    SetPassesOpacity(true);
    SetPassesColour(true);
}

Widget::~Widget() = default;

bool Widget::Init() { return true; }

// --- States

void Widget::SetTouchEnabled(bool on) {
    if (on == IsTouchEnabled()) return;
    if (!on) {
        Input::Remove(m_listener);
        m_listener = nullptr;
        return;
    }
    m_listener = TouchListener::Create();
    m_listener->staysWithNode = true;
    m_listener->swallows = m_swallows;
    m_listener->began = {this, &Widget::OnTouchBegan};
    m_listener->moved = {this, &Widget::OnTouchMoved};
    m_listener->ended = {this, &Widget::OnTouchEnded};
    m_listener->cancelled = {this, &Widget::OnTouchCancelled};
    Input::Add(m_listener, this);
}

void Widget::ListenAsScroller() {
    if (m_listener) m_listener->scrolls = true;
}

void Widget::SetSwallowsTouches(bool on) {
    m_swallows = on;
    if (m_listener) m_listener->swallows = on;
}

void Widget::SetEnabled(bool on) {
    m_enabled = on;
    SetBright(on);
}

void Widget::SetBright(bool on) {
    m_bright = on;
    UpdateShown();
}

void Widget::SetHighlighted(bool on) {
    if (on == m_highlighted) return;
    m_highlighted = on;
    UpdateShown();
}

void Widget::UpdateShown() {
    if (!m_bright) {
        ShowDisabled();
    } else if (m_highlighted) {
        ShowPressed();
    } else {
        ShowNormal();
    }
}

bool Widget::IsWholeChainEnabled() const {
    for (const Node* node = this; node; node = node->Parent()) {
        const auto* widget = dynamic_cast<const Widget*>(node);
        if (widget && !widget->m_enabled) return false;
    }
    return true;
}

// --- Touches

bool Widget::HitTest(Vec2 world) { return Rect({}, ContentSize()).Contains(WorldToNode(world)); }

bool Widget::OnTouchBegan(Touch& touch) {
    if (!IsWholeChainEnabled() || !IsWholeChainVisible() || IsClippedAt(touch.location) || !HitTest(touch.location)) return false;
    m_touchEnd = touch.location;
    m_toldEnd = false;
    SetHighlighted(true);
    TellTouch(WidgetTouch::Began);
    return true;
}

void Widget::OnTouchMoved(Touch& touch) {
    m_touchEnd = touch.location;
    SetHighlighted(HitTest(touch.location));
    TellTouch(WidgetTouch::Moved);
}

void Widget::OnTouchEnded(Touch& touch) {
    const Strong<Widget> keep(this);
    m_touchEnd = touch.location;
    const bool inside = m_enabled && IsWholeChainVisible() && HitTest(touch.location);
    SetHighlighted(false);
    if (inside) Released();
    if (!m_toldEnd) TellTouch(WidgetTouch::Cancelled);
}

void Widget::OnTouchCancelled(Touch&) {
    SetHighlighted(false);
    TellTouch(WidgetTouch::Cancelled);
}

void Widget::Released() {
    m_toldEnd = true;
    TellTouch(WidgetTouch::Ended);
    m_onClick(this);
}

void Widget::TellTouch(WidgetTouch what) { m_onTouch(this, what); }

void Widget::OnExit() {
    SetHighlighted(false);  // the touch that pressed the widget is only cancelled later
    Node::OnExit();
}

// --- Size

void Widget::SetIgnoresContentSize(bool on) {
    m_ignoresSize = on;
    UpdateSize();
}

void Widget::SetContentSize(Size size) {
    m_customSize = size;
    UpdateSize();
}

void Widget::UpdateSize() {
    Node::SetContentSize(m_ignoresSize || m_customSize == Size{} ? OwnSize() : m_customSize);
    OnSizeChanged();
}

// --- Copies

Widget* Widget::NewOfKind() const { return Widget::Create(); }

Widget* Widget::Clone() {
    Widget* copy = NewOfKind();
    copy->CopyFrom(this);
    copy->CopyChildrenFrom(this);
    return copy;
}

void Widget::CopyChildrenFrom(Widget* other) {
    const std::vector<Strong<Node>> children = other->Children();
    for (const auto& child : children) AddChild(SceneFile::Copy(child));
}

void Widget::CopyFrom(Widget* other) {
    TakeFrom(*other);
    m_ignoresSize = other->m_ignoresSize;
    SetContentSize(other->m_customSize);
    SetSwallowsTouches(other->m_swallows);
    SetTouchEnabled(other->IsTouchEnabled());
    m_onClick = other->m_onClick;
    m_onTouch = other->m_onTouch;
    m_enabled = other->m_enabled;
    SetBright(other->m_bright);
}

}
