/*
 * Draws text in the system font, with optional glow, shadow and outline. `Changed` breaks the text
 * into lines and sets the content size, both independent of the screen's scale. `Draw` compares
 * the values that the quads were made with to the current ones and calls `MakeQuads` if they
 * differ; that runs one `AddPass` for each effect and for the text itself, taking glyphs from
 * `GlyphAtlas`. Setters that don't affect lines or size merely reset `made`, which forces new
 * quads at the next `Draw`.
 */
#include "engine/text/Label.h"

#include <cmath>

#include "engine/Loop.h"
#include "engine/draw/Renderer.h"
#include "engine/system/View.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// The lines of the text, and the quads that draw them. The quads are only rebuilt when something about them has changed.
struct Label::Layout {
    // Quads that share a texture and are drawn with one call. The strong reference keeps the page
    // alive even if the atlas has been emptied since.
    struct Run {
        Strong<Texture> page;
        std::vector<Vertex> vertices;
        std::vector<std::uint16_t> indices;
    };
    struct Made {  // the values that the quads were made with
        std::uint32_t generation = 0;
        float scale = 0;
        Rgb tint;
        std::uint8_t opacity = 0;
        bool operator==(const Made&) const = default;
    };

    TextLayout text;
    std::vector<Run> runs;
    Made made;

    // Appends the quad of one glyph. `pen` is in pixels of the screen, and dividing by `scale`
    // gives the label's own units. Only runs from `firstRun` on are used, so that a pass can't put
    // its quads among those of an earlier pass, which must stay behind it.
    void Add(std::size_t firstRun, const GlyphAtlas::Glyph& glyph, Vec2 pen, float scale, Rgba colour, bool outline) {
        if (!glyph.page) return;
        Run* run = nullptr;
        // The indices have 16 bits. A run takes quads until it has 0xFFF0 (65520) vertices, so its
        // highest index is 65519; then a new run starts for the same page.
        for (std::size_t i = firstRun; i < runs.size(); ++i)
            if (runs[i].page.Get() == glyph.page && runs[i].vertices.size() < 0xFFF0) run = &runs[i];
        if (!run) {
            run = &runs.emplace_back();
            run->page = glyph.page;
        }
        const auto first = static_cast<std::uint16_t>(run->vertices.size());
        const float left = (pen.x + glyph.place.MinX()) / scale, right = (pen.x + glyph.place.MaxX()) / scale;
        const float bottom = (pen.y + glyph.place.MinY()) / scale, top = (pen.y + glyph.place.MaxY()) / scale;
        // Texture coordinates lie between 0 and 1, so adding 2 to v can't be confused with a
        // normal one: 0.25 becomes 2.25.
        const float mark = outline ? 2 : 0;  // marks the quads of outlines for the shader
        const Rect& spot = glyph.spot;
        run->vertices.push_back({left, bottom, spot.MinX(), spot.MaxY() + mark, colour});
        run->vertices.push_back({right, bottom, spot.MaxX(), spot.MaxY() + mark, colour});
        run->vertices.push_back({right, top, spot.MaxX(), spot.MinY() + mark, colour});
        run->vertices.push_back({left, top, spot.MinX(), spot.MinY() + mark, colour});
        for (int corner : {0, 1, 2, 0, 2, 3}) run->indices.push_back(static_cast<std::uint16_t>(first + corner));
    }
};

namespace {

// Rounded up to a whole number. Measuring and drawing both use it, so they agree about the height
// of a text.
float LineHeight(float fontSize) { return std::ceil(fontSize * SystemFont::kLineHeight); }

// Advances are for a font size of 1 and are multiplied here. The screen's scale isn't involved, so
// lines don't break differently when a label grows.
TextLayout LayOut(const std::string& text, float fontSize, float width) {
    return TextLayout::Make(text, width, [fontSize](char32_t character) { return SystemFont::Advance(character) * fontSize; });
}

}

Label* Label::Create(const std::string& text, const std::string& font, float size, Size box, AlignX alignX, AlignY alignY) {
    return Make<Label>(text, font, size, box, alignX, alignY);
}

// The setters use `m_layout` without a check, so it has to exist from the start.
Label::Label() : m_layout(std::make_unique<Layout>()) { Node::SetAnchor(Vec2{0.5f, 0.5f}); }
Label::~Label() = default;

bool Label::Init(const std::string& text, const std::string& font, float size, Size box, AlignX alignX, AlignY alignY) {
    m_text = text;
    m_font = font;
    m_fontSize = size;
    m_box = box;
    m_alignX = alignX;
    m_alignY = alignY;
    Changed();
    return Node::Init();
}

void Label::SetText(const std::string& text) {
    if (text == m_text) return;
    m_text = text;
    Changed();
}

// Needs no new layout: lines, sizes and glyphs here don't depend on the font's name.
void Label::SetFont(const std::string& font) { m_font = font; }

void Label::SetFontSize(float size) {
    if (size == m_fontSize) return;
    m_fontSize = size;
    Changed();
}

