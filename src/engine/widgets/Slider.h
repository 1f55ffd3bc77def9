#pragma once
#include "engine/pictures/NineSlice.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/Widget.h"

namespace engine {

class ClippingRectNode;

class Slider : public Widget {
public:
    static Slider* Create();
    Slider();
    ~Slider() override;
    bool Init() override;

    void SetBar(const std::string& frameOrFile);  // by default, the slider has the size of this picture
    void SetProgress(const std::string& frameOrFile);
    /// The ball is the part that the player drags.
    void SetBall(const std::string& normal, const std::string& pressed = {}, const std::string& disabled = {});
    // The parts of the slider, for example to hide one.
    NineSlice* Bar() const { return m_bar; }
    NineSlice* ProgressPicture() const { return m_progress; }
    Node* Ball() const { return m_ball; }
    void SetSliced(bool on);
    virtual float BarLength() const;

    int Percent() const { return m_percent; }
    virtual void SetPercent(int percent);  // kept within 0 and 100; doesn't call `OnChange`'s callback
    /// `onChange` is called with the slider when a touch has changed the percent. `event` is always 0.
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
    virtual float BallPlace(float share) const;  // returns the x of the ball's centre; `share` is from 0 to 1
    void Changed();

    Callback<void(Object*, int event)> m_onChange;

private:
    void Place();
    void Follow(const Touch& touch);
    void ShowBall(SpriteFrame* frame);
    Strong<NineSlice> m_bar, m_progress;
    Strong<ClippingRectNode> m_progressPart;  // clips the progress picture
    Strong<Sprite> m_ball;
    Strong<SpriteFrame> m_ballNormal, m_ballPressed, m_ballDisabled;
    int m_percent = 0;
};

}
