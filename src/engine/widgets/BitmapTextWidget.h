/*
 * Declares a widget whose own size is that of its unscaled bitmap text, and which stretches the
 * text when given another size.
 */
#pragma once
#include "engine/widgets/Widget.h"

namespace engine {

class BitmapText;

class BitmapTextWidget : public Widget {
public:
    static BitmapTextWidget* Create(const std::string& text = {}, const std::string& fontFile = {});
    BitmapTextWidget();
    using Widget::Init;
    bool Init(const std::string& text, const std::string& fontFile);
    const std::string& Text() const;
    void SetText(const std::string& text);
    void SetFontFile(const std::string& fontFile);
    void CopyFrom(Widget* other) override;

protected:
    Widget* NewOfKind() const override;
    Size OwnSize() const override;
    void OnSizeChanged() override;

private:
    Strong<BitmapText> m_text;
    /* Kept so that `CopyFrom` can set the same font on a copy. */
    std::string m_fontFile;
};

}
