/*
 * Draws a picture at any size by cutting it into three by three slices, so that the corners keep
 * their size while the edges and the middle stretch. SetPicture sets the frame, the middle slice
 * and the node's size. Draw turns the middle into cuts along each axis and lets FrameMap draw the
 * nine pieces. With slicing off, the whole picture is stretched instead.
 */
#include "engine/pictures/NineSlice.h"

#include "engine/Loop.h"
#include "engine/pictures/FrameMap.h"
#include "engine/system/Missing.h"

namespace engine {

NineSlice* NineSlice::Create(const std::string& frameOrFile) { return Create(frameOrFile, {}); }

NineSlice* NineSlice::Create(const std::string& frameOrFile, const Rect& middle) {
    SpriteFrame* frame = SpriteFrames::FrameOrFile(frameOrFile);
    if (!frame && !frameOrFile.empty()) ReportMissing("picture", frameOrFile);
    return Create(frame, middle);
}

NineSlice* NineSlice::Create(SpriteFrame* frame, const Rect& middle) { return Make<NineSlice>(frame, middle); }

NineSlice::NineSlice() { Node::SetAnchor(Vec2{0.5f, 0.5f}); }

// A missing picture doesn't make this fail; Draw shows nothing until a picture is set.
bool NineSlice::Init(SpriteFrame* frame, const Rect& middle) {
    SetPicture(frame, middle);
    return Node::Init();
}

bool NineSlice::SetPicture(const std::string& frameOrFile) { return SetPicture(SpriteFrames::FrameOrFile(frameOrFile)); }

bool NineSlice::SetPicture(SpriteFrame* frame, const Rect& middle) {
    // Without a new frame, the old picture and size stay.
    if (!frame) return false;
    // The order matters: SetMiddle reads the frame, and OriginalSize needs the scale as well.
    // Setting the size replaces any stretched size from before.
    m_frame = frame;
    m_pointsPerPixel = 1 / Screen::ContentScale();
    SetMiddle(middle);
    SetContentSize(OriginalSize());
    return true;
}

Size NineSlice::OriginalSize() const { return m_frame ? m_frame->FullSize() * m_pointsPerPixel : Size{}; }

void NineSlice::SetMiddle(const Rect& middle) {
    m_middle = middle;
    // An empty middle means the central third: for a picture of 90 by 60 pixels it starts at (30,
    // 20) and is 30 by 20.
    if (middle.size == Size{} && m_frame) {
        const Size third = m_frame->FullSize() / 3;
        m_middle = {{third.width, third.height}, third};
    }
}

void NineSlice::SetFlipped(bool x, bool y) {
    m_flipX = x;
    m_flipY = y;
}

namespace {

/// The borders of the three slices along one axis: as fractions of the picture, and as positions on the stretched node.
struct Cuts {
    std::array<float, 4> share{0, 0, 1, 1}, place{};

    Cuts(float before, float after, float full, float pointsPerPixel, float length) {
        share[1] = before / full;
        share[2] = 1 - after / full;
        // If the node is shorter than both edges together, they shrink to fit.
        const float edges = (before + after) * pointsPerPixel, fit = edges > length ? length / edges : 1;
        // With edges of 10 and 30 pixels, 0.5 points per pixel and a length of 10, `fit` is 0.5
        // and the cuts are 0, 2.5, 2.5 and 10, so the middle vanishes.
        place = {0, before * pointsPerPixel * fit, length - after * pointsPerPixel * fit, length};
    }
};

}

// The content size isn't copied here.
void NineSlice::CopyFrom(const NineSlice& other) {
    m_frame = other.m_frame;
    m_middle = other.m_middle;
    m_pointsPerPixel = other.m_pointsPerPixel;
    m_grey = other.m_grey;
    m_sliced = other.m_sliced;
    SetFlipped(other.m_flipX, other.m_flipY);
}

void NineSlice::Draw(Renderer& renderer) {
    if (!m_frame || !renderer.IsDrawing()) return;
    const FrameMap map(*m_frame, m_flipX, m_flipY);
    const Rgba colour = Premultiplied(ShownColour(), ShownOpacity());
    const Effect effect = m_grey ? Effect::Grey : Effect::Plain;
    const Size size = ContentSize(), full = m_frame->FullSize();
    if (!m_sliced) {
        map.Draw(renderer, m_frame->GetTexture(), {0, 0, 1, 1}, {{}, size}, colour, {}, effect);
        return;
    }
    float left = m_middle.MinX(), right = full.width - m_middle.MaxX(), top = m_middle.MinY(), bottom = full.height - m_middle.MaxY();
    // FrameMap mirrors the picture, so the borders have to change sides with it.
    if (m_flipX) std::swap(left, right);
    if (m_flipY) std::swap(top, bottom);
    // `m_middle` counts y downwards but the node counts it upwards, so the bottom border comes
    // first and row 0 is the lowest.
    const Cuts x(left, right, full.width, m_pointsPerPixel, size.width), y(bottom, top, full.height, m_pointsPerPixel, size.height);
    for (std::size_t row = 0; row < 3; ++row)
        for (std::size_t column = 0; column < 3; ++column)
            map.Draw(renderer, m_frame->GetTexture(),
                     {x.share[column], y.share[row], x.share[column + 1] - x.share[column], y.share[row + 1] - y.share[row]},
                     {x.place[column], y.place[row], x.place[column + 1] - x.place[column], y.place[row + 1] - y.place[row]}, colour, {},
                     effect);
}

}
