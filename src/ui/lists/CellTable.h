#pragma once
#include "ui/lists/BaseCell.h"
#include "ui/lists/MxTableViewPaged.h"

namespace engine {
class Menu;
}

/// Common base of `BaseTableView` and `ExtBaseTableView`: a table of `BaseCell`s that can turn pages and show a row of page dots.
class CellTable : public engine::Layer,
                  protected engine::TableSource,
                  protected engine::TableDelegate,
                  protected PvMobile::MxTableViewPagedDelegate {
public:
    CellTable();
    ~CellTable() override;
    using Layer::Init;
    virtual bool Init(engine::Size view, engine::ScrollDirection direction);
    PvMobile::MxTableViewPaged& Table() const { return *m_table; }

    /// Reloads the rows and scrolls to the start.
    void ReloadData() { m_table->ReloadData(); }

    void SetTouchEnable(bool on) { m_table->SetTakesTouches(on); }
    void SetTouchMovedEable(bool on) { m_table->SetTouchMoveEnabled(on); }
    void SetBounceable(bool on) { m_table->SetBounces(on); }
    void SetTableSize(engine::Size view);

    // Turning pages
    void EnablePaged(bool on) { m_table->SetPaged(on, this); }
    void SetIsLockPage(bool on) { m_table->SetLockPage(on); }
    void MoveNextPage();  // after the last page comes the first; does nothing while `GetIsNeedRestartTime` returns true
    /// True after a touch on a row or a page turn. Code that turns pages at intervals must then start its interval again, and reset this.
    bool GetIsNeedRestartTime() const { return m_needsRestart; }
    void SetIsNeedRestartTime(bool needs) { m_needsRestart = needs; }

    // Page dots, shown for more than one page
    void SetDotMenuImg(const std::string& normal, const std::string& selected);
    void SetDotMenuPosition(engine::Node* parent, engine::Vec2 position);  // null: the dots keep their parent, which is this view at first
    void UpdateDotMenu(float spacing = 15);                                // `spacing` is in pixels

    void SetVisible(bool visible) override;

protected:
    void OnCellHighlighted(engine::TableView* table, engine::TableCell* cell) override;
    void OnCellUnhighlighted(engine::TableView* table, engine::TableCell* cell) override;
    void OnCellTouched(engine::TableView* table, engine::TableCell* cell) override;
    void OnScrolled(engine::ScrollView& view) override;
    void OnChangePageCallback(int page) override;

private:
    void ShowPage(int page);
    void ShowDots(bool visible);

    engine::Strong<PvMobile::MxTableViewPaged> m_table;
    engine::Strong<engine::Menu> m_dots;
    std::string m_dot, m_currentDot;
    int m_dotCount = 0;
    bool m_needsRestart = false;
};
