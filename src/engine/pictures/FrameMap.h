#pragma once
#include "engine/draw/Renderer.h"
#include "engine/pictures/SpriteFrame.h"

namespace engine {

/// Where the pixels of a frame lie: points of the full picture, as shares of its size with y up, to texture coordinates.
struct FrameMap {
    FrameMap(const SpriteFrame& frame, bool flipX, bool flipY);

    Affine toTexture;
    Rect filled;  // shares; a sheet leaves out the empty edges

    Vertex At(Vec2 share, Vec2 place, Rgba colour) const {
        const Vec2 spot = toTexture.Apply(share);
        return {place.x, place.y, spot.x, spot.y, colour};
    }
    /// Stretches this part of the picture over `place`.
    void Draw(Renderer& renderer, Texture* texture, const Rect& part, const Rect& place, Rgba colour, Blend blend = {},
              Effect effect = Effect::Plain) const;
};

}
