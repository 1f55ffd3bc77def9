#pragma once
#include "engine/pictures/Sprite.h"

struct FlashStar {
    /// Creates a star that twinkles for ever. Its rotation and speed are random, so that several stars look different.
    static engine::Sprite* GetFlashStar();
};
