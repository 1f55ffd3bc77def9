#pragma once
#include "engine/widgets/Slider.h"
#include "engine/widgets/Widget.h"
#include "ui/buttons/MouseSense.h"

namespace PvMobile {

class AnimButton;

/// A slider whose ball, the part that the player drags, stays inside the bar by default. An animated button from a scene file can replace
/// the ball.
class ExSlider : public engine::Slider {
public:
    static ExSlider* Create() { return engine::Make<ExSlider>(); }
    /// Replaces the slider with this name by an `ExSlider` that looks the same. Null if there is no such slider.
    static ExSlider* GetView(engine::Node* root, std::string_view name);
    ExSlider();
    ~ExSlider() override;
    void CopyFrom(engine::Widget* other) override;

    bool getScrollOver() const { return m_scrollOver; }
    void setScrollOver(bool on);  // if true, the ball's centre can reach the ends of the bar
    /// A node whose size defines an additional area that can be touched. The area extends to the right of the slider's lower left corner,
    /// and equally far above and below it.
    engine::Node* getActiveArea() const { return m_activeArea; }
    void setActiveArea(engine::Node* area) { m_activeArea = area; }
    /// Replaces the ball by the node "CustomBar" below `node`, which becomes an `AnimButton` with the clips of `sceneFile`.
    void SetCustomView(engine::Node* node, const std::string& sceneFile);
    void setProgressBarVisible(bool visible) { ProgressPicture()->SetVisible(visible); }
    void setBarVisible(bool visible) { Bar()->SetVisible(visible); }

    void setMouseEnabled(bool on);
    enum WheelCode { Onwards = 3, Back = 4 };
    /// `onWheel` is called with the slider and a `WheelCode` when the wheel is turned over the slider, if the mouse is enabled.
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
