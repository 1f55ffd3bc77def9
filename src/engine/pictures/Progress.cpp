/*
 * Draws a part of a sprite that grows with the percentage, either as a cut rectangle or as a fan
 * of triangles around the middle. The sprite serves as a source: its frame, flips, colour, opacity
 * and blending are read anew at each drawing, whereas its size is copied only when it is set. This
 * node supplies the transform and multiplies in its own colour and opacity.
 */
#include "engine/pictures/Progress.h"

#include <cmath>
#include <numbers>

#include "engine/pictures/FrameMap.h"

namespace engine {

Progress* Progress::Create(Sprite* sprite, Kind kind) { return Make<Progress>(sprite, kind); }

Progress::Progress() { Node::SetAnchor(Vec2{0.5f, 0.5f}); }

bool Progress::Init(Sprite* sprite, Kind kind) {
    m_kind = kind;
    SetSprite(sprite);
    return Node::Init();
}

void Progress::SetSprite(Sprite* sprite) {
    m_sprite = sprite;
    // Without a sprite, the former size stays and nothing is drawn.
    if (sprite) SetContentSize(sprite->ContentSize());
}

// Both ways of drawing rely on this range: shares stay within 0 and 1, and the angle within one
// turn.
void Progress::SetPercent(float percent) { m_percent = std::clamp(percent, 0.0f, 100.0f); }

void Progress::Draw(Renderer& renderer) {
    if (!m_sprite || !m_sprite->Frame() || m_percent <= 0 || !renderer.IsDrawing()) return;
    const Rgb mine = ShownColour(), its = m_sprite->Colour();
    // 255 leaves the other factor unchanged, and 128 with 128 gives 64.
    const auto times = [](int a, int b) { return static_cast<std::uint8_t>(a * b / 255); };
    const Rgba colour =
        Premultiplied({times(mine.r, its.r), times(mine.g, its.g), times(mine.b, its.b)}, times(ShownOpacity(), m_sprite->Opacity()));
    m_kind == Kind::Bar ? DrawBar(renderer, colour) : DrawClock(renderer, colour);
}

void Progress::DrawBar(Renderer& renderer, Rgba colour) const {
    // Returns start and length as shares of the full size. At 25 percent with rate 1, the length
    // is 0.25; it starts at 0 for a midpoint of 0, and at 0.375 for 0.5. Rate 0 always covers
    // everything.
    const auto cover = [this](float rate, float middle) {
        const float length = 1 - rate * (1 - m_percent / 100);
        return std::pair(middle * (1 - length), length);
    };
    // Reversing mirrors only the horizontal midpoint: 0 becomes 1, so at 25 percent the bar starts
    // at 0.75.
    const auto [x, width] = cover(m_changeRate.x, m_reversed ? 1 - m_midpoint.x : m_midpoint.x);
    const auto [y, height] = cover(m_changeRate.y, m_midpoint.y);
    const Size size = ContentSize();
    // The same shares cut both the picture and the area, so the picture is uncovered rather than
    // squeezed.
    FrameMap(*m_sprite->Frame(), m_sprite->IsFlippedX(), m_sprite->IsFlippedY())
        .Draw(renderer, m_sprite->GetTexture(), {x, y, width, height},
              {x * size.width, y * size.height, width * size.width, height * size.height}, colour, m_sprite->GetBlend());
}

void Progress::DrawClock(Renderer& renderer, Rgba colour) const {
    const FrameMap map(*m_sprite->Frame(), m_sprite->IsFlippedX(), m_sprite->IsFlippedY());
    const Rect& filled = map.filled;
    if (!filled.Contains({0.5f, 0.5f})) return;  // without pixels in the middle, the fan below can't be drawn
    constexpr float kTurn = 2 * std::numbers::pi_v<float>;
    const float end = m_percent / 100 * kTurn;

    // A triangle fan around the middle. Its outer points are the top, the corners that the percentage has passed, and the point that it has
    // reached, all on the picture's edge.
    const auto onEdge = [&filled](float angle) -> Vec2 {
        // Sine for x and cosine for y make angle 0 point up and growing angles go clockwise.
        const Vec2 way{std::sin(angle), std::cos(angle)};
        const float x = way.x > 0 ? filled.MaxX() - 0.5f : 0.5f - filled.MinX(),
                    y = way.y > 0 ? filled.MaxY() - 0.5f : 0.5f - filled.MinY();
        // The nearer edge ends the ray. The tiny minimum avoids a division by zero when the ray is
        // parallel to an edge.
        const float reach = std::min(x / std::max(std::abs(way.x), 1e-6f), y / std::max(std::abs(way.y), 1e-6f));
        return {0.5f + way.x * reach, 0.5f + way.y * reach};
    };
    // At most seven points: the middle, the top, four corners and the end.
    std::array<Vertex, 7> fan;
    std::size_t count = 0;
    const Size size = ContentSize();
    const auto add = [&](Vec2 share) { fan[count++] = map.At(share, size.At(share.x, share.y), colour); };
    add({0.5f, 0.5f});
    add(onEdge(0));
    std::array<Vec2, 4> corners{
        Vec2{filled.MaxX(), filled.MaxY()}, {filled.MaxX(), filled.MinY()}, {filled.MinX(), filled.MinY()}, {filled.MinX(), filled.MaxY()}};
    // The corners must follow the direction of growth, or the triangles would overlap: reversed,
    // they start at the top left.
    if (m_reversed) std::swap(corners[0], corners[3]), std::swap(corners[1], corners[2]);
    for (Vec2 corner : corners) {
        // Measured from the top, in the direction of growth. For a full square at 30 percent, the
        // end is at 108 degrees, so only the corner at 45 is added, not the one at 135.
        float angle = std::atan2(corner.x - 0.5f, corner.y - 0.5f);
        if (m_reversed) angle = -angle;
        if ((angle < 0 ? angle + kTurn : angle) < end) add(corner);
    }
    add(onEdge(m_reversed ? -end : end));

    std::vector<std::uint16_t> indices;
    // Each triangle joins the middle with two neighbouring outer points.
    for (std::size_t i = 1; i + 1 < count; ++i)
        for (std::size_t index : {std::size_t{0}, i, i + 1}) indices.push_back(static_cast<std::uint16_t>(index));
    renderer.Triangles(m_sprite->GetTexture(), {fan.data(), count}, indices, renderer.World(), m_sprite->GetBlend());
}

}
