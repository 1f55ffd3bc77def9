#pragma once
#include <array>

#include "games/mahjong/views/Scene.h"

// Effects of the thirteen-tile game, which no table shows at present.
namespace LumoMJ {

/// Wind or rain over the seat of a player who makes a kong.
class WindAndRain : public engine::Node {
public:
    enum Type { Wind, Rain };

    bool Init() override;
    void PlayAndPause(int seat, int type, bool loop) { m_effects.at(seat).at(type).ShowAndPlay(loop); }
    void End(int seat);

private:
    std::array<std::array<Animated, 2>, 4> m_effects;
};

/// Four lights for a win.
class HuEffect : public engine::Node {
public:
    void PlayeHuEffect(int index, engine::Vec2 position);

protected:
    bool Load(const char* moves);

private:
    std::array<Animated, 4> m_lights;
};

class UpHuEffect : public HuEffect {
public:
    bool Init() override { return Load("Csd/Play/HuEffect/Seabed_light_upper.csb"); }
};

class DownHuEffect : public HuEffect {
public:
    bool Init() override { return Load("Csd/Play/HuEffect/Seabed_light_under.csb"); }
};

}
