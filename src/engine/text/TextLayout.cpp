/*
 * Decodes UTF-8 and cuts the result into lines. `Make` decodes the whole text, then walks it with
 * a running width, remembers the last place where a break is allowed, and goes back there when a
 * line gets too long. Lines hold indices into the decoded characters.
 */
#include "engine/text/TextLayout.h"

namespace engine {

std::string_view TakeCharacter(std::string_view& utf8, char32_t& character) {
    while (!utf8.empty()) {
        const auto lead = static_cast<unsigned char>(utf8.front());
        // The lead byte tells how many bytes follow. For E4 BD A0 that is 2: the lead gives 4, and
        // the next bytes make it 0x13D and then 0x4F60.
        const std::size_t more = lead < 0x80 ? 0 : lead >= 0xF0 && lead < 0xF8 ? 3 : lead >= 0xE0 ? 2 : 1;
        const bool starts = lead < 0x80 || (lead >= 0xC2 && lead < 0xF8);
        character = more ? lead & (0x3Fu >> more) : lead;
        std::size_t size = 1;
        // Stops at the first byte that doesn't continue the character, so a cut-off sequence
        // doesn't swallow the character after it.
        while (starts && size <= more && size < utf8.size() && (static_cast<unsigned char>(utf8[size]) & 0xC0) == 0x80)
            character = character << 6 | (static_cast<unsigned char>(utf8[size++]) & 0x3F);
        const std::string_view bytes = utf8.substr(0, size);
        utf8.remove_prefix(size);
        if (starts && size == 1 + more) return bytes;
    }
    return {};
}

std::u32string Characters(std::string_view utf8) {
    std::u32string characters;
    characters.reserve(utf8.size());
    char32_t character = 0;
    while (!TakeCharacter(utf8, character).empty()) characters += character;
    return characters;
}

namespace {

bool MayBreakBetween(char32_t before, char32_t after) {
    constexpr std::u32string_view kNeverFirst = U"，。、！？；：）」』】》〉…％,.!?;:)%", kNeverLast = U"（「『【《〈($";
    if (before == U' ') return after != U' ';
    // Keeps Latin words whole: between two such characters, only a space allows a break.
    if (before < 0x2E80 && after < 0x2E80) return false;
    return after != U' ' && kNeverFirst.find(after) == kNeverFirst.npos && kNeverLast.find(before) == kNeverLast.npos;
}

}

TextLayout TextLayout::Make(std::string_view utf8, float width, const std::function<float(char32_t)>& advance) {
    TextLayout layout;
    layout.characters = Characters(utf8);
    const std::u32string& text = layout.characters;
    Line line;
    const auto finish = [&](std::size_t end) {
        line.end = end;
        // Spaces before an automatic line break don't count.
        if (end < text.size() && text[end] != U'\n')
            while (line.end > line.start && text[line.end - 1] == U' ') --line.end;
        line.width = 0;
        for (std::size_t i = line.start; i < line.end; ++i) line.width += advance(text[i]);
        layout.width = std::max(layout.width, line.width);
        layout.lines.push_back(line);
    };
    float x = 0;
    std::size_t lastBreak = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == U'\n') {
            finish(i);
            line.start = lastBreak = i + 1;
            x = 0;
            continue;
        }
        if (i > line.start && MayBreakBetween(text[i - 1], text[i])) lastBreak = i;
        x += advance(text[i]);
        // The small tolerance absorbs rounding. The first character of a line always stays, so
        // that every line makes progress, and spaces may stick out.
        if (width <= 0 || x <= width + 0.01f || i == line.start || text[i] == U' ') continue;
        const std::size_t next = lastBreak > line.start ? lastBreak : i;
        finish(next);
        line.start = lastBreak = next;
        x = 0;
        // The loop goes on at `next` and measures from there again. With width 3 and advances of
        // 1, "ab cd" overflows at "c", ends the first line as "ab" and restarts at "c".
        i = next - 1;
    }
    // Even an empty text gets one line, and a final "\n" gives an empty last line.
    finish(text.size());
    return layout;
}

}
