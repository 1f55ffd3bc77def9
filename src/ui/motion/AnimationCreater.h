#pragma once
#include <string>

#include "engine/Callback.h"

namespace engine {
class FlickAnimation;
class Node;
class Sprite;
}

namespace PvMobile {

/// Loads animations, and moves or masks sprites. The files of animations are always read with one pixel per point, whatever
/// `Screen::ContentScale` is.
class AnimationCreater {
public:
    /// Loads a scene file with its sheet of pictures, and shows the first frame of its animation. Null if a file is missing.
    static engine::Node* GetArmature(const std::string& name, const std::string& imageFile, const std::string& sheetFile,
                                     const std::string& descriptionFile);
    static engine::Node* GetArmature(const std::string& name);  // loads "name.png", "name.plist" and "name.xml"

    static engine::FlickAnimation* GetFlick(const std::string& path);  // null if the animation can't be loaded
    /// Returns true if "path.flick" and "path.png" both exist, downloaded or as a part of the app. `path` then becomes the path of the
    /// ".flick" file.
    static bool IsFlickFileExist(std::string& path);

    /// Moves the sprite up by the distance and back, for ever.
    static void RunUpAndDown(engine::Node* sprite, float distance, float duration);
    /// Returns a sprite that shows `textureSprite` only where `maskSprite` is opaque.
    static engine::Sprite* maskedSpriteWithSprite(engine::Sprite* textureSprite, engine::Sprite* maskSprite);
};

/// Loads scene files and plays their clips.
class MossCreater {
public:
    static engine::Node* GetMossView(const std::string& path);  // null if the file is missing or broken
    /// Plays a clip, and stops the node's other actions. Does nothing if the file has no animation. `callback` is called when the clip
    /// ends. With `loop`, it is called after each repetition. If the clip has only one frame or doesn't exist, it is called immediately.
    static void RunAnim(engine::Node* node, const std::string& sceneFile, const std::string& animationName, bool loop,
                        engine::Callback<void()> callback = {});
};

}
