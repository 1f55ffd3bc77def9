#pragma once
#include "engine/widgets/Widget.h"

namespace engine {

class Label;

/// A label as a widget.
class TextWidget : public Widget {
public:
    static TextWidget* Create(const std::string& text = {}, const std::string& font = {}, float size = 20);
    TextWidget();
    using Widget::Init;
    bool Init(const std::string& text, const std::string& font, float size);
    Label* GetLabel() const { return m_label; }  // callers can change the label's colours, alignment and effects
    const std::string& Text() const;
    void SetText(const std::string& text);
    void SetFontSize(float size);
    void SetFont(const std::string& font);
    void SetTextColour(Rgba colour);
    void CopyFrom(Widget* other) override;

protected:
    Widget* NewOfKind() const override;
    Size OwnSize() const override;
    void OnSizeChanged() override;

private:
    Strong<Label> m_label;
};

}
