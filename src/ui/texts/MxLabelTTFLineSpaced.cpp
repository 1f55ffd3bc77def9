#include "ui/texts/MxLabelTTFLineSpaced.h"

#include "engine/text/Label.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {

engine::Node* MxLabelTTFLineSpaced::createNodeWithIndent(const std::string& text, const std::string& font, float fontSize, float lineHeight,
                                                         float maxWidth, float indent) {
    auto* node = engine::Node::Create();
    float height = 0;
    std::string line;
    const auto addLine = [&] {
        auto* label = engine::Label::Create(line, font, fontSize);
        label->SetAnchor(0, 0);
        label->SetPosition(height ? indent : 0, -height);
        node->AddChild(label);
        height += lineHeight;
        line.clear();
    };
    for (const std::string& character : Characters(text)) {
        if (!line.empty() && engine::Label::Measure(line + character, font, fontSize).width >= maxWidth) addLine();
        line += character;
    }
    addLine();
    node->SetContentSize({maxWidth, height});
    return node;
}

}
