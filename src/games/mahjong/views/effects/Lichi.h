#pragma once
#include <array>

#include "games/mahjong/views/Scene.h"

namespace LumoMJ {

/// The circle that stays at a seat whose player has declared a ready hand.
class Lichi : public engine::Node {
public:
    bool Init() override;
    void PlayAndPause(int view, bool loop) { m_circles.at(view).ShowAndPlay(loop); }
    void End(int view) { m_circles.at(view).HideAndRest(); }

private:
    std::array<Animated, 4> m_circles;
};

}
