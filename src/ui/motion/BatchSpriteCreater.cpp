/*
 * Composes larger pictures from one small image: a tiled background, a picture mirrored left to
 * right, or one mirrored in both directions. The parts become children of the node that the caller
 * passes in, whose content size is set to match. The mirrored halves are found again by their
 * tags, so calling `GetMirrorSprite` again changes the same two children, whereas the other
 * builders add new children at each call.
 */
#include "ui/motion/BatchSpriteCreater.h"

#include <algorithm>
#include <cmath>

#include "engine/Loop.h"
#include "engine/pictures/BatchNode.h"
#include "engine/pictures/Sprite.h"
#include "ui/layout/DisplayFix.h"

using engine::Node;
using engine::Size;
using engine::Sprite;
using engine::Vec2;
using PvMobile::DisplayFix;

namespace {

// Other children of a mirrored sprite must not use these tags, or `Half` could take them for its
// own.
constexpr int kLeftHalf = 50001, kRightHalf = 50002;

Sprite* Half(Sprite& parent, int tag) {
    if (auto* half = parent.ChildOf<Sprite>(tag)) return half;
    Sprite* half = Sprite::Create();
    half->SetFlipped(tag == kRightHalf, false);
    parent.AddChild(half, 0, tag);
    return half;
}

}

Node* BatchSpriteCreater::GetTileBackground(Node* node, const std::string& image) {
    return GetTileBackground(node, image, engine::Screen::WindowSize());
}

Node* BatchSpriteCreater::GetTileBackground(Node* node, const std::string& image, Size size) {
    node->SetAnchor(0, 0);
    node->SetContentSize(size);
    auto* tiles = engine::BatchNode::Create(image);
    node->AddChild(tiles);
    const Size tile = tiles->GetTexture() ? tiles->GetTexture()->ContentSize() : Size();
    // Without a usable texture the node is returned without tiles. This also prevents a division
    // by 0 below.
    if (tile.width <= 0 || tile.height <= 0) return node;
    // Rounded up, so the last column and row may reach beyond `size`. A size of 100 x 50 with
    // tiles of 30 x 30 gives 4 x 2 = 8 tiles.
    const auto columns = static_cast<int>(std::ceil(size.width / tile.width)),
               rows = static_cast<int>(std::ceil(size.height / tile.height));
    for (int i = 0; i < columns * rows; ++i) {
        auto* sprite = Sprite::Create(tiles->GetTexture());
        sprite->SetAnchor(0, 0);
        // Fills row by row from the lower left: with 4 columns, tile 5 is in column 1 of row 1.
        sprite->SetPosition(tile.At(static_cast<float>(i % columns), static_cast<float>(i / columns)));
        tiles->AddChild(sprite);
    }
    return node;
}

Sprite* BatchSpriteCreater::GetMirrorSprite(const std::string& image, float ratio) {
    return GetMirrorSprite(Sprite::Create(), Vec2(), image, ratio);
}

Sprite* BatchSpriteCreater::GetMirrorSprite(Sprite* sprite, Vec2 position, const std::string& image, float ratio) {
    Sprite* half = Half(*sprite, kLeftHalf);
    // The picture is set here just to learn its size: a half of 100 x 40 gives a sprite of 200 x
    // 40.
    half->SetPicture(image);
    return GetMirrorSprite(sprite, {half->ContentSize().width * 2, half->ContentSize().height}, position, image, ratio);
}

Sprite* BatchSpriteCreater::GetMirrorSprite(Sprite* sprite, Size size, Vec2 position, const std::string& image, float ratio) {
    ratio = std::min(ratio, 1.0f);
    sprite->SetContentSize(size);
    sprite->SetPosition(position);
    for (const int tag : {kLeftHalf, kRightHalf}) {
        Sprite* half = Half(*sprite, tag);
        half->SetPicture(image);
        // `ratio` is the part of its width by which each half reaches across the middle. With a
        // width of 100 and 0.1, the anchors are 0.9 and 0.1, so the halves overlap by 20 points.
        // With 0 they just touch.
        half->SetAnchor(tag == kLeftHalf ? 1 - ratio : ratio, 0.5f);
        half->SetPosition(DisplayFix::Center(sprite));
    }
    return sprite;
}

Sprite* BatchSpriteCreater::Get4MirrorSprite(Sprite* sprite, const std::string& image) {
    for (const bool right : {false, true}) {
        for (const bool lower : {false, true}) {
            auto* quarter = Sprite::Create(image);
            quarter->SetFlipped(right, lower);
            // Each quarter is anchored at its inner corner. The image itself is the upper left
            // quarter, and the others are flipped.
            quarter->SetAnchor(right ? 0 : 1, lower ? 1 : 0);
            const Size size = quarter->ContentSize();
            // All four corners meet here, in the middle of the doubled size: quarters of 50 x 30
            // meet at (50, 30) in a sprite of 100 x 60.
            quarter->SetPosition(size.width, size.height);
            sprite->SetContentSize(size * 2);
            sprite->AddChild(quarter);
        }
    }
    sprite->SetPosition(DisplayFix::Center());
    return sprite;
}
