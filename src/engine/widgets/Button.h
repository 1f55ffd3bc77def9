#pragma once
#include "engine/pictures/NineSlice.h"
#include "engine/widgets/Widget.h"

namespace engine {

class Label;

class Button : public Widget {
public:
    static Button* Create(const std::string& normal = {}, const std::string& pressed = {}, const std::string& disabled = {});
    Button();
    ~Button() override;
    using Widget::Init;
    bool Init(const std::string& normal, const std::string& pressed, const std::string& disabled);

    void SetPictures(const std::string& normal, const std::string& pressed, const std::string& disabled);
    void SetNormalPicture(const std::string& frameOrFile);
    void SetPressedPicture(const std::string& frameOrFile);
    void SetDisabledPicture(const std::string& frameOrFile);
    void SetNormalPicture(SpriteFrame* frame);
    void SetPressedPicture(SpriteFrame* frame);
    void SetDisabledPicture(SpriteFrame* frame);

    std::string Title() const;
    void SetTitle(const std::string& text);
    Label* TitleLabel();  // made on first use
    void SetTitleFont(const std::string& font, float size);
    void SetTitleColour(Rgb colour);

    void SetPressedActionOn(bool on) { m_pressedAction = on; }
    bool IsPressedActionOn() const { return m_pressedAction; }
    void SetSliced(bool on);  // and it takes the size that it is given
    bool IsSliced() const { return m_sliced; }
    void SetMiddle(const Rect& middle);
    void CopyFrom(Widget* other) override;

protected:
    struct Look {
        Strong<NineSlice> picture;
        Size textureSize;
        Vec2 fitted{1, 1};  // scale that fits the picture to the button
        bool IsSet() const { return picture && picture->Frame(); }
    };
    /// Also for looks of derived classes, which add theirs to `m_looks`. They lie under the title; null takes the picture away.
    void SetLook(Look& look, SpriteFrame* frame);
    void SetLook(Look& look, const std::string& frameOrFile);
    Widget* NewOfKind() const override;
    void ShowNormal() override;
    void ShowPressed() override;
    void ShowDisabled() override;
    Size OwnSize() const override;
    void OnSizeChanged() override;
    virtual void Fit(Look& look);     // the picture to the button's size
    void ShowLook(const Look& look);  // alone, as large as the button
    void ShowGrown(const Look& look);

    Look m_normal, m_pressed, m_disabled;
    std::vector<Look*> m_looks{&m_normal, &m_pressed, &m_disabled};
    Strong<Label> m_title;

private:
    bool m_pressedAction = false, m_sliced = false, m_ignoredSize = true;
    Rect m_middle;
};

}
