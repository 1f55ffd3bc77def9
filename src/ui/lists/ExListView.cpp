/*
 * Extends a list with a slider, page steps and the mouse wheel. Slider and list drive each other:
 * `onSliderCallback` scrolls the list, and `OnContentMoved` sets the slider, with `m_sliderMoves`
 * breaking the circle. The percent callback is told of movements from either side.
 */
#include "ui/lists/ExListView.h"

#include "ui/buttons/ExSlider.h"
#include "ui/layout/SceneNodes.h"

namespace PvMobile {

ExListView* ExListView::GetView(engine::Node* root, std::string_view name) { return CopyInPlace<ExListView, engine::ListView>(root, name); }

ExListView::ExListView() = default;
ExListView::~ExListView() { setSlider(nullptr); }

// --- The slider

void ExListView::setSlider(ExSlider* slider) {
    if (slider == m_slider) return;
    // The old slider may live on, so it must no longer call this list. The destructor relies on
    // this by passing null.
    if (m_slider) m_slider->OnChange({});
    m_slider = slider;
    if (!slider) return;
    slider->setProgressBarVisible(false);
    slider->SetPercent(1);
    // Bound last, so that the initial `SetPercent` doesn't scroll the list.
    slider->OnChange({this, &ExListView::onSliderCallback});
}

void ExListView::onSliderCallback() {
    m_sliderMoves = true;  // or `OnContentMoved` would set the slider, too, and rounding would move its ball under the finger
    JumpToPercent(static_cast<float>(m_slider->Percent()));
    m_sliderMoves = false;
}

void ExListView::OnContentMoved() {
    const int percent = static_cast<int>(Percent());
    if (m_slider && !m_sliderMoves) m_slider->SetPercent(percent);
    m_onPercent(percent);
}

float ExListView::ViewLength() const { return GetDirection() == Across ? ContentSize().width : ContentSize().height; }
float ExListView::InnerLength() const { return GetDirection() == Across ? InnerSize().width : InnerSize().height; }

bool ExListView::IsShowSlider() const { return InnerLength() > ViewLength(); }

void ExListView::TurnPage(float pages) {
    // Percent refers to the part that can be scrolled, not to the whole content. With a view of
    // 200 and content of 1000, a page is 100 * 200 / 800 = 25 percent. The check also keeps the
    // divisor above 0.
    if (IsShowSlider()) ScrollToPercent(Percent() + pages * 100 * ViewLength() / (InnerLength() - ViewLength()));
}

// --- The mouse

void ExListView::setMouseEnabled(bool on) {
    // If the mouse is already in the wanted state, the touch setting isn't changed either.
    if (on == m_mouse.IsOn()) return;
    SetTouchEnabled(on);
    if (!on) return m_mouse.Stop();
    m_mouse.Listen(this, {.moved = {this, &ExListView::onMouseMove}, .wheel = {this, &ExListView::onMouseScroll}});
}

bool ExListView::isHit(const engine::MouseEvent& event) const { return IsWholeChainEnabled() && m_mouse.IsOver(event, *this, m_slider); }

void ExListView::onMouseMove(engine::MouseEvent& event) { m_mouse.Cover(event, isHit(event)); }

void ExListView::onMouseScroll(engine::MouseEvent& event) {
    if (!isHit(event)) return;
    event.stop = true;
    for (const auto& item : Items()) item->SetHighlighted(false);
    const bool bounces = Bounces();
    SetBounces(false);  // the wheel must not scroll beyond the end
    const engine::Vec2 way = WheelWay(WheelSteps(event));
    // The same turn of the wheel scrolls a horizontal list in the opposite direction to a horizontal table (`MxTableViewPaged`).
    ScrollBy(GetDirection() == Across ? engine::Vec2{-way.x, 0} : engine::Vec2{0, way.y});
    // Restores the caller's setting, which may have been off already.
    SetBounces(bounces);
}

}
