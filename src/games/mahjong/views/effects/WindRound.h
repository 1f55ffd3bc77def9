#pragma once
#include "games/mahjong/views/Scene.h"

namespace LumoMJ {

/// The banner that shows the winds at the start of a round.
class WindRound : public engine::Node {
public:
    bool Init() override;
    void show(int roundWind, int seatWind, engine::Callback<void()> done = {});

private:
    Animated m_banner;
};

}
