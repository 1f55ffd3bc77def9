#pragma once
#include "engine/draw/Renderer.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/tree/Node.h"

namespace engine {

/// A node that shows a picture. `Create` never returns null: without a picture, the sprite is empty. If there is no picture of the given
/// name, a trace line says so.
class Sprite : public Node {
public:
    static Sprite* Create();
    static Sprite* Create(const std::string& frameOrFile);
    static Sprite* Create(SpriteFrame* frame);
    static Sprite* Create(Texture* texture);
    static Sprite* Create(Texture* texture, const Rect& rect, bool turned = false);  // `rect` is in points from the texture's top left
    Sprite();
    ~Sprite() override;
    using Node::Init;
    bool Init(const std::string& frameOrFile);
    bool Init(SpriteFrame* frame);
    bool Init(Texture* texture);
    bool Init(Texture* texture, const Rect& rect, bool turned = false);

    // Shows the whole new picture. The node gets the picture's size, and keeps its own position and anchor. If the picture is missing,
    // nothing changes, and the result is false.
    bool SetPicture(const std::string& frameOrFile);
    bool SetPicture(SpriteFrame* frame);
    bool SetPicture(Texture* texture);
    SpriteFrame* Frame() const { return m_frame; }
    Texture* GetTexture() const;
    /// The part of the texture that is shown, in points from the top left. `SetTextureRect` also gives the node the size of this part. If
    /// that is empty, nothing is visible.
    Rect TextureRect() const;
    void SetTextureRect(const Rect& rect, bool turned = false);

    bool IsFlippedX() const { return m_flipX; }
    bool IsFlippedY() const { return m_flipY; }
    void SetFlipped(bool x, bool y);
    Blend GetBlend() const { return m_blend; }
    void SetBlend(Blend blend) { m_blend = blend; }
    void SetEffect(Effect effect) { m_effect = effect; }
    /// For `Effect::Filter`. If `change` is above 0, it halves the brightness of the picture's dark pixels, and multiplies their opacity by
    /// `alpha`. If it is 0, the picture is drawn as usual.
    void SetFilter(float change, float alpha);
    void CopyFrom(const Sprite& other);  // copies what this class adds to `Node`; `Node::TakeFrom` copies the rest

protected:
    void Draw(Renderer& renderer) override;

private:
    Strong<SpriteFrame> m_frame;
    Blend m_blend;
    Effect m_effect = Effect::Plain;
    float m_pointsPerPixel = 1;  // the scale when the picture was set; `Screen::ContentScale` may have changed since
    float m_filterChange = 0, m_filterAlpha = 1;
    bool m_flipX = false, m_flipY = false;
};

}
