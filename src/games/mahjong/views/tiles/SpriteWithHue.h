#pragma once
#include "engine/pictures/Sprite.h"

namespace LumoMJ {

/// A tile of a wall, which can be marked. Despite the name, a hue above 0 doesn't change the colour: it halves the brightness of the tile's
/// dark parts.
class SpriteWithHue : public engine::Sprite {
public:
    /// Takes the same arguments as `Sprite::Create`.
    template <class... Source>
    static SpriteWithHue* Create(Source&&... source) {
        return engine::Make<SpriteWithHue>(std::forward<Source>(source)...);
    }
    SpriteWithHue();

    float getHue() const { return m_hue; }
    void setHue(float hue);
    void setAlpha(float factor) { m_alphaFactor = factor; }  // takes effect with the next change of hue, colour or opacity
    float getAlpha() const { return ShownOpacity() / m_alphaFactor; }

protected:
    void OnLookChanged() override;

private:
    void updateColor() { SetFilter(m_hue, getAlpha()); }

    float m_hue = 0;
    float m_alphaFactor = 255;
};

}
