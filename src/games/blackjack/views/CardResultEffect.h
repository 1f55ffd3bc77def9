#pragma once
#include "engine/scenes/FlickAnimation.h"

namespace BlackJack {

/// The banner over one hand. It pops in, breathes until it is hidden, and goes out; that of a bust goes by itself.
class CardResultEffect : public engine::Node {
public:
    static CardResultEffect* create() { return engine::Make<CardResultEffect>(); }

    void Show(const std::string& name);
    void Hide();

private:
    enum State { EFFECT_NONE, EFFECT_START, EFFECT_LOOP, EFFECT_OUT };

    static float GetPositionY(const std::string& name);
    bool Load(const std::string& name);
    void Play(State state, const char* sequence);
    void OnFinished(engine::FlickAnimation*);

    engine::Strong<engine::FlickAnimation> m_animation;  // it has its banner's name
    State m_state = EFFECT_NONE;
};

}
