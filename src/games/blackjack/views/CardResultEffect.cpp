/*
 * Plays a banner in three sequences: "Start" once, then "Loop" until `Hide` is called, then "Out",
 * after which the node becomes invisible. `Show` loads an animation only if the name changes, and
 * `OnFinished` moves from one sequence to the next.
 */
#include "games/blackjack/views/CardResultEffect.h"

#include "engine/motion/Action.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/Places.h"
#include "ui/motion/AnimationCreater.h"

namespace BlackJack {

using namespace engine;
using PvMobile::AnimationCreater;

namespace {

constexpr std::pair<std::string_view, float> kHeights[] = {{"Over", 40}, {"Bj21", 20}, {"SinBj21", 20},
                                                           {"777", 10},  {"5", 10},    {"Flush", 10}};
constexpr float kBustSeconds = 1.5f;

}

float CardResultEffect::GetPositionY(const std::string& name) {
    for (const auto& [banner, height] : kHeights) {
        if (banner == name) return Screen::Points(height);
    }
    // Banners that aren't in the table stay at height 0.
    return 0;
}

void CardResultEffect::Show(const std::string& name) {
    const bool isLoaded = m_animation && m_animation->Name() == name;
    // A banner that is starting or looping isn't restarted, but one that is on its way out is. If
    // a new banner can't be loaded, the old one carries on unchanged.
    if (isLoaded ? m_state == EFFECT_START || m_state == EFFECT_LOOP : !Load(name)) return;
    SetVisible(true);
    Play(EFFECT_START, "Start");
}

bool CardResultEffect::Load(const std::string& name) {
    FlickAnimation* animation = AnimationCreater::GetFlick(GameFile("Result/" + name + ".flick"));
    if (!animation) return false;
    RemoveAllChildren();
    m_animation = animation;
    animation->SetAnchor(0.5f, 0.5f);
    animation->SetY(GetPositionY(name));
    animation->OnFinished({this, &CardResultEffect::OnFinished});
    AddChild(animation, 0, name);
    return true;
}

void CardResultEffect::Hide() {
    if (m_state == EFFECT_START || m_state == EFFECT_LOOP) Play(EFFECT_OUT, "Out");
}

void CardResultEffect::Play(State state, const char* sequence) {
    m_state = state;
    // Cancels the timer of a bust banner, so that it can't hide a later one.
    StopAllActions();
    m_animation->PlaySequence(sequence, state == EFFECT_LOOP);
}

void CardResultEffect::OnFinished(FlickAnimation*) {
    if (m_state != EFFECT_START) {
        m_state = EFFECT_NONE;
        return SetVisible(false);
    }
    Play(EFFECT_LOOP, "Loop");
    if (m_animation->Name() == "Over") RunAction(Sequence({Delay(kBustSeconds), Call({this, [this] { Hide(); }})}));
}

}
