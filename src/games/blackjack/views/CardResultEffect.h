#pragma once
#include "engine/scenes/FlickAnimation.h"

namespace BlackJack {

/// The animated banner over one hand, such as "Win". It stays until `Hide` is called, but the banner of a bust disappears by itself.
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

    engine::Strong<engine::FlickAnimation> m_animation;  // named after the banner that it shows
    State m_state = EFFECT_NONE;
};

}
