#include "engine/pictures/Image.h"

#include <SDL_image.h>

#include "engine/pictures/Png.h"
#include "engine/system/Files.h"

namespace engine {

namespace {

/// What the header of a PNG, JPEG, GIF or BMP promises; 0 for anything else. A few bytes may promise gigabytes.
std::uint64_t PixelsOf(std::span<const std::uint8_t> bytes) {
    const auto byte = [&](std::size_t at) -> std::uint64_t { return at < bytes.size() ? bytes[at] : 0; };
    const auto big = [&](std::size_t at) { return byte(at) << 8 | byte(at + 1); };
    const auto little = [&](std::size_t at) { return byte(at + 1) << 8 | byte(at); };
    const auto magnitude = [&](std::size_t at) -> std::uint64_t {
        return std::abs(std::int64_t{static_cast<std::int32_t>(little(at + 2) << 16 | little(at))});
    };
    const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    if (text.starts_with("\x89PNG")) return (big(16) << 16 | big(18)) * (big(20) << 16 | big(22));
    if (text.starts_with("BM")) return little(14) == 12 ? little(18) * little(20) : magnitude(18) * magnitude(22);
    if (text.starts_with("GIF8")) {
        std::size_t at = 13 + (byte(10) & 0x80 ? 6 << (byte(10) & 7) : 0);
        for (; byte(at) == '!'; ++at) {  // extensions, each a chain of blocks
            for (at += 2; byte(at) != 0;) at += byte(at) + 1;
        }
        return byte(at) == ',' ? little(at + 5) * little(at + 7) : 0;
    }
    if (!text.starts_with("\xFF\xD8")) return 0;
    for (std::size_t at = 2; byte(at) == 0xFF; at += byte(at + 1) == 0xFF ? 1 : 2 + big(at + 2)) {
        const std::uint64_t mark = byte(at + 1);
        if (mark < 0xC0 || (mark >= 0xD0 && mark <= 0xDA)) break;  // these have no length, or come after the size
        if (mark <= 0xCF && mark != 0xC4 && mark != 0xCC) return big(at + 5) * big(at + 7);
    }
    return 0;
}

}

std::optional<Image> Image::Load(const std::string& path) {
    auto bytes = Files::Read(path);
    if (!bytes) return std::nullopt;
    return Decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
}

std::optional<Image> Image::Decode(std::span<const std::uint8_t> bytes) {
    if (auto image = png::DecodeOurs(bytes)) return image;
    static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
    (void)formats;
    if (const std::uint64_t pixels = PixelsOf(bytes); pixels == 0 || pixels > kMostPixels) return std::nullopt;
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> decoded(IMG_Load_RW(source, 1), SDL_FreeSurface);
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