void Label::SetBox(Size box) {
    if (box == m_box) return;
    m_box = box;
    Changed();
}

// Alignment moves the lines but changes neither the breaks nor the content size, so new quads are
// enough.
void Label::SetAlign(AlignX x, AlignY y) {
    m_alignX = x;
    m_alignY = y;
    m_layout->made = {};
}

void Label::SetTextColour(Rgba colour) {
    m_textColour = colour;
    m_layout->made = {};
}

void Label::SetOutline(Rgba colour, int width) {
    m_outline = colour;
    m_outlineWidth = std::max(0, width);
    m_layout->made = {};
}

void Label::SetShadow(Rgba colour, Size offset, int blur) {
    m_shadow = colour;
    m_shadowOffset = offset;
    m_shadowBlur = std::max(0, blur);
    m_hasShadow = true;
    m_layout->made = {};
}

void Label::SetGlow(Rgba colour) {
    m_glow = colour;
    m_hasGlow = true;
    m_layout->made = {};
}

// The layout isn't copied but made anew by `Changed`, since each label owns its own.
void Label::CopyFrom(const Label& other) {
    m_text = other.m_text;
    m_font = other.m_font;
    m_fontSize = other.m_fontSize;
    m_box = other.m_box;
    m_alignX = other.m_alignX;
    m_alignY = other.m_alignY;
    m_textColour = other.m_textColour;
    m_outline = other.m_outline;
    m_outlineWidth = other.m_outlineWidth;
    m_shadow = other.m_shadow;
    m_shadowOffset = other.m_shadowOffset;
    m_shadowBlur = other.m_shadowBlur;
    m_hasShadow = other.m_hasShadow;
    m_glow = other.m_glow;
    m_hasGlow = other.m_hasGlow;
    Changed();
}

int Label::LineCount() const { return static_cast<int>(m_layout->text.lines.size()); }

// Uses the same layout as a label, so the result fits one with this text, size and box width. The
// font's name is ignored.
Size Label::Measure(const std::string& text, const std::string&, float size, float width) {
    const TextLayout layout = LayOut(text, size, width);
    return {std::ceil(layout.width), LineHeight(size) * static_cast<float>(layout.lines.size())};
}

void Label::Changed() {
    m_layout->text = LayOut(m_text, m_fontSize, m_box.width);
    m_layout->made = {};
    const float height = m_text.empty() ? 0 : LineHeight(m_fontSize) * static_cast<float>(m_layout->text.lines.size());
    // A box side of 0 means that the text decides: a box of 200 by 0 with two lines of height 24
    // gives 200 by 48.
    SetContentSize({m_box.width > 0 ? m_box.width : std::ceil(m_layout->text.width), m_box.height > 0 ? m_box.height : height});
}

void Label::Draw(Renderer& renderer) {
    if (m_text.empty() || !renderer.IsDrawing()) return;
    Affine world = renderer.World();
    // Glyphs, outlines and shadows can reach beyond the content, so the test for visibility uses a
    // wider area. A font size of 20, an outline of 2, a blur of 3 and a shadow offset of (3, 4)
    // give 20 + 5 + 5 = 30 on each side.
    const float rim =
        m_fontSize + static_cast<float>(m_outlineWidth + m_shadowBlur) + std::hypot(m_shadowOffset.width, m_shadowOffset.height);
    if (!renderer.Shows(world.Apply(Rect{-rim, -rim, ContentSize().width + 2 * rim, ContentSize().height + 2 * rim}))) return;
    // The lower limit prevents a division by zero when the window has no area.
    const float scale = std::max(0.1f, Screen::ViewScaleX());
    // Enlarged texts get larger glyphs, in whole steps, so that a growing text doesn't need new glyphs in every frame.
    constexpr float kLargest = 500;  // pixels; a glyph must fit into the atlas
    // At a screen scale of 1.5, a text enlarged 2.3 times gets glyphs for 1.5 * 3 = 4.5. Up to
    // 1.25 times, the normal glyphs are stretched, and beyond 4 times they don't get larger.
    const float growth = std::hypot(world.a, world.b), wanted = growth > 1.25f ? scale * std::min(4.0f, std::ceil(growth)) : scale;
    const float glyphScale = std::min(wanted, kLargest / std::max(1.0f, m_fontSize));
    // Contains the generation, so quads are also rebuilt after another text has caused the atlas
    // to be emptied.
    const Layout::Made now{GlyphAtlas::Generation(), glyphScale, ShownColour(), ShownOpacity()};
    if (!(m_layout->made == now)) MakeQuads(renderer, glyphScale);

    // Place a text on whole pixels of the screen if it is neither rotated nor scaled. Otherwise it would look blurred.
    if (world.b == 0 && world.c == 0 && std::abs(world.a - 1) < 0.001f && std::abs(world.d - 1) < 0.001f) {
        // Changes only the local copy of the matrix. With a scale of 1.5, an x of 10.5 is pixel
        // 15.75; it is rounded to 16, which is about 10.67.
        world.tx = std::round(world.tx * scale) / scale;
        world.ty = std::round(world.ty * scale) / scale;
    }
    for (const Layout::Run& run : m_layout->runs) renderer.Triangles(run.page, run.vertices, run.indices, world, {}, Effect::Text);
}

