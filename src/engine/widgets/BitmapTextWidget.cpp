/*
 * Shows a `BitmapText` as an inner part of a widget. Changes of text or font go to that part and
 * then to `UpdateSize`; when the widget's size changes, the text is stretched to fill it.
 */
#include "engine/widgets/BitmapTextWidget.h"

#include "engine/text/BitmapText.h"

namespace engine {

BitmapTextWidget* BitmapTextWidget::Create(const std::string& text, const std::string& fontFile) {
    return Make<BitmapTextWidget>(text, fontFile);
}

BitmapTextWidget::BitmapTextWidget() : m_text(Strong<BitmapText>::Adopt(new BitmapText)) { AddInner(m_text, 0); }

bool BitmapTextWidget::Init(const std::string& text, const std::string& fontFile) {
    // An empty name keeps the font as it is.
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
    // A text of 100 x 20 in a widget of 200 x 20 is scaled by (2, 1). The check avoids a division
    // by zero for a text without a size.
    if (own.width > 0 && own.height > 0) m_text->SetScale(size.width / own.width, size.height / own.height);
    m_text->SetPosition(size.At(0.5f, 0.5f));
}

Widget* BitmapTextWidget::NewOfKind() const { return BitmapTextWidget::Create(); }

void BitmapTextWidget::CopyFrom(Widget* other) {
    if (const auto* text = dynamic_cast<BitmapTextWidget*>(other)) Init(text->Text(), text->m_fontFile);
    Widget::CopyFrom(other);
}

}
