#include "ui/texts/TxtReader.h"

#include <sstream>

#include "engine/Loop.h"
#include "engine/system/Files.h"
#include "engine/text/Label.h"
#include "engine/tree/Layer.h"

std::string TxtReader::GetStringWithContentsOfFile(const std::string& path) { return engine::Files::Read(path).value_or(""); }

engine::Node* TxtReader::CreateTextWithTxt(const std::string& file, const std::string& fontName, int fontSize, engine::Rgb textColour,
                                           int width, engine::Rgba background) {
    constexpr int kMargin = 12, kGroundMargin = 26, kTop = 20;
    const std::string text = GetStringWithContentsOfFile(file);
    if (text.empty()) {
        engine::Log("The txt file isn't exist.");
        return nullptr;
    }
    const float size = engine::Screen::Points(static_cast<float>(fontSize));
    const int lineHeight = static_cast<int>(engine::Label::Measure("test", fontName, size).height);

    struct Line {
        engine::Label* label;
        int offset;
    };
    std::vector<Line> lines;
    int total = 0;
    std::istringstream pieces(text);
    for (std::string piece; std::getline(pieces, piece);) {
        if (piece.ends_with('\r')) piece.pop_back();
        auto* label = engine::Label::Create(piece, fontName, size, {static_cast<float>(width - kMargin), 0});
        label->SetTextColour(textColour);
        lines.push_back({label, total});
        const int height = static_cast<int>(label->ContentSize().height);
        total += height ? height : lineHeight;
    }

    auto* ground = engine::ColourLayer::Create(background, {static_cast<float>(width), static_cast<float>(total + kGroundMargin)});
    for (const Line& line : lines) {
        line.label->SetAnchor(0.5f, 0.5f);
        const float middle = static_cast<float>(total + kTop - line.offset) - line.label->ContentSize().height / 2;
        line.label->SetPosition(static_cast<float>(width / 2), middle);
        ground->AddChild(line.label);
    }
    auto* node = engine::Node::Create();
    node->SetContentSize(ground->ContentSize());
    node->AddChild(ground);
    return node;
}
