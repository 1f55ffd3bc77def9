#pragma once
#include "engine/widgets/TableView.h"
#include "ui/buttons/MouseSense.h"

namespace PvMobile {

class ExSlider;

class MxTableViewPagedDelegate : public Velkor::Watched {
public:
    virtual ~MxTableViewPagedDelegate() = default;
    virtual void OnChangePageCallback(int) {}  // after every turn, also back to the same page
};

/// A table that can snap to pages, follows the wheel, and can be bound to a slider. A page is as long as the view; 0 shows the start.
class MxTableViewPaged : public engine::TableView {
public:
    static MxTableViewPaged* Create(engine::TableSource* source, engine::Size view) { return engine::Make<MxTableViewPaged>(source, view); }
    MxTableViewPaged();
    ~MxTableViewPaged() override;

    void SetPaged(bool paged, MxTableViewPagedDelegate* delegate);
    int GetMaxPage() const;  // how many there are
    int CurrentPage() const { return m_page; }
    void MovePage(int page);                        // in 0.6 s, kept within the pages there are
    void SetLockPage(bool on) { m_lockPage = on; }  // on: no drag leaves the first page backwards or the last one onwards
    void SetTouchMoveEnabled(bool on) { m_touchMoves = on; }

    void ReloadData() override;
    void SetVisible(bool visible) override;

    /// Shown as long as the rows fill the view. The owner calls `UpdateSliderPercent` whenever the table has scrolled.
    void SetSlider(ExSlider* slider);
    void UpdateSliderPercent();

    bool IsMouseEnabled() const { return m_mouse.IsOn(); }
    void SetMouseEnabled(bool on);  // on unless set

protected:
    void DragBegan() override;
    bool AllowsDrag(engine::Vec2 distance) override;
    void DragEnded() override;
    void DragCancelled() override;

private:
    bool IsAcross() const { return Direction() == engine::ScrollDirection::Across; }
    bool IsPaged() const { return m_paged && Direction() != engine::ScrollDirection::Both; }
    float Along(engine::Size size) const { return IsAcross() ? size.width : size.height; }
    float Onwards(engine::Vec2 way) const { return IsAcross() ? -way.x : way.y; }  // a way of the container, towards the later rows
    engine::Vec2 OffsetOfPage(int page) const;
    void UpdateSliderVisible();
    void OnSliderCallback();
    bool isHit(const engine::MouseEvent& event) const;
    void onMouseMove(engine::MouseEvent& event);
    void onMouseScroll(engine::MouseEvent& event);

    Velkor::WatchedPtr<MxTableViewPagedDelegate> m_pages;
    engine::Weak<ExSlider> m_slider;
    MouseSense m_mouse;
    std::uint64_t m_dragTime = 0;
    engine::Vec2 m_dragOffset;
    int m_page = 0;
    bool m_paged = false, m_lockPage = false, m_touchMoves = true, m_sliderMoves = false;
};

}
