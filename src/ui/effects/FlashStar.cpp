/*
 * Builds a star that runs through three pictures and back, then pauses; the length of the pause,
 * the speed and the angle are drawn at random once per star.
 */
#include "ui/effects/FlashStar.h"

#include "core/Random.h"
#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"

using namespace engine;
using Velkor::GenRandomUint;

Sprite* FlashStar::GetFlashStar() {
    std::vector<Strong<SpriteFrame>> frames;
    for (const int number : {1, 2, 3, 2, 1})
        frames.push_back(SpriteFrame::Whole(Textures::Load(Velkor::Sprintf("CommonResource/FlashStar%d.png", number))));
    Sprite* star = Sprite::Create(frames.front());
    // Moves `frames` away, so the sprite must take its first picture before this.
    FrameAnimation* twinkle = FrameAnimation::Create(std::move(frames), 0.2f + 0.01f * static_cast<float>(GenRandomUint(0, 9)));
    star->RunAction(Forever(Sequence({Animate(twinkle), Delay(0.1f * static_cast<float>(GenRandomUint(0, 14)))})));
    star->SetRotation(static_cast<float>(GenRandomUint(0, 179)));
    return star;
}
