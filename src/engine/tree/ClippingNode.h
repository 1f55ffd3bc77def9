#pragma once
#include "engine/tree/Node.h"

namespace engine {

/// Its children show only where its stencil node has some alpha.
class ClippingNode : public Node {
public:
    static ClippingNode* Create(Node* stencil = nullptr);
    ClippingNode();
    void SetStencil(Node* stencil);  // it leaves its parent

protected:
    void Visit(Renderer& renderer, const Affine& parentToWorld) override;

private:
    Node* Stencil() const;

    const Strong<Node> m_stencilPlace;  // its only child is the stencil
};

/// Its children show only inside its content rectangle, or the one that is set.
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
