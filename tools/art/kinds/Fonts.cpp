/*
 * Makes a bitmap font: a picture with one cell for each character, and a text list that says where
 * each cell is and how far its character moves the pen. `MakeFont` checks the height first, since
 * `LetteringOf` reads the row's first word without a check of its own.
 */
#include <glib.h>

#include <set>

#include "kinds/Kinds.h"
#include "roles/Look.h"

namespace {

Lettering LetteringOf(const Row& row, int height) {
    // The two are equal if the row has both roles or neither.
    if (row.Has("title") == row.Has("words")) row.Complain("needs a role: title or words");
    std::optional<Tone> tone;
    // What remains must be names of tones; if there are several, the last one counts.
    for (const std::string& word : row.Without({row.words[0], "title", "words", "chars"}).words)
        if (!(tone = ToneNamed(word))) row.Complain("nobody knows the word \"" + word + "\"");
    if (row.Has("title")) return Title(height * 0.8, TitleTone(tone.value_or(kTitle)));
    return {.size = height * 0.8, .tone = Flat(tone ? tone->light : kWhite), .shadow = true};
}

}

Files MakeFont(const Row& row) {
    const int height = row.words.empty() ? 0 : std::atoi(row.words[0].c_str());
    if (height < 4 || height > 400) row.Complain("needs the height of a line in pixels");
    const Lettering lettering = LetteringOf(row, height);
    const auto listed = Characters("0123456789 ,.+-xX×%$:/~KM萬億" + row.Option("chars"));
    // The set drops characters that `chars` repeats, and is never empty, so `columns` is at least
    // 1.
    const std::set<std::string> characters(listed.begin(), listed.end());

    // The cell leaves room for the rim on both sides: if `RimOf` gives 2.4, `rim` is 4, and a
    // height of 40 needs a field of 48.
    const int rim = static_cast<int>(std::ceil(RimOf(lettering.size))) + 1, field = height + 2 * rim, base = height * 8 / 10;
    const int count = static_cast<int>(characters.size()), columns = static_cast<int>(std::ceil(std::sqrt(count)));
    // The division rounds up: 27 characters make 6 columns and 5 rows. Two pixels stay free below
    // each row.
    Canvas canvas({columns * field, (count + columns - 1) / columns * (height + 2)});
    const std::string picture = WithEnding(row.name, ".png");
    const auto entry = [](const char* key, long value) { return std::string(" ") + key + "=" + std::to_string(value); };
    std::string list = "info face=\"" + row.BaseName() + "\"" + entry("size", std::lround(lettering.size)) + "\ncommon" +
                       entry("lineHeight", height) + entry("base", base) + " pages=1\npage id=0 file=\"" + FileName(picture) + "\"\nchars" +
                       entry("count", count) + "\n";
    int index = 0;
    for (const std::string& character : characters) {
        const int x = index % columns * field, y = index / columns * (height + 2);
        ++index;
        const long advance = std::lround(WidthOf(character, lettering));
        const Canvas::Saved saved(canvas);
        canvas.Rectangle({1.0 * x, 1.0 * y, 1.0 * field, 1.0 * height}).Clip();
        WriteAt(canvas, character, {1.0 * x + rim, 1.0 * y + base}, lettering);
        // The character was drawn `rim` pixels inside its cell, so `xoffset` moves it back. With a
        // rim of 4 and an advance of 20, the width is 28.
        list += "char" + entry("id", g_utf8_get_char(character.c_str())) + entry("x", x) + entry("y", y) +
                entry("width", std::min<long>(field, advance + 2 * rim)) + entry("height", height) + entry("xoffset", -rim) +
                entry("yoffset", 0) + entry("xadvance", advance + (lettering.rim ? rim / 3 : 0)) + " page=0\n";
    }
    return {{picture, canvas.Png()}, {row.name, list}};
}
