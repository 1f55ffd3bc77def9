#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace practice::web {

/// Returns a PNG picture. `colour` returns 0xRRGGBBAA for a pixel, counted from the top left.
std::string Png(std::uint32_t width, std::uint32_t height, const std::function<std::uint32_t(std::uint32_t x, std::uint32_t y)>& colour);

/// Returns the picture for this path, which the build has drawn from the lists in resources/art. If the path has no picture of its
/// own, returns one of the pictures named "any…" in its folder or the nearest folder above, always the same one. Empty if there is none.
std::string PictureFor(const std::string& path);

}
