/*
 * Puts a scene node inside a widget of the same shape and turns touches on it into states, clicks
 * and long presses. `WrapInPlace` gives the widget the node's place in the tree, and `SetView`
 * then takes the node in as a child. A touch starts a timer that calls `LongPressed`; leaving the
 * widget, the end of the touch or leaving the scene stops it.
 */
#include "ui/buttons/ExWidget.h"

#include "engine/widgets/ListView.h"

namespace PvMobile {

namespace {

constexpr char kLongPress[] = "LongPress";

}

ExWidget::ExWidget() { setMouseEnabled(true); }

bool ExWidget::Init(engine::Node* view) {
    if (!view || !Widget::Init()) return false;
    SetView(view);
    return true;
}

void ExWidget::SetView(engine::Node* view) {
    // Holds a reference because removing the old view from its parent could free `view` if both
    // are the same node.
    const engine::Strong<engine::Node> keep(view);
    if (m_view) m_view->RemoveFromParent();
    m_view = view;
    if (!view) return;
    // Has to come before the view is made visible: a hidden view must give a hidden widget.
    TakeShape(*view);
    view->SetVisible(true);  // from now on, the widget is hidden and shown, not the node in it
    // A view of 200 by 100 with its anchor in the middle is put at (100, 50), so it covers the
    // widget exactly.
    view->SetPosition(ContentSize().At(Anchor().x, Anchor().y));
    AddChild(view);
}

void ExWidget::TakeShape(const engine::Node& view) {
    SetAnchor(view.IsPlacedByAnchor() ? view.Anchor() : engine::Vec2{});
    SetContentSize(view.ContentSize());
    SetPosition(view.Position());
    SetVisible(view.IsVisible());
}

void ExWidget::WrapInPlace(engine::Node* view) {
    const engine::Strong<engine::Node> keep(view);
    SetName(view->Name());
    TakeShape(*view);
    engine::Node* parent = view->Parent();
    if (!engine::ListView::ReplaceItem(view, this) && parent) parent->AddChild(this, view->LocalZ());
    view->SetPosition(Position());  // so that `SetView` leaves the widget where a list may have moved it
    SetView(view);
}

void ExWidget::setMouseEnabled(bool on) {
    if (on == IsMouseEnabled()) return;
    SetTouchEnabled(on);
    MouseWidget::setMouseEnabled(on);
}

void ExWidget::OnMouseScroll(engine::MouseEvent& event) {
    if (m_scrollEnabled) SetStopPropagation(event);
}

void ExWidget::CopyFrom(Widget* other) {
    MouseWidget::CopyFrom(other);
    const auto* same = dynamic_cast<ExWidget*>(other);
    if (!same) return;
    setMouseEnabled(same->IsMouseEnabled());
    m_onLongPress = same->m_onLongPress;
    m_repeatTime = same->m_repeatTime;
    m_longPressEnabled = same->m_longPressEnabled;
    m_scrollEnabled = same->m_scrollEnabled;
}

void ExWidget::CopyChildrenFrom(Widget* other) {
    // The copied view is found by its index. With no children before the copy, a view that is
    // child 1 of `other` is child 0 + 1 here.
    const std::size_t first = ChildCount();
    Widget::CopyChildrenFrom(other);
    const auto* same = dynamic_cast<ExWidget*>(other);
    for (std::size_t i = 0; same && i < same->ChildCount(); ++i) {
        if (same->Children()[i] == same->m_view) m_view = Children()[first + i];
    }
}

// --- Touches

bool ExWidget::HitTest(engine::Vec2 world) {
    const Node& node = m_view ? *m_view : static_cast<Node&>(*this);
    return engine::Rect({}, node.ContentSize()).Contains(node.WorldToNode(world)) && !IsClippedAt(world);
}

bool ExWidget::OnTouchBegan(engine::Touch& touch) {
    if (!Widget::OnTouchBegan(touch)) return false;
    ChangeWidgetState(State::Pressed);
    // `StopLongPress` leaves this flag set, so that `Released` can still skip the click. It is
    // cleared here for the next touch.
    m_longPressed = false;
    if (m_longPressEnabled) Once(kLongPress, 0.5f, {this, &ExWidget::LongPressed});
    return true;
}

void ExWidget::OnTouchMoved(engine::Touch& touch) {
    Widget::OnTouchMoved(touch);
    // Moving back onto the widget doesn't start the timer again during the same touch.
    if (!HitTest(touch.location)) StopLongPress();
}

void ExWidget::OnTouchEnded(engine::Touch& touch) {
    Widget::OnTouchEnded(touch);
    LetGo(touch.location);
    StopLongPress();
}

void ExWidget::OnTouchCancelled(engine::Touch& touch) {
    Widget::OnTouchCancelled(touch);
    LetGo(touch.location);
    StopLongPress();
}

void ExWidget::Released() {
    if (!m_longPressEnabled || !m_longPressed) Widget::Released();
}

// --- Long press

void ExWidget::LongPressed() {
    // Returning here also ends the repetition, as no new timer is set.
    if (!m_longPressEnabled || !IsWholeChainVisible()) return;
    m_longPressed = true;
    // The next call is scheduled before the callback runs, so the callback can end the repetition
    // with `StopLongPress`. An interval of 400 gives 0.4 seconds.
    if (m_repeatTime > 0) Once(kLongPress, static_cast<float>(m_repeatTime) / 1000, {this, &ExWidget::LongPressed});
    m_onLongPress(this);
}

void ExWidget::StopLongPress() { EndTimer(kLongPress); }

void ExWidget::OnExit() {
    StopLongPress();
    MouseWidget::OnExit();
}

}
