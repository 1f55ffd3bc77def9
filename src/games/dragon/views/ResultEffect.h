#pragma once
#include "engine/tree/Node.h"
#include "games/dragon/rules/Rules.h"

namespace DragonShoot {

/// The banner with the result of a round, and its sound. It blocks touches while it is visible.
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
