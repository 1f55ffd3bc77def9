#pragma once
#include <string>

#include "ui/effects/JackPotEffect.h"
#include "ui/texts/RollNumber.h"

namespace PvMobile {

class LabelShadow;

/// The jackpot at the top of an arcade table. Its lights blink while the bet takes part.
class JackPotPanel : public engine::Node {
public:
    /// The effect of a won jackpot goes onto the parent layer, for so many seconds; the caller adds the panel itself.
    static JackPotPanel* Create(engine::Node* parentLayer, int z, float effectSeconds) {
        return engine::Make<JackPotPanel>(parentLayer, z, effectSeconds);
    }
    using Node::Init;
    bool Init(engine::Node* parentLayer, int z, float effectSeconds);

    void SetJPValue(unsigned value);
    void SetJPReNewValue(unsigned value);  // rolls there when it is a higher one

    void SetJPMin(unsigned min, unsigned max);  // bets that take part; 0: no upper bound
    void CheckJackPotEffect(unsigned bet);
    void RunBlink();
    void StopBlink();

    void ShowJackPotEffect(unsigned amount);
    void HideJackPotEffect();    // where it is
    void setScale(float scale);  // of what shows; it stays at the top of the screen

    /// A text with a black shadow, at a fraction of its parent.
    static LabelShadow* CreateLabel(const std::string& text, int pixelSize, engine::Rgb colour, engine::Node* parent, engine::Vec2 place,
                                    engine::Vec2 anchor);

private:
    engine::Strong<engine::Sprite> m_background, m_light1, m_light2;
    engine::Strong<RollNumber> m_number;
    engine::Strong<JackPotEffect> m_effect;
    unsigned m_value = 0, m_min = 0, m_max = 0;
    float m_effectSeconds = 0, m_scale = 1;
    bool m_isBlinking = false;
};

}
