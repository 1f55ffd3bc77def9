#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace practice::web {

/// A PNG picture; `colour` gives 0xRRGGBBAA for each pixel, from the top left.
std::string Png(std::uint32_t width, std::uint32_t height, const std::function<std::uint32_t(std::uint32_t x, std::uint32_t y)>& colour);

/// What the build has drawn for this path from the "web/" rows of resources/art: its own picture, or else one of those named "any…" in its
/// folder or the nearest above, always the same one. Empty when nothing is drawn.
std::string PictureFor(const std::string& path);

}