void Label::MakeQuads(const Renderer& renderer, float scale) {
    // Adding a glyph empties the atlas if it is full. The second attempt then finds enough room for the text.
    for (int attempt = 0; attempt < 2; ++attempt) {
        const std::uint32_t generation = GlyphAtlas::Generation();
        m_layout->runs.clear();
        // Set before the passes, because `AddPass` resets it if time runs out, and that must last
        // until the next `Draw`.
        m_layout->made = {generation, scale, ShownColour(), ShownOpacity()};

        const float size = m_fontSize * scale, outline = static_cast<float>(m_outlineWidth) * scale;
        const float blur = static_cast<float>(m_shadowBlur) * scale;
        // Passes go from back to front: glow, shadow, outline, text. At a size of 100 pixels, the
        // glow is 6 wider than the outline and has a blur of 16.
        if (m_hasGlow) AddPass(renderer, {size, outline + size * 0.06f, size * 0.16f, true}, scale, {}, m_glow, false);
        if (m_hasShadow) AddPass(renderer, {size, outline, blur, outline > 0 || blur > 0}, scale, m_shadowOffset, m_shadow, false);
        // Has the same style as the text pass below, so both use the same glyphs of the atlas;
        // only the colour and the mark for the shader differ.
        if (outline > 0) AddPass(renderer, {size, outline, 0, false}, scale, {}, m_outline, true);
        AddPass(renderer, {size, outline, 0, false}, scale, {}, m_textColour, false);
        // If the generation has changed, earlier quads refer to dropped pages, and the text is
        // built again. If it changes in the second attempt too, `made` holds the old number and
        // the next `Draw` retries.
        if (generation == GlyphAtlas::Generation()) return;
    }
}

void Label::AddPass(const Renderer& renderer, const SystemFont::Style& style, float scale, Size offset, Rgba colour, bool outline) {
    // Multiplies two values of 0 to 255 as fractions, with rounding: 200 and 100 give 20127 / 255
    // = 78, and 255 leaves the other value unchanged.
    const auto times = [](int a, int b) { return static_cast<std::uint8_t>((a * b + 127) / 255); };
    const Rgb tint = ShownColour();
    const Rgba shown =
        Premultiplied({times(colour.r, tint.r), times(colour.g, tint.g), times(colour.b, tint.b)}, times(colour.a, ShownOpacity()));
    if (shown.a == 0) return;

    const TextLayout& text = m_layout->text;
    const std::size_t firstRun = m_layout->runs.size();
    const Size size = ContentSize();
    // `room` is the height left over, negative if the text is higher than the box. With y up, a
    // box of 100 and two lines of 20 leave 60, so the first line's top is at 100, 70 or 40.
    const float lineHeight = LineHeight(m_fontSize), room = size.height - lineHeight * static_cast<float>(text.lines.size());
    float top = size.height - (m_alignY == AlignY::Top ? 0 : m_alignY == AlignY::Centre ? room / 2 : room);
    for (const TextLayout::Line& line : text.lines) {
        // For example, a box of 50 with three lines of 20, aligned to the top, has middles at 40,
        // 20 and 0; the third line is left out.
        const float middle = top - lineHeight / 2;
        const float free = size.width - line.width;
        float x = m_alignX == AlignX::Left ? 0 : m_alignX == AlignX::Centre ? free / 2 : free;
        // A box that is too low cuts off whole lines.
        if (text.lines.size() == 1 || (middle > 0 && middle < size.height)) {
            const float y = std::round((top - lineHeight + m_fontSize * SystemFont::kBaseline + offset.height) * scale);
            for (std::size_t i = line.start; i < line.end; ++i) {
                const char32_t character = text.characters[i];
                const GlyphAtlas::Glyph* glyph = GlyphAtlas::Find(character, style);
                if (!glyph && !View::HasTimeForGlyph(renderer)) {
                    // Quads are incomplete now, so `made` must not match at the next `Draw`.
                    // Glyphs added so far stay in the atlas, so the next attempt gets further.
                    m_layout->made = {};
                    return;
                }
                // The glyph's values are copied into the quad at once, before another `Add` can
                // empty the atlas and invalidate the reference.
                m_layout->Add(firstRun, glyph ? *glyph : GlyphAtlas::Add(character, style), {std::round((x + offset.width) * scale), y},
                              scale, shown, outline);
                // `x` itself stays unrounded; only the pen is rounded, so rounding errors don't
                // add up along the line.
                x += SystemFont::Advance(character) * m_fontSize;
            }
        }
        top -= lineHeight;
    }
}

}
