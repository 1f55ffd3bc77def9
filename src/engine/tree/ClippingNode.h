#pragma once
#include "engine/tree/Node.h"

namespace engine {

/// Shows its children only where its stencil node has drawn something that isn't fully transparent.
class ClippingNode : public Node {
public:
    static ClippingNode* Create(Node* stencil = nullptr);
    ClippingNode();
    void SetStencil(Node* stencil);  // moves the stencil here if it has another parent

protected:
    void Visit(Renderer& renderer, const Affine& parentToWorld) override;

private:
    Node* Stencil() const;

    const Strong<Node> m_stencilPlace;  // its only child is the stencil
};

/// Shows its children only inside a rectangle: the one of `SetClip`, or else the node's content box.
class ClippingRectNode : public Node {
public:
    static ClippingRectNode* Create(const Rect& rect);
    void SetClip(const Rect& rect) { m_clip = rect; }
    bool ShowsChildrenAt(Vec2 world) const override;

protected:
    void Visit(Renderer& renderer, const Affine& parentToWorld) override;

private:
    Rect Clip() const;
    Rect m_clip;
};

}
