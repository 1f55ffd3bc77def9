#pragma once
#include <string>

#include "engine/input/Input.h"
#include "engine/tree/Node.h"

namespace engine {

/// Argument of `OnTouch` callbacks. `Ended` means a click: the finger was lifted on the widget. `Cancelled` means any other end of the
/// touch, for example beside the widget.
enum class WidgetTouch { Began = 0, Moved = 1, Ended = 2, Cancelled = 3 };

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
    void SetBright(bool on);  // false shows the disabled look
    bool IsHighlighted() const { return m_highlighted; }
    void SetHighlighted(bool on);
    bool IsWholeChainEnabled() const;

    void OnClick(Slot onClick) { m_onClick = std::move(onClick); }
    void OnTouch(Callback<void(Object*, WidgetTouch)> onTouch) { m_onTouch = std::move(onTouch); }

    virtual bool OnTouchBegan(Touch& touch);
    virtual void OnTouchMoved(Touch& touch);
    virtual void OnTouchEnded(Touch& touch);
    virtual void OnTouchCancelled(Touch& touch);
    Vec2 TouchEnd() const { return m_touchEnd; }

    /// If the content size is ignored, the widget has the size of its picture or text, if there is one. If it isn't ignored, the widget has
    /// the size of `SetContentSize`, unless that is zero. All widgets ignore it by default, except lists and edit boxes.
    bool IgnoresContentSize() const { return m_ignoresSize; }
    virtual void SetIgnoresContentSize(bool on);
    void SetContentSize(Size size) override;
    /// The size that `SetContentSize` was called with, even if it is ignored.
    Size CustomSize() const { return m_customSize; }

    /// Returns a new widget with the same properties and clones of the children. It has the class that `NewOfKind` makes: if a class
    /// doesn't override that, the clone belongs to a base class.
    Widget* Clone();
    virtual void CopyFrom(Widget* other);  // copies the properties, but not the children
    virtual void CopyChildrenFrom(Widget* other);

protected:
    virtual Widget* NewOfKind() const;
    /// Called when the finger is lifted on the widget. Reports `WidgetTouch::Ended` and a click. If an override doesn't call this function,
    /// `WidgetTouch::Cancelled` is reported instead.
    virtual void Released();
    virtual void ShowNormal() {}
    virtual void ShowPressed() {}
    virtual void ShowDisabled() {}
    virtual Size OwnSize() const { return m_customSize; }  // size of the widget's picture or text
    virtual void OnSizeChanged() {}
    void UpdateSize();        // must be called when `OwnSize` has changed
    void UpdateShown();       // shows the look of the current state
    void ListenAsScroller();  // for lists: the list also gets touches that were swallowed inside it, and can scroll with them
    void OnExit() override;

    Slot m_onClick;
    Callback<void(Object*, WidgetTouch)> m_onTouch;

private:
    void TellTouch(WidgetTouch what);

    Strong<TouchListener> m_listener;
    Size m_customSize;
    Vec2 m_touchEnd;
    bool m_toldEnd = false, m_swallows = true, m_enabled = true, m_bright = true, m_highlighted = false, m_ignoresSize = true;
};

}
