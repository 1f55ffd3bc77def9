#include "engine/pictures/Decoding.h"

#include "engine/pictures/Png.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

std::span<const std::uint8_t> AsBytes(const std::string& text) { return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()}; }

}

std::shared_ptr<Decoding> Decoding::Open(const std::string& path, Change change) {
    auto bytes = Files::Read(path);
    if (!bytes) return nullptr;
    auto decoding = std::make_shared<Decoding>();
    decoding->m_bytes = std::move(*bytes);
    decoding->m_change = std::move(change);
    if (const auto size = png::SizeIfWhole(AsBytes(decoding->m_bytes))) {
        std::tie(decoding->m_width, decoding->m_height) = *size;
        return decoding;
    }
    // Only a PNG has checksums: whether another file is broken shows when it is decoded.
    decoding->Finish();
    return decoding->m_pixels.empty() ? nullptr : decoding;
}

void Decoding::Work() {
    std::optional<Image> image = Image::Decode(AsBytes(m_bytes));
    std::string().swap(m_bytes);
    if (!image) return;
    if (m_width == 0) std::tie(m_width, m_height) = std::pair(image->width, image->height);
    if (m_change) m_change(*image);
    m_pixels = std::move(image->pixels);
    MultiplyByAlpha(m_pixels);
}

std::vector<std::uint8_t> Decoding::TakePixels() {
    Finish();
    return std::move(m_pixels);
}

void MultiplyByAlpha(std::vector<std::uint8_t>& pixels) {
    std::uint8_t* const end = pixels.data() + pixels.size();
    for (std::uint8_t* pixel = pixels.data(); pixel != end; pixel += 4) {
        const unsigned alpha = pixel[3];
        if (alpha == 255) continue;
        for (int part = 0; part < 3; ++part) pixel[part] = static_cast<std::uint8_t>((pixel[part] * alpha + 127) / 255);
    }
}

}
