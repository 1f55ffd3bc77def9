/*
 * Shows one frame of a texture as a node. The various ways to set a picture end in
 * `SetPicture(SpriteFrame*)`, which stores the frame and derives the node's size from it. Frames
 * measure in pixels and nodes in points, so sizes are divided by the content scale on the way out
 * and multiplied on the way in.
 */
#include "engine/pictures/Sprite.h"

#include "engine/Loop.h"
#include "engine/pictures/FrameMap.h"
#include "engine/system/Missing.h"

namespace engine {

Sprite* Sprite::Create() { return Make<Sprite>(); }
Sprite* Sprite::Create(const std::string& frameOrFile) { return Make<Sprite>(frameOrFile); }
Sprite* Sprite::Create(SpriteFrame* frame) { return Make<Sprite>(frame); }
Sprite* Sprite::Create(Texture* texture) { return Make<Sprite>(texture); }
Sprite* Sprite::Create(Texture* texture, const Rect& rect, bool turned) { return Make<Sprite>(texture, rect, turned); }

Sprite::Sprite() { Node::SetAnchor(Vec2{0.5f, 0.5f}); }
Sprite::~Sprite() = default;

bool Sprite::Init(const std::string& frameOrFile) {
    // A missing picture is reported but doesn't make `Init` fail; an empty name asks for a sprite
    // without one.
    if (!frameOrFile.empty() && !SetPicture(frameOrFile)) ReportMissing("picture", frameOrFile);
    return Node::Init();
}

bool Sprite::Init(SpriteFrame* frame) {
    SetPicture(frame);
    return Node::Init();
}

bool Sprite::Init(Texture* texture) { return Init(SpriteFrame::Whole(texture)); }

bool Sprite::Init(Texture* texture, const Rect& rect, bool turned) {
    // The texture has to be set first, because `SetTextureRect` takes it from the present frame.
    if (!Init(texture)) return false;
    SetTextureRect(rect, turned);
    return true;
}

bool Sprite::SetPicture(const std::string& frameOrFile) { return SetPicture(SpriteFrames::FrameOrFile(frameOrFile)); }
bool Sprite::SetPicture(Texture* texture) { return SetPicture(SpriteFrame::Whole(texture)); }

bool Sprite::SetPicture(SpriteFrame* frame) {
    // Without a frame, the former picture and size stay.
    if (!frame) return false;
    m_frame = frame;
    // At a content scale of 2, a frame 100 pixels wide becomes 50 points wide.
    m_pointsPerPixel = 1 / Screen::ContentScale();
    SetContentSize(frame->FullSize() * m_pointsPerPixel);
    return true;
}

void Sprite::CopyFrom(const Sprite& other) {
    // Set directly, not through `SetPicture`, so the content size doesn't change here.
    m_frame = other.m_frame;
    m_pointsPerPixel = other.m_pointsPerPixel;
    m_blend = other.m_blend;
    m_effect = other.m_effect;
    m_filterChange = other.m_filterChange;
    m_filterAlpha = other.m_filterAlpha;
    m_flipX = other.m_flipX;
    m_flipY = other.m_flipY;
}

Texture* Sprite::GetTexture() const { return m_frame ? m_frame->GetTexture() : nullptr; }

Rect Sprite::TextureRect() const {
    if (!m_frame) return {};
    const Rect pixels = m_frame->Pixels();
    return {pixels.origin * m_pointsPerPixel, pixels.size * m_pointsPerPixel};
}

void Sprite::SetTextureRect(const Rect& rect, bool turned) {
    // The rectangle comes in points: at scale 2, a width of 10 covers 20 pixels. The node takes on
    // the new size, and without a texture nothing happens.
    const float scale = Screen::ContentScale();
    if (Texture* texture = GetTexture()) SetPicture(SpriteFrame::Create(texture, {rect.origin * scale, rect.size * scale}, turned));
}

void Sprite::SetFlipped(bool x, bool y) {
    m_flipX = x;
    m_flipY = y;
}

void Sprite::SetFilter(float change, float alpha) {
    m_filterChange = change;
    m_filterAlpha = alpha;
}

void Sprite::Draw(Renderer& renderer) {
    if (!m_frame || !renderer.IsDrawing()) return;
    // The renderer needs these values before the picture that uses them is drawn.
    if (m_effect == Effect::Filter) renderer.SetFilter(m_filterChange, m_filterAlpha);
    // The area comes from the frame, not from `ContentSize`, so changing the node's content size
    // doesn't stretch the picture.
    FrameMap(*m_frame, m_flipX, m_flipY)
        .Draw(renderer, m_frame->GetTexture(), {0, 0, 1, 1}, {{}, m_frame->FullSize() * m_pointsPerPixel},
              Premultiplied(ShownColour(), ShownOpacity()), m_blend, m_effect);
}

}
