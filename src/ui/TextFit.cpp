/*
 * Makes texts and nodes fit a given width. `CutToWidth` returns a text that fits as it is;
 * otherwise it splits it into UTF-8 characters, so that no character is cut in half, and searches
 * by halving for the longest beginning that fits together with the ellipsis. `ShrinkToWidth`
 * scales a node instead.
 */
#include "ui/TextFit.h"

#include "engine/Label.h"

namespace PvMobile {
namespace {

// Returns 0 for a byte that can't start a UTF-8 character, such as a continuation byte.
std::size_t LengthOf(unsigned char lead) {
    if (lead < 0x80) return 1;
    if (lead >= 0xC2 && lead < 0xE0) return 2;
    if (lead >= 0xE0 && lead < 0xF0) return 3;
    return lead >= 0xF0 && lead < 0xF5 ? 4 : 0;
}

}

std::vector<std::string> Characters(std::string_view text) {
    std::vector<std::string> characters;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t length = LengthOf(text[at]);
        std::size_t whole = length ? 1 : 0;
        while (whole && whole < length && at + whole < text.size() && (text[at + whole] & 0xC0) == 0x80) ++whole;
        // An incomplete character is dropped: for E4 BD "b", `whole` stops at 2 of 3 bytes, and
        // the loop goes on at "b".
        if (whole && whole == length) characters.emplace_back(text.substr(at, length));
        at += std::max<std::size_t>(whole, 1);
    }
    return characters;
}

std::string CutToWidth(const std::string& text, const std::string& font, float fontSize, float width, const std::string& ellipsis) {
    const auto fits = [&](const std::string& part) { return engine::Label::Measure(part, font, fontSize).width <= width; };
    if (fits(text)) return text;
    const auto characters = Characters(text);
    const auto start = [&](std::size_t count) {
        std::string part;
        for (std::size_t i = 0; i < count; ++i) part += characters[i];
        return part + ellipsis;
    };
    std::size_t good = 0, bad = characters.size();  // the whole text doesn't fit
    while (good + 1 < bad) {
        const std::size_t middle = (good + bad) / 2;
        (fits(start(middle)) ? good : bad) = middle;
    }
    // If not even one character fits, `good` is still 0, and the ellipsis returns alone, without
    // having been measured.
    return start(good);
}

void ShrinkToWidth(engine::Node& node, float width, float scale) {
    const float present = node.ContentSize().width * scale;
    // With scale 1, a node 200 wide gets 0.75 for a width of 150.
    node.SetScale(present > width ? scale * width / present : scale);
}

}
