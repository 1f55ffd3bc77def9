#pragma once
#include <string>

#include "engine/Geometry.h"

namespace PvMobile {

/// The picture beside the offer on the page `DepositFavorLayer`.
struct DepositFavorPic {
    std::string picture;
    engine::Vec2 position;  // fractions of the size of the picture's parent
    float scale = 1;
};

}
