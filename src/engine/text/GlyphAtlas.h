#pragma once
#include "engine/pictures/Texture.h"
#include "engine/text/SystemFont.h"

namespace engine {

/// Rendered glyphs of the system font. They are on pages, which are textures that all texts share.
class GlyphAtlas {
public:
    struct Glyph {
        Texture* page = nullptr;  // null: nothing to draw
        Rect place;               // pixels, relative to the pen position on the baseline, y up
        Rect spot;                // texture coordinates, from the upper left
    };
    static const Glyph* Find(char32_t character, const SystemFont::Style& style);  // null if the glyph hasn't been added
    static const Glyph& Add(char32_t character, const SystemFont::Style& style);

    /// Changes when the atlas has been emptied, for example because it was full. All glyphs from before must then be looked up again.
    static std::uint32_t Generation();
};

}
