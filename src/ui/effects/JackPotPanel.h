#pragma once
#include <string>

#include "ui/effects/JackPotEffect.h"
#include "ui/texts/RollNumber.h"

namespace PvMobile {

class LabelShadow;

/// The jackpot at the top of a table. Its lights blink while the stake can win it.
class JackPotPanel : public engine::Node {
public:
    /// The announcement of a won jackpot is added to `parentLayer` and shows for `effectSeconds`. The caller adds the panel itself.
    static JackPotPanel* Create(engine::Node* parentLayer, int z, float effectSeconds) {
        return engine::Make<JackPotPanel>(parentLayer, z, effectSeconds);
    }
    using Node::Init;
    bool Init(engine::Node* parentLayer, int z, float effectSeconds);

    void SetJPValue(unsigned value);
    void SetJPReNewValue(unsigned value);  // counts up to a higher value; shows a lower one immediately

    void SetJPMin(unsigned min, unsigned max);  // stakes that can win the jackpot; a `max` of 0 means no upper limit
    void CheckJackPotEffect(unsigned bet);
    void RunBlink();
    void StopBlink();

    void ShowJackPotEffect(unsigned amount);
    void HideJackPotEffect();    // only stops the timer that hides the announcement, so the announcement stays
    void setScale(float scale);  // the panel stays at the top of the screen

    /// Adds a text with a black shadow to `parent`. `place` is a fraction of the parent's size.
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
