/*
 * Loads the wind, rain and win light animations at start and plays them by seat or index.
 */
#include "games/mahjong/views/effects/SpareEffects.h"

#include "core/text/Format.h"
#include "games/mahjong/views/Assets.h"

namespace LumoMJ {

bool WindAndRain::Init() {
    constexpr const char* kMoves[] = {"Csd/Play/WindAndRain/WindyEffect.csb", "Csd/Play/WindAndRain/RainEffect.csb"};
    Node& scene = AddCentredScene(*this, GameFile("Csd/Play/WindAndRain/WindAndRain.csb"));
    for (int seat = 0; seat < std::ssize(m_effects); ++seat) {
        for (const int type : {Wind, Rain}) {
            m_effects[seat][type] = Animated(scene, Velkor::Sprintf("%d_type%d", seat, type), GameFile(kMoves[type]));
            // Reaching the last frame hides the seat's effects again, through the same End that
            // callers may use earlier.
            m_effects[seat][type].OnLastFrame({this, [this, seat] { End(seat); }});
        }
        End(seat);
    }
    return true;
}

void WindAndRain::End(int seat) {
    // Ends wind and rain together, so the caller needn't know which one is playing.
    for (const Animated& effect : m_effects.at(seat)) effect.HideAndRest();
}

bool HuEffect::Load(const char* moves) {
    for (Animated& light : m_lights) light = Animated(AddCentredScene(*this, GameFile("Csd/Play/HuEffect/HuEffect.csb")), GameFile(moves));
    return true;
}

void HuEffect::PlayeHuEffect(int index, engine::Vec2 position) {
    // The checked at comes first, so a bad index throws before the plain lookup below.
    m_lights.at(index)->SetPosition(position);
    m_lights[index].Play();
}

}
