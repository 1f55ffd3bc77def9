#pragma once
#include "engine/Node.h"
#include "engine/Renderer.h"
#include "engine/SpriteFrame.h"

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

/// Sprites on it share its texture.
class BatchNode : public Node {
public:
    static BatchNode* Create(const std::string& picture, int capacity = 29);
    bool Init(const std::string& picture);
    using Node::Init;
    Texture* GetTexture() const { return m_texture; }

private:
    Strong<Texture> m_texture;
};

/// A picture whose corners keep their size while its middle stretches.
class NineSlice : public Node {
public:
    static NineSlice* Create(const std::string& frameOrFile);
    /// The stretching middle in pixels of the picture, from its top left; the middle third unless given.
    static NineSlice* Create(const std::string& frameOrFile, const Rect& middle);
    static NineSlice* Create(SpriteFrame* frame, const Rect& middle = {});
    NineSlice();
    bool Init(SpriteFrame* frame, const Rect& middle);
    using Node::Init;

    bool SetPicture(const std::string& frameOrFile);
    bool SetPicture(SpriteFrame* frame, const Rect& middle = {});
    SpriteFrame* Frame() const { return m_frame; }
    Size OriginalSize() const;
    Rect Middle() const { return m_middle; }
    void SetMiddle(const Rect& middle);
    void SetGrey(bool grey) { m_grey = grey; }
    void SetSliced(bool on) { m_sliced = on; }  // off: one stretched picture
    bool IsSliced() const { return m_sliced; }
    void SetFlipped(bool x, bool y);

protected:
    void Draw(Renderer& renderer) override;

private:
    Strong<SpriteFrame> m_frame;
    Rect m_middle;
    float m_pointsPerPixel = 1;
    bool m_grey = false, m_sliced = true, m_flipX = false, m_flipY = false;
};

/// Shows a share of a sprite: as a bar or as a clock.
class Progress : public Node {
public:
    enum class Kind { Bar, Round };
    static Progress* Create(Sprite* sprite, Kind kind = Kind::Bar);
    Progress();
    bool Init(Sprite* sprite, Kind kind);
    using Node::Init;

    float Percent() const { return m_percent; }
    void SetPercent(float percent);  // kept within 0 and 100
    Kind GetKind() const { return m_kind; }
    void SetKind(Kind kind) { m_kind = kind; }
    void SetReversed(bool on) { m_reversed = on; }
    /// Where a bar begins, and how much of each side it covers at 0 percent; from the left unless set.
    void SetMidpoint(Vec2 midpoint) { m_midpoint = midpoint; }
    void SetChangeRate(Vec2 rate) { m_changeRate = rate; }
    // A clock begins at the top and turns clockwise.
    Sprite* GetSprite() const { return m_sprite; }
    void SetSprite(Sprite* sprite);

protected:
    void Draw(Renderer& renderer) override;

private:
    void DrawBar(Renderer& renderer, Rgba colour) const;
    void DrawClock(Renderer& renderer, Rgba colour) const;

    Strong<Sprite> m_sprite;
    Kind m_kind = Kind::Bar;
    float m_percent = 0;
    bool m_reversed = false;
    Vec2 m_midpoint{0, 0.5f}, m_changeRate{1, 0};
};

}
