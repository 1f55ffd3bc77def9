/*
 * Works out where a sprite frame's pixels lie in its texture, and draws parts of the frame. The
 * constructor reduces trimming, turning and flipping to one affine map and one filled rectangle.
 * Draw then only clips to that rectangle and maps corners, so it needs no special cases for turned
 * or flipped frames.
 */
#include "engine/pictures/FrameMap.h"

namespace engine {

FrameMap::FrameMap(const SpriteFrame& frame, bool flipX, bool flipY) {
    const Rect pixels = frame.Pixels();
    const Size full = frame.FullSize(), piece = pixels.size;
    const auto* texture = frame.GetTexture();
    if (!texture || full.width <= 0 || full.height <= 0) return;

    // The piece's upper left corner in the full picture, y down.
    const float left = (full.width - piece.width) / 2 + frame.Offset().x, top = (full.height - piece.height) / 2 - frame.Offset().y;
    // For a full picture of 100 by 50 with a piece of 40 by 20 at offset (10, 5), `left` is 40 and
    // `top` is 10, so the piece starts at (0.4, 0.4).
    filled = {left / full.width, 1 - (top + piece.height) / full.height, piece.width / full.width, piece.height / full.height};

    const auto spot = [&](float shareX, float shareY) -> Vec2 {
        const float x = shareX * full.width - left, y = (1 - shareY) * full.height - top;
        // A turned piece lies a quarter turn clockwise in the sheet: its upper left corner moves
        // to x = piece.height, y = 0.
        const Vec2 inSheet = frame.IsTurned() ? Vec2{piece.height - y, x} : Vec2{x, y};
        return {(pixels.MinX() + inSheet.x) / static_cast<float>(texture->PixelWidth()),
                (pixels.MinY() + inSheet.y) / static_cast<float>(texture->PixelHeight())};
    };
    const float x0 = flipX ? 1 : 0, y0 = flipY ? 1 : 0;
    const Vec2 origin = spot(x0, y0), right = spot(1 - x0, y0) - origin, up = spot(x0, 1 - y0) - origin;
    toTexture = {right.x, right.y, up.x, up.y, origin.x, origin.y};
    // Mirrors the filled part within the picture: 0.4 to 0.8 becomes 0.2 to 0.6.
    if (flipX) filled.origin.x = 1 - filled.MaxX();
    if (flipY) filled.origin.y = 1 - filled.MaxY();
}

void FrameMap::Draw(Renderer& renderer, Texture* texture, const Rect& part, const Rect& place, Rgba colour, Blend blend,
                    Effect effect) const {
    const Vec2 low{std::max(part.MinX(), filled.MinX()), std::max(part.MinY(), filled.MinY())};
    const Vec2 high{std::min(part.MaxX(), filled.MaxX()), std::min(part.MaxY(), filled.MaxY())};
    if (low.x >= high.x || low.y >= high.y) return;
    // Clipping shrinks the drawn area too: if `part` spans 0 to 0.5 and pixels start at 0.25,
    // drawing starts halfway across `place`.
    const auto corner = [&](float x, float y) {
        return At({x, y},
                  {place.MinX() + (x - part.MinX()) / part.size.width * place.size.width,
                   place.MinY() + (y - part.MinY()) / part.size.height * place.size.height},
                  colour);
    };
    renderer.Quad(texture, {corner(low.x, low.y), corner(high.x, low.y), corner(high.x, high.y), corner(low.x, high.y)}, renderer.World(),
                  blend, effect);
}

}
