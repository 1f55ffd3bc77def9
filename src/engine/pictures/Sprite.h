#pragma once
#include "engine/draw/Renderer.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/tree/Node.h"

namespace engine {

/// A picture. A missing one gives an empty sprite and one trace line, never null.
class Sprite : public Node {
public:
    static Sprite* Create();
    static Sprite* Create(const std::string& frameOrFile);
    static Sprite* Create(SpriteFrame* frame);
    static Sprite* Create(Texture* texture);
    static Sprite* Create(Texture* texture, const Rect& rect, bool turned = false);  // points, from the top left
    Sprite();
    ~Sprite() override;
    using Node::Init;
    bool Init(const std::string& frameOrFile);
    bool Init(SpriteFrame* frame);
    bool Init(Texture* texture);
    bool Init(Texture* texture, const Rect& rect, bool turned = false);

    // The whole new picture shows and the size follows; place and anchor stay. A missing one changes nothing and gives false.
    bool SetPicture(const std::string& frameOrFile);
    bool SetPicture(SpriteFrame* frame);
    bool SetPicture(Texture* texture);
    SpriteFrame* Frame() const { return m_frame; }
    Texture* GetTexture() const;
    /// The shown part of the texture, in points from the top left. The size follows; an empty one shows nothing.
    Rect TextureRect() const;
    void SetTextureRect(const Rect& rect, bool turned = false);

    bool IsFlippedX() const { return m_flipX; }
    bool IsFlippedY() const { return m_flipY; }
    void SetFlipped(bool x, bool y);
    Blend GetBlend() const { return m_blend; }
    void SetBlend(Blend blend) { m_blend = blend; }
    void SetEffect(Effect effect) { m_effect = effect; }
    /// For `Effect::Filter`.
    void SetFilter(float change, float alpha);
    void CopyFrom(const Sprite& other);  // the picture and how it is drawn, not the node's place and look

protected:
    void Draw(Renderer& renderer) override;

private:
    Strong<SpriteFrame> m_frame;
    Blend m_blend;
    Effect m_effect = Effect::Plain;
    float m_pointsPerPixel = 1;  // as it was when the picture was set
    float m_filterChange = 0, m_filterAlpha = 1;
    bool m_flipX = false, m_flipY = false;
};

}
