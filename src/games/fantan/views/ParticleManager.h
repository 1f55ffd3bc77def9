#pragma once
#include "engine/tree/Node.h"

namespace Fantan {

/// The kinds of effects. 0 to 3 are for a finished row, and stand for its suit.
enum EffectKind { EFFECT_CLEAR = 4, EFFECT_ALL_COVERED, EFFECT_SEVEN_CLEAR, EFFECT_ROW_CLOSED, kEffectKinds };

/// Shows the effects for finished rows and other feats.
class ParticleManager : public engine::Node {
public:
    static ParticleManager* Create() { return engine::Make<ParticleManager>(); }

    /// The effect grows in the middle of the screen, and disappears towards the player's seat after 2.4 seconds.
    void ShowFTParticle(int view, int kind, engine::Callback<void()> onFinish);
};

}
