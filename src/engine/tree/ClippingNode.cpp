#include "engine/tree/ClippingNode.h"

#include "engine/draw/Renderer.h"

namespace engine {

ClippingNode* ClippingNode::Create(Node* stencil) {
    auto* node = Make<ClippingNode>();
    node->SetStencil(stencil);
    return node;
}

ClippingNode::~ClippingNode() = default;

void ClippingNode::SetStencil(Node* stencil) {
    if (stencil == m_stencil) return;
    if (m_stencil && IsEntered()) m_stencil->Exit();
    m_stencil = stencil;
    if (m_stencil && IsEntered()) m_stencil->Enter();
}

void ClippingNode::CleanUp() {
    if (m_stencil) m_stencil->CleanUp();
    Node::CleanUp();
}

void ClippingNode::OnEnter() {
    Node::OnEnter();
    if (m_stencil) m_stencil->Enter();
}

void ClippingNode::OnExit() {
    if (m_stencil) m_stencil->Exit();
    Node::OnExit();
}

void ClippingNode::Visit(Renderer& renderer, const Affine& parentToWorld) {
    if (!IsVisible()) return;
    renderer.BeginStencil();
    const Strong<Node> stencil = m_stencil;  // its drawing may exchange it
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
