#pragma once
#include "engine/widgets/Slider.h"
#include "engine/widgets/Widget.h"
#include "ui/buttons/MouseSense.h"

namespace PvMobile {

class AnimButton;

/// A slider whose ball stays inside the bar, and can be an animated button of a loaded scene.
class ExSlider : public engine::Slider {
public:
    static ExSlider* Create() { return engine::Make<ExSlider>(); }
    /// Puts one in place of the slider of that name. Null when there is none.
    static ExSlider* GetView(engine::Node* root, std::string_view name);
    ExSlider();
    ~ExSlider() override;
    void CopyFrom(engine::Widget* other) override;

    bool getScrollOver() const { return m_scrollOver; }
    void setScrollOver(bool on);  // the middle of the ball reaches the very ends
    /// A node whose size enlarges the area that can be touched, about the slider's lower left corner.
    engine::Node* getActiveArea() const { return m_activeArea; }
    void setActiveArea(engine::Node* area) { m_activeArea = area; }
    /// The "CustomBar" of a loaded scene in place of the ball, with the clips of an `AnimButton`.
    void SetCustomView(engine::Node* node, const std::string& sceneFile);
    void setProgressBarVisible(bool visible) { ProgressPicture()->SetVisible(visible); }
    void setBarVisible(bool visible) { Bar()->SetVisible(visible); }

    void setMouseEnabled(bool on);
    enum WheelCode { Onwards = 3, Back = 4 };
    /// Called with the slider and the way of a wheel that turns over it, while the mouse is enabled.
    void OnWheel(engine::Callback<void(engine::Object*, int code)> onWheel) { m_onWheel = std::move(onWheel); }

    void SetPercent(int percent) override;
    bool HitTest(engine::Vec2 world) override;
    bool OnTouchBegan(engine::Touch& touch) override;

protected:
    Widget* NewOfKind() const override { return Create(); }
    float BallPlace(float share) const override;
    void ShowNormal() override;
    void ShowPressed() override;
    void ShowDisabled() override;
    void OnSizeChanged() override;

private:
    void PlaceCustomBar();
    void OnMouseScroll(engine::MouseEvent& event);

    MouseSense m_mouse;
    engine::Callback<void(engine::Object*, int)> m_onWheel;
    engine::Strong<engine::Node> m_activeArea;
    engine::Strong<AnimButton> m_customBar;
    bool m_scrollOver = false;
};

}
