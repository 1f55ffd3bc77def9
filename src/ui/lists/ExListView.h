#pragma once
#include "engine/widgets/ListView.h"
#include "ui/buttons/MouseSense.h"

namespace PvMobile {

class ExSlider;

/// A list that scrolls with the wheel and by pages, and can be bound to a slider.
class ExListView : public engine::ListView {
public:
    static ExListView* Create() { return engine::Make<ExListView>(); }
    /// Puts one in place of the list of that name. Null when there is none.
    static ExListView* GetView(engine::Node* root, std::string_view name);
    ExListView();
    ~ExListView() override;

    /// Called with the percent after every move of the content.
    void setPercentChangeCallback(engine::Callback<void(int percent)> callback) { m_onPercent = std::move(callback); }
    /// It shows where the list stands, and moves it. Null: none.
    void setSlider(ExSlider* slider);
    bool IsShowSlider() const;  // there is more than the list shows

    // Half a second each; at the ends less than a page.
    void nextPage() { TurnPage(1); }
    void prevPage() { TurnPage(-1); }

    void setMouseEnabled(bool on);  // and its touches

protected:
    Widget* NewOfKind() const override { return Create(); }
    void OnContentMoved() override;

private:
    float ViewLength() const;
    float InnerLength() const;
    void TurnPage(float pages);
    void onSliderCallback();
    void onMouseMove(engine::MouseEvent& event);
    void onMouseScroll(engine::MouseEvent& event);
    bool isHit(const engine::MouseEvent& event) const;

    MouseSense m_mouse;
    engine::Callback<void(int)> m_onPercent;
    engine::Strong<ExSlider> m_slider;
    bool m_sliderMoves = false;
};

}
