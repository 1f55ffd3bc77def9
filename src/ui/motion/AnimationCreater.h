#pragma once
#include <string>

#include "engine/Callback.h"

namespace engine {
class FlickAnimation;
class Node;
class Sprite;
}

namespace PvMobile {

/// Loads animations as they were drawn, whatever content scale the program's pictures have.
class AnimationCreater {
public:
    /// A figure whose moves are a scene file's, with a sheet of its own; at half speed. Null when one of the files is missing.
    static engine::Node* GetArmature(const std::string& name, const std::string& imageFile, const std::string& sheetFile,
                                     const std::string& descriptionFile);
    static engine::Node* GetArmature(const std::string& name);  // "name.png", "name.plist" and "name.xml"

    static engine::FlickAnimation* GetFlick(const std::string& path);  // null when it can't be loaded
    /// Are "path.flick" and "path.png" both there, packaged or downloaded? Then the path becomes the file's.
    static bool IsFlickFileExist(std::string& path);

    /// Moves up by the distance and back, for ever.
    static void RunUpAndDown(engine::Node* sprite, float distance, float duration);
    /// The first sprite's picture where the mask is opaque.
    static engine::Sprite* maskedSpriteWithSprite(engine::Sprite* textureSprite, engine::Sprite* maskSprite);
};

/// Loads scene files and plays their clips.
class MossCreater {
public:
    static engine::Node* GetMossView(const std::string& path);  // null when there is no such file
    /// In place of the node's other actions. The callback comes at the clip's end, in a loop each time; at once for a clip of one frame.
    static void RunAnim(engine::Node* node, const std::string& sceneFile, const std::string& animationName, bool loop,
                        engine::Callback<void()> callback = {});
};

}
