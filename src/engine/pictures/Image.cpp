#include "engine/pictures/Image.h"

#include <cstring>
#include <memory>

#include <SDL_image.h>

#include "engine/pictures/Png.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

std::string_view AsText(std::span<const std::uint8_t> bytes) { return {reinterpret_cast<const char*>(bytes.data()), bytes.size()}; }

/// Width and height from the header of a JPEG.
std::optional<std::pair<int, int>> JpegSize(std::string_view text) {
    const auto byte = [&](std::size_t at) { return at < text.size() ? static_cast<std::uint8_t>(text[at]) : 0; };
    const auto big = [&](std::size_t at) { return byte(at) << 8 | byte(at + 1); };
    if (!text.starts_with("\xFF\xD8")) return std::nullopt;
    for (std::size_t at = 2; byte(at) == 0xFF; at += byte(at + 1) == 0xFF ? 1 : 2 + big(at + 2)) {
        const int mark = byte(at + 1);
        if (mark < 0xC0 || (mark >= 0xD0 && mark <= 0xDA)) break;  // these markers have no length, or come after the size
        if (mark <= 0xCF && mark != 0xC4 && mark != 0xCC) return std::pair(big(at + 7), big(at + 5));
    }
    return std::nullopt;
}

/// False for a JPEG that is too large or has no size, and for one with too many scans: a file can have so many that
/// decoding it takes minutes.
bool IsSoundJpeg(std::string_view text) {
    constexpr int kMostScans = 100;
    constexpr std::string_view kScan = "\xFF\xDA";
    int scans = 0;
    for (std::size_t at = text.find(kScan); at != text.npos; at = text.find(kScan, at + kScan.size())) ++scans;
    const auto [width, height] = JpegSize(text).value_or(std::pair(0, 0));
    const std::uint64_t pixels = std::uint64_t{1} * width * height;
    return pixels > 0 && pixels <= Image::kMostPixels && scans <= kMostScans;
}

/// Decodes with SDL_image. The bytes may come from the web, so they are checked first: SDL_image would read some
/// truncated PNGs forever. Its own format detection isn't used, since it would accept formats that the app doesn't
/// need.
SDL_Surface* Read(std::span<const std::uint8_t> bytes) {
    const std::string png = png::OnlyPixels(bytes);
    const std::string_view file = png.empty() ? AsText(bytes) : png;
    if (png.empty() && !IsSoundJpeg(file)) return nullptr;
    static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
    (void)formats;
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> source(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())),
                                                                    SDL_RWclose);
    return png.empty() ? IMG_LoadJPG_RW(source.get()) : IMG_LoadPNG_RW(source.get());
}

}

std::optional<Image> Image::Load(const std::string& path) {
    auto bytes = Files::Read(path);
    if (!bytes) return std::nullopt;
    return Decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
}

std::optional<std::pair<int, int>> Image::PromisedSize(std::span<const std::uint8_t> bytes) {
    const auto size = png::SizeIfWhole(bytes);
    return size ? size : JpegSize(AsText(bytes));
}

std::optional<Image> Image::Decode(std::span<const std::uint8_t> bytes) {
    if (auto image = png::DecodeOurs(bytes)) return image;
    std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> decoded(Read(bytes), SDL_FreeSurface);
    if (!decoded) return std::nullopt;
    if (decoded->format->format != SDL_PIXELFORMAT_RGBA32)
        decoded.reset(SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!decoded) return std::nullopt;

    Image image{decoded->w, decoded->h, {}};
    const std::size_t row = static_cast<std::size_t>(image.width) * 4;
    image.pixels.resize(row * image.height);
    for (int y = 0; y < image.height; ++y)
        std::memcpy(&image.pixels[row * y],
                    static_cast<const std::uint8_t*>(decoded->pixels) + static_cast<std::size_t>(decoded->pitch) * y, row);
    return image;
}

std::string Image::EncodePng() const { return png::Encode(*this); }

bool Image::SavePng(const std::string& path) const {
    const std::string bytes = EncodePng();
    return !bytes.empty() && Files::Write(path, bytes);
}

}
