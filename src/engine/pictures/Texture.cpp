/*
 * Makes textures from images in memory or from files, and caches those from files by path. `Read`
 * takes only the size from the opened file at once, and leaves the pixels to a `Decoding`. The
 * cache holds one strong reference to each texture, so a count of 1 means that nothing else uses
 * it; `RemoveUnused` and `Trim` rely on this.
 */
#include "engine/pictures/Texture.h"

#include <algorithm>

#include "engine/Loop.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/GlDevice.h"
#include "engine/pictures/Decoding.h"
#include "engine/system/Backend.h"
#include "engine/system/View.h"

namespace engine {

Texture::Texture() = default;

Texture::~Texture() {
    if (m_name) GlDevice::Forget(*this);
}

Texture* Texture::Create(Image image) {
    if (image.width <= 0 || image.height <= 0) return nullptr;
    auto* texture = new Texture;
    texture->m_width = image.width;
    texture->m_height = image.height;
    texture->m_pixels = std::move(image.pixels);
    MultiplyByAlpha(texture->m_pixels);
    texture->ReleaseLater();
    return texture;
}

Texture* Texture::Create(const std::string& path, std::function<void(Image&)> change) {
    auto* texture = new Texture;
    // Comes before `Read`, so that a texture whose file can't be read is released as well.
    texture->ReleaseLater();
    return texture->Read(path, std::move(change)) ? texture : nullptr;
}

Size Texture::ContentSize() const { return Size{static_cast<float>(m_width), static_cast<float>(m_height)} / Screen::ContentScale(); }

bool Texture::Read(const std::string& path, std::function<void(Image&)> change) {
    // Nothing is changed until the file is open. If that fails, the texture keeps its old picture
    // and size.
    auto decoding = Decoding::Open(path, std::move(change));
    if (!decoding) return false;
    if (m_name) GlDevice::Forget(*this);
    m_width = decoding->Width();
    m_height = decoding->Height();
    m_decoding = std::move(decoding);
    if (View::DrawsFrames()) m_decoding->Start();
    return true;
}

void Texture::MarkChanged(int fromRow, int toRow) {
    // The rows run from `m_changedFrom` up to, but not including, `m_changedTo`; equal values mean
    // none. Marking 2 to 5 and then 10 to 12 gives 2 to 12, with the rows between.
    const bool none = m_changedFrom == m_changedTo;
    m_changedFrom = none ? fromRow : std::min(m_changedFrom, fromRow);
    m_changedTo = none ? toRow : std::max(m_changedTo, toRow);
}

namespace {

// Never destroyed, so that its textures aren't released while the process ends.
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
    // Reads into the existing object, so that its users see the new picture. On failure the result
    // is null, but the old texture stays in the cache.
    if (Texture* known = Find(path)) return known->Read(path) ? known : nullptr;
    Texture* texture = Texture::Create(path, {});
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
    // Puts the most recently used first, so the oldest are the ones that exceed the limit.
    std::ranges::sort(unused, std::greater(), &Texture::m_lastUse);
    std::size_t bytes = 0;
    for (const Texture* texture : unused) {
        // At 4 bytes per pixel, six textures of 1024 x 1024 fill the 24 MiB exactly and stay; a
        // seventh is dropped, as are all after it.
        bytes += std::size_t{4} * texture->m_width * texture->m_height;
        // The path is copied because `Remove` can destroy the texture that owns it.
        if (bytes > kUnusedBytes) Remove(std::string(texture->m_path));
    }
}

void Textures::RemoveAll() { Cache().clear(); }

std::size_t Textures::Count() { return Cache().size(); }

}
