/*
 * Draws text with Pango and cairo, either fitted into a box or at a given size on a base line, and
 * draws emoji as pictures. Text is laid out at the fixed size kEm, and measuring, fitting and
 * drawing then work by scaling that layout. Letters become a cairo path, so that they can be
 * outlined and filled with a gradient. Emoji are drawn once per thread, cut down to their ink and
 * kept. IsEmoji tells which of the two ways a text needs, because the layout for letters throws on
 * an emoji.
 */
#include "paint/Lettering.h"

#include <pango/pangocairo.h>

#include <map>
#include <stdexcept>

namespace {

constexpr double kEm = 100;  // texts are laid out at this size, and scaled

class Layout {
public:
    // Checks nothing, so that EmojiLayout can use it; the other constructor builds on it and then
    // refuses emoji. The absolute size is in pixels and not in points, so it doesn't depend on a
    // screen's resolution.
    Layout(const std::string& text, const char* font, double size) : m_layout(pango_layout_new(Context()), g_object_unref) {
        PangoFontDescription* description = pango_font_description_from_string(font);
        pango_font_description_set_absolute_size(description, size * PANGO_SCALE);
        pango_layout_set_font_description(Get(), description);
        pango_font_description_free(description);
        pango_layout_set_text(Get(), text.c_str(), -1);
    }
    Layout(const std::string& text, const Lettering& lettering)
        : Layout(text, lettering.serif ? "Noto Serif CJK TC Bold" : "Noto Sans CJK TC Bold", kEm) {
        if (pango_layout_get_unknown_glyphs_count(Get())) throw std::runtime_error("no font has all of \"" + text + "\"");
        if (HasEmoji()) throw std::runtime_error("an emoji is a sign, and no word: \"" + text + "\"");
        // Only exactly 0 or 1 aligns the lines to a side. With 0.3 the lines are centred among
        // each other, while Write still places the whole block by 0.3.
        pango_layout_set_alignment(Get(), lettering.align == 0   ? PANGO_ALIGN_LEFT
                                          : lettering.align == 1 ? PANGO_ALIGN_RIGHT
                                                                 : PANGO_ALIGN_CENTER);
        pango_layout_set_spacing(Get(), -15 * PANGO_SCALE);
    }

    PangoLayout* Get() const { return m_layout.get(); }

    Box Ink() const {
        PangoRectangle ink;
        pango_layout_get_extents(Get(), &ink, nullptr);
        constexpr double kUnit = PANGO_SCALE;
        // The size is at least 1, even for a text of spaces, because Write divides by it.
        return {ink.x / kUnit, ink.y / kUnit, std::max(1.0, ink.width / kUnit), std::max(1.0, ink.height / kUnit)};
    }

    // Pango picks a font for each run and falls back to another one for characters that the wanted
    // font lacks, so the runs' fonts show whether there is an emoji.
    bool HasEmoji() const {
        for (GSList* line = pango_layout_get_lines_readonly(Get()); line; line = line->next)
            for (GSList* run = static_cast<PangoLayoutLine*>(line->data)->runs; run; run = run->next) {
                PangoFontDescription* font = pango_font_describe(static_cast<PangoLayoutRun*>(run->data)->item->analysis.font);
                // The family name belongs to the description, so it is compared before the
                // description is freed.
                const bool emoji = std::string_view(pango_font_description_get_family(font)) == "Noto Color Emoji";
                pango_font_description_free(font);
                if (emoji) return true;
            }
        return false;
    }

private:
    /// The settings for text layout. Hinting is always off, so that the machine's settings for hinting make no difference.
    static PangoContext* Context() {
        thread_local PangoContext* const context = [] {
            PangoContext* made = pango_font_map_create_context(pango_cairo_font_map_get_default());
            cairo_font_options_t* options = cairo_font_options_create();
            cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
            cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
            pango_cairo_context_set_font_options(made, options);
            cairo_font_options_destroy(options);
            // Chinese and Japanese share code points for characters that they draw differently;
            // the language selects the forms used in Taiwan.
            pango_context_set_language(made, pango_language_from_string("zh-tw"));
            return made;
        }();
        return context;
    }

    // Copies of a Layout share one PangoLayout, and const doesn't protect it: Write changes the
    // width of a const Layout through Get().
    std::shared_ptr<PangoLayout> m_layout;
};

/// Draws the letters. Their colour changes from light to dark over the height of `shaded`.
void Show(Canvas& canvas, const Layout& layout, Point origin, Point scale, Box shaded, const Lettering& lettering) {
    cairo_new_path(canvas.Get());
    {
        // The scale holds only while the path is made. The path outlives it, so the strokes below
        // are measured in canvas pixels and stay even where scale.x and scale.y differ.
        const Canvas::Saved saved(canvas);
        cairo_translate(canvas.Get(), origin.x, origin.y);
        cairo_scale(canvas.Get(), scale.x, scale.y);
        pango_cairo_layout_path(canvas.Get(), layout.Get());
    }
    if (lettering.shadow) canvas.Shadow(std::max(1.2, scale.y * 5));
    // Half of the stroke lies inside the outline, where the fill covers it, so it is twice as wide
    // as the rim. Letters of 100 pixels get a stroke of 14, of which 7 show.
    if (lettering.rim) canvas.Stroke(lettering.tone.dark.Toward(kRim, 0.6).Darker(0.6), 2 * RimOf(scale.y * kEm));
    canvas.Fill(Paint::Down(shaded, lettering.tone));
    if (lettering.rim) canvas.Stroke(Paint::Down(shaded, lettering.tone), scale.y * 1.2);  // makes thin lines stand out from the rim
}

}

