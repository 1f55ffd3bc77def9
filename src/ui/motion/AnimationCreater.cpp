/*
 * Builds animated nodes from files, and gives existing sprites a motion or a mask. The loaders
 * check for their files or pass on a null result, so callers must expect null. While a file is
 * read, a `ContentScaleScope` sets the content scale to 1, which is why the real scale is fetched
 * before it. Armatures start their timeline as they are loaded, whereas scenes from `GetMossView`
 * get theirs from `RunAnim`.
 */
#include "ui/motion/AnimationCreater.h"

#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/scenes/FlickAnimation.h"
#include "engine/scenes/SceneFile.h"
#include "engine/scenes/SceneRoot.h"
#include "engine/scenes/Timeline.h"
#include "engine/system/Files.h"
#include "engine/tree/RenderTexture.h"

namespace PvMobile {

using engine::Files;
using engine::Node;
using engine::Sprite;

namespace {

Node* NoResource() {
    engine::Log("Can't find armature resource.");
    return nullptr;
}

}

Node* AnimationCreater::GetArmature(const std::string& name, const std::string& imageFile, const std::string& sheetFile,
                                    const std::string& descriptionFile) {
    if (!Files::Exists(imageFile) || !Files::Exists(sheetFile) || !Files::Exists(descriptionFile)) return NoResource();
    const float scale = engine::Screen::ContentScale();
    const engine::ContentScaleScope atOne(1);
    // The sheet is added before the scene is loaded, so that the scene can find its pictures.
    // Nothing here removes it again.
    engine::SpriteFrames::AddSheet(sheetFile, imageFile);
    Node* armature = engine::SceneFile::Load(descriptionFile);
    if (!armature) return nullptr;
    armature->SetName(name);
    armature->SetScale(scale);
    if (auto* timeline = engine::Timeline::Create(descriptionFile)) {
        // The timeline runs at half the rate given in the scene's data, for example 30 for 60. A
        // root of another type leaves the rate as it is.
        if (const auto* root = dynamic_cast<engine::SceneRoot*>(armature)) timeline->SetFrameRate(root->Data()->framesPerSecond * 0.5f);
        armature->RunAction(timeline);
    }
    return armature;
}

Node* AnimationCreater::GetArmature(const std::string& name) { return GetArmature(name, name + ".png", name + ".plist", name + ".xml"); }

engine::FlickAnimation* AnimationCreater::GetFlick(const std::string& path) {
    const float scale = engine::Screen::ContentScale();
    const engine::ContentScaleScope atOne(1);
    auto* flick = engine::FlickAnimation::Create(path);
    if (flick) flick->SetScale(1 / scale);
    return flick;
}

bool AnimationCreater::IsFlickFileExist(std::string& path) {
    // The writable folder comes first, so a downloaded animation wins over one in the app. Both
    // files must be in the same place. `path` must come without an extension, and stays unchanged
    // if the result is false.
    for (const std::string& start : {Files::WritablePath() + path, path}) {
        if (!Files::Exists(start + ".flick") || !Files::Exists(start + ".png")) continue;
        path = start + ".flick";
        return true;
    }
    return false;
}

void AnimationCreater::RunUpAndDown(Node* sprite, float distance, float duration) {
    // The targets are fixed points based on the position at the time of the call, so the motion
    // doesn't drift. In the first round the sprite is already at `start`, and rests there for one
    // `duration` before it rises.
    const engine::Vec2 start = sprite->Position();
    sprite->RunAction(
        engine::Forever(engine::Sequence({engine::MoveTo(duration, start), engine::MoveTo(duration, start + engine::Vec2{0, distance})})));
}

Sprite* AnimationCreater::maskedSpriteWithSprite(Sprite* textureSprite, Sprite* maskSprite) {
    const engine::Size size = maskSprite->ContentSize();
    auto* canvas = engine::RenderTexture::Create(static_cast<int>(size.width), static_cast<int>(size.height));
    // Moves both sprites so that their lower left corners meet that of the canvas, provided that
    // their anchors are in the middle. The arguments keep their new positions and blend modes.
    for (Sprite* sprite : {maskSprite, textureSprite}) sprite->SetPosition(sprite->ContentSize().At(0.5f, 0.5f));
    // The mask is copied with its alpha. The texture is then multiplied by the alpha found there
    // and replaces what was drawn: alpha 0.5 halves it, and 0 leaves nothing. The mask must
    // therefore be drawn first.
    maskSprite->SetBlend({engine::kBlendOne, engine::kBlendZero});
    textureSprite->SetBlend({engine::kBlendDestinationAlpha, engine::kBlendZero});
    canvas->Begin();
    canvas->DrawNode(maskSprite);
    canvas->DrawNode(textureSprite);
    canvas->End();
    return canvas->GetSprite();
}

Node* MossCreater::GetMossView(const std::string& path) { return Files::Exists(path) ? engine::SceneFile::Load(path) : NoResource(); }

void MossCreater::RunAnim(Node* node, const std::string& sceneFile, const std::string& animationName, bool loop,
                          engine::Callback<void()> callback) {
    auto* timeline = engine::Timeline::Create(sceneFile);
    // `callback` isn't called in this case.
    if (!node || !timeline) return;
    // Must come before `RunAction`, or it would stop the new timeline too.
    node->StopAllActions();
    node->RunAction(timeline);
    // Set before `PlayClip`, which may call it immediately.
    timeline->OnLastFrame(std::move(callback));
    timeline->PlayClip(animationName, loop);
}

}
