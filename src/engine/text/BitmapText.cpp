/*
 * Lays out and draws text whose characters are cut from one picture. `Font::Load` or
 * `Font::FromStrip` fills a table of characters, `Changed` turns text and table into a list of
 * placed glyphs and sets the node's size, and `Draw` only emits one quad for each glyph of that
 * list. Layout is done in pixels of the picture with y going down; `m_pointsPerPixel` converts to
 * the node's units. The glyphs point into the font, so a method that replaces the font, text,
 * width or alignment has to call `Changed` before the next `Draw`.
 */
#include "engine/text/BitmapText.h"

#include <charconv>
#include <cmath>

#include "engine/Loop.h"
#include "engine/draw/Renderer.h"
#include "engine/pictures/Texture.h"
#include "engine/system/Files.h"
#include "engine/system/Missing.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// The characters of a ".fnt" file or of a picture with digits. All sizes are in pixels.
struct BitmapText::Font {
    struct Character {
        Rect spot;  // in the picture, from the top left
        Vec2 offset;
        float advance = 0;
    };
    Strong<Texture> texture;
    float lineHeight = 0;
    std::unordered_map<char32_t, Character> characters;

    static std::shared_ptr<const Font> Load(const std::string& path);
    static std::shared_ptr<const Font> FromStrip(const std::string& picture, int width, int height, char first);
};

// Holds a pointer into `Font::characters`. It stays valid because `m_font` keeps the font alive
// and a finished font is const.
struct BitmapText::Glyph {
    const Font::Character* character;
    Vec2 place;  // position of the upper left corner, in pixels
};

namespace {

/// The value of `key=value` or `key="value"` in a line of a ".fnt" file.
std::string_view ValueOf(std::string_view line, std::string_view key) {
    // Accept a match only as a whole key, at the start or after a space and directly before "=".
    // So "id" isn't found inside "width=12", and "x" isn't found in "xoffset=3".
    for (std::size_t at = line.find(key); at != line.npos; at = line.find(key, at + 1)) {
        const std::size_t after = at + key.size();
        if ((at && line[at - 1] != ' ') || after >= line.size() || line[after] != '=') continue;
        std::string_view value = line.substr(after + 1);
        // A quoted value ends at the next quote, so it may contain spaces. If the end mark is
        // missing, the value is the rest of the line.
        const char end = value.starts_with('"') ? '"' : ' ';
        if (end == '"') value.remove_prefix(1);
        return value.substr(0, value.find(end));
    }
    return {};
}

// Reads whole numbers only: "-3" gives -3 and "12.7" gives 12. A missing key or a value that isn't
// a number gives 0.
float NumberOf(std::string_view line, std::string_view key) {
    const std::string_view value = ValueOf(line, key);
    int number = 0;
    std::from_chars(value.data(), value.data() + value.size(), number);
    return static_cast<float>(number);
}

}

// Texts with the same path share one font. The table holds weak pointers, so a font goes away with
// its last text and is read again when it is next needed. Returns null if the file can't be read;
// the next call then tries again.
std::shared_ptr<const BitmapText::Font> BitmapText::Font::Load(const std::string& path) {
    static auto& known = *new std::unordered_map<std::string, std::weak_ptr<const Font>>;
    if (auto font = known[path].lock()) return font;
    const auto list = Files::Read(path);
    if (!list) {
        if (!path.empty()) ReportMissing("font", path);
        return nullptr;
    }
    auto font = std::make_shared<Font>();
    for (std::string_view rest = *list; !rest.empty();) {
        // The last line may lack a line feed; `end` is then the size of the rest, and the loop
        // stops because nothing remains.
        const std::size_t end = std::min(rest.find('\n'), rest.size());
        std::string_view line = rest.substr(0, end);
        rest.remove_prefix(std::min(end + 1, rest.size()));
        if (line.ends_with('\r')) line.remove_suffix(1);
        // The space matters: without it, a line that starts with "chars " would be taken for a
        // character too.
        if (line.starts_with("char ")) {
            font->characters[static_cast<char32_t>(std::lround(NumberOf(line, "id")))] = {
                {NumberOf(line, "x"), NumberOf(line, "y"), NumberOf(line, "width"), NumberOf(line, "height")},
                {NumberOf(line, "xoffset"), NumberOf(line, "yoffset")},
                NumberOf(line, "xadvance")};
        } else if (line.starts_with("common ")) {
            font->lineHeight = NumberOf(line, "lineHeight");
        } else if (line.starts_with("page ") && !font->texture) {
            // The picture is looked for in the folder of the list: "a/b.fnt" with file="c.png"
            // gives "a/c.png". Once a page has loaded, further ones are ignored, because a font
            // has a single texture.
            const std::string picture = path.substr(0, path.rfind('/') + 1).append(ValueOf(line, "file"));
            font->texture = Textures::Load(picture);
            if (!font->texture) ReportMissing("picture", picture);
        }
    }
    known[path] = font;
    return font;
}

