/*
 * Turns single characters into advances and coverage bitmaps with FreeType, using one face that is
 * opened on first use and kept until the process ends. `Advance` works in unscaled font units and
 * caches most results. `Draw` sets the size on the shared face, loads the outline, strokes or
 * blurs it as the style asks, and packs two coverage values per pixel. Without a face, `Advance`
 * falls back to estimated widths and `Draw` returns an empty bitmap.
 */
#include "engine/text/SystemFont.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_GLYPH_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <utility>

#include "engine/Loop.h"

namespace engine {

namespace {

// `face` stays null if FreeType can't start or no font opens, so users of it must test it. The
// stroker is made only once there is a face.
struct Face {
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    FT_Stroker stroker = nullptr;

    Face() {
        if (FT_Init_FreeType(&library)) return;
        const char* set = std::getenv("SORVANTA_FONT");
        // The first path that works wins, and the environment variable comes first. Each path is
        // tried as a file and then as a folder.
        for (const char* path :
             {set ? set : "", "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", "/system/fonts/NotoSansCJK-Regular.ttc",
              "/usr/share/fonts/noto-cjk/NotoSansCJK-Bold.ttc", "/usr/share/fonts/google-noto-cjk/NotoSansCJK-Bold.ttc", "/system/fonts"})
            if (*path && (Open(path) || OpenOneIn(path))) break;
        if (face)
            FT_Stroker_New(library, &stroker);
        else
            Log("SystemFont: no font found, so texts have no glyphs; SORVANTA_FONT can name one");
    }

    /// Opens a font file. Some files hold one face for each region: this takes the face for Traditional Chinese, or else the first.
    bool Open(const char* path) {
        if (FT_New_Face(library, path, 0, &face)) {
            face = nullptr;
            return false;
        }
        // The count is read before the loop, because `face` may be replaced inside it.
        const FT_Long faces = face->num_faces;
        for (FT_Long i = 0; i < faces; ++i) {
            FT_Face other = nullptr;
            if (FT_New_Face(library, path, i, &other)) continue;
            if (std::string_view(other->family_name ? other->family_name : "").ends_with(" TC")) {
                // The face opened first is released here, so that just one stays open.
                FT_Done_Face(face);
                face = other;
                return true;
            }
            FT_Done_Face(other);
        }
        return true;
    }

    /// Opens a suitable font in the folder. It may have any name, since some makers of phones install fonts of their own.
    bool OpenOneIn(const char* folder) {
        // Pairs sort by the flag first and then by path. A path with "Serif" in it gets true and
        // so comes after all those with false.
        std::vector<std::pair<bool, std::string>> fonts;  // those without serifs first
        std::error_code none;
        // With the error code, a missing folder or a plain file gives an empty range instead of an
        // exception.
        for (const auto& file : std::filesystem::directory_iterator(folder, none)) {
            const std::string path = file.path().string();
            fonts.emplace_back(path.find("Serif") != path.npos, path);
        }
        std::ranges::sort(fonts);
        return std::ranges::any_of(fonts, [this](const auto& font) {
            if (!Open(font.second.c_str())) return false;
            if (HasOurCharacters()) return true;
            // Leaves `face` null, so that the constructor sees a failure if no other font in the
            // folder fits.
            FT_Done_Face(std::exchange(face, nullptr));
            return false;
        });
    }

