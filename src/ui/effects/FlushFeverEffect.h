#pragma once
#include <array>

#include "engine/pictures/Sprite.h"
#include "engine/tree/Layer.h"
#include "ui/effects/FlushFeverLogo.h"
#include "ui/layers/MaskLayer.h"

namespace PvMobile {

/// Twelve rays of light around a centre.
class LightCircle : public engine::Node {
public:
    static LightCircle* Create() { return engine::Make<LightCircle>(); }
    bool Init() override;
};

/// Announces the free games over the whole screen, until it is reset.
class FlushFeverEffect : public engine::Node {
public:
    static FlushFeverEffect* Create() { return engine::Make<FlushFeverEffect>(); }
    bool Init() override;

    void ShowEffect(int suit);  // `suit` is a `LOGO_SUIT`; for `SUIT_NONE`, no suit's picture shows
    void ResetEffect();
    void StopEffectAllActions();

private:
    engine::Sprite* BigIcon() const {
        return m_suit >= 0 && m_suit < SUIT_NONE ? m_icons[static_cast<std::size_t>(m_suit)].Get() : nullptr;
    }

    engine::Strong<MaskLayer> m_mask;
    engine::Strong<engine::ColourLayer> m_dim;
    engine::Strong<LightCircle> m_lights;
    engine::Strong<engine::Sprite> m_frame, m_title;
    std::array<engine::Strong<engine::Sprite>, SUIT_NONE> m_icons;
    int m_suit = SUIT_NONE;
};

}
