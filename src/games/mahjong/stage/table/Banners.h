#pragma once
#include <array>

#include "engine/pictures/Sprite.h"

namespace LumoMJ {

/// The words over the table before a hand: "抓位" while the seats aren't drawn, and the one of the flowers.
class Banners {
public:
    void ShowSeatDraw(engine::Node& table);  // makes all of them the first time
    void FadeSeatDraw();
    void HideSeatDraw();

    void FlashFlowers();
    void HideFlowers();

private:
    void Build(engine::Node& table);

    engine::Strong<engine::Sprite> m_ground, m_flowers;
    std::array<engine::Strong<engine::Sprite>, 2> m_characters;
};

}
