#include "engine/pictures/Texture.h"

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/GlDevice.h"
#include "engine/system/Backend.h"

namespace engine {

Texture::Texture() = default;

Texture::~Texture() {
    if (m_name) GlDevice::Forget(*this);
}

Texture* Texture::Create(Image image) {
    if (image.width <= 0 || image.height <= 0) return nullptr;
    auto* texture = new Texture;
    texture->Replace(std::move(image));
    texture->ReleaseLater();
    return texture;
}

Size Texture::ContentSize() const { return Size{static_cast<float>(m_width), static_cast<float>(m_height)} / Screen::ContentScale(); }

void Texture::Replace(Image image) {
    if (m_name) GlDevice::Forget(*this);
    m_width = image.width;
    m_height = image.height;
    m_pixels = std::move(image.pixels);
    std::uint8_t* const end = m_pixels.data() + m_pixels.size();
    for (std::uint8_t* pixel = m_pixels.data(); pixel != end; pixel += 4) {
        const unsigned alpha = pixel[3];
        if (alpha == 255) continue;
        for (int part = 0; part < 3; ++part) pixel[part] = static_cast<std::uint8_t>((pixel[part] * alpha + 127) / 255);
    }
}

void Texture::MarkChanged(int fromRow, int toRow) {
    const bool none = m_changedFrom == m_changedTo;
    m_changedFrom = none ? fromRow : std::min(m_changedFrom, fromRow);
    m_changedTo = none ? toRow : std::max(m_changedTo, toRow);
}

namespace {

// Never destroyed: textures may go after the static objects.
auto& Cache() {
    static auto& cache = *new std::unordered_map<std::string, Strong<Texture>>;
    return cache;
}

}

Texture* Textures::Load(const std::string& path) {
    if (Texture* known = Find(path)) return known;
    return Reload(path);
}

Texture* Textures::Find(const std::string& path) {
    auto found = Cache().find(path);
    return found == Cache().end() ? nullptr : found->second.Get();
}

Texture* Textures::Reload(const std::string& path) {
    auto image = Image::Load(path);
    if (!image) return nullptr;
    if (Texture* known = Find(path)) {
        known->Replace(std::move(*image));
        return known;
    }
    Texture* texture = Texture::Create(std::move(*image));
    if (!texture) return nullptr;
    texture->m_path = path;
    texture->m_lastUse = Loop::FrameNumber();
    if (Cache().empty()) AtShutDown(RemoveAll);
    Cache()[path] = texture;
    return texture;
}

void Textures::Remove(const std::string& path) { Cache().erase(path); }

void Textures::RemoveUnused() {
    std::erase_if(Cache(), [](const auto& entry) { return entry.second->ReferenceCount() == 1; });
}

void Textures::Trim() {
    constexpr std::size_t kUnusedBytes = 24 << 20;
    std::vector<Texture*> unused;
    for (const auto& [path, texture] : Cache()) {
        if (texture->ReferenceCount() == 1)
            unused.push_back(texture);
        else
            texture->m_lastUse = Loop::FrameNumber();
    }
    std::ranges::sort(unused, std::greater(), &Texture::m_lastUse);
    std::size_t bytes = 0;
    for (const Texture* texture : unused) {
        bytes += std::size_t{4} * texture->m_width * texture->m_height;
        if (bytes > kUnusedBytes) Remove(std::string(texture->m_path));
    }
}

void Textures::RemoveAll() { Cache().clear(); }

std::size_t Textures::Count() { return Cache().size(); }

}
