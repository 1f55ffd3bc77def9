#pragma once
#include "ui/lists/CellTable.h"

namespace engine {
class Sprite;
}

/// A list that keeps a cell for every row. By default, a vertical list is placed at the middle of the screen's lower edge, and a horizontal
/// one in the middle of the screen.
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

    void AddCell(BaseCell* cell);  // visible after the next `Refresh`
    void ClearCell();
    const std::vector<engine::Strong<BaseCell>>& Cells() const { return m_cells; }
    BaseCell* UpdateCell(std::size_t index);  // null if there is no such row
    void Refresh(float spacing = 15);         // `spacing` is that of the page dots, in pixels

    /// The offset at which this row is the first in view. For a row near the end of the list, the last possible offset.
    engine::Vec2 GetCellContentOffset(std::size_t index) const;
    void ScrollToIndex(std::size_t index, bool animated);
    /// The rows in view slide in from the left, one after another. Only for lists whose content isn't higher than
    /// the screen.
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
