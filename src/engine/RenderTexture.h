#pragma once
#include "engine/Sprite.h"

namespace engine {

/// A picture that nodes are drawn into.
class RenderTexture : public Node {
public:
    static RenderTexture* Create(int width, int height);  // points
    ~RenderTexture() override;

    void Begin();
    void BeginWithClear(Rgba colour);
    void DrawNode(Node* node);  // between begin and end; the node needs no parent
    void End();
    /// Shows the picture; a child of this node.
    Sprite* GetSprite() const { return m_sprite; }

private:
    struct Recording;
    std::unique_ptr<Recording> m_recording;
    Strong<Texture> m_texture;
    Strong<Sprite> m_sprite;
};

}
