#include "ui/texts/TextFit.h"

#include "engine/text/Label.h"
#include "engine/text/TextLayout.h"

namespace PvMobile {

std::vector<std::string> Characters(std::string_view text) {
    std::vector<std::string> characters;
    char32_t character = 0;
    for (std::string_view bytes; !(bytes = engine::TakeCharacter(text, character)).empty();) characters.emplace_back(bytes);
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
    return start(good);
}

void ShrinkWithMargin(engine::Node& node, float width) {
    const float own = node.ContentSize().width;
    node.SetScale(own > width ? width / (own + 10) : 1);
}

void ShrinkToWidth(engine::Node& node, float width, float scale) {
    const float present = node.ContentSize().width * scale;
    node.SetScale(present > width ? scale * width / present : scale);
}

void ShrinkBeside(engine::Node& text, const engine::Node& left) {
    ShrinkToWidth(text, (text.Position().x - left.BoundingBox().MaxX()) / text.Anchor().x);
}

}
