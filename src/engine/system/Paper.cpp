/*
 * Builds the labels and buttons that the engine's own messages share. A button is only a coloured
 * layer with a centred label: it doesn't listen for touches, so its owner must test them.
 */
#include "engine/system/Paper.h"

namespace engine::Paper {
namespace {

constexpr char kFont[] = "Helvetica";
constexpr float kLeastWidth = 160, kEdge = 28;
constexpr Rgba kButtonColour{40, 110, 200};

}

Label* Text(const std::string& words, float size, float width, AlignX align) {
    auto* label = Label::Create(words, kFont, size, {width, 0}, align);
    label->SetTextColour(kInk);
    return label;
}

Node* Button(const std::string& name, const std::string& words) {
    auto* press = Label::Create(words, kFont, kTextSize);
    // A text 80 wide would need 80 + 56 = 136 and gets 160; one 120 wide gets 176.
    auto* button = ColourLayer::Create(kButtonColour, {std::max(kLeastWidth, press->ContentSize().width + 2 * kEdge), kButtonHeight});
    button->SetName(name);
    press->SetPosition(button->ContentSize().At(0.5f, 0.5f));
    press->SetAnchor(0.5f, 0.5f);
    button->AddChild(press);
    return button;
}

}
