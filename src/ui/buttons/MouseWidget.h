#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Widget.h"
#include "ui/buttons/MouseObj.h"
#include "ui/buttons/MouseSense.h"

namespace PvMobile {

/// What buttons and wrapped nodes do alike under the mouse and the finger: normal, hovered, pressed, and hovered or normal again.
template <class Base>
class MouseWidget : public Base, public MouseObj {
public:
    /// Called with the widget after every change.
    void OnStateChange(engine::Callback<void(engine::Object*, State)> onChange) { m_onState = std::move(onChange); }

    bool IsMouseEnabled() const { return m_mouse.IsOn(); }
    virtual void setMouseEnabled(bool on);
    bool IsHover(const engine::MouseEvent& event);
    void SetStopPropagation(engine::MouseEvent& event);  // over the widget: nothing behind it hears the event
    void CopyFrom(engine::Widget* other) override;
    void UnHover() override;
    void RequestToNormal();  // unless it is disabled

protected:
    /// Goes to the state and shows it.
    virtual void EnterState(State state) { TellState(state); }
    bool TellState(State state);
    bool IsOpen() const { return this->IsWholeChainVisible() && this->IsWholeChainEnabled(); }
    void LetGo(engine::Vec2 world);  // a touch has ended here

    virtual void OnMouseMove(engine::MouseEvent& event);
    virtual void OnMouseScroll(engine::MouseEvent& event) { SetStopPropagation(event); }

private:
    void Go(State state) {
        if (state != GetState()) EnterState(state);
    }

    MouseSense m_mouse;
    engine::Callback<void(engine::Object*, State)> m_onState;
};

extern template class MouseWidget<engine::Widget>;
extern template class MouseWidget<engine::Button>;

}
