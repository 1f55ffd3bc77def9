#pragma once
#include "engine/widgets/TableView.h"
#include "ui/buttons/MouseSense.h"

namespace PvMobile {

class ExSlider;

class MxTableViewPagedDelegate : public Velkor::Watched {
public:
    virtual ~MxTableViewPagedDelegate() = default;
    virtual void OnChangePageCallback(int) {}  // called with the page to which the table moves; may be the current page
};

/// A table that can snap to pages, scrolls with the wheel, and can be connected to a slider. A page is as long as the view; the first is 0.
class MxTableViewPaged : public engine::TableView {
public:
    static MxTableViewPaged* Create(engine::TableSource* source, engine::Size view) { return engine::Make<MxTableViewPaged>(source, view); }
    MxTableViewPaged();
    ~MxTableViewPaged() override;

    void SetPaged(bool paged, MxTableViewPagedDelegate* delegate);
    int GetMaxPage() const;  // number of pages
    int CurrentPage() const { return m_page; }
    void MovePage(int page);                        // scrolls in 0.6 s; a page that doesn't exist is replaced by the nearest
    void SetLockPage(bool on) { m_lockPage = on; }  // if true, the player can't drag beyond the first and the last page
    void SetTouchMoveEnabled(bool on) { m_touchMoves = on; }

    void ReloadData() override;
    void SetVisible(bool visible) override;

    /// The slider is hidden while the rows don't fill the view. The owner must call `UpdateSliderPercent` whenever the table has scrolled.
    void SetSlider(ExSlider* slider);
    void UpdateSliderPercent();

    void SetMouseEnabled(bool on);  // on by default

protected:
    void DragBegan() override;
    bool AllowsDrag(engine::Vec2 distance) override;
    void DragEnded() override;
    void DragCancelled() override;

private:
    bool IsAcross() const { return Direction() == engine::ScrollDirection::Across; }
    bool IsPaged() const { return m_paged && Direction() != engine::ScrollDirection::Both; }
    float Along(engine::Size size) const { return IsAcross() ? size.width : size.height; }
    /// Converts a movement of the content to a distance, which is positive towards later rows.
    float Onwards(engine::Vec2 way) const { return IsAcross() ? -way.x : way.y; }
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
