#pragma once
#include <string>

#include "engine/Geometry.h"

namespace engine {
class Node;
class Sprite;
}

/// Backgrounds from one small picture: tiled, or mirrored from a half or a quarter.
class BatchSpriteCreater {
public:
    static engine::Node* GetTileBackground(engine::Node* node, const std::string& image, engine::Size size);
    static engine::Node* GetTileBackground(engine::Node* node, const std::string& image);  // as large as the window

    /// The picture and its mirror image side by side, the picture on the left. `ratio` is how much they overlap: 0 meet, 0.5 cover each
    /// other.
    static engine::Sprite* GetMirrorSprite(const std::string& image, float ratio);
    // On a sprite that is there already; again with another picture to exchange it.
    static engine::Sprite* GetMirrorSprite(engine::Sprite* sprite, engine::Vec2 position, const std::string& image, float ratio);
    static engine::Sprite* GetMirrorSprite(engine::Sprite* sprite, engine::Size size, engine::Vec2 position, const std::string& image,
                                           float ratio);

    /// The picture is the upper left quarter. In the middle of the screen.
    static engine::Sprite* Get4MirrorSprite(engine::Sprite* sprite, const std::string& image);
};