double RimOf(double size) { return std::max(1.2, size * 0.07); }

void Write(Canvas& canvas, const std::string& text, Box box, const Lettering& lettering) {
    if (text.empty()) return;
    if (lettering.rim) box = box.Inset(RimOf(std::min(lettering.size, box.h)));
    const Layout layout(text, lettering);
    const auto fitting = [&] {
        const Box ink = layout.Ink();
        // The width may be exceeded by what squeezing wins back, and the height counts as at least
        // 0.7 em, so that a lone dash isn't blown up. For ink of 400 x 80 in a box of 180 x 50,
        // the width gives 180 / 400 / 0.9 = 0.5 and the height 0.625, so the scale is 0.5.
        return std::min({lettering.size / kEm, box.w / ink.w / lettering.squeeze, box.h / std::max(ink.h, 0.7 * kEm)});
    };
    const double oneLine = layout.Ink().w;
    double scale = fitting();
    for (int lines = 2; lines <= 6 && Characters(text).size() > 8 && scale * kEm < std::min(22.0, lettering.size); ++lines) {
        const int before = pango_layout_get_width(layout.Get());
        // One em is added because lines don't break evenly: a text 1200 wide gets a width of 700
        // for two lines.
        pango_layout_set_width(layout.Get(), static_cast<int>((oneLine / lines + kEm) * PANGO_SCALE));
        // A further line must make the letters at least 10% larger. Otherwise the former width is
        // restored, so that the layout matches `scale` again.
        if (fitting() < scale * 1.1) {
            pango_layout_set_width(layout.Get(), before);
            break;
        }
        scale = fitting();
    }
    const Box ink = layout.Ink();
    // Narrows the letters to the box. `fitting` has limited the scale so that this is no less than
    // `squeeze` times the height's scale.
    const double across = std::min(scale, box.w / ink.w);
    const Box at{box.x + (box.w - ink.w * across) * lettering.align, box.CentreY() - ink.h * scale / 2, ink.w * across, ink.h * scale};
    Show(canvas, layout, {at.x - ink.x * across, at.y - ink.y * scale}, {across, scale}, at, lettering);
}

double WidthOf(const std::string& text, const Lettering& lettering) {
    int width = 0;
    pango_layout_get_size(Layout(text, lettering).Get(), &width, nullptr);
    return width * lettering.size / kEm / PANGO_SCALE;
}

void WriteAt(Canvas& canvas, const std::string& text, Point start, const Lettering& lettering) {
    const Layout layout(text, lettering);
    const double scale = lettering.size / kEm, baseline = pango_layout_get_baseline(layout.Get()) * scale / PANGO_SCALE;
    // The colours run over a fixed band, from 0.75 of the size above the base line to 0.05 below
    // it, so that characters written one by one match whatever their own height.
    Show(canvas, layout, {start.x, start.y - baseline}, {scale, scale}, {0, start.y - 0.75 * lettering.size, 1, 0.8 * lettering.size},
         lettering);
}

namespace {

Layout EmojiLayout(const std::string& text) {
    constexpr double kOwnSize = 109;  // the size at which the font's pictures aren't scaled
    return {text, "Noto Color Emoji", kOwnSize};
}

Canvas CutOut(const std::string& emoji) {
    const Layout layout = EmojiLayout(emoji);
    Canvas wide({static_cast<int>(layout.Ink().Right()) + 8, 160});
    // Colour pictures have no outline to fill, so the layout is shown directly and not turned into
    // a path.
    pango_cairo_show_layout(wide.Get(), layout.Get());
    const Box ink = wide.Inked().Inset(-1);
    Canvas cut({static_cast<int>(ink.w), static_cast<int>(ink.h)});
    cut.Draw(wide, wide.Whole().Moved(-ink.x, -ink.y));
    return cut;
}

}

bool IsEmoji(const std::string& text) {
    // The emoji font has glyphs for digits too, so plain ASCII is ruled out before the font is
    // asked.
    const bool plain = std::all_of(text.begin(), text.end(), [](char c) { return (c & 0x80) == 0; });
    return !plain && EmojiLayout(text).HasEmoji();
}

void DrawEmoji(Canvas& canvas, const std::string& emoji, Box box) {
    constexpr double kLargest = 200;
    thread_local std::map<std::string, Canvas> known;
    auto found = known.find(emoji);
    if (found == known.end()) found = known.emplace(emoji, CutOut(emoji)).first;
    const Box own = found->second.Whole(), fitted = box.Fitted(own.w / own.h);
    cairo_matrix_t matrix;
    cairo_get_matrix(canvas.Get(), &matrix);
    // The matrix gives the canvas's present scale, so the limit counts real pixels. A picture
    // fitted to 300 shrinks to 200, and at a canvas scale of 2 to 100, which again covers 200
    // pixels.
    canvas.Draw(found->second, fitted.Scaled(std::min(1.0, kLargest / (std::max(fitted.w, fitted.h) * std::hypot(matrix.xx, matrix.yx)))));
}