    /// Some fonts have no Latin letters, and those for Japan or mainland China may lack characters that are used in Taiwan.
    bool HasOurCharacters() const {
        // FreeType returns glyph index 0 for a character that the font lacks, so one missing
        // sample rejects the font. Bitmap fonts are rejected too, as `Draw` needs outlines to
        // stroke.
        constexpr std::u32string_view kTelling = U"A0ｉ妳們嗎";
        return FT_IS_SCALABLE(face) && std::ranges::all_of(kTelling, [this](char32_t c) { return FT_Get_Char_Index(face, c) != 0; });
    }
};

// Never destroyed, so that it can still be used while the process ends.
const Face& GetFace() {
    static const Face& face = *new Face;
    return face;
}

// Control characters, zero-width characters and variation selectors take no space and get no
// bitmap, even if the font has a glyph for them.
bool IsInvisible(char32_t c) {
    return c < 0x20 || (c >= 0x7F && c < 0xA0) || (c >= 0x200B && c <= 0x200F) || (c >= 0xFE00 && c <= 0xFE0F) || c == 0xFEFF;
}

float FindAdvance(char32_t c) {
    if (IsInvisible(c)) return 0;
    const FT_Face face = GetFace().face;
    // Without a font, narrow characters count as half the font size and those from 0x2E80 on as
    // the full size, so that texts can still be laid out.
    if (!face) return c < 0x2E80 ? 0.5f : 1.0f;
    FT_Fixed advance = 0;
    // Without scaling, the advance is in font units. For example, 500 units in a face with 1000
    // units per em give 0.5.
    if (FT_Get_Advance(face, FT_Get_Char_Index(face, c), FT_LOAD_NO_SCALE, &advance)) return 0;
    return static_cast<float>(advance) / static_cast<float>(face->units_per_EM);
}

/// A shape with one coverage value per pixel.
struct Mask {
    // `left` and `top` place the first pixel relative to the pen. Rows run downwards from `top`,
    // while y points up.
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<std::uint8_t> pixels;

    // With `top` 10, a y of 9 is row 1. Positions outside the mask count as uncovered.
    std::uint8_t At(int x, int y) const {  // relative to the pen on the baseline, y up
        x -= left;
        y = top - y;
        return x < 0 || y < 0 || x >= width || y >= height ? 0 : pixels[static_cast<std::size_t>(y) * width + x];
    }
    // Adds an empty border. `left` and `top` move along with it, so the shape keeps its place
    // relative to the pen.
    void Grow(int by) {
        Mask grown{left - by, top + by, width + 2 * by, height + 2 * by, {}};
        grown.pixels.resize(static_cast<std::size_t>(grown.width) * grown.height);
        for (int y = 0; y < height; ++y)
            std::copy_n(&pixels[static_cast<std::size_t>(y) * width], width,
                        &grown.pixels[static_cast<std::size_t>(y + by) * grown.width + by]);
        *this = std::move(grown);
    }
};

/// Renders the glyph, and frees it.
Mask ToMask(FT_Glyph glyph) {
    Mask mask;
    // The last argument lets FreeType destroy the source glyph when it succeeds. After a failure
    // the source still exists and must be freed here.
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, 1)) {
        FT_Done_Glyph(glyph);
        return mask;
    }
    const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph);
    mask = {bitmap->left, bitmap->top, static_cast<int>(bitmap->bitmap.width), static_cast<int>(bitmap->bitmap.rows), {}};
    mask.pixels.resize(static_cast<std::size_t>(mask.width) * mask.height);
    // Copied row by row, because the pitch of a FreeType bitmap may differ from its width.
    for (int y = 0; y < mask.height; ++y)
        std::copy_n(bitmap->bitmap.buffer + static_cast<std::ptrdiff_t>(y) * bitmap->bitmap.pitch, mask.width,
                    mask.pixels.data() + static_cast<std::size_t>(y) * mask.width);
    FT_Done_Glyph(glyph);
    return mask;
}

