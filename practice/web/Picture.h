#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace practice::web {

/// A PNG picture; `colour` gives 0xRRGGBBAA for each pixel, from the top left.
std::string Png(std::uint32_t width, std::uint32_t height, const std::function<std::uint32_t(std::uint32_t x, std::uint32_t y)>& colour);

/// A disc on a plain ground, in colours of its own for every name.
std::string PictureFor(const std::string& name, std::uint32_t size = 128);

}