// Builds a new font at each call, without the table of `Load`. If the picture is missing or the
// width isn't positive, the font has no characters, and its texts draw nothing. The check of the
// width also protects the division below.
std::shared_ptr<const BitmapText::Font> BitmapText::Font::FromStrip(const std::string& picture, int width, int height, char first) {
    auto font = std::make_shared<Font>();
    font->texture = Textures::Load(picture);
    font->lineHeight = static_cast<float>(height);
    if (!font->texture || width <= 0) {
        ReportMissing("picture", picture);
        return font;
    }
    const auto step = static_cast<float>(width);
    // A picture 105 pixels wide with digits of 10 gives 10 characters, from `first` on; the
    // remaining 5 pixels are unused.
    for (int i = 0; i < font->texture->PixelWidth() / width; ++i)
        font->characters[static_cast<char32_t>(first + i)] = {{step * static_cast<float>(i), 0, step, font->lineHeight}, {}, step};
    return font;
}

BitmapText* BitmapText::Create(const std::string& text, const std::string& fontFile, float width, AlignX align) {
    auto* node = Make<BitmapText>();
    node->m_text = text;
    node->m_width = width;
    node->m_align = align;
    // Must come after the fields above, since it does the layout with them.
    node->SetFontFile(fontFile);
    return node;
}

BitmapText* BitmapText::CreateFromStrip(const std::string& text, const std::string& picture, int digitWidth, int digitHeight, char first) {
    auto* node = Make<BitmapText>();
    node->m_text = text;
    node->m_font = Font::FromStrip(picture, digitWidth, digitHeight, first);
    node->m_pointsPerPixel = 1 / Screen::ContentScale();
    node->Changed();
    return node;
}

BitmapText::BitmapText() { Node::SetAnchor(Vec2{0.5f, 0.5f}); }
// Defined here because the header only declares `Font` and `Glyph`, and destroying the vector
// needs the complete type.
BitmapText::~BitmapText() = default;

void BitmapText::SetText(const std::string& text) {
    if (text == m_text) return;
    m_text = text;
    Changed();
}

void BitmapText::SetFontFile(const std::string& fontFile) {
    m_font = Font::Load(fontFile);
    // The content scale is read at this moment. A later change of it doesn't affect the text until
    // a font is set again.
    m_pointsPerPixel = 1 / Screen::ContentScale();
    Changed();
}

void BitmapText::SetAlign(AlignX align) {
    m_align = align;
    Changed();
}

void BitmapText::CopyFrom(const BitmapText& other) {
    m_text = other.m_text;
    m_font = other.m_font;
    m_width = other.m_width;
    m_pointsPerPixel = other.m_pointsPerPixel;
    m_align = other.m_align;
    Changed();
}

// Rebuilds the glyphs and the content size from the current fields. Without a font or text, the
// height is 0 but the given width stays.
void BitmapText::Changed() {
    m_glyphs.clear();
    if (!m_font || m_text.empty()) {
        SetContentSize({m_width, 0});
        return;
    }
    const auto find = [this](char32_t character) -> const Font::Character* {
        auto found = m_font->characters.find(character);
        return found == m_font->characters.end() ? nullptr : &found->second;
    };
    // The layout works in pixels: a width of 200 at a content scale of 2 becomes 400.
    const float width = m_width / m_pointsPerPixel;
    const TextLayout text = TextLayout::Make(m_text, width, [&find](char32_t character) {
        const auto* known = find(character);
        return known ? known->advance : 0;
    });
    // Without a given width, lines are aligned within the width of the laid out text.
    const float room = width > 0 ? width : text.width;
    float y = 0;
    for (const TextLayout::Line& line : text.lines) {
        // With a room of 100 and a line of 60, x starts at 0, 20 for the centre, or 40 for the
        // right.
        float x = m_align == AlignX::Left ? 0 : (room - line.width) / (m_align == AlignX::Centre ? 2 : 1);
        for (std::size_t i = line.start; i < line.end; ++i)
            if (const auto* character = find(text.characters[i])) {
                m_glyphs.push_back({character, Vec2{x, y} + character->offset});
                x += character->advance;
            }
        y += m_font->lineHeight;
    }
    SetContentSize(Size{room, y} * m_pointsPerPixel);
}

void BitmapText::Draw(Renderer& renderer) {
    if (m_glyphs.empty() || !m_font->texture || !renderer.IsDrawing()) return;
    const Rgba colour = Premultiplied(ShownColour(), ShownOpacity());
    const float width = static_cast<float>(m_font->texture->PixelWidth()), height = static_cast<float>(m_font->texture->PixelHeight());
    const float top = ContentSize().height;
    for (const Glyph& glyph : m_glyphs) {
        const Rect& spot = glyph.character->spot;
        // `low` and `high` are the upper left and lower right corners, still with y going down.
        // The quad flips them: with a content height of 50, a glyph from 10 to 30 below the top
        // covers y from 20 to 40.
        const Vec2 low = glyph.place * m_pointsPerPixel, high = (glyph.place + Vec2{spot.size.width, spot.size.height}) * m_pointsPerPixel;
        const float u0 = spot.MinX() / width, u1 = spot.MaxX() / width, v0 = spot.MinY() / height, v1 = spot.MaxY() / height;
        renderer.Quad(m_font->texture,
                      {{low.x, top - high.y, u0, v1, colour},
                       {high.x, top - high.y, u1, v1, colour},
                       {high.x, top - low.y, u1, v0, colour},
                       {low.x, top - low.y, u0, v0, colour}},
                      renderer.World());
    }
}

}
