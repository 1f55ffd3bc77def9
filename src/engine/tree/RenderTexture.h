#pragma once
#include "engine/pictures/Sprite.h"

namespace engine {

class DrawList;

/// Draws nodes into a texture, and shows it as a picture that is centred on this node's position.
class RenderTexture : public Node {
public:
    static RenderTexture* Create(int width, int height);  // points
    RenderTexture();
    ~RenderTexture() override;

    void Begin();
    void BeginWithClear(Rgba colour);
    void DrawNode(Node* node);  // call this between `Begin` and `End`; the node needs no parent
    void End();
    /// The sprite that shows the texture. It is a child of this node, but also works without it.
    Sprite* GetSprite() const { return m_sprite; }

private:
    std::unique_ptr<DrawList> m_recording;  // null outside of `Begin` and `End`
    Size m_area;
    Strong<Texture> m_texture;
    Strong<Sprite> m_sprite;
};

}
