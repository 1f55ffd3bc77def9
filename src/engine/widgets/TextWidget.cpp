#include "engine/widgets/TextWidget.h"

#include "engine/text/Label.h"

namespace engine {

TextWidget* TextWidget::Create(const std::string& text, const std::string& font, float size) { return Make<TextWidget>(text, font, size); }

TextWidget::TextWidget() : m_label(Label::Create({}, {}, 20)) { AddInner(m_label, 0); }

bool TextWidget::Init(const std::string& text, const std::string& font, float size) {
    m_label->SetFont(font);
    m_label->SetFontSize(size);
    SetText(text);
    return Widget::Init();
}

const std::string& TextWidget::Text() const { return m_label->Text(); }

void TextWidget::SetText(const std::string& text) {
    m_label->SetText(text);
    UpdateSize();
}

void TextWidget::SetFontSize(float size) {
    m_label->SetFontSize(size);
    UpdateSize();
}

void TextWidget::SetFont(const std::string& font) {
    m_label->SetFont(font);
    UpdateSize();
}

void TextWidget::SetTextColour(Rgba colour) { m_label->SetTextColour(colour); }

Size TextWidget::OwnSize() const { return Text().empty() ? Size{} : Label::Measure(Text(), m_label->Font(), m_label->FontSize()); }

void TextWidget::OnSizeChanged() {
    // If the size has no height, the label is as high as its lines.
    m_label->SetBox(IgnoresContentSize() ? Size{} : CustomSize());
    if (!IgnoresContentSize()) Node::SetContentSize(m_label->ContentSize());
    m_label->SetPosition(ContentSize().At(0.5f, 0.5f));
}

Widget* TextWidget::NewOfKind() const { return TextWidget::Create(); }

void TextWidget::CopyFrom(Widget* other) {
    if (const auto* text = dynamic_cast<TextWidget*>(other)) m_label->CopyFrom(*text->m_label);
    Widget::CopyFrom(other);
}

}
