#pragma once
#include "engine/pictures/Sprite.h"

struct FlashStar {
    /// A star that twinkles for ever, turned by chance and out of step with the others.
    static engine::Sprite* GetFlashStar();
};
