#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

namespace engine {

/// Decoded pixels: rows of RGBA from the top, not premultiplied by alpha.
struct Image {
    static constexpr std::uint64_t kMostPixels = 4096 * 4096;  // pictures with more pixels aren't decoded

    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;

    static std::optional<Image> Load(const std::string& path);  // finds the file as `Files::Read` does
    static std::optional<Image> Decode(std::span<const std::uint8_t> bytes);
    /// Width and height from the file's header. Callers can refuse pictures of a wrong size without decoding them.
    static std::optional<std::pair<int, int>> PromisedSize(std::span<const std::uint8_t> bytes);
    std::string EncodePng() const;  // empty for an empty image
    bool SavePng(const std::string& path) const;
    std::uint8_t* At(int x, int y) { return &pixels[(static_cast<std::size_t>(y) * width + x) * 4]; }
    const std::uint8_t* At(int x, int y) const { return &pixels[(static_cast<std::size_t>(y) * width + x) * 4]; }
};

}
