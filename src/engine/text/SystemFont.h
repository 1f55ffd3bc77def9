#pragma once
#include <cstdint>
#include <vector>

namespace engine {

/// The one font that is used for every font name. It has Latin letters and Traditional Chinese characters. Main thread only.
/// It is searched for in the usual system folders. The environment variable SORVANTA_FONT can name another file or folder.
class SystemFont {
public:
    // Measures of lines and characters, as fractions of the font size.
    static constexpr float kLineHeight = 1.2f;
    static constexpr float kBaseline = 0.24f;  // height of the baseline above the line's lower edge
    static float Advance(char32_t character);

    struct Style {
        float size = 0;     // pixels
        float outline = 0;  // pixels around the glyph
        float blur = 0;
        bool solid = false;  // glyph and outline as one shape
    };
    /// A rendered glyph with two coverage values per pixel: first that of the glyph with its outline, then that of the glyph alone. For a
    /// solid style, both are that of the whole shape.
    struct Bitmap {
        int width = 0, height = 0;
        int left = 0, top = 0;  // position of the upper left corner, relative to the pen position on the baseline, y up
        std::vector<std::uint8_t> pixels;
    };
    static Bitmap Draw(char32_t character, const Style& style);
};

}
