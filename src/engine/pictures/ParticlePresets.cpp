/*
 * Builds two ready-made emitters in code rather than from a list: a shared helper sets blending,
 * colours, lifetime and a matching rate, and each preset then adjusts speed, sizes and, for the
 * burst, the emission.
 */
#include "engine/pictures/Particles.h"

namespace engine {
namespace {

/// Makes an emitter with additive blending, whose particles fade out.
Particles* CreateGlowing(const std::string& picture, int total, float life, std::array<float, 3> colour) {
    auto* glow = Particles::Create({});
    if (!picture.empty()) glow->SetPicture(picture);
    glow->SetBlend({kBlendOne, kBlendOne});
    Particles::Settings& set = glow->Set();
    set.total = total;
    set.life = {life, life / 2};
    // At total / life, new particles come about as fast as old ones end.
    set.emissionRate = static_cast<float>(total) / life;
    set.angle = {90, 360};
    std::copy(colour.begin(), colour.end(), set.startColour);
    std::fill_n(set.endColour, 4, 0.0f);
    return glow;
}

}

Particles* Particles::CreateSun(const std::string& picture) {
    Particles* sun = CreateGlowing(picture, 350, 1, {0.75f, 0.25f, 0.1f});
    sun->Set().speed = {20, 5};
    sun->Set().startSize = sun->Set().endSize = {30, 10};
    return sun;
}

Particles* Particles::CreateExplosion(const std::string& picture) {
    Particles* burst = CreateGlowing(picture, 400, 2, {1, 0.6f, 0.2f});
    Settings& set = burst->Set();
    set.duration = 0.1f;
    // Replaces the helper's rate of 400 / 2 = 200 per second by 400 / 0.1 = 4000, so the whole
    // total is due within the duration.
    set.emissionRate = static_cast<float>(set.total) / set.duration;
    set.speed = {70, 40};
    set.startSize = {15, 10};
    set.endSize = {15, 10};
    std::fill_n(set.startColourVariance, 3, 0.2f);
    return burst;
}

}
