#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/tree/ChildList.h"

namespace engine {

class Action;
class ActionList;
class Renderer;
class Scene;

/// Base class of everything on the screen. Nodes form a tree. Children are drawn in the order of their z: those with a negative z before
/// the node's own picture, the others after it.
class Node : public Object {
public:
    static Node* Create();
    Node();
    ~Node() override;
    virtual bool Init() { return true; }

    // The tree. Adding a child that has another parent moves it. Adding a child again puts it on top of its siblings with the same z.
    // Adding null, which loaders return for a missing file, only writes a trace line.
    void AddChild(Node* child);
    void AddChild(Node* child, int z);
    void AddChild(Node* child, int z, int tag);
    void AddChild(Node* child, int z, std::string_view name);
    /// Adds a part of the node itself, such as a button's title. It is drawn and enters the scene like a child, but isn't one of
    /// `Children`.
    void AddInner(Node* part, int z);
    void RemoveInner(Node* part);
    virtual void RemoveChild(Node* child, bool cleanUp = true);
    virtual void RemoveAllChildren(bool cleanUp = true);
    void RemoveChildByTag(int tag, bool cleanUp = true);
    void RemoveFromParent(bool cleanUp = true);
    Node* Parent() const { return m_parent; }
    /// In drawing order. Copy the list before you call anything that may change the tree.
    virtual const std::vector<Strong<Node>>& Children() const;
    std::size_t ChildCount() const { return Children().size(); }
    int LocalZ() const { return m_z; }
    void SetLocalZ(int z);  // also puts the node on top of its siblings with the same z
    /// The node's place in the drawing order of the scene and the overlays. Of two nodes, the one with the greater value is in front.
    std::vector<std::pair<int, int>> DrawPlace() const;

    int Tag() const { return m_tag; }
    void SetTag(int tag) { m_tag = tag; }
    const std::string& Name() const { return m_name; }
    void SetName(std::string_view name) { m_name = name; }
    /// Searches only the direct children. Null if there is none. `ChildOf<Sprite>("star")` is also null if the child isn't a sprite.
    Node* Child(int tag) const;
    Node* Child(std::string_view name) const;
    template <class T>
    T* ChildOf(int tag) const {
        return dynamic_cast<T*>(Child(tag));
    }
    template <class T>
    T* ChildOf(std::string_view name) const {
        return dynamic_cast<T*>(Child(name));
    }
    /// Searches the whole subtree depth first, starting with this node. Null if there is none.
    Node* Find(std::string_view name);
    Node* Find(int tag);
    /// Like `Find`, but for a node that must exist: if it doesn't, a warning is written.
    Node* Need(std::string_view name);
    template <class T>
    T* FindOf(std::string_view name) {
        return dynamic_cast<T*>(Need(name));
    }

    // Place and shape
    Vec2 Position() const { return m_position; }
    virtual void SetPosition(Vec2 position);
    void SetPosition(float x, float y) { SetPosition(Vec2{x, y}); }
    void SetX(float x) { SetPosition(Vec2{x, m_position.y}); }
    void SetY(float y) { SetPosition(Vec2{m_position.x, y}); }
    Vec2 Anchor() const { return m_anchor; }
    virtual void SetAnchor(Vec2 anchor);
    void SetAnchor(float x, float y) { SetAnchor(Vec2{x, y}); }
    /// True if the node's position is that of its anchor, false if it is that of its lower left corner. Scale and rotation always use the
    /// anchor as their centre.
    bool IsPlacedByAnchor() const { return m_placedByAnchor; }
    void SetPlacedByAnchor(bool on);
    Size ContentSize() const { return m_size; }
    virtual void SetContentSize(Size size);
    float Scale() const { return m_scaleX; }
    float ScaleX() const { return m_scaleX; }
    float ScaleY() const { return m_scaleY; }
    virtual void SetScale(float x, float y);
    void SetScale(float scale) { SetScale(scale, scale); }
    void SetScaleX(float x) { SetScale(x, m_scaleY); }
    void SetScaleY(float y) { SetScale(m_scaleX, y); }
    float Rotation() const { return m_rotationX; }  // degrees, clockwise
    virtual void SetRotation(float degrees);
    float RotationSkewX() const { return m_rotationX; }
    float RotationSkewY() const { return m_rotationY; }
    void SetRotationSkew(float x, float y);
    void SetSkew(float x, float y);
    /// Additional scale factors for turns about the vertical and the horizontal axis. The action `Turn` uses them to flip a node like a
    /// card.
    void SetTurn(float factorX, float factorY);

    // Visibility, opacity and colour
    virtual bool IsVisible() const { return m_visible; }
    virtual void SetVisible(bool visible);
    bool IsWholeChainVisible() const;
    /// Scrolling views and `ClippingRectNode` return false for points (in world coordinates) at which they hide their children.
    virtual bool ShowsChildrenAt(Vec2) const { return true; }
    /// True if a scrolling view or `ClippingRectNode` around this node hides it at this point (in world coordinates). Touches there must be
    /// ignored.
    bool IsClippedAt(Vec2 world) const;
    std::uint8_t Opacity() const { return m_opacity; }
    virtual void SetOpacity(int opacity);  // kept within 0 and 255
    Rgb Colour() const { return m_colour; }
    virtual void SetColour(Rgb colour);
    /// Whether this node hands its opacity and colour down to its children. Off for plain nodes, but widgets, menus and others turn it on.
    void SetPassesOpacity(bool on);
    void SetPassesColour(bool on);
    /// Whether this node takes the opacity and colour that its parent hands down. On by default.
    void SetTakesOpacity(bool on);
    void SetTakesColour(bool on);
    std::uint8_t ShownOpacity() const { return m_shownOpacity; }
    Rgb ShownColour() const { return m_shownColour; }

