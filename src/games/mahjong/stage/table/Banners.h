#pragma once
#include <array>

#include "engine/pictures/Sprite.h"

namespace LumoMJ {

/// Banners over the table: "抓位" until the seats are drawn, and "補花" before the flowers of the deal are replaced.
class Banners {
public:
    void ShowSeatDraw(engine::Node& table);  // the first call creates all banners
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
