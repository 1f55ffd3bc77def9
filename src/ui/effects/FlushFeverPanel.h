#pragma once
#include <string>

#include "engine/text/Label.h"
#include "engine/tree/Layer.h"
#include "ui/effects/FlushFeverEffect.h"

namespace PvMobile {

enum FLUSH_FEVER_TYPE { FEVER_VIDEO_POKER, FEVER_DRAGON_GATE };

/// Shows the free games of video poker and dragon-gate: the bar of suits, the number of games that are left, and the announcement.
class FlushFeverPanel : public engine::Layer {
public:
    /// The announcement of the free games is added to `parentLayer`. The caller adds the panel itself.
    static FlushFeverPanel* Create(engine::Node* parentLayer, int z, FLUSH_FEVER_TYPE type, const std::string& frameImage) {
        return engine::Make<FlushFeverPanel>(parentLayer, z, type, frameImage);
    }
    using Layer::Init;
    bool Init(engine::Node* parentLayer, int z, FLUSH_FEVER_TYPE type, const std::string& frameImage);

    void SetFeverMin(unsigned min, unsigned max);  // stakes that can win free games; a `max` of 0 means no upper limit
    void CheckFlushFeverLogo(unsigned bet);
    bool IsLogoLit() const { return m_logo->IsLit(); }

    void SetFlushFever(LOGO_SUIT suit) { m_suit = suit; }
    void ShowEffect();
    bool IsEffectShown() const { return m_effect->IsVisible(); }
    void ResetEffect();  // hides the announcement of the free games; their number stays visible

    void SetFreeNum(unsigned count);
    void OnFlushFeverGame(unsigned count, const bool* suits);  // `suits` has four values, by `LOGO_SUIT`
    void FlushFeverEnd();

private:
    unsigned m_feverMin = 0, m_feverMax = 0;
    LOGO_SUIT m_suit = SUIT_NONE;
    engine::Strong<FlushFeverLogo> m_logo;
    engine::Strong<FlushFeverEffect> m_effect;
    engine::Strong<engine::Sprite> m_frame;
    engine::Strong<engine::Label> m_count;
};

}
