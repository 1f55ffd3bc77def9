#pragma once
#include <vector>

#include "engine/Layer.h"

namespace engine {

enum class ScrollDirection { Across = 0, Down = 1, Both = 2 };

class ScrollView;

class ScrollDelegate {
public:
    virtual ~ScrollDelegate() = default;
    virtual void OnScrolled(ScrollView&) {}
    virtual void OnZoomed(ScrollView&) {}
};

/// A window on a larger container. The offset is the container's place: across, 0 shows the left end;
/// down, 0 shows the bottom and (view height - content height) the top.
class ScrollView : public Layer {
public:
    static ScrollView* Create(Size view, Node* container = nullptr);
    ScrollView();
    ~ScrollView() override;
    using Layer::Init;
    bool Init(Size view, Node* container);

    Node* Container() const { return m_container; }
    void SetContainer(Node* container);
    Size ViewSize() const { return m_view; }
    virtual void SetViewSize(Size view);
    Size ContentSize() const;  // the container's
    void SetContentSize(Size size) override;
    ScrollDirection Direction() const { return m_direction; }
    virtual void SetDirection(ScrollDirection direction) { m_direction = direction; }
    void SetDelegate(ScrollDelegate* delegate) { m_delegate = delegate; }  // outlives the view, or takes itself out
    ScrollDelegate* Delegate() const { return m_delegate; }

    Vec2 Offset() const;
    virtual void SetOffset(Vec2 offset);  // inside the range when it doesn't bounce
    virtual void SetOffsetAnimated(Vec2 offset, float seconds);
    Vec2 MinOffset() const;
    Vec2 MaxOffset() const;
    bool Bounces() const { return m_bounces; }
    void SetBounces(bool on) { m_bounces = on; }
    float Zoom() const;
    void SetZoom(float zoom);
    void SetZoomRange(float least, float most);
    bool IsClipping() const { return m_clips; }
    void SetClipping(bool on) { m_clips = on; }

    bool IsDragging() const { return m_dragging; }
    bool HasMoved() const { return m_movedByTouch; }
    bool IsNodeInView(Node* node) const;

    bool OnTouchBegan(Touch& touch) override;
    void OnTouchMoved(Touch& touch) override;
    void OnTouchEnded(Touch& touch) override;
    void OnTouchCancelled(Touch& touch) override;

protected:
    void Insert(Node* child, int z, int tag, std::string name) override;  // into the container
    void Visit(Renderer& renderer, const Affine& parentToWorld) override;
    void OnExit() override;
    Rect ViewRect() const;                // world
    virtual void Coast(float dt);         // each frame after a free drag, until it rests
    virtual void AnimatedStep(float dt);  // each frame of an animated scroll
    virtual void AnimationEnded();
    virtual void SwingBack(bool animated);
    void StopMoving();

    std::vector<Touch> m_touches;  // up to two
    bool m_dragging = false, m_movedByTouch = false;
    Vec2 m_scrollDistance;  // of the last step of a drag

private:
    Strong<Node> m_container;
    Size m_view;
    ScrollDirection m_direction = ScrollDirection::Both;
    ScrollDelegate* m_delegate = nullptr;
    float m_minZoom = 1, m_maxZoom = 1, m_touchSpan = 0;
    bool m_bounces = true, m_clips = true;
};

}
