/*
 * Shows a container through a clipped window and scrolls it by changing its position. MoveTo and
 * ZoomAt set the position directly, while ScrollWith leaves it to an action whose steps OnFrame
 * reports. These paths lead to ContentMoved, which records the offset for measuring speed and
 * tells the delegate. StopMoving ends the previous movement before a new one starts. Most methods
 * need a container, which Init sets first.
 */
#include "engine/widgets/ScrollView.h"

#include "core/time/TickClock.h"
#include "engine/Loop.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Action.h"

// The view and its container. ScrollMotion.cpp has the functions that handle touches and let the view coast.
namespace engine {

namespace {

constexpr int kMoveTag = -0x5C01;  // a tag that no other action of the container uses

}

ScrollView* ScrollView::Create(Size view, Node* container) { return Make<ScrollView>(view, container); }

ScrollView::ScrollView() { m_scrolls = true; }
ScrollView::~ScrollView() = default;

bool ScrollView::Init() { return Init(Screen::WindowSize(), nullptr); }

bool ScrollView::Init(Size view, Node* container) {
    SetContainer(container ? container : Node::Create());
    SetViewSize(view);
    SetTakesTouches(true);
    return true;
}

void ScrollView::SetContainer(Node* container) {
    if (!container || container == m_container) return;
    if (m_container) {
        // The animation runs on the old container, so it must be stopped before m_container
        // changes.
        StopMoving();
        RemoveInner(m_container);
    }
    m_container = container;
    // The offset arithmetic relies on the container's position being its lower left corner.
    container->SetAnchor(Vec2{0, 0});
    AddInner(container, 0);
}

void ScrollView::SetViewSize(Size view) {
    m_view = view;
    // Calls the base version, because SetContentSize of this class would call SetViewSize again
    // without end.
    Node::SetContentSize(view);
}

Size ScrollView::InnerSize() const { return m_container ? m_container->ContentSize() : Size{}; }

void ScrollView::SetInnerSize(Size size) {
    if (m_container) m_container->SetContentSize(size);
}

// --- Offset

Vec2 ScrollView::Offset() const { return m_container->Position(); }

void ScrollView::SetOffset(Vec2 offset) {
    StopMoving();
    MoveTo(offset);
}

void ScrollView::MoveTo(Vec2 offset) {
    // A view that bounces may go beyond its ends here; SwingBack returns it later.
    m_container->SetPosition(m_bounces ? offset : InRange(offset));
    ContentMoved();
}

void ScrollView::SetOffsetAnimated(Vec2 offset, float seconds) {
    ScrollWith(SineOut(engine::MoveTo(seconds, m_bounces ? offset : InRange(offset))));
}

void ScrollView::ScrollWith(Action* move) {
    StopMoving();
    // m_move is cleared before AnimationEnded, so that an override can start another scroll there
    // without losing it. ContentMoved reports the final offset first.
    Action* whole = Sequence({move, Call({this, [this] {
                                              m_move = nullptr;
                                              ContentMoved();
                                              AnimationEnded();
                                          }})});
    m_move = m_container->RunAction(whole, kMoveTag);
    WantFrames();
}

void ScrollView::AnimatedStep(float) { ContentMoved(); }

void ScrollView::ContentMoved() {
    m_passed.push_back({Velkor::TickClock::Now(), Offset()});
    if (m_passed.size() > 32) m_passed.pop_front();
    if (m_delegate) m_delegate->OnScrolled(*this);
}

Vec2 ScrollView::MinOffset() const {
    const Size content = InnerSize() * Zoom();
    // A 300 x 200 view with 500 x 800 content gives (-200, -600). Content only 120 high gives y =
    // 80, which MaxOffset then returns too, so it rests at the top.
    return {std::min(0.0f, m_view.width - content.width), m_view.height - content.height};
}

Vec2 ScrollView::MaxOffset() const { return {0, std::max(0.0f, MinOffset().y)}; }

float ScrollView::Percent() const {
    const Vec2 least = MinOffset(), offset = Offset();
    if (m_direction == ScrollDirection::Across) return least.x == 0 ? 0 : offset.x / least.x * 100;
    // Vertical scrolling starts at the least offset, the top: with a least y of -600, an offset of
    // -150 is 450 / 600 = 75 percent.
    return m_direction == ScrollDirection::Both || least.y == 0 ? 0 : (offset.y - least.y) / -least.y * 100;
}

Vec2 ScrollView::OffsetAt(float percent) const {
    const Vec2 least = MinOffset(), offset = Offset();
    const float share = std::clamp(percent, 0.0f, 100.0f) / 100;
    if (m_direction == ScrollDirection::Across) return {least.x * share, offset.y};
    // The inverse of Percent: 75 percent of a least y of -600 gives -600 * 0.25 = -150. The other
    // axis keeps its present offset.
    return m_direction == ScrollDirection::Both ? offset : Vec2{offset.x, least.y * (1 - share)};
}

Vec2 ScrollView::InRange(Vec2 offset) const {
    const Vec2 least = MinOffset(), most = MaxOffset();
    // Only axes in which the view scrolls are limited. MinOffset never exceeds MaxOffset, as
    // std::clamp requires.
    if (m_direction != ScrollDirection::Down) offset.x = std::clamp(offset.x, least.x, most.x);
    if (m_direction != ScrollDirection::Across) offset.y = std::clamp(offset.y, least.y, most.y);
    return offset;
}

void ScrollView::StopMoving() {
    m_coasts = false;
    // Without this, the next speed would be measured from offsets of the movement that ends here.
    m_passed.clear();
    if (!m_move) return;
    m_container->StopAction(m_move);
    m_move = nullptr;
}

void ScrollView::OnFrame(float dt) {
    // Other code may have stopped the animation.
    if (m_move && m_container->ActionByTag(kMoveTag) != m_move) m_move = nullptr;
    if (m_move) {
        AnimatedStep(dt);
    } else if (m_coasts && m_touches.empty()) {
        Coast(dt);
    }
    // While a finger holds a coasting view, m_coasts stays true and frames go on, so the view can
    // still swing back afterwards.
    if (!m_move && !m_coasts) WantFrames(false);
}

// --- Zoom

float ScrollView::Zoom() const { return m_container ? m_container->Scale() : 1; }

void ScrollView::SetZoom(float zoom) {
    const Vec2 middle = ViewRect().Centre();
    ZoomAt(middle, m_container->WorldToNode(middle), zoom);
}

void ScrollView::SetZoomRange(float least, float most) {
    m_minZoom = least;
    m_maxZoom = std::max(least, most);
    SetClaimsSeveralTouches(m_minZoom < m_maxZoom);
    // Brings the present zoom into the new limits.
    SetZoom(Zoom());
}

void ScrollView::ZoomAt(Vec2 world, Vec2 point, float zoom) {
    zoom = std::clamp(zoom, m_minZoom, m_maxZoom);
    // Must be compared before the scale changes, as Zoom reads it from the container.
    const bool zooms = zoom != Zoom();
    StopMoving();
    m_container->SetScale(zoom);
    // Needs the new scale, from which InRange gets its limits. To show point (100, 50) at (150,
    // 100) in the view with zoom 2, the container goes to (-50, 0), if that is in range. This
    // limit holds for bouncing views too.
    m_container->SetPosition(InRange(WorldToNode(world) - point * zoom));
    if (zooms && m_delegate) m_delegate->OnZoomed(*this);
    ContentMoved();
}

// --- Children

const std::vector<Strong<Node>>& ScrollView::Children() const { return m_container ? m_container->Children() : Node::Children(); }

void ScrollView::Insert(Node* child, int z, int tag, std::string name) {
    if (name.empty()) {
        m_container->AddChild(child, z, tag);
    } else {
        // The call with a name takes no tag, so the tag is set beforehand.
        child->SetTag(tag);
        m_container->AddChild(child, z, name);
    }
}

void ScrollView::RemoveChild(Node* child, bool cleanUp) { m_container->RemoveChild(child, cleanUp); }

void ScrollView::RemoveAllChildren(bool cleanUp) { m_container->RemoveAllChildren(cleanUp); }

Rect ScrollView::ViewRect() const { return ToWorld().Apply(Rect({}, m_view)); }

bool ScrollView::ShowsChildrenAt(Vec2 world) const { return Rect({}, m_view).Contains(WorldToNode(world)); }

void ScrollView::Visit(Renderer& renderer, const Affine& parentToWorld) {
    if (!IsVisible()) return;
    // Each pushed clip must be popped, so the check for a hidden view comes earlier.
    renderer.PushClip({{}, m_view}, ToParent().Then(parentToWorld));
    Layer::Visit(renderer, parentToWorld);
    renderer.PopClip();
}

void ScrollView::OnExit() {
    // Only coasting must be ended here. An animated scroll can continue when the view enters again, and a drag ends soon after this call,
    // when its touch is cancelled.
    if (std::exchange(m_coasts, false)) SwingBack(false);
    Layer::OnExit();
}

}
