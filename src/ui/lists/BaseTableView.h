#pragma once
#include "ui/lists/CellTable.h"

namespace engine {
class Sprite;
}

/// A list that keeps a ready-made cell for each row. Down, it stands on the middle of the screen's lower edge; across, in the middle.
///     m_list = BaseTableView::Create(size, engine::ScrollDirection::Down);
///     for (…) m_list->AddCell(MyCell::Create(…));
///     m_list->Refresh();
class BaseTableView : public CellTable {
public:
    static BaseTableView* Create(engine::Size view, engine::ScrollDirection direction) {
        return engine::Make<BaseTableView>(view, direction);
    }
    BaseTableView();
    ~BaseTableView() override;
    bool Init(engine::Size view, engine::ScrollDirection direction) override;

    void SetTablePosition(engine::Vec2 position) { Table().SetPosition(position); }
    void SetTableAnchorPoint(engine::Vec2 anchor) { Table().SetAnchor(anchor); }

    void AddCell(BaseCell* cell);  // shows with the next `Refresh`
    void ClearCell();
    const std::vector<engine::Strong<BaseCell>>& Cells() const { return m_cells; }
    BaseCell* UpdateCell(std::size_t index);  // null beyond the last
    void Refresh(float spacing = 15);         // of the page dots, in pixels

    engine::Vec2 GetCellContentOffset(std::size_t index) const;  // with this row first in view, as far as the table goes
    void ScrollToIndex(std::size_t index, bool animated);
    /// The rows in view slide in from the left, one after another.
    void AsyncBackInAction(float delay);

    // A picture behind the selected row
    void AddSelectedCellBg(const std::string& image);
    void MoveSelectedCellBg(float duration, engine::Vec2 cellPosition);

protected:
    std::size_t CellCount(engine::TableView*) override { return m_cells.size(); }
    engine::Size CellSize(engine::TableView* table) override { return CellSizeAt(table, 0); }
    engine::Size CellSizeAt(engine::TableView* table, std::size_t index) override;
    engine::TableCell* CellAt(engine::TableView* table, std::size_t index) override;

private:
    std::vector<engine::Strong<BaseCell>> m_cells;
    engine::Strong<engine::Sprite> m_selected;
};
