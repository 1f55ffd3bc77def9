/*
 * Adds pages, a slider and the mouse wheel to a table. A drag records its start time and offset,
 * and `DragEnded` turns them into a page step for `MovePage`, which scrolls and informs the
 * delegate. Slider and table set each other, with `m_sliderMoves` breaking the circle;
 * `UpdateSliderPercent` must be called from outside after a scroll, as `CellTable::OnScrolled`
 * does.
 */
#include "ui/lists/MxTableViewPaged.h"

#include <cmath>

#include "core/time/TickClock.h"
#include "engine/motion/Action.h"
#include "ui/buttons/ExSlider.h"

using engine::Vec2;

namespace PvMobile {

MxTableViewPaged::MxTableViewPaged() { SetMouseEnabled(true); }
MxTableViewPaged::~MxTableViewPaged() = default;

void MxTableViewPaged::ReloadData() {
    TableView::ReloadData();
    // The delegate isn't told of this, so page dots have to be updated separately after a reload.
    m_page = 0;  // the table has scrolled to the start
    UpdateSliderVisible();
}

void MxTableViewPaged::SetVisible(bool visible) {
    TableView::SetVisible(visible);
    UpdateSliderVisible();
}

// --- Pages

void MxTableViewPaged::SetPaged(bool paged, MxTableViewPagedDelegate* delegate) {
    m_paged = paged;
    m_pages = delegate;
}

int MxTableViewPaged::GetMaxPage() const {
    constexpr float kRounding = 0.001f;  // so that rows which exactly fill their pages don't get another page
    const float page = Along(ViewSize());
    // With a page of 300, rows of 900 give 3 pages and rows of 950 give 4. A view without length
    // has none.
    return page > 0 ? static_cast<int>(std::ceil(Along(InnerSize()) / page - kRounding)) : 0;
}

Vec2 MxTableViewPaged::OffsetOfPage(int page) const {
    const float way = static_cast<float>(page) * Along(ViewSize());
    // Horizontal pages lie at falling offsets: with a width of 300, page 2 is at -600. Vertical
    // pages begin at the least offset and rise from there.
    return IsAcross() ? Vec2{-way, Offset().y} : Vec2{Offset().x, MinOffset().y + way};
}

void MxTableViewPaged::MovePage(int page) {
    const int count = GetMaxPage();
    if (count <= 0) return;
    // The check above is needed because `std::clamp` requires an upper limit that isn't below the
    // lower one.
    m_page = std::clamp(page, 0, count - 1);
    ScrollWith(engine::ExponentialOut(engine::MoveTo(0.6f, OffsetOfPage(m_page))));
    // Called when the scroll starts, not when it ends, and also if the table only returns to the
    // same page.
    if (m_pages) m_pages->OnChangePageCallback(m_page);
}

// --- Drags

void MxTableViewPaged::DragBegan() { m_dragTime = Velkor::TickClock::Now(); }

bool MxTableViewPaged::AllowsDrag(Vec2 distance) {
    if (!m_touchMoves) return false;
    if (!HasMoved()) m_dragOffset = Offset();  // a page turn may have moved the table since the touch began
    if (!m_lockPage) return true;
    const float step = Onwards(distance);
    // A locked table refuses only the drags that lead out before the first page or past the last
    // one.
    const bool leaves = (m_page == 0 && step < 0) || (m_page == GetMaxPage() - 1 && step > 0);
    if (leaves) Unhighlight();  // the touch isn't a tap either
    return !leaves;
}

void MxTableViewPaged::DragEnded() {
    constexpr float kShare = 0.3f, kFlick = 0.4f;  // fraction of a page; points per millisecond
    const float page = Along(ViewSize());
    if (!IsPaged() || page <= 0) return TableView::DragEnded();
    const float moved = Onwards(Offset() - m_dragOffset);
    const auto elapsed = static_cast<float>(Velkor::TickClock::Now() - m_dragTime);
    // Either distance or mean speed is enough. With a page of 300, that is 90 points at any speed,
    // or 40 points within 100 milliseconds. Anything less returns to the current page, and a drag
    // turns one page at most.
    const bool turns = std::abs(moved) >= kShare * page || (elapsed > 0 && std::abs(moved) >= kFlick * elapsed);
    MovePage(m_page + (!turns || moved == 0 ? 0 : moved > 0 ? 1 : -1));
}

void MxTableViewPaged::DragCancelled() {
    if (!IsPaged()) TableView::DragCancelled();  // a table with pages stays where the drag has left it
}

// --- The slider

void MxTableViewPaged::SetSlider(ExSlider* slider) {
    m_slider = slider;
    if (!slider) return;
    slider->setProgressBarVisible(false);
    slider->SetPercent(1);
    // Bound after `SetPercent`, so that the initial value doesn't scroll the table.
    slider->OnChange({this, &MxTableViewPaged::OnSliderCallback});
    UpdateSliderVisible();
}

void MxTableViewPaged::UpdateSliderPercent() {
    if (m_slider && !m_sliderMoves) m_slider->SetPercent(static_cast<int>(Percent()));
}

void MxTableViewPaged::OnSliderCallback() {
    m_sliderMoves = true;  // or `UpdateSliderPercent` would set the slider, too, and rounding would move its ball under the finger
    SetOffset(OffsetAt(static_cast<float>(m_slider->Percent())));
    m_sliderMoves = false;
}

void MxTableViewPaged::UpdateSliderVisible() {
    // Rows that exactly fill the view still show the slider; it is hidden only if they are
    // shorter.
    if (m_slider) m_slider->SetVisible(IsVisible() && Along(ViewSize()) <= Along(InnerSize()));
}

// --- The mouse

void MxTableViewPaged::SetMouseEnabled(bool on) {
    if (on == m_mouse.IsOn()) return;
    if (!on) return m_mouse.Stop();
    m_mouse.Listen(this, {.moved = {this, &MxTableViewPaged::onMouseMove}, .wheel = {this, &MxTableViewPaged::onMouseScroll}});
}

bool MxTableViewPaged::isHit(const engine::MouseEvent& event) const { return m_mouse.IsOver(event, *this, m_slider); }

void MxTableViewPaged::onMouseMove(engine::MouseEvent& event) { m_mouse.Cover(event, isHit(event)); }

void MxTableViewPaged::onMouseScroll(engine::MouseEvent& event) {
    if (!isHit(event)) return;
    // Set before the check below, so a table that has nothing to scroll still marks the event.
    event.stop = true;
    const Vec2 way = WheelWay(WheelSteps(event)), least = MinOffset(), most = MaxOffset();
    if (Direction() == engine::ScrollDirection::Both || Along(ViewSize()) >= Along(InnerSize())) return;
    // The clamp keeps the wheel from scrolling beyond either end.
    SetOffset(IsAcross() ? Vec2{std::clamp(Offset().x + way.x, least.x, most.x), 0}
                         : Vec2{0, std::clamp(Offset().y + way.y, least.y, most.y)});
}

}
