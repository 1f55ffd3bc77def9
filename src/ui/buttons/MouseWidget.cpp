/*
 * Derives a widget's state from mouse moves and ended touches, and reports changes to a callback.
 * `Go` skips a state that is already set, `EnterState` is the hook for subclasses, and `TellState`
 * stores the state and calls the callback.
 */
#include "ui/buttons/MouseWidget.h"

#include "engine/widgets/Button.h"

namespace PvMobile {

template <class Base>
void MouseWidget<Base>::setMouseEnabled(bool on) {
    if (on == IsMouseEnabled()) return;
    if (!on) return m_mouse.Stop();
    // Mouse buttons don't change the state here; their events are only kept from nodes behind the
    // widget.
    const MouseSense::Handler covers(this, &MouseWidget::SetStopPropagation);
    m_mouse.Listen(this, {{this, &MouseWidget::OnMouseMove}, {this, &MouseWidget::OnMouseScroll}, covers, covers});
}

template <class Base>
bool MouseWidget<Base>::IsHover(const engine::MouseEvent& event) {
    return this->HitTest(event.location) && !this->IsClippedAt(event.location);
}

template <class Base>
void MouseWidget<Base>::SetStopPropagation(engine::MouseEvent& event) {
    if (IsMouseEnabled() && IsOpen() && IsHover(event)) event.stop = true;
}

template <class Base>
void MouseWidget<Base>::OnMouseMove(engine::MouseEvent& event) {
    if (!IsMouseEnabled() || !IsOpen() || KeepsState()) return;
    if (!IsHover(event)) return RequestToNormal();
    // A pressed widget stays pressed while the mouse moves within it. Once the mouse is outside,
    // it goes back to normal.
    if (GetState() != State::Pressed) Go(State::Hover);
    SetStopPropagation(event);
}

template <class Base>
void MouseWidget<Base>::CopyFrom(engine::Widget* other) {
    Base::CopyFrom(other);
    if (auto* same = dynamic_cast<MouseWidget*>(other)) m_onState = same->m_onState;
}

template <class Base>
void MouseWidget<Base>::UnHover() {
    // A hovered widget is reset even if it has been hidden meanwhile.
    if (GetState() == State::Hover || (this->Parent() && IsOpen())) RequestToNormal();
}

template <class Base>
void MouseWidget<Base>::RequestToNormal() {
    if (this->IsEnabled() && !KeepsState()) Go(State::Normal);
}

template <class Base>
bool MouseWidget<Base>::TellState(State state) {
    if (!ChangeState(state)) return false;
    m_onState(this, state);
    return true;
}

template <class Base>
void MouseWidget<Base>::LetGo(engine::Vec2 world) {
    if (!IsMouseEnabled() || KeepsState()) return;
    if (IsOpen() && this->HitTest(world)) {
        Go(State::Hover);
    } else {
        RequestToNormal();
    }
}

// The method bodies are visible only here, so another base class needs its own line here.
template class MouseWidget<engine::Widget>;
template class MouseWidget<engine::Button>;

}
