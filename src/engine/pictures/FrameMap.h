#pragma once
#include "engine/draw/Renderer.h"
#include "engine/pictures/SpriteFrame.h"

namespace engine {

/// Finds the pixels of a sprite frame in its texture. Points of the frame's full picture are given as fractions of its size, with y up.
struct FrameMap {
    FrameMap(const SpriteFrame& frame, bool flipX, bool flipY);

    Affine toTexture;
    Rect filled;  // the part of the picture that has pixels, as fractions of the picture's size: sheets leave out transparent edges

    Vertex At(Vec2 share, Vec2 place, Rgba colour) const {
        const Vec2 spot = toTexture.Apply(share);
        return {place.x, place.y, spot.x, spot.y, colour};
    }
    /// Draws this part of the picture, stretched to fill `place`.
    void Draw(Renderer& renderer, Texture* texture, const Rect& part, const Rect& place, Rgba colour, Blend blend = {},
              Effect effect = Effect::Plain) const;
};

}
