/*
 * Keeps rendered glyphs so that each combination of character and style needs to be drawn only
 * once until the atlas is emptied. A caller tries `Find` first and calls `Add` if it returns null;
 * `Add` renders the glyph, copies it to the last page and stores its place under the key. When the
 * last of the permitted pages is full, everything is dropped at once and `Generation` changes,
 * which makes earlier glyph pointers and references invalid.
 */
#include "engine/text/GlyphAtlas.h"

#include <cmath>

#include "engine/system/Backend.h"

namespace engine {

namespace {

constexpr int kPageSize = 1024;
constexpr std::size_t kPages = 12;
constexpr std::size_t kRowBytes = kPageSize * 2;

struct Page {
    Strong<Texture> texture;
    int x = 1, y = 1, rowHeight = 0;  // the next free place in the last row

    /// Finds a place for a glyph. Glyphs are arranged in rows, with one empty pixel between them. Returns false if the page is full.
    bool Place(int width, int height, int& left, int& top) {
        // After a glyph of 600 by 50 at (1, 1), another one of that size doesn't fit beside it and
        // goes to (1, 52).
        if (x + width >= kPageSize) {
            x = 1;
            y += rowHeight + 1;
            rowHeight = 0;
        }
        if (y + height >= kPageSize || x + width >= kPageSize) return false;
        left = x;
        top = y;
        x += width + 1;
        rowHeight = std::max(rowHeight, height);
        return true;
    }
};

struct Atlas {
    std::unordered_map<std::uint64_t, GlyphAtlas::Glyph> glyphs;
    std::vector<Page> pages;
    // Starts at 1, so that the 0 of a default `Label::Layout::Made` doesn't match it.
    std::uint32_t generation = 1;

    void Empty() {
        glyphs.clear();
        pages.clear();
        ++generation;
    }
};

// Never destroyed, so that it can still be used while the process ends.
Atlas& GetAtlas() {
    static Atlas& atlas = *new Atlas;
    return atlas;
}

// Packs the character into bits 0 to 20, the size from bit 21, the outline from 38, the blur from
// 48 and `solid` at 58. Sizes count in quarters of a pixel, so 20 and 20.1 both become 80 and
// share a glyph.
std::uint64_t KeyOf(char32_t character, const SystemFont::Style& style) {
    const auto quarters = [](float value) { return static_cast<std::uint64_t>(std::lround(value * 4)); };
    return character | quarters(style.size) << 21 | (quarters(style.outline) & 0x3FF) << 38 | (quarters(style.blur) & 0x3FF) << 48 |
           std::uint64_t{style.solid} << 58;
}

}

std::uint32_t GlyphAtlas::Generation() { return GetAtlas().generation; }

const GlyphAtlas::Glyph* GlyphAtlas::Find(char32_t character, const SystemFont::Style& style) {
    const auto found = GetAtlas().glyphs.find(KeyOf(character, style));
    return found == GetAtlas().glyphs.end() ? nullptr : &found->second;
}

const GlyphAtlas::Glyph& GlyphAtlas::Add(char32_t character, const SystemFont::Style& style) {
    Atlas& atlas = GetAtlas();
    const std::uint64_t key = KeyOf(character, style);
    const SystemFont::Bitmap bitmap = SystemFont::Draw(character, style);
    // A bitmap without pixels, or one too large for an empty page, is stored without a page.
    // `Find` then returns it, and it isn't rendered again.
    if (bitmap.width <= 0 || bitmap.height <= 0 || bitmap.width > kPageSize - 2 || bitmap.height > kPageSize - 2)
        return atlas.glyphs[key] = {};

    int left = 0, top = 0;
    if (atlas.pages.empty() || !atlas.pages.back().Place(bitmap.width, bitmap.height, left, top)) {
        if (atlas.pages.size() == kPages) atlas.Empty();
        // The atlas object is never destroyed, so its textures have to be released at shut down.
        // This comes after `Empty`, which also leads to a new first page.
        if (atlas.pages.empty()) AtShutDown([] { GetAtlas().Empty(); });
        auto texture = Strong<Texture>::Adopt(new Texture);
        texture->m_width = texture->m_height = kPageSize;
        texture->m_channels = 2;
        texture->m_pixels.reserve(kRowBytes * kPageSize);  // filled as rows are needed, so that no single frame has to clear it all
        atlas.pages.push_back({std::move(texture)});
        // Succeeds on a new page: the largest bitmap let through is 1022, and 1 + 1022 is below
        // 1024.
        atlas.pages.back().Place(bitmap.width, bitmap.height, left, top);
    }
    Texture& page = *atlas.pages.back().texture;
    const int end = top + bitmap.height + 1;  // with the empty row below
    // Grow only, because a lower glyph in the same row must not cut off a higher one. `end` is at
    // most 1024, so the reserved memory suffices.
    page.m_pixels.resize(std::max(page.m_pixels.size(), kRowBytes * end));
    for (int y = 0; y < bitmap.height; ++y)
        std::copy_n(&bitmap.pixels[static_cast<std::size_t>(y) * bitmap.width * 2], bitmap.width * 2,
                    &page.m_pixels[(static_cast<std::size_t>(top + y) * kPageSize + left) * 2]);
    page.MarkChanged(top, end);

    constexpr float kPage = kPageSize;
    const Size size{static_cast<float>(bitmap.width), static_cast<float>(bitmap.height)};
    // `place` has y up from the baseline: a top of 20 and a height of 25 give a lower edge of -5.
    return atlas.glyphs[key] = {&page,
                                {{static_cast<float>(bitmap.left), static_cast<float>(bitmap.top - bitmap.height)}, size},
                                {{static_cast<float>(left) / kPage, static_cast<float>(top) / kPage}, size / kPage}};
}

}
