#pragma once
#include <string>

#include "engine/Input.h"
#include "engine/Node.h"
#include "engine/Sprite.h"

namespace engine {

/// What a widget's touch listener hears.
enum class WidgetTouch { Began = 0, Moved = 1, Ended = 2, Cancelled = 3 };  // ended: inside; cancelled: or outside

/// A node that can be touched, pressed and disabled.
class Widget : public Node {
public:
    static Widget* Create();
    Widget();
    ~Widget() override;
    bool Init() override;

    virtual bool HitTest(Vec2 world);
    bool IsTouchEnabled() const { return m_listener != nullptr; }
    virtual void SetTouchEnabled(bool on);
    void SetSwallowsTouches(bool on);
    bool IsEnabled() const { return m_enabled; }
    virtual void SetEnabled(bool on);
    bool IsBright() const { return m_bright; }
    void SetBright(bool on);  // off: the disabled look
    bool IsHighlighted() const { return m_highlighted; }
    void SetHighlighted(bool on);
    bool IsWholeChainEnabled() const;

    void OnClick(Slot onClick) { m_onClick = std::move(onClick); }
    void OnTouch(Callback<void(Object*, WidgetTouch)> onTouch) { m_onTouch = std::move(onTouch); }

    virtual bool OnTouchBegan(Touch& touch);
    virtual void OnTouchMoved(Touch& touch);
    virtual void OnTouchEnded(Touch& touch);
    virtual void OnTouchCancelled(Touch& touch);
    Vec2 TouchStart() const { return m_touchStart; }
    Vec2 TouchEnd() const { return m_touchEnd; }

    /// On: the widget is as large as its picture or text, whatever size it is given. On unless set.
    bool IgnoresContentSize() const { return m_ignoresSize; }
    virtual void SetIgnoresContentSize(bool on);
    void SetContentSize(Size size) override;
    /// The size that was asked for, also while it is ignored.
    Size CustomSize() const { return m_customSize; }

    /// A new widget of the same kind with the same properties and clones of the children.
    Widget* Clone();
    virtual void CopyFrom(Widget* other);  // the properties
    void CopyChildrenFrom(Widget* other);

protected:
    virtual Widget* NewOfKind() const;
    /// Let go inside: tells "ended" and clicks. An override that doesn't call it makes the release a cancelled one.
    virtual void Released();
    virtual void ShowNormal() {}
    virtual void ShowPressed() {}
    virtual void ShowDisabled() {}
    virtual Size OwnSize() const { return m_customSize; }  // of its picture or text
    virtual void OnSizeChanged() {}
    void UpdateSize();   // after a change of `OwnSize`
    void UpdateShown();  // the look of the present state
    void ListenAsScroller();
    void OnExit() override;

    Slot m_onClick;
    Callback<void(Object*, WidgetTouch)> m_onTouch;

private:
    void TellTouch(WidgetTouch what);

    Strong<TouchListener> m_listener;
    Size m_customSize;
    Vec2 m_touchStart, m_touchEnd;
    bool m_toldEnd = false, m_swallows = true, m_enabled = true, m_bright = true, m_highlighted = false, m_ignoresSize = true;
};

class BitmapText;
class ClippingRectNode;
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

    void SetPressedGrowth(float growth) { m_growth = growth; }  // 0.1: a tenth larger while pressed
    float PressedGrowth() const { return m_growth; }
    void SetPressedActionOn(bool on) { m_pressedAction = on; }
    bool IsPressedActionOn() const { return m_pressedAction; }
    void SetUnifiesSizes(bool on);
    bool UnifiesSizes() const { return m_unifiesSizes; }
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
    float m_growth = 0.1f;
    bool m_pressedAction = false, m_unifiesSizes = false, m_sliced = false, m_ignoredSize = true;
    Rect m_middle;
};

/// A label as a widget.
class TextWidget : public Widget {
public:
    static TextWidget* Create(const std::string& text = {}, const std::string& font = {}, float size = 20);
    TextWidget();
    using Widget::Init;
    bool Init(const std::string& text, const std::string& font, float size);
    Label* GetLabel() const { return m_label; }  // for colours, alignment and effects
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
    std::string m_fontFile;
};

class ImageWidget : public Widget {
public:
    static ImageWidget* Create(const std::string& frameOrFile = {});
    ImageWidget();
    using Widget::Init;
    bool Init(const std::string& frameOrFile);
    bool SetPicture(const std::string& frameOrFile);
    bool SetPicture(SpriteFrame* frame);
    void SetSliced(bool on);  // and it takes the size that it is given
    bool IsSliced() const { return m_picture->IsSliced(); }
    void SetMiddle(const Rect& middle);
    SpriteFrame* Frame() const;
    void CopyFrom(Widget* other) override;

protected:
    Widget* NewOfKind() const override;
    Size OwnSize() const override;
    void OnSizeChanged() override;

private:
    Strong<NineSlice> m_picture;
    bool m_ignoredSize = true;
};

class Slider : public Widget {
public:
    static Slider* Create();
    Slider();
    ~Slider() override;
    bool Init() override;

    void SetBar(const std::string& frameOrFile);  // the slider is as large, unless it takes a size of its own
    void SetProgress(const std::string& frameOrFile);
    void SetBall(const std::string& normal, const std::string& pressed = {}, const std::string& disabled = {});
    // Each may be hidden.
    NineSlice* Bar() const { return m_bar; }
    NineSlice* ProgressPicture() const { return m_progress; }
    Node* Ball() const { return m_ball; }
    void SetSliced(bool on);
    bool IsSliced() const { return m_bar->IsSliced(); }
    virtual float BarLength() const;

    int Percent() const { return m_percent; }
    virtual void SetPercent(int percent);  // kept within 0 and 100; tells nobody
    /// Called with the slider and 0 when a touch has changed the percent.
    void OnChange(Callback<void(Object*, int event)> onChange) { m_onChange = std::move(onChange); }
    float PercentAt(Vec2 world) const;

    bool OnTouchBegan(Touch& touch) override;
    void OnTouchMoved(Touch& touch) override;
    bool HitTest(Vec2 world) override;
    void CopyFrom(Widget* other) override;

protected:
    Widget* NewOfKind() const override;
    void ShowNormal() override;
    void ShowPressed() override;
    void ShowDisabled() override;
    Size OwnSize() const override;
    void OnSizeChanged() override;
    virtual float BallPlace(float share) const;  // x of its centre
    void Changed();

    Callback<void(Object*, int event)> m_onChange;

private:
    void Place();
    void Follow(const Touch& touch);
    void ShowBall(SpriteFrame* frame);
    Strong<NineSlice> m_bar, m_progress;
    Strong<ClippingRectNode> m_progressPart;  // as much of the progress picture as shows
    Strong<Sprite> m_ball;
    Strong<SpriteFrame> m_ballNormal, m_ballPressed, m_ballDisabled;
    int m_percent = 0;
};

}