    /// Copies name, tag, position, shape and look of another node, but not its children, actions and timers. The z is only copied if this
    /// node has no parent yet.
    void TakeFrom(const Node& other);

    // Conversion between the coordinates of this node, its parent and the world
    Rect BoundingBox() const;  // in the parent's space, including scale and rotation
    const Affine& ToParent() const;
    Affine ToWorld() const;
    Vec2 WorldToNode(Vec2 world) const;
    Vec2 NodeToWorld(Vec2 point) const;
    Vec2 NodeToWorldFromAnchor(Vec2 point) const;

    // A node is entered while it is part of the running scene or of an overlay. `Enter` and `Exit` also apply to all children. Repeated
    // calls do nothing.
    void Enter();
    void Exit();
    bool IsEntered() const { return m_entered; }
    /// Ends the actions, timers and input listeners of the whole subtree. Calls of `OnFrame` and listeners with `staysWithNode` aren't
    /// ended: they continue when the node enters again.
    virtual void CleanUp();
    /// Keeps `thing` alive until the node is cleaned up or deleted, or until the same key is used again. Scripts' event handlers are stored
    /// here.
    void Keep(const std::string& key, std::shared_ptr<void> thing);

    // Actions run while the node is entered.
    virtual Action* RunAction(Action* action);
    Action* RunAction(Action* action, int tag);
    virtual void StopAllActions();
    void StopAction(Action* action);
    void StopActionByTag(int tag);
    Action* ActionByTag(int tag) const;
    std::size_t RunningActions() const;

    // Timers are paused while the node isn't entered. Using a key again changes its timer, and doesn't add a second one.
    void Every(std::string_view key, float interval, Callback<void(float dt)> call);
    void Once(std::string_view key, float delay, Callback<void(float dt)> call);
    bool HasTimer(std::string_view key) const;
    void EndTimer(std::string_view key);
    void EndAllTimers();
    /// Turns the calls of `OnFrame` on or off. They only happen while the node is entered.
    void WantFrames(bool on = true);

protected:
    virtual void OnEnter() {}
    virtual void OnExit() {}
    virtual void OnFrame(float) {}
    /// Draws the node's own picture. Called in every frame in which the node is visible, also without a window. It may change the tree.
    virtual void Draw(Renderer&) {}
    /// Draws the node with its children. Nodes that clip their children override this function.
    virtual void Visit(Renderer& renderer, const Affine& parentToWorld);
    virtual void Insert(Node* child, int z, int tag, std::string name);
    /// Called when the shown opacity or colour has changed.
    virtual void OnLookChanged() {}

private:
    friend class ActionRunner;
    friend class ClippingNode;
    friend class FrameCalls;
    friend class Input;
    friend class Loop;
    friend class RenderTexture;

    template <class F>
    void EachPart(F call) {  // inner parts first, then children; the call may change the tree
        const ChildList lists[] = {m_parts, m_children};
        for (const ChildList& list : lists) {
            for (const auto& child : list.Nodes()) {
                if (child->m_parent == this) call(*child);
            }
        }
    }
    void Attach(Node* child, int z, bool inner);
    void Detach(Node* child, bool cleanUp);
    ChildList& ListOf(const Node* child) { return child->m_inner ? m_parts : m_children; }
    void DrawParts(Renderer& renderer, const Affine& world, bool behind);

    /// The `Scheduler` target of the node's timers. It isn't `this`, so that pausing them doesn't pause timers that other code may start
    /// with the node as their target.
    const void* OwnTimers() const { return &m_tag; }
    void UpdateLook();

    Node* m_parent = nullptr;
    ChildList m_children, m_parts;  // `m_parts` has the inner parts
    ActionList* m_actions = nullptr;
    std::unique_ptr<std::map<std::string, std::shared_ptr<void>>> m_kept;
    mutable Affine m_toParent;
    mutable bool m_moved = true;

    bool m_visible = true, m_entered = false, m_placedByAnchor = true, m_inner = false;
    bool m_passesOpacity = false, m_passesColour = false, m_takesOpacity = true, m_takesColour = true;
    bool m_wantsFrames = false, m_hasTimers = false, m_listens = false;
    std::uint8_t m_opacity = 255, m_shownOpacity = 255;
    Rgb m_colour, m_shownColour;
    int m_z = 0, m_tag = -1;

    Vec2 m_position, m_anchor;
    Size m_size;
    float m_scaleX = 1, m_scaleY = 1, m_rotationX = 0, m_rotationY = 0, m_skewX = 0, m_skewY = 0, m_turnX = 1, m_turnY = 1;
    std::string m_name;
};

}
