#pragma once
#include <utility>

#include "engine/pictures/Image.h"

/// The format of nearly all pictures.
namespace engine::png {

/// Width and height, without decoding. Nothing for another format, a file that is cut off or damaged, or a picture that is too large.
std::optional<std::pair<int, int>> SizeIfWhole(std::span<const std::uint8_t> bytes);

/// The same from so many bytes at the start and the end of a file. Damage between them doesn't show.
constexpr std::size_t kStartBytes = 33, kEndBytes = 12;
std::optional<std::pair<int, int>> SizeIfItEnds(std::string_view start, std::string_view end);

/// Decodes what `Encode` and the build write, straight into the pixels. Nothing for other kinds of PNG: a library knows those.
std::optional<Image> DecodeOurs(std::span<const std::uint8_t> bytes);

/// The same picture for the library, without what no pixel comes from: texts, profiles and further rows may unpack to gigabytes. Empty if
/// rows are missing.
std::string OnlyPixels(std::span<const std::uint8_t> bytes);

std::string Encode(const Image& image);

}
