#pragma once
#include "engine/tree/Node.h"
#include "games/dragon/rules/Rules.h"

namespace DragonShoot {

/// The banner that tells how a round has ended, with its sound. Nothing behind it can be touched while it shows.
class ResultEffect : public engine::Node {
public:
    static ResultEffect* Create() { return engine::Make<ResultEffect>(); }
    bool Init() override;

    void ShowEffect(RESULT_EFFECT_TYPE type);
    void ResetEffect();

private:
    void ResultPrepare(RESULT_EFFECT_TYPE type);
};

}
