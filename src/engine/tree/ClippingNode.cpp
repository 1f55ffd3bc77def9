#include "engine/tree/ClippingNode.h"

#include "engine/draw/Renderer.h"

namespace engine {

ClippingNode* ClippingNode::Create(Node* stencil) {
    auto* node = Make<ClippingNode>();
    node->SetStencil(stencil);
    return node;
}

// The stencil is part of the tree, so that it enters and exits with this node, and can't become its own ancestor. Its parent is hidden, so
// only `Visit` draws it.
ClippingNode::ClippingNode() : m_stencilPlace(Strong<Node>::Adopt(new Node)) {
    m_stencilPlace->SetVisible(false);
    m_stencilPlace->SetTakesOpacity(false);
    AddInner(m_stencilPlace, 0);
}

Node* ClippingNode::Stencil() const { return m_stencilPlace->ChildCount() ? m_stencilPlace->Children().front().Get() : nullptr; }

void ClippingNode::SetStencil(Node* stencil) {
    Node* const before = Stencil();
    if (stencil == before) return;
    if (stencil) m_stencilPlace->AddChild(stencil);
    if (!stencil || stencil->Parent() == m_stencilPlace) m_stencilPlace->RemoveChild(before, false);
}

void ClippingNode::Visit(Renderer& renderer, const Affine& parentToWorld) {
    if (!IsVisible()) return;
    renderer.BeginStencil();
    const Strong<Node> stencil = Stencil();  // kept alive, since drawing it may set another one
    if (stencil) stencil->Visit(renderer, ToParent().Then(parentToWorld));
    renderer.UseStencil();
    Node::Visit(renderer, parentToWorld);
    renderer.EndStencil();
}

ClippingRectNode* ClippingRectNode::Create(const Rect& rect) {
    auto* node = Make<ClippingRectNode>();
    node->SetClip(rect);
    return node;
}

Rect ClippingRectNode::Clip() const { return m_clip.size == Size{} ? Rect{{}, ContentSize()} : m_clip; }

bool ClippingRectNode::ShowsChildrenAt(Vec2 world) const { return Clip().Contains(WorldToNode(world)); }

void ClippingRectNode::Visit(Renderer& renderer, const Affine& parentToWorld) {
    if (!IsVisible()) return;
    renderer.PushClip(Clip(), ToParent().Then(parentToWorld));
    Node::Visit(renderer, parentToWorld);
    renderer.PopClip();
}

}
