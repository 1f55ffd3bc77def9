/*
 * Shows one picture through an inner nine-slice node. `SetPicture` asks for a new size after each
 * accepted frame, `OwnSize` supplies the picture's original size, and `OnSizeChanged` stretches
 * the node over the widget.
 */
#include "engine/widgets/ImageWidget.h"

#include "engine/pictures/NineSlice.h"
#include "engine/system/Missing.h"

namespace engine {

ImageWidget* ImageWidget::Create(const std::string& frameOrFile) { return Make<ImageWidget>(frameOrFile); }

ImageWidget::ImageWidget() : m_picture(NineSlice::Create(nullptr)) {
    m_picture->SetSliced(false);
    AddInner(m_picture, 0);
}

bool ImageWidget::Init(const std::string& frameOrFile) {
    // A missing picture is reported, but doesn't make `Init` fail. An empty name means no picture.
    if (!frameOrFile.empty() && !SetPicture(frameOrFile)) ReportMissing("picture", frameOrFile);
    return Widget::Init();
}

bool ImageWidget::SetPicture(const std::string& frameOrFile) { return SetPicture(SpriteFrames::FrameOrFile(frameOrFile)); }

bool ImageWidget::SetPicture(SpriteFrame* frame) {
    if (!m_picture->SetPicture(frame)) return false;
    UpdateSize();
    return true;
}

SpriteFrame* ImageWidget::Frame() const { return m_picture->Frame(); }

void ImageWidget::SetSliced(bool on) {
    // Without this check, a second call with true would save the false set below, and the earlier
    // size mode would be lost.
    if (on == IsSliced()) return;
    m_picture->SetSliced(on);
    if (on) m_ignoredSize = IgnoresContentSize();
    SetIgnoresContentSize(on ? false : m_ignoredSize);
}

void ImageWidget::SetMiddle(const Rect& middle) { m_picture->SetMiddle(middle); }

Size ImageWidget::OwnSize() const { return Frame() ? m_picture->OriginalSize() : CustomSize(); }

void ImageWidget::OnSizeChanged() {
    m_picture->SetContentSize(ContentSize());
    m_picture->SetPosition(ContentSize().At(0.5f, 0.5f));
}

Widget* ImageWidget::NewOfKind() const { return ImageWidget::Create(); }

void ImageWidget::CopyFrom(Widget* other) {
    if (auto* image = dynamic_cast<ImageWidget*>(other)) {
        m_picture->SetPicture(image->Frame(), image->m_picture->Middle());
        // Goes to the node directly, because `SetSliced` would change the size mode. The saved
        // mode is copied instead.
        m_picture->SetSliced(image->IsSliced());
        m_ignoredSize = image->m_ignoredSize;
    }
    Widget::CopyFrom(other);
}

}
