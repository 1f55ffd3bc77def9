#pragma once
#include <utility>

#include "engine/pictures/Image.h"

/// The format of nearly all pictures.
namespace engine::png {

/// Width and height, without decoding. Nothing for another format, a file that is cut off or damaged, or a picture that is too large.
std::optional<std::pair<int, int>> SizeIfWhole(std::span<const std::uint8_t> bytes);

std::string Encode(const Image& image);

}