/// Averages neighbouring pixels along rows and columns, twice. The result is close to a Gaussian blur.
void Blur(Mask& mask, int radius) {
    // Each of the two rounds spreads the shape by `radius` on every side, so this border holds all
    // of the result.
    mask.Grow(2 * radius);
    const int window = 2 * radius + 1;
    std::vector<std::uint8_t> line;
    // Keeps a running sum over `window` pixels and writes the average at their middle; pixels
    // beyond the ends count as 0. With radius 1, a single 255 becomes 85, 85, 85. The two strides
    // let the same code run along rows or columns. Results go to `line` first, since the sum must
    // later subtract the original values.
    const auto pass = [&](int count, int length, std::size_t nextLine, std::size_t nextPixel) {
        line.resize(static_cast<std::size_t>(length));
        for (int l = 0; l < count; ++l) {
            std::uint8_t* pixels = &mask.pixels[static_cast<std::size_t>(l) * nextLine];
            int sum = 0;
            for (int i = 0; i < length + radius; ++i) {
                if (i < length) sum += pixels[static_cast<std::size_t>(i) * nextPixel];
                if (i >= window) sum -= pixels[static_cast<std::size_t>(i - window) * nextPixel];
                if (i >= radius) line[static_cast<std::size_t>(i - radius)] = static_cast<std::uint8_t>(sum / window);
            }
            for (int i = 0; i < length; ++i) pixels[static_cast<std::size_t>(i) * nextPixel] = line[static_cast<std::size_t>(i)];
        }
    };
    const auto width = static_cast<std::size_t>(mask.width);
    for (int times = 0; times < 2; ++times) {
        pass(mask.height, mask.width, width, 1);
        pass(mask.width, mask.height, 1, width);
    }
}

}

float SystemFont::Advance(char32_t character) {
    // A negative entry means not yet measured. Characters from 0x10000 on are outside the table
    // and are measured at each call.
    static std::vector<float> known(0x10000, -1.0f);
    if (character >= known.size()) return FindAdvance(character);
    float& advance = known[character];
    if (advance < 0) advance = FindAdvance(character);
    return advance;
}

SystemFont::Bitmap SystemFont::Draw(char32_t character, const Style& style) {
    const Face& font = GetFace();
    FT_Glyph glyph = nullptr;
    // FreeType takes sizes in 1/64 point, and at 72 dpi a point is a pixel, so size 24 becomes
    // 1536. The size must be set before the glyph is loaded.
    if (!font.face || IsInvisible(character) || FT_Set_Char_Size(font.face, 0, std::lround(style.size * 64), 72, 72) ||
        FT_Load_Glyph(font.face, FT_Get_Char_Index(font.face, character), FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT) ||
        FT_Get_Glyph(font.face->glyph, &glyph))
        return {};

    Mask outer;
    if (style.outline > 0) {
        FT_Stroker_Set(font.stroker, std::lround(style.outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        // The stroker gets a copy of the pointer and doesn't destroy its source, so `glyph` can
        // still be rendered below. `ToMask` frees each of them.
        FT_Glyph stroked = glyph;
        if (!FT_Glyph_StrokeBorder(&stroked, font.stroker, 0, 0)) outer = ToMask(stroked);
    }
    Mask inner = ToMask(glyph);
    // Without an outline, or if stroking failed, the glyph itself is the outer shape.
    if (outer.pixels.empty()) outer = inner;
    if (style.solid) {
        // The blur radius is half of `blur`, but at least 1. A blur of 4 gives radius 2, which
        // widens the mask by 4 pixels on each side.
        if (style.blur > 0 && !outer.pixels.empty()) Blur(outer, std::max(1, static_cast<int>(std::lround(style.blur / 2))));
        inner = outer;
    }
    Bitmap bitmap{outer.width, outer.height, outer.left, outer.top, {}};
    bitmap.pixels.reserve(outer.pixels.size() * 2);
    for (int y = 0; y < outer.height; ++y)
        for (int x = 0; x < outer.width; ++x) {
            // The two masks may differ in size and origin, so the glyph is looked up by its
            // position relative to the pen. The maximum below keeps the first value from falling
            // under the second.
            const std::uint8_t glyphHere = inner.At(outer.left + x, outer.top - y);
            bitmap.pixels.push_back(std::max(glyphHere, outer.pixels[static_cast<std::size_t>(y) * outer.width + x]));
            bitmap.pixels.push_back(glyphHere);
        }
    return bitmap;
}

}
