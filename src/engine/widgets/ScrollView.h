#pragma once
#include <deque>
#include <vector>

#include "engine/tree/Layer.h"

namespace engine {

class Action;

enum class ScrollDirection { Across = 0, Down = 1, Both = 2 };

class ScrollView;

class ScrollDelegate : public Velkor::Watched {
public:
    virtual ~ScrollDelegate() = default;
    virtual void OnScrolled(ScrollView&) {}
    virtual void OnZoomed(ScrollView&) {}
};

/// Shows a part of a larger container, which can be scrolled. The offset is the container's position: x = 0 shows the left end, y = 0 the
/// bottom, and y = view height - content height the top.
/// Nodes in the container get touches first. When a drag starts to scroll, the touch is cancelled for them. While the view moves fast by
/// itself, they get no touches.
class ScrollView : public Layer {
public:
    static ScrollView* Create(Size view, Node* container = nullptr);
    ScrollView();
    ~ScrollView() override;
    bool Init() override;
    bool Init(Size view, Node* container);

    Node* Container() const { return m_container; }
    void SetContainer(Node* container);
    Size ViewSize() const { return m_view; }
    virtual void SetViewSize(Size view);
    void SetContentSize(Size size) override { SetViewSize(size); }
    Size InnerSize() const;  // size of the container
    void SetInnerSize(Size size);
    ScrollDirection Direction() const { return m_direction; }
    virtual void SetDirection(ScrollDirection direction) { m_direction = direction; }
    void SetDelegate(ScrollDelegate* delegate) { m_delegate = delegate; }
    ScrollDelegate* Delegate() const { return m_delegate.Get(); }

    Vec2 Offset() const;
    virtual void SetOffset(Vec2 offset);  // if the view doesn't bounce, it can't be scrolled beyond its ends
    virtual void SetOffsetAnimated(Vec2 offset, float seconds);
    /// Scrolls with any action that moves the container. The delegate is called at each step.
    void ScrollWith(Action* move);
    // The range of offsets in which the view comes to rest. Content that is smaller than the view stays at the start.
    Vec2 MinOffset() const;
    Vec2 MaxOffset() const;
    // How far the view has been scrolled: 0 is the start, 100 the end. For views that scroll in one direction only.
    float Percent() const;
    Vec2 OffsetAt(float percent) const;
    bool Bounces() const { return m_bounces; }
    void SetBounces(bool on) { m_bounces = on; }
    float Zoom() const;
    void SetZoom(float zoom);                    // the middle of the view stays in place if possible
    void SetZoomRange(float least, float most);  // if the limits differ, the player can zoom with two fingers

    bool IsDragging() const { return m_dragging; }
    bool HasMoved() const { return m_movedByTouch; }
    /// True if the node is a scroll view that moves fast by itself, or is inside one. A finger then presses nothing inside the view.
    static bool IsFlying(const Node* node);

    bool OnTouchBegan(Touch& touch) override;
    void OnTouchMoved(Touch& touch) override;
    void OnTouchEnded(Touch& touch) override;
    void OnTouchCancelled(Touch& touch) override;

    // The view's children are in its container.
    const std::vector<Strong<Node>>& Children() const override;
    void RemoveChild(Node* child, bool cleanUp = true) override;
    void RemoveAllChildren(bool cleanUp = true) override;
    bool ShowsChildrenAt(Vec2 world) const override;

protected:
    void Insert(Node* child, int z, int tag, std::string name) override;
    void Visit(Renderer& renderer, const Affine& parentToWorld) override;
    void OnExit() override;
    void OnFrame(float dt) override;
    Rect ViewRect() const;  // in world coordinates

    /// Called after each change of the offset or the zoom.
    virtual void ContentMoved();

    // The steps of a drag, and of movements without a finger. A view that turns pages overrides the steps of the drag.
    virtual void DragBegan() {}                     // a first finger touches the view
    virtual bool AllowsDrag(Vec2) { return true; }  // whether the view may follow a finger that has moved this distance
    virtual void DragEnded();                       // the finger was lifted after scrolling; if the view is fast enough, it coasts
    virtual void DragCancelled();                   // the touch was cancelled; the view doesn't coast
    virtual void Coast(float dt);                   // called in each frame while the view coasts after a drag
    virtual void AnimatedStep(float dt);            // called in each frame of an animated scroll
    virtual void AnimationEnded() {}
    virtual void SwingBack(bool animated);  // moves the content back if it is beyond an end
    void StopMoving();

    std::vector<Touch> m_touches;  // up to two
    bool m_dragging = false, m_movedByTouch = false;

private:
    /// An earlier offset with its time in milliseconds, from which the speed is calculated.
    struct Passed {
        std::uint64_t time;
        Vec2 offset;
    };
    float Along(Vec2 distance) const;
    Vec2 OnlyAlong(Vec2 distance) const;
    Vec2 InRange(Vec2 offset) const;
    void MoveTo(Vec2 offset);
    void Drag(Touch& touch);
    void Pinch();
    void ZoomAt(Vec2 world, Vec2 point, float zoom);  // zooms so that this point of the container appears at `world` if possible
    void StartTouches();
    void EndTouch(const Touch& touch);
    Vec2 Speed() const;

    Strong<Node> m_container;
    Strong<Action> m_move;  // running animation of the container, or null
    Size m_view;
    ScrollDirection m_direction = ScrollDirection::Both;
    Velkor::WatchedPtr<ScrollDelegate> m_delegate;
    Vec2 m_touchPoint, m_pinchPoint, m_speed;
    std::deque<Passed> m_passed;
    float m_minZoom = 1, m_maxZoom = 1, m_pinchSpan = 0, m_pinchZoom = 1;
    bool m_bounces = true, m_coasts = false;
};

}
