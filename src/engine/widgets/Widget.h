#pragma once
#include <string>

#include "engine/input/Input.h"
#include "engine/tree/Node.h"

namespace engine {

/// What a widget's touch listener hears.
enum class WidgetTouch { Began = 0, Moved = 1, Ended = 2, Cancelled = 3 };  // ended: inside; cancelled: or outside

/// A node that can be touched, pressed and disabled.
class Widget : public Node {
public:
    static Widget* Create();
    Widget();
    ~Widget() override;
    bool Init() override;

    virtual bool HitTest(Vec2 world);
    bool IsTouchEnabled() const { return m_listener != nullptr; }
    virtual void SetTouchEnabled(bool on);
    void SetSwallowsTouches(bool on);
    bool IsEnabled() const { return m_enabled; }
    virtual void SetEnabled(bool on);
    void SetBright(bool on);  // off: the disabled look
    bool IsHighlighted() const { return m_highlighted; }
    void SetHighlighted(bool on);
    bool IsWholeChainEnabled() const;

    void OnClick(Slot onClick) { m_onClick = std::move(onClick); }
    void OnTouch(Callback<void(Object*, WidgetTouch)> onTouch) { m_onTouch = std::move(onTouch); }

    virtual bool OnTouchBegan(Touch& touch);
    virtual void OnTouchMoved(Touch& touch);
    virtual void OnTouchEnded(Touch& touch);
    virtual void OnTouchCancelled(Touch& touch);
    Vec2 TouchStart() const { return m_touchStart; }
    Vec2 TouchEnd() const { return m_touchEnd; }

    /// On: the widget is as large as its picture or text, whatever size it is given. On unless set.
    bool IgnoresContentSize() const { return m_ignoresSize; }
    virtual void SetIgnoresContentSize(bool on);
    void SetContentSize(Size size) override;
    /// The size that was asked for, also while it is ignored.
    Size CustomSize() const { return m_customSize; }

    /// A new widget of the same kind with the same properties and clones of the children.
    Widget* Clone();
    virtual void CopyFrom(Widget* other);  // the properties
    virtual void CopyChildrenFrom(Widget* other);

protected:
    virtual Widget* NewOfKind() const;
    /// Let go inside: tells "ended" and clicks. An override that doesn't call it makes the release a cancelled one.
    virtual void Released();
    virtual void ShowNormal() {}
    virtual void ShowPressed() {}
    virtual void ShowDisabled() {}
    virtual Size OwnSize() const { return m_customSize; }  // of its picture or text
    virtual void OnSizeChanged() {}
    void UpdateSize();   // after a change of `OwnSize`
    void UpdateShown();  // the look of the present state
    void ListenAsScroller();
    void OnExit() override;

    Slot m_onClick;
    Callback<void(Object*, WidgetTouch)> m_onTouch;

private:
    void TellTouch(WidgetTouch what);

    Strong<TouchListener> m_listener;
    Size m_customSize;
    Vec2 m_touchStart, m_touchEnd;
    bool m_toldEnd = false, m_swallows = true, m_enabled = true, m_bright = true, m_highlighted = false, m_ignoresSize = true;
};

}
