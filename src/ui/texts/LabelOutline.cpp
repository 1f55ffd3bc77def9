/*
 * Combines a main text and an optional outline text as children of one node. The outline copies
 * its settings from the main text when it is enabled, and `setString` keeps both texts equal
 * afterwards.
 */
#include "ui/texts/LabelOutline.h"

#include <cmath>

namespace PvMobile {

using engine::AlignX;
using engine::AlignY;
using engine::Label;

LabelOutline* LabelOutline::create(const std::string& text, const std::string& font, float fontSize, engine::Size, AlignX alignX,
                                   AlignY alignY) {
    return engine::Make<LabelOutline>(text, font, fontSize, alignX, alignY);
}

bool LabelOutline::Init(const std::string& text, const std::string& font, float fontSize, AlignX alignX, AlignY alignY) {
    m_main = Label::Create(text, font, fontSize, {}, alignX, alignY);
    // The z of 10 keeps this text in front of the outline, which is added later at 0.
    AddChild(m_main, 10);
    SetPassesOpacity(true);  // actions run on the node, and a fade has to reach both texts
    return true;
}

void LabelOutline::enableOutline(engine::Rgba colour, int width) {
    // Created once; later calls reuse the label and refresh its settings.
    if (!m_outline) {
        m_outline = Label::Create(m_main->Text(), m_main->Font(), std::trunc(m_main->FontSize()));
        AddChild(m_outline, 0);
    }
    m_outline->SetOutline(colour, width);
    m_outline->SetTextColour(colour.Colour());
    m_outline->SetBox(m_main->Box());
    m_outline->SetAlign(m_main->GetAlignX(), m_main->GetAlignY());
    // Shifts the outline down by half its width: a width of 4 gives -2.
    m_outline->SetPosition(0, -static_cast<float>(width) / 2);
}

void LabelOutline::setString(const std::string& text) {
    // Reaches the outline too if it exists.
    for (const auto& child : Children()) {
        if (auto* label = dynamic_cast<Label*>(child.Get())) label->SetText(text);
    }
    SetContentSize(m_main->ContentSize());
}

void LabelOutline::StopAllActions() {
    // Stops the children as well, since actions may run on a single text.
    Node::StopAllActions();
    for (const auto& child : Children()) child->StopAllActions();
}

}
