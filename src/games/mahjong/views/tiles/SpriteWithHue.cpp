/*
 * Passes each new hue, and changes to the sprite's look, on to the filter.
 */
#include "games/mahjong/views/tiles/SpriteWithHue.h"

namespace LumoMJ {

SpriteWithHue::SpriteWithHue() { SetEffect(engine::Effect::Filter); }

void SpriteWithHue::setHue(float hue) {
    m_hue = hue;
    updateColor();
}

void SpriteWithHue::OnLookChanged() { updateColor(); }

}
