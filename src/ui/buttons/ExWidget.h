#pragma once
#include "ui/buttons/MouseWidget.h"

namespace PvMobile {

/// Makes any node of a loaded scene a widget that can be hovered, clicked and held. It is as large as that node and stands in its place.
class ExWidget : public MouseWidget<engine::Widget> {
public:
    static ExWidget* Create(engine::Node* view) { return view ? engine::Make<ExWidget>(view) : nullptr; }
    /// Wraps the node of that name, which keeps its place in the tree. One that is wrapped already is given as it is. Null: there is none.
    static ExWidget* GetView(engine::Node* root, std::string_view name) { return Wrap<ExWidget>(root, name); }
    ExWidget();
    using Widget::Init;
    virtual bool Init(engine::Node* view);
    void SetView(engine::Node* view);

    void setMouseEnabled(bool on) override;  // and its touches; on unless set
    bool ChangeWidgetState(State state) { return TellState(state); }

    /// Called with the widget once it has been held for half a second, and then after every interval; 0: once. The release is no click
    /// then.
    void OnLongPress(engine::Slot onLongPress) { m_onLongPress = std::move(onLongPress); }
    bool getLongPressEnabled() const { return m_longPressEnabled; }
    void setLongPressEnabled(bool on) { m_longPressEnabled = on; }
    int getLongPressRepeatTimer() const { return m_repeatTime; }  // milliseconds
    void setLongPressRepeatTimer(int interval) { m_repeatTime = interval; }
    void StopLongPress();

    /// Off: the wheel goes to what lies behind.
    bool getScrollEnabled() const { return m_scrollEnabled; }
    void setScrollEnabled(bool on) { m_scrollEnabled = on; }

    void CopyFrom(Widget* other) override;
    void CopyChildrenFrom(Widget* other) override;
    bool HitTest(engine::Vec2 world) override;
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override;

protected:
    template <class T>
    static T* Wrap(engine::Node* root, std::string_view name) {
        engine::Node* node = root ? root->Find(name) : nullptr;
        if (T* wrapped = dynamic_cast<T*>(node)) return wrapped;
        T* widget = node ? engine::Make<T>() : nullptr;
        if (widget) widget->WrapInPlace(node);
        return widget;
    }
    engine::Node* View() const { return m_view; }
    Widget* NewOfKind() const override { return engine::Make<ExWidget>(); }
    void Released() override;
    void OnMouseScroll(engine::MouseEvent& event) override;
    void OnExit() override;

private:
    void WrapInPlace(engine::Node* view);
    void TakeShape(const engine::Node& view);
    void LongPressed();

    engine::Strong<engine::Node> m_view;
    engine::Slot m_onLongPress;
    int m_repeatTime = 0;
    bool m_longPressEnabled = false, m_longPressed = false, m_scrollEnabled = true;
};

}
