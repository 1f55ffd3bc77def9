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
    void SetSliced(bool on);  // draws the pictures as nine-slices; `SetContentSize` then sets the button's size
    void SetMiddle(const Rect& middle);
    void CopyFrom(Widget* other) override;

protected:
    struct Look {
        Strong<NineSlice> picture;
        Size textureSize;
        Vec2 fitted{1, 1};  // scale that fits the picture to the button
        bool IsSet() const { return picture && picture->Frame(); }
    };
    /// Sets the picture of a look, or removes it if `frame` is null. Derived classes can have more looks: they add them to `m_looks`.
    void SetLook(Look& look, SpriteFrame* frame);
    void SetLook(Look& look, const std::string& frameOrFile);
    Widget* NewOfKind() const override;
    void ShowNormal() override;
    void ShowPressed() override;
    void ShowDisabled() override;
    Size OwnSize() const override;
    void OnSizeChanged() override;
    virtual void Fit(Look& look);      // fits the picture to the button's size
    void ShowLook(const Look& look);   // shows this look and hides the others
    void ShowGrown(const Look& look);  // shows this look larger than the button, and hides the others

    Look m_normal, m_pressed, m_disabled;
    std::vector<Look*> m_looks{&m_normal, &m_pressed, &m_disabled};
    Strong<Label> m_title;

private:
    bool m_pressedAction = false, m_sliced = false, m_ignoredSize = true;
    Rect m_middle;
};

}
