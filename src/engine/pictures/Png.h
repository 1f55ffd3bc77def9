#pragma once
#include <utility>

#include "engine/pictures/Image.h"

/// Reads and writes PNG, the format of nearly all pictures.
namespace engine::png {

/// Width and height, without decoding. Empty for another format, a file that is cut off or damaged, or a picture that is too large.
std::optional<std::pair<int, int>> SizeIfWhole(std::span<const std::uint8_t> bytes);

constexpr std::size_t kStartBytes = 33, kEndBytes = 12;  // how much `SizeIfItEnds` needs of a file's start and end
/// Like `SizeIfWhole`, but needs only the first `kStartBytes` and the last `kEndBytes` of the file. Damage between them isn't noticed.
std::optional<std::pair<int, int>> SizeIfItEnds(std::string_view start, std::string_view end);

/// Fast decoder for the kind of PNG that `Encode` and the build write. Empty for other kinds, which SDL_image must decode.
std::optional<Image> DecodeOurs(std::span<const std::uint8_t> bytes);

/// Returns the same picture as a PNG that is safe for SDL_image. It contains only what the pixels need, because texts, colour profiles
/// and surplus rows could unpack to gigabytes. Empty for another format, and if the PNG is damaged, too large or lacks rows.
std::string OnlyPixels(std::span<const std::uint8_t> bytes);

std::string Encode(const Image& image);

}
