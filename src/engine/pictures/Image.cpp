#include "engine/pictures/Image.h"

#include <SDL_image.h>
#include <zlib.h>

#include "engine/system/Files.h"

namespace engine {

std::optional<Image> Image::Load(const std::string& path) {
    auto bytes = Files::Read(path);
    if (!bytes) return std::nullopt;
    return Decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
}

std::optional<Image> Image::Decode(std::span<const std::uint8_t> bytes) {
    static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
    (void)formats;
    if (bytes.empty()) return std::nullopt;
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

namespace {

void Append32(std::string& out, std::uint32_t value) {
    for (int shift = 24; shift >= 0; shift -= 8) out += static_cast<char>(value >> shift);
}

void AppendChunk(std::string& out, const char (&type)[5], std::string_view data) {
    Append32(out, static_cast<std::uint32_t>(data.size()));
    const std::size_t start = out.size();
    out.append(type, 4).append(data);
    Append32(out, static_cast<std::uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(&out[start]), static_cast<uInt>(out.size() - start))));
}

}

// Written here since SDL's own writer packs as hard as it can, and the build draws thousands of pictures.
std::string Image::EncodePng() const {
    if (width <= 0 || height <= 0) return {};
    std::string header;
    Append32(header, static_cast<std::uint32_t>(width));
    Append32(header, static_cast<std::uint32_t>(height));
    header.append("\x08\x06\0\0\0", 5);  // 8 bits each of RGBA

    const std::size_t row = static_cast<std::size_t>(width) * 4;
    std::string rows((row + 1) * height, '\0');
    for (int y = 0; y < height; ++y) {
        // Each row as its difference from the one above, which is mostly zeros.
        char* to = &rows[(row + 1) * y];
        const std::uint8_t *from = At(0, y), *above = y ? At(0, y - 1) : nullptr;
        *to++ = above ? 2 : 0;
        for (std::size_t i = 0; i < row; ++i) to[i] = static_cast<char>(from[i] - (above ? above[i] : 0));
    }
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    if (compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()), rows.size(), 3) != Z_OK)
        return {};
    packed.resize(size);

    std::string png("\x89PNG\r\n\x1a\n", 8);
    AppendChunk(png, "IHDR", header);
    AppendChunk(png, "IDAT", packed);
    AppendChunk(png, "IEND", {});
    return png;
}

bool Image::SavePng(const std::string& path) const {
    const std::string png = EncodePng();
    return !png.empty() && Files::Write(path, png);
}

}
