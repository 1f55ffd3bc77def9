#pragma once
#include "ui/buttons/MouseWidget.h"

namespace PvMobile {

/// Wraps a node of a scene file in a widget that can be hovered, clicked and held. The widget has the size and position of that node.
class ExWidget : public MouseWidget<engine::Widget> {
public:
    static ExWidget* Create(engine::Node* view) { return view ? engine::Make<ExWidget>(view) : nullptr; }
    /// Wraps the node with this name. If it is wrapped already, returns the existing widget. Null if there is no such node.
    static ExWidget* GetView(engine::Node* root, std::string_view name) { return Wrap<ExWidget>(root, name); }
    ExWidget();
    using Widget::Init;
    virtual bool Init(engine::Node* view);
    void SetView(engine::Node* view);

    void setMouseEnabled(bool on) override;  // also enables or disables touches; on by default
    bool ChangeWidgetState(State state) { return TellState(state); }

    /// If long presses are enabled, `onLongPress` is called when the widget has been held for half a second. It is called again after each
    /// repeat interval, or only once if that is 0. When the widget is released after a long press, it isn't clicked.
    void OnLongPress(engine::Slot onLongPress) { m_onLongPress = std::move(onLongPress); }
    bool getLongPressEnabled() const { return m_longPressEnabled; }
    void setLongPressEnabled(bool on) { m_longPressEnabled = on; }
    int getLongPressRepeatTimer() const { return m_repeatTime; }  // milliseconds
    void setLongPressRepeatTimer(int interval) { m_repeatTime = interval; }
    void StopLongPress();

    /// If scrolling is disabled, the mouse wheel acts on the nodes behind the widget.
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
