#pragma once
#include "engine/tree/Node.h"

namespace Fantan {

/// Kinds 0 to 3 are the suit of a finished row.
enum EffectKind { EFFECT_CLEAR = 4, EFFECT_ALL_COVERED, EFFECT_SEVEN_CLEAR, EFFECT_ROW_CLOSED, kEffectKinds };

/// Celebrates finished rows and the other feats.
class ParticleManager : public engine::Node {
public:
    static ParticleManager* Create() { return engine::Make<ParticleManager>(); }

    /// It grows in the middle of the screen and shrinks away towards the seat, in 2.4 seconds. Then it is gone.
    void ShowFTParticle(int view, int kind, engine::Callback<void()> onFinish);
};

}
