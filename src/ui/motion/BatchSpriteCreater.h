#pragma once
#include <string>

#include "engine/Geometry.h"

namespace engine {
class Node;
class Sprite;
}

/// Creates a large picture from a small one, which is either tiled, or a half or quarter that is mirrored.
class BatchSpriteCreater {
public:
    static engine::Node* GetTileBackground(engine::Node* node, const std::string& image, engine::Size size);
    static engine::Node* GetTileBackground(engine::Node* node, const std::string& image);  // the background is as large as the design area

    /// The picture with its mirror image to the right. At the `ratio` 0 they only touch, at 0.5 they cover each other completely.
    static engine::Sprite* GetMirrorSprite(const std::string& image, float ratio);
    // Shows the picture and its mirror image on an existing sprite. Call the function again to change the picture.
    static engine::Sprite* GetMirrorSprite(engine::Sprite* sprite, engine::Vec2 position, const std::string& image, float ratio);
    static engine::Sprite* GetMirrorSprite(engine::Sprite* sprite, engine::Size size, engine::Vec2 position, const std::string& image,
                                           float ratio);

    /// The picture becomes the upper left quarter of the sprite, and its mirror images fill the rest. The sprite is moved to the middle of
    /// the screen.
    static engine::Sprite* Get4MirrorSprite(engine::Sprite* sprite, const std::string& image);
};
