#include "ui/texts/LabelShadow.h"

#include "engine/motion/Action.h"

namespace PvMobile {

using engine::Label;

LabelShadow* LabelShadow::Create(const std::string& text, engine::Size dimensions, engine::AlignX align, const std::string& font,
                                 float fontSize, engine::Rgb colour, engine::Rgb shadowColour, engine::Vec2 shadowOffset) {
    const auto make = [&](engine::Rgb textColour) {
        auto* label = Label::Create(text, font, fontSize, dimensions, align);
        label->SetColour(textColour);
        return label;
    };
    return engine::Make<LabelShadow>(make(colour), make(shadowColour), shadowOffset);
}

bool LabelShadow::Init(Label* main, Label* shadow, engine::Vec2 shadowOffset) {
    m_main = main;
    m_shadow = shadow;
    m_shadow->SetPosition(shadowOffset);
    AddChild(m_shadow);
    AddChild(m_main);
    SetPassesOpacity(true);
    SetContentSize(m_main->ContentSize());
    return true;
}

void LabelShadow::setString(const std::string& text) {
    m_main->SetText(text);
    m_shadow->SetText(text);
    SetContentSize(m_main->ContentSize());
}

void LabelShadow::setSystemFontSize(float size) {
    m_main->SetFontSize(size);
    m_shadow->SetFontSize(size);
    SetContentSize(m_main->ContentSize());
}

void LabelShadow::SetRotation(float degrees) {
    m_main->SetRotation(degrees);
    m_shadow->SetRotation(degrees);
}

void LabelShadow::SetAnchor(engine::Vec2 anchor) {
    m_main->SetAnchor(anchor);
    m_shadow->SetAnchor(anchor);
}

engine::Action* LabelShadow::RunAction(engine::Action* action) {
    m_main->RunAction(action->Clone());
    return m_shadow->RunAction(action);
}

void LabelShadow::StopAllActions() {
    m_main->StopAllActions();
    m_shadow->StopAllActions();
}

}
