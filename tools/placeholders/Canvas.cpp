/*
 * Draws boxes, ellipses and text straight into an image of four bytes per pixel. Ellipses and
 * characters go through Blend, which mixes by coverage and ignores places outside the picture,
 * whereas Fill overwrites pixels. Name looks for a size that fits and hands each character to
 * Character. Both get their measures from the system font, and fontMutex guards each access to it.
 */
#include "Canvas.h"

#include <map>
#include <mutex>

#include "engine/text/SystemFont.h"
#include "engine/text/TextLayout.h"

Canvas::Colour Canvas::ColourOf(const Row& row) {
    for (const std::string& word : row.words) {
        // The first word of the right form wins. "#102030" gets "ff" appended and so is opaque;
        // nine characters bring their own alpha.
        if (!word.starts_with('#') || (word.size() != 7 && word.size() != 9)) continue;
        const auto value = static_cast<std::uint32_t>(std::stoul(word.substr(1) + (word.size() == 7 ? "ff" : ""), nullptr, 16));
        return {static_cast<std::uint8_t>(value >> 24), static_cast<std::uint8_t>(value >> 16), static_cast<std::uint8_t>(value >> 8),
                static_cast<std::uint8_t>(value)};
    }
    std::uint32_t hash = 2166136261u;
    // Only the bytes of the name count, so the colour is the same in each run. The cast keeps
    // characters beyond ASCII from being extended with their sign where char is signed.
    for (char c : row.name) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
    // Middle tones, so that white and black texts can be read on them.
    const auto tone = [hash](int shift) { return static_cast<std::uint8_t>(90 + (hash >> shift) % 120); };
    // The shifts take different bits for each channel; each lies between 90 and 209.
    return {tone(0), tone(9), tone(18)};
}

void Canvas::Blend(int x, int y, Colour colour, int coverage) {
    if (x < 0 || y < 0 || x >= m_image.width || y >= m_image.height || coverage <= 0) return;
    std::uint8_t* pixel = m_image.At(x, y);
    // The new colour takes its share first, and the old pixel fills what remains. Full coverage
    // with alpha 128 on an opaque pixel gives 128 and 127, so 200 over 100 becomes 150.
    const int over = coverage * colour.a / 255, under = pixel[3] * (255 - over) / 255, alpha = over + under;
    // Both are fully transparent, and the division below would be by zero.
    if (!alpha) return;
    for (int i = 0; i < 3; ++i) {
        const int part = i == 0 ? colour.r : i == 1 ? colour.g : colour.b;
        pixel[i] = static_cast<std::uint8_t>((part * over + pixel[i] * under) / alpha);
    }
    pixel[3] = static_cast<std::uint8_t>(alpha);
}

// Replaces the pixels with their alpha, without mixing. The loops are cut to the picture, and a
// width or height below 1 draws nothing. The copy needs Colour to stay four bytes in the order of
// the image.
void Canvas::Fill(int x, int y, int width, int height, Colour colour) {
    for (int row = std::max(0, y); row < std::min(y + height, m_image.height); ++row)
        for (int column = std::max(0, x); column < std::min(x + width, m_image.width); ++column)
            std::memcpy(m_image.At(column, row), &colour, 4);
}

void Canvas::Shape(int x, int y, int width, int height, Colour colour, bool round) {
    const int edge = std::min(width, height) > 30 ? 2 : 1;
    if (!round) {
        // The inner box overwrites the dark one, so even a half-transparent colour isn't tinted by
        // it.
        Fill(x, y, width, height, Darker(colour));
        Fill(x + edge, y + edge, width - 2 * edge, height - 2 * edge, colour);
        return;
    }
    const float radiusX = static_cast<float>(width) / 2, radiusY = static_cast<float>(height) / 2, radius = std::min(radiusX, radiusY);
    for (int row = 0; row < height; ++row)
        for (int column = 0; column < width; ++column) {
            const float dx = (static_cast<float>(column) + 0.5f - radiusX) / radiusX,
                        dy = (static_cast<float>(row) + 0.5f - radiusY) / radiusY;
            // The distance from the centre is 1 on the ellipse. Scaling by the smaller radius is
            // exact for a circle only.
            const float inside = (1 - std::sqrt(dx * dx + dy * dy)) * radius;  // pixels, about
            // Adding a half softens the border over one pixel: a pixel centre right on the outline
            // gets a coverage of 127.
            Blend(x + column, y + row, inside < static_cast<float>(edge) ? Darker(colour) : colour,
                  static_cast<int>(std::clamp(inside + 0.5f, 0.0f, 1.0f) * 255));
        }
}

namespace {

/// The system font serves one thread at a time; what it has drawn serves all.
std::mutex fontMutex;

// Keeps each drawn glyph for good. The reference stays valid after the lock is released, because a
// std::map doesn't move its entries when others are added.
const engine::SystemFont::Bitmap& Glyph(char32_t character, int size, float rim) {
    static std::map<std::tuple<char32_t, int, float>, engine::SystemFont::Bitmap> known;
    const std::lock_guard lock(fontMutex);
    auto [entry, isNew] = known.try_emplace({character, size, rim});
    if (isNew) entry->second = engine::SystemFont::Draw(character, {static_cast<float>(size), rim, 0, false});
    return entry->second;
}

// Gives the advance for size 1; callers multiply. It takes the lock itself, so it must not be
// called while fontMutex is held.
float Advance(char32_t character) {
    const std::lock_guard lock(fontMutex);
    return engine::SystemFont::Advance(character);
}

}

int Canvas::Character(char32_t character, int x, int baseline, int size, Colour colour, bool rim) {
    const auto& glyph = Glyph(character, size, rim ? std::max(1.0f, static_cast<float>(size) / 16) : 0);
    // Each glyph pixel holds two coverages, first the rim's, then the character's. The rim goes
    // down first; without one only the second pass runs.
    for (int pass = rim ? 0 : 1; pass < 2; ++pass)
        for (int row = 0; row < glyph.height; ++row)
            for (int column = 0; column < glyph.width; ++column)
                Blend(x + glyph.left + column, baseline - glyph.top + row, pass ? colour : Colour{30, 20, 10},
                      glyph.pixels[(static_cast<std::size_t>(row) * glyph.width + column) * 2 + pass]);
    return static_cast<int>(std::lround(Advance(character) * static_cast<float>(size)));
}

void Canvas::Name(const std::string& text, int x, int y, int width, int height, Colour colour) {
    // The first size that fits wins. Several lines are allowed only from 15 down, and if even 9 is
    // too large, nothing is drawn.
    for (int size : {28, 20, 15, 11, 9}) {
        const auto layout = engine::TextLayout::Make(text, static_cast<float>(width - 6),
                                                     [size](char32_t c) { return Advance(c) * static_cast<float>(size); });
        const int lineHeight = size * 23 / 20, lines = static_cast<int>(layout.lines.size());
        if (layout.width > static_cast<float>(width - 4) || lines * lineHeight > height - 2 || (lines > 1 && size > 15)) continue;
        int baseline = y + (height - lines * lineHeight) / 2 + size * 19 / 20;
        for (const auto& line : layout.lines) {
            float pen = static_cast<float>(x) + (static_cast<float>(width) - line.width) / 2;
            for (std::size_t i = line.start; i < line.end; ++i) {
                // Only the drawing place is rounded. The pen keeps its fraction, so errors don't
                // add up along the line.
                Character(layout.characters[i], static_cast<int>(std::lround(pen)), baseline, size, colour, false);
                pen += Advance(layout.characters[i]) * static_cast<float>(size);
            }
            baseline += lineHeight;
        }
        return;
    }
}
