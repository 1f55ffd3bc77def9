#pragma once
#include "engine/pictures/Sprite.h"

namespace engine {

class DrawList;

/// A picture that nodes are drawn into, centred on this node's place.
class RenderTexture : public Node {
public:
    static RenderTexture* Create(int width, int height);  // points
    RenderTexture();
    ~RenderTexture() override;

    void Begin();
    void BeginWithClear(Rgba colour);
    void DrawNode(Node* node);  // between begin and end; the node needs no parent
    void End();
    /// Shows the picture; a child of this node, and good without it.
    Sprite* GetSprite() const { return m_sprite; }

private:
    std::unique_ptr<DrawList> m_recording;  // between begin and end
    Size m_area;
    Strong<Texture> m_texture;
    Strong<Sprite> m_sprite;
};

}
