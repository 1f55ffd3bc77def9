#pragma once
#include "engine/pictures/Sprite.h"

namespace engine {

/// Progress bar or round progress indicator. It shows as much of a sprite as the percentage says.
class Progress : public Node {
public:
    enum class Kind { Bar, Round };
    static Progress* Create(Sprite* sprite, Kind kind = Kind::Bar);
    Progress();
    bool Init(Sprite* sprite, Kind kind);
    using Node::Init;

    float Percent() const { return m_percent; }
    void SetPercent(float percent);  // kept within 0 and 100
    /// A reversed horizontal bar grows from the opposite side. A round indicator starts at the top and grows clockwise, or anticlockwise if
    /// it is reversed.
    void SetReversed(bool on) { m_reversed = on; }
    /// The point from which a bar grows, as fractions of its size. By default, it is the left edge.
    void SetMidpoint(Vec2 midpoint) { m_midpoint = midpoint; }
    /// How much the width and the height of a bar shrink towards 0 percent: 1 completely, 0 not at all. By default, only the width does.
    void SetChangeRate(Vec2 rate) { m_changeRate = rate; }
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
