#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Widget.h"
#include "ui/buttons/MouseObj.h"
#include "ui/buttons/MouseSense.h"

namespace PvMobile {

/// Common base of `ExButton` and `ExWidget`. The mouse and touches change its state: normal, hovered or pressed.
template <class Base>
class MouseWidget : public Base, public MouseObj {
public:
    /// `onChange` is called with the widget and its new state.
    void OnStateChange(engine::Callback<void(engine::Object*, State)> onChange) { m_onState = std::move(onChange); }

    bool IsMouseEnabled() const { return m_mouse.IsOn(); }
    virtual void setMouseEnabled(bool on);
    bool IsHover(const engine::MouseEvent& event);
    void SetStopPropagation(engine::MouseEvent& event);  // if the mouse is over the widget, nodes behind it don't get the event
    void CopyFrom(engine::Widget* other) override;
    void UnHover() override;
    void RequestToNormal();  // goes back to `Normal`, unless the widget is disabled or in the state `Held`

protected:
    /// Changes the state. `ExButton` overrides it to change the picture, too.
    virtual void EnterState(State state) { TellState(state); }
    bool TellState(State state);
    bool IsOpen() const { return this->IsWholeChainVisible() && this->IsWholeChainEnabled(); }
    void LetGo(engine::Vec2 world);  // called when a touch has ended at this point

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
