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

/// One thing in the tree of what a player sees. Its children draw in order of z, negative z under its own picture.
class Node : public Object {
public:
    static Node* Create();
    Node();
    ~Node() override;
    virtual bool Init() { return true; }

    // The tree. A child that has a parent moves; adding the same child again puts it on top of its equals.
    // Null, which loaders give for a missing file, costs a trace line.
    void AddChild(Node* child);
    void AddChild(Node* child, int z);
    void AddChild(Node* child, int z, int tag);
    void AddChild(Node* child, int z, std::string_view name);
    /// Parts of the node itself: they draw, enter and leave with its children, but are not among them.
    void AddInner(Node* part, int z);
    void RemoveInner(Node* part);
    virtual void RemoveChild(Node* child, bool cleanUp = true);
    virtual void RemoveAllChildren(bool cleanUp = true);
    void RemoveChildByTag(int tag, bool cleanUp = true);
    void RemoveFromParent(bool cleanUp = true);
    Node* Parent() const { return m_parent; }
    /// In the order in which they draw. Take a copy before calling anything that may change the tree.
    virtual const std::vector<Strong<Node>>& Children() const;
    std::size_t ChildCount() const { return Children().size(); }
    int LocalZ() const { return m_z; }
    void SetLocalZ(int z);  // and on top of its equals
    /// Where it draws, to be compared with other nodes of the scene: the greater one lies in front.
    std::vector<std::pair<int, int>> DrawPlace() const;

    int Tag() const { return m_tag; }
    void SetTag(int tag) { m_tag = tag; }
    const std::string& Name() const { return m_name; }
    void SetName(std::string_view name) { m_name = name; }
    /// Among the children; null when there is none. `ChildOf<Sprite>("star")` gives null for another kind too.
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
    /// Depth first, this node first.
    Node* Find(std::string_view name);
    Node* Find(int tag);
    /// The same for a node that has to be there: null is reported as missing.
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
    /// Off: the node is placed by its lower left corner; scale and rotation still turn about the anchor.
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
    /// Factors of a turn about the vertical and the horizontal axis, beside the node's own scale.
    void SetTurn(float factorX, float factorY);

    // Look
    virtual bool IsVisible() const { return m_visible; }
    virtual void SetVisible(bool visible);
    bool IsWholeChainVisible() const;
    /// Lists and clips answer where their children show.
    virtual bool ShowsChildrenAt(Vec2) const { return true; }
    /// Whether a list or clip around the node hides this point of the world: nothing is touched there.
    bool IsClippedAt(Vec2 world) const;
    std::uint8_t Opacity() const { return m_opacity; }
    virtual void SetOpacity(int opacity);  // kept within 0 and 255
    Rgb Colour() const { return m_colour; }
    virtual void SetColour(Rgb colour);
    /// Whether this node hands its opacity and colour down to its children. Off unless set.
    void SetPassesOpacity(bool on);
    void SetPassesColour(bool on);
    /// Whether this node takes what its parent hands down. On unless set.
    void SetTakesOpacity(bool on);
    void SetTakesColour(bool on);
    std::uint8_t ShownOpacity() const { return m_shownOpacity; }
    Rgb ShownColour() const { return m_shownColour; }

    /// Name, tag, z, place, shape and look of another node, not its children nor what it does.
    void TakeFrom(const Node& other);

    // Spaces
    Rect BoundingBox() const;  // in the parent's space, with scale and rotation in it
    const Affine& ToParent() const;
    Affine ToWorld() const;
    Vec2 WorldToNode(Vec2 world) const;
    Vec2 NodeToWorld(Vec2 point) const;
    Vec2 NodeToWorldFromAnchor(Vec2 point) const;

    // Life in the scene. Both may be called by hand, and do their work once.
    void Enter();
    void Exit();
    bool IsEntered() const { return m_entered; }
    /// Ends the actions, timers and touch listeners of the whole subtree. `OnFrame` and what the node's class listens to only rest.
    virtual void CleanUp();
    /// Holds something until the node is cleaned up or goes, or until the key gets something else: a script's handlers end so.
    void Keep(const std::string& key, std::shared_ptr<void> thing);

    // Actions run while the node is entered.
    virtual Action* RunAction(Action* action);
    Action* RunAction(Action* action, int tag);
    virtual void StopAllActions();
    void StopAction(Action* action);
    void StopActionByTag(int tag);
    Action* ActionByTag(int tag) const;
    std::size_t RunningActions() const;

    // Timers rest until the node enters. The same key again keeps one timer, with the new interval.
    void Every(std::string_view key, float interval, Callback<void(float dt)> call);
    void Once(std::string_view key, float delay, Callback<void(float dt)> call);
    bool HasTimer(std::string_view key) const;
    void EndTimer(std::string_view key);
    void EndAllTimers();
    /// Turns `OnFrame` on and off; it rests until the node enters.
    void WantFrames(bool on = true);

protected:
    virtual void OnEnter() {}
    virtual void OnExit() {}
    virtual void OnFrame(float) {}
    /// Draws the node's own picture. Runs in every frame in which the node shows, headless too, and may change the tree.
    virtual void Draw(Renderer&) {}
    /// Draws the node with its children; clipping and the like override it.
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
    void EachPart(F call) {  // inner ones first; the call may change the tree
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

    const void* OwnTimers() const { return &m_tag; }  // apart from the timers that others give to the node
    void UpdateLook();

    Node* m_parent = nullptr;
    ChildList m_children, m_parts;  // the parts are the inner ones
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
