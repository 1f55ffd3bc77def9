/*
 * Keeps a tree of nodes and carries entering, leaving, clean-up and drawing through it. Children
 * and inner parts share `Attach` and `Detach`, which keep the parent pointer, the lists and the
 * entered state in step. Actions, timers and frame calls are held by other modules, and flags in
 * the node let it skip those it has never used. `OnEnter` and `OnExit` may change the tree, so the
 * code holds strong references and tests its state again after such calls.
 */
#include "engine/tree/Node.h"

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/draw/Renderer.h"
#include "engine/input/Input.h"
#include "engine/motion/Action.h"
#include "engine/motion/ActionRunner.h"
#include "engine/motion/FrameCalls.h"
#include "engine/motion/Scheduler.h"
#include "engine/system/Missing.h"

namespace engine {

Node* Node::Create() { return Make<Node>(); }

Node::Node() = default;

Node::~Node() {
    // This may run while the process ends. The static data that these calls use is never destroyed.
    if (m_actions) ActionRunner::Forget(*this);
    if (m_wantsFrames) FrameCalls::Remove(this);
    if (m_hasTimers) Scheduler::EndAll(OwnTimers());
    Scheduler::EndAll(this);
    if (m_listens) Input::RemoveAll(this);
    // Others may still hold the children, so they can outlive this node. The parent pointer is
    // cleared before `Exit`, so that their callbacks can't reach a parent that is being destroyed.
    EachPart([](Node& child) {
        child.m_parent = nullptr;
        child.Exit();
        child.UpdateLook();
    });
}

// --- The tree

void Node::AddChild(Node* child) { AddChild(child, child ? child->m_z : 0); }

void Node::AddChild(Node* child, int z) { AddChild(child, z, child ? child->m_tag : 0); }

void Node::AddChild(Node* child, int z, int tag) {
    if (!child) return Velkor::Trace::WriteError("Node::AddChild: no child for %s", m_name);
    Insert(child, z, tag, child->m_name);
}

void Node::AddChild(Node* child, int z, std::string_view name) {
    if (!child) return Velkor::Trace::WriteError("Node::AddChild: no child %s for %s", std::string(name), m_name);
    Insert(child, z, child->m_tag, std::string(name));
}

void Node::Insert(Node* child, int z, int tag, std::string name) {
    child->m_tag = tag;
    child->m_name = std::move(name);
    Attach(child, z, false);
}

void Node::AddInner(Node* part, int z) { Attach(part, z, true); }

void Node::RemoveInner(Node* part) {
    if (part && part->m_inner) Detach(part, true);
}

void Node::Attach(Node* child, int z, bool inner) {
    // Walks from this node up to the root. If the child is this node or one of its ancestors,
    // adding it would close a loop.
    for (const Node* above = this; above; above = above->m_parent) {
        if (above != child) continue;
        Velkor::Trace::WriteError("Node::AddChild: a node can't stand below itself: %s", child->m_name);
        return;
    }
    // Taking the child out of its old list may drop the last other reference to it.
    const Strong<Node> keep(child);
    if (child->m_parent == this) {
        // Under the same parent the child only changes its place, without `OnExit` or `OnEnter`.
        // It leaves its list before `m_inner` changes, since that flag tells parts from children.
        ListOf(child).Remove(child);
    } else if (child->m_parent) {
        child->RemoveFromParent(false);
        if (child->m_parent) return;  // its `OnExit` has moved it to another parent
    }
    // The z must be set before the list's `Add`, which sorts by it.
    child->m_z = z;
    child->m_inner = inner;
    child->m_parent = this;
    ListOf(child).Add(child);
    child->UpdateLook();
    // Comes last, so that `OnEnter` finds the child fully in place.
    if (m_entered) child->Enter();
}

void Node::Detach(Node* child, bool cleanUp) {
    if (!child || child->m_parent != this) return;
    const Strong<Node> keep(child);
    // The parent is still set here, so `OnExit` can use it.
    child->Exit();
    if (cleanUp) child->CleanUp();
    if (child->m_parent != this) return;  // its `OnExit` has moved it to another parent
    child->m_parent = nullptr;
    ListOf(child).Remove(child);
    child->m_inner = false;
    child->UpdateLook();
}

void Node::RemoveChild(Node* child, bool cleanUp) { Detach(child, cleanUp); }

void Node::RemoveAllChildren(bool cleanUp) {
    // Removal changes `m_children`, so the loop walks a copy. Children that callbacks add
    // meanwhile are not in it.
    const ChildList walk = m_children;
    for (const auto& child : walk.Nodes()) RemoveChild(child, cleanUp);
}

void Node::RemoveChildByTag(int tag, bool cleanUp) { RemoveChild(Child(tag), cleanUp); }

void Node::RemoveFromParent(bool cleanUp) {
    if (!m_parent) return;
    if (m_inner) {
        m_parent->Detach(this, cleanUp);
    } else {
        m_parent->RemoveChild(this, cleanUp);
    }
}

const std::vector<Strong<Node>>& Node::Children() const { return m_children.Nodes(); }

void Node::SetLocalZ(int z) {
    if (!m_parent) {
        m_z = z;
        return;
    }
    // The list may hold the only reference, and the node leaves it for a moment.
    const Strong<Node> keep(this);
    ChildList& list = m_parent->ListOf(this);
    // The z changes while the node is outside the list, which therefore stays sorted. Even with an
    // unchanged z, the node ends up on top of siblings with the same z.
    list.Remove(this);
    m_z = z;
    list.Add(this);
}

// Places compare entry by entry, and the smaller one is drawn first. Under a plain root, a second
// child with z 3 gets {0,0}, {3,1}, {0,-2}. Its own first child with z -1 has {-1,0} as third
// entry and so comes before it, while one with z 0 has {0,0} and comes after it.
std::vector<std::pair<int, int>> Node::DrawPlace() const {
    // For each level from the root down: z, and the index among the siblings.
    // The last entry stands for the node's own picture, which comes after children with a negative z, and before the others.
    std::vector<std::pair<int, int>> place{{0, -2}};
    const Node* node = this;
    for (; node->m_parent; node = node->m_parent) {
        // Inner parts get -1, which puts them before children with the same z, as in `DrawParts`.
        int index = -1;
        if (!node->m_inner) {
            const auto& siblings = node->m_parent->m_children.Nodes();
            index = static_cast<int>(std::find(siblings.begin(), siblings.end(), node) - siblings.begin());
        }
        place.emplace_back(node->m_z, index);
    }
    // The root's entry puts the overlays after any other tree, and the one over everything last.
    place.emplace_back(node == Loop::Overlay(Loop::Over::Everything) ? 2 : node == Loop::Overlay() ? 1 : 0, 0);
    std::reverse(place.begin(), place.end());
    return place;
}

Node* Node::Child(int tag) const {
    for (const auto& child : Children()) {
        if (child->m_tag == tag) return child;
    }
    return nullptr;
}

Node* Node::Child(std::string_view name) const {
    for (const auto& child : Children()) {
        if (child->m_name == name) return child;
    }
    return nullptr;
}

// Searches depth first, starting with this node, and returns the first match. Inner parts are not
// searched.
Node* Node::Find(std::string_view name) {
    if (m_name == name) return this;
    for (const auto& child : Children()) {
        if (Node* found = child->Find(name)) return found;
    }
    return nullptr;
}

Node* Node::Need(std::string_view name) {
    Node* found = Find(name);
    if (!found) ReportMissing("node", name);
    return found;
}

Node* Node::Find(int tag) {
    if (m_tag == tag) return this;
    for (const auto& child : Children()) {
        if (Node* found = child->Find(tag)) return found;
    }
    return nullptr;
}

// --- Life in the scene

void Node::Enter() {
    if (m_entered) return;
    const Strong<Node> keep(this);
    m_entered = true;
    if (m_actions) ActionRunner::Wake(*this);
    if (m_hasTimers) Scheduler::Resume(OwnTimers());
    if (m_wantsFrames) FrameCalls::Add(this);
    EachPart([this](Node& child) {
        // The `OnEnter` of a child may take this node out of the scene again; the remaining
        // children and this node's own `OnEnter` are then skipped.
        if (m_entered) child.Enter();
    });
    if (m_entered) OnEnter();
}

void Node::Exit() {
    if (!m_entered) return;
    const Strong<Node> keep(this);
    m_entered = false;
    // Runs before the children exit, the reverse of `Enter`, where they come first.
    OnExit();
    // `OnExit` may have put the node back into the scene. Its actions and timers must then keep
    // running.
    if (m_entered) return;
    // Actions and timers are only suspended here, so that `Enter` can continue them. `CleanUp`
    // ends them for good.
    if (m_actions) ActionRunner::Rest(*this);
    if (m_hasTimers) Scheduler::Pause(OwnTimers());
    if (m_wantsFrames) FrameCalls::Remove(this);
    EachPart([this](Node& child) {
        if (!m_entered) child.Exit();
    });
}

void Node::CleanUp() {
    const Strong<Node> keep(this);
    StopAllActions();
    EndAllTimers();
    Scheduler::EndAll(this);
    if (m_listens) Input::CleanUp(this);
    // Moved out first, so the member is already empty when the kept things are destroyed, which
    // happens at the end, after the children's clean-up.
    const auto kept = std::move(m_kept);
    EachPart([](Node& child) { child.CleanUp(); });
}

void Node::Keep(const std::string& key, std::shared_ptr<void> thing) {
    if (!m_kept) m_kept = std::make_unique<decltype(m_kept)::element_type>();
    // After the swap, `thing` holds what the key had before. It is released on return, when the
    // map already has the new value.
    std::swap((*m_kept)[key], thing);
}

// --- Actions

Action* Node::RunAction(Action* action) { return action ? ActionRunner::Run(*this, action) : nullptr; }

Action* Node::RunAction(Action* action, int tag) {
    if (action) action->SetTag(tag);
    return RunAction(action);
}

void Node::StopAllActions() {
    if (m_actions) ActionRunner::StopAll(*this);
}

void Node::StopAction(Action* action) {
    if (m_actions && action) ActionRunner::Stop(*this, action);
}

void Node::StopActionByTag(int tag) { StopAction(ActionByTag(tag)); }

Action* Node::ActionByTag(int tag) const { return m_actions ? ActionRunner::ByTag(*this, tag) : nullptr; }

std::size_t Node::RunningActions() const { return m_actions ? ActionRunner::Count(*this) : 0; }

// --- Timers

void Node::Every(std::string_view key, float interval, Callback<void(float dt)> call) {
    // Must be set, since `Enter`, `Exit` and the methods that end timers skip the scheduler
    // without it.
    m_hasTimers = true;
    // The node is the callback's owner, so it stays alive during the call, even if the call removes it.
    Scheduler::Every(OwnTimers(), key, interval, {this, [call = std::move(call)](float dt) { call(dt); }}, !m_entered);
}

void Node::Once(std::string_view key, float delay, Callback<void(float dt)> call) {
    m_hasTimers = true;
    Scheduler::Once(OwnTimers(), key, delay, {this, [call = std::move(call)](float dt) { call(dt); }}, !m_entered);
}

bool Node::HasTimer(std::string_view key) const { return m_hasTimers && Scheduler::Has(OwnTimers(), key); }

void Node::EndTimer(std::string_view key) {
    if (m_hasTimers) Scheduler::End(OwnTimers(), key);
}

void Node::EndAllTimers() {
    if (m_hasTimers) Scheduler::EndAll(OwnTimers());
}

void Node::WantFrames(bool on) {
    if (m_wantsFrames == on) return;
    // Outside the scene only the flag changes, and `Enter` registers the node later.
    m_wantsFrames = on;
    if (!on) {
        FrameCalls::Remove(this);
    } else if (m_entered) {
        FrameCalls::Add(this);
    }
}

// --- Drawing

void Node::Visit(Renderer& renderer, const Affine& parentToWorld) {
    if (!IsVisible()) return;
    const Affine world = ToParent().Then(parentToWorld);
    const bool leaf = m_children.IsEmpty() && m_parts.IsEmpty();
    if (!leaf) DrawParts(renderer, world, true);
    // Set after the children behind have been drawn, since each of them sets its own transform.
    renderer.SetWorld(world);
    Draw(renderer);
    // Looks at the lists again instead of using `leaf`, because `Draw` may have added children.
    if (!m_children.IsEmpty() || !m_parts.IsEmpty()) DrawParts(renderer, world, false);
}

void Node::DrawParts(Renderer& renderer, const Affine& world, bool behind) {
    // Picks the nodes of this pass by the sign of z. The parent test skips nodes that were removed
    // or moved away during the walk.
    const auto shows = [&](const Node& child) { return (child.m_z < 0) == behind && child.m_parent == this; };
    const ChildList children = m_children, parts = m_parts;
    auto part = parts.Nodes().begin();
    for (const auto& child : children.Nodes()) {
        // Merges the two sorted lists, with parts before children of the same z. With parts at -1
        // and 2 and children at 0 and 2, the first pass draws part -1, and the second draws child
        // 0, part 2 and child 2.
        for (; part != parts.Nodes().end() && (*part)->m_z <= child->m_z; ++part) {
            if (shows(**part)) (*part)->Visit(renderer, world);
        }
        if (shows(*child)) {
            child->Visit(renderer, world);
        } else if (behind && child->m_z >= 0) {
            // The children are sorted, so none of the rest is behind. The loop below still handles
            // the remaining parts.
            break;
        }
    }
    for (; part != parts.Nodes().end(); ++part) {
        if (shows(**part)) (*part)->Visit(renderer, world);
    }
}

}
