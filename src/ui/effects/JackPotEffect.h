#pragma once
#include "engine/pictures/Particles.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"
#include "ui/layers/MaskLayer.h"

namespace PvMobile {

/// Announces a won jackpot on the whole screen, with blinking lights and a burst of coins.
class JackPotEffect : public engine::Node {
public:
    static JackPotEffect* Create() { return engine::Make<JackPotEffect>(); }
    bool Init() override;

    void Show(std::int64_t amount);
    void Hide();
    void UpdateJP(std::int64_t amount);

private:
    void RunBlink();
    void RunBlinkAction();
    void ShowMoney();
    void PlayJPSound();

    engine::Strong<MaskLayer> m_mask;
    engine::Strong<engine::Sprite> m_light1, m_light2;
    engine::Strong<engine::BitmapText> m_amount;
    engine::Strong<engine::Particles> m_coins;
};

}
