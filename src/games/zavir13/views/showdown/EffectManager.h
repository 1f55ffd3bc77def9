#pragma once
#include <string>

#include "engine/tree/Node.h"
#include "games/zavir13/rules/Card.h"
#include "games/zavir13/rules/HandTypes.h"

namespace engine {
class Sprite;
}

namespace Zavir13 {

/// Makes the effects of the showdown. Each is a new node around its own origin, whose actions run once it is added; none tells its end.
class EffectManager {
public:
    struct AnimationDesc {
        std::string sheet, frameFormat, number;
    };

    static engine::Node* GetEffectByType(ShowCardType type);  // of a pile; empty for a type that has none

    // Celebrations, from the smallest up
    static engine::Node* GetSpecialTypeI(ShowCardType type, const DEALLPUTCARD& cards);
    static engine::Node* GetSpecialTypeII(ShowCardType type, const DEALLPUTCARD& cards);
    static engine::Node* GetSpecialTypeIII(ShowCardType type, const DEALLPUTCARD& cards);
    static engine::Node* GetDoubleMonster(const DEALLPUTCARD& cards);
    static engine::Node* GetHomeRun();
    /// The one of these that belongs to the type; else an empty node.
    static engine::Node* GetSpecialEffect(ShowCardType type, const DEALLPUTCARD& cards);

    static std::string GetBannerByType(ShowCardType type);
    static engine::Sprite* GetAnimationByDesc(const AnimationDesc& descriptor);  // one frame of a sheet that isn't kept
};

}
