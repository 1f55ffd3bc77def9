/*
 * Makes widgets of a label and of a bitmap text, which are as large as their text or take a given
 * size. Setters that can change the measure pass the value to the inner node and then call
 * UpdateSize. OwnSize gives the natural size, and OnSizeChanged fits the inner node to the widget:
 * a label gets a box, a bitmap text is scaled.
 */
#include "engine/Label.h"
#include "engine/Widget.h"

namespace engine {

TextWidget* TextWidget::Create(const std::string& text, const std::string& font, float size) { return Make<TextWidget>(text, font, size); }

TextWidget::TextWidget() : m_label(Label::Create({}, {}, 20)) { AddInner(m_label, 0); }

// Font and size go straight to the label, so UpdateSize runs once here, through SetText, when all
// three are set.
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

// Measured from text and font alone, so a box set earlier has no influence.
Size TextWidget::OwnSize() const { return Text().empty() ? Size{} : Label::Measure(Text(), m_label->Font(), m_label->FontSize()); }

void TextWidget::OnSizeChanged() {
    // A box without a height grows with its lines.
    m_label->SetBox(IgnoresContentSize() ? Size{} : CustomSize());
    // Node's own setter is called so that the custom size stays as it was asked for. This comes
    // before the centring, which needs the new size.
    if (!IgnoresContentSize()) Node::SetContentSize(m_label->ContentSize());
    m_label->SetPosition(ContentSize().At(0.5f, 0.5f));
}

Widget* TextWidget::NewOfKind() const { return TextWidget::Create(); }

void TextWidget::CopyFrom(Widget* other) {
    // A widget of another kind passes on only the common properties.
    if (const auto* text = dynamic_cast<TextWidget*>(other)) m_label->CopyFrom(*text->m_label);
    Widget::CopyFrom(other);
}

// --- Bitmap texts

BitmapTextWidget* BitmapTextWidget::Create(const std::string& text, const std::string& fontFile) {
    return Make<BitmapTextWidget>(text, fontFile);
}

BitmapTextWidget::BitmapTextWidget() : m_text(Strong<BitmapText>::Adopt(new BitmapText)) { AddInner(m_text, 0); }

bool BitmapTextWidget::Init(const std::string& text, const std::string& fontFile) {
    // An empty name leaves the present font in place.
    if (!fontFile.empty()) SetFontFile(fontFile);
    SetText(text);
    return Widget::Init();
}

const std::string& BitmapTextWidget::Text() const { return m_text->Text(); }

void BitmapTextWidget::SetText(const std::string& text) {
    m_text->SetText(text);
    UpdateSize();
}

void BitmapTextWidget::SetFontFile(const std::string& fontFile) {
    m_fontFile = fontFile;
    m_text->SetFontFile(fontFile);
    UpdateSize();
}

Size BitmapTextWidget::OwnSize() const { return m_text->ContentSize(); }

void BitmapTextWidget::OnSizeChanged() {
    const Size own = m_text->ContentSize(), size = ContentSize();
    // A text of 50 by 20 in a widget of 100 by 20 gets the scales 2 and 1. Without a size there is
    // nothing to divide by, and the last scale stays.
    if (own.width > 0 && own.height > 0) m_text->SetScale(size.width / own.width, size.height / own.height);
    m_text->SetPosition(size.At(0.5f, 0.5f));
}

Widget* BitmapTextWidget::NewOfKind() const { return BitmapTextWidget::Create(); }

void BitmapTextWidget::CopyFrom(Widget* other) {
    if (const auto* text = dynamic_cast<BitmapTextWidget*>(other)) Init(text->Text(), text->m_fontFile);
    Widget::CopyFrom(other);
}

}
