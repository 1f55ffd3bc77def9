#pragma once
#include <string>

#include "engine/tree/Node.h"
#include "games/zavir13/rules/Card.h"
#include "games/zavir13/rules/HandTypes.h"

namespace engine {
class Sprite;
}

namespace Zavir13 {

/// Creates the effects of the showdown. Each effect is a new node with its middle at the origin. Its animation begins
/// when the node is added to the scene. There is no callback for its end.
class EffectManager {
public:
    struct AnimationDesc {
        std::string sheet, frameFormat, number;
    };

    static engine::Node* GetEffectByType(ShowCardType type);  // effect of a pile; an empty node if the type has none

    // Effects of whole hands
    static engine::Node* GetSpecialTypeI(ShowCardType type, const DEALLPUTCARD& cards);
    static engine::Node* GetSpecialTypeII(ShowCardType type, const DEALLPUTCARD& cards);
    static engine::Node* GetSpecialTypeIII(ShowCardType type, const DEALLPUTCARD& cards);
    static engine::Node* GetDoubleMonster(const DEALLPUTCARD& cards);
    static engine::Node* GetHomeRun();
    /// Returns the effect of a whole hand for this type, or an empty node if there is none.
    static engine::Node* GetSpecialEffect(ShowCardType type, const DEALLPUTCARD& cards);

    static std::string GetBannerByType(ShowCardType type);
    static engine::Sprite* GetAnimationByDesc(const AnimationDesc& descriptor);  // loads the sheet only to take one frame from it
};

}
