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

/// A window on a larger container. The offset is the container's place: across, 0 shows the left end;
/// down, 0 shows the bottom and (view height - content height) the top.
/// What lies inside hears its touches first, unless it flies; once a drag scrolls, they are cancelled there.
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
    void SetContentSize(Size size) override { SetViewSize(size); }  // as a node it is as large as the window
    Size InnerSize() const;                                         // the container's
    void SetInnerSize(Size size);
    ScrollDirection Direction() const { return m_direction; }
    virtual void SetDirection(ScrollDirection direction) { m_direction = direction; }
    void SetDelegate(ScrollDelegate* delegate) { m_delegate = delegate; }
    ScrollDelegate* Delegate() const { return m_delegate.Get(); }

    Vec2 Offset() const;
    virtual void SetOffset(Vec2 offset);  // inside the range when it doesn't bounce
    virtual void SetOffsetAnimated(Vec2 offset, float seconds);
    /// Any move of the container: the delegate hears each of its steps.
    void ScrollWith(Action* move);
    // The range in which it comes to rest. Content that is shorter than the view stays at the start.
    Vec2 MinOffset() const;
    Vec2 MaxOffset() const;
    // How far it has scrolled in one direction: 0 the start, 100 the end.
    float Percent() const;
    Vec2 OffsetAt(float percent) const;
    bool Bounces() const { return m_bounces; }
    void SetBounces(bool on) { m_bounces = on; }
    float Zoom() const;
    void SetZoom(float zoom);                    // about the middle of the view
    void SetZoomRange(float least, float most);  // two fingers change the zoom when the range has a width

    bool IsDragging() const { return m_dragging; }
    bool HasMoved() const { return m_movedByTouch; }
    /// Whether it is a view that visibly moves by itself, or lies in one: a finger only stops that, and presses nothing.
    static bool IsFlying(const Node* node);

    bool OnTouchBegan(Touch& touch) override;
    void OnTouchMoved(Touch& touch) override;
    void OnTouchEnded(Touch& touch) override;
    void OnTouchCancelled(Touch& touch) override;

    // What is added to the view lies in its container.
    const std::vector<Strong<Node>>& Children() const override;
    void RemoveChild(Node* child, bool cleanUp = true) override;
    void RemoveAllChildren(bool cleanUp = true) override;
    bool ShowsChildrenAt(Vec2 world) const override;

protected:
    void Insert(Node* child, int z, int tag, std::string name) override;
    void Visit(Renderer& renderer, const Affine& parentToWorld) override;
    void OnExit() override;
    void OnFrame(float dt) override;
    Rect ViewRect() const;  // world

    /// After each change of the offset or the zoom.
    virtual void ContentMoved();

    // The steps of a drag. A view that turns pages overrides the first four.
    virtual void DragBegan() {}                     // one finger is down
    virtual bool AllowsDrag(Vec2) { return true; }  // by this distance; it waits otherwise
    virtual void DragEnded();                       // let go after it scrolled: coasts
    virtual void DragCancelled();                   // stays where it is
    virtual void Coast(float dt);                   // each frame after a free drag, until it rests
    virtual void AnimatedStep(float dt);            // each frame of an animated scroll
    virtual void AnimationEnded() {}
    virtual void SwingBack(bool animated);  // from beyond the ends
    void StopMoving();

    std::vector<Touch> m_touches;  // up to two
    bool m_dragging = false, m_movedByTouch = false;

private:
    /// Where the container was, and when: the last moments tell how fast it moves.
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
    void ZoomAt(Vec2 world, Vec2 point, float zoom);  // with this point of the content there
    void StartTouches();
    void EndTouch(const Touch& touch);
    Vec2 Speed() const;

    Strong<Node> m_container;
    Strong<Action> m_move;  // of the container
    Size m_view;
    ScrollDirection m_direction = ScrollDirection::Both;
    Velkor::WatchedPtr<ScrollDelegate> m_delegate;
    Vec2 m_touchPoint, m_pinchPoint, m_speed;
    std::deque<Passed> m_passed;
    float m_minZoom = 1, m_maxZoom = 1, m_pinchSpan = 0, m_pinchZoom = 1;
    bool m_bounces = true, m_coasts = false;
};

}
