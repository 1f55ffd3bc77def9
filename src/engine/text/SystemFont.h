#pragma once
#include <cstdint>
#include <vector>

namespace engine {

/// The one font that every font name stands for: it has Latin and Traditional Chinese. Main thread only.
/// It is looked for where systems install it; the environment variable SORVANTA_FONT names another file or folder.
class SystemFont {
public:
    // Shares of the font size.
    static constexpr float kLineHeight = 1.2f;
    static constexpr float kBaseline = 0.24f;  // above the line's lower edge
    static float Advance(char32_t character);

    struct Style {
        float size = 0;     // pixels
        float outline = 0;  // pixels around the glyph
        float blur = 0;
        bool solid = false;  // glyph and outline as one shape
    };
    /// Two coverages a pixel: the shape with its outline, and the glyph alone (or the one solid shape).
    struct Bitmap {
        int width = 0, height = 0;
        int left = 0, top = 0;  // of its upper left corner from the pen on the baseline, y up
        std::vector<std::uint8_t> pixels;
    };
    static Bitmap Draw(char32_t character, const Style& style);
};

}
