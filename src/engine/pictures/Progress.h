#pragma once
#include "engine/pictures/Sprite.h"

namespace engine {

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
