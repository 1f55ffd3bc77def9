/*
 * Builds quads from two triangles and premultiplies colours.
 */
#include "engine/draw/Renderer.h"

namespace engine {

void Renderer::Quad(Texture* texture, const Vertex (&corners)[4], const Affine& toWorld, Blend blend, Effect effect) {
    static constexpr std::uint16_t kIndices[] = {0, 1, 2, 0, 2, 3};
    Triangles(texture, corners, kIndices, toWorld, blend, effect);
}

Rgba Premultiplied(Rgb colour, std::uint8_t alpha) {
    // Adding 127 rounds to the nearest: 201 at alpha 128 gives 25855 / 255 = 101, not 100.
    const auto times = [alpha](std::uint8_t part) { return static_cast<std::uint8_t>((part * alpha + 127) / 255); };
    return {times(colour.r), times(colour.g), times(colour.b), alpha};
}

}
