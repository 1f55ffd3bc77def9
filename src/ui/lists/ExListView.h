#pragma once
#include "engine/widgets/ListView.h"
#include "ui/buttons/MouseSense.h"

namespace PvMobile {

class ExSlider;

/// A list that scrolls with the wheel and by pages, and can be bound to a slider.
class ExListView : public engine::ListView {
public:
    static ExListView* Create() { return engine::Make<ExListView>(); }
    /// Replaces the list with this name by an `ExListView` that looks the same. Null if there is no such list.
    static ExListView* GetView(engine::Node* root, std::string_view name);
    ExListView();
    ~ExListView() override;

    /// `callback` is called with the scroll position in percent each time the content has moved.
    void setPercentChangeCallback(engine::Callback<void(int percent)> callback) { m_onPercent = std::move(callback); }
    /// The slider shows the scroll position, and can be used to scroll. Null removes it.
    void setSlider(ExSlider* slider);
    bool IsShowSlider() const;  // true if the content is longer than the list

    // Scroll by one page in half a second, or by less if the end is nearer.
    void nextPage() { TurnPage(1); }
    void prevPage() { TurnPage(-1); }

    void setMouseEnabled(bool on);  // also enables or disables touches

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
