#pragma once
#include "engine/widgets/ScrollView.h"

namespace engine {

class TableView;

/// One row of a table. When it has scrolled out of view, it can be used again for another row.
class TableCell : public Node {
public:
    static TableCell* Create();
    static constexpr std::size_t kNoIndex = static_cast<std::size_t>(-1);
    std::size_t Index() const { return m_index; }
    void SetIndex(std::size_t index) { m_index = index; }
    virtual void Reset() { m_index = kNoIndex; }  // called when the table stops showing the cell

private:
    std::size_t m_index = kNoIndex;
};

class TableSource : public Velkor::Watched {
public:
    virtual ~TableSource() = default;
    virtual std::size_t CellCount(TableView* table) = 0;
    virtual Size CellSize(TableView* table) = 0;  // size of all cells, unless `CellSizeAt` is overridden
    virtual Size CellSizeAt(TableView* table, std::size_t) { return CellSize(table); }
    /// Returns the cell for a row. It can reuse `table->FreeCell()`, or return a cell that the source keeps for this row. Null leaves the
    /// row empty.
    virtual TableCell* CellAt(TableView* table, std::size_t index) = 0;
};

class TableDelegate : public ScrollDelegate {
public:
    virtual void OnCellTouched(TableView* table, TableCell* cell) = 0;
    virtual void OnCellHighlighted(TableView*, TableCell*) {}
    virtual void OnCellUnhighlighted(TableView*, TableCell*) {}
};

/// A scrolling table with rows from the top down, or from left to right. Only the visible rows are in the node tree.
/// A tap on a menu item in a row first calls the item's callback, and then `OnCellTouched`. If the tap hits another node that swallows
/// touches, `OnCellTouched` isn't called.
class TableView : public ScrollView {
public:
    static TableView* Create(TableSource* source, Size view);
    TableView();
    ~TableView() override;
    using ScrollView::Init;
    bool Init(TableSource* source, Size view);

    void SetSource(TableSource* source) { m_source = source; }
    void SetTableDelegate(TableDelegate* delegate);

    virtual void ReloadData();  // asks the source for all rows again, and scrolls to the start
    void UpdateCell(std::size_t index);
    TableCell* CellInView(std::size_t index) const;
    const std::vector<Strong<TableCell>>& CellsInView() const { return m_used; }  // sorted by index
    TableCell* FreeCell();                                                        // returns a cell that can be used again, or null
    void ClearFreeCells();
    std::size_t IndexAt(Vec2 offsetInContent) const;  // returns `kNoIndex` if there is no row
    Vec2 OffsetOf(std::size_t index) const;           // returns the row's lower left corner in the container

    void SetViewSize(Size view) override;
    bool OnTouchBegan(Touch& touch) override;
    void OnTouchMoved(Touch& touch) override;
    void OnTouchEnded(Touch& touch) override;
    void OnTouchCancelled(Touch& touch) override;

protected:
    void ContentMoved() override;
    virtual void FillView();  // adds the rows that have come into view, and frees those that have left it
    void Unhighlight();       // ends the press on a row, so that it doesn't become a tap
    Velkor::WatchedPtr<TableSource> m_source;
    Velkor::WatchedPtr<TableDelegate> m_tableDelegate;

private:
    bool IsAcross() const { return Direction() == ScrollDirection::Across; }
    std::size_t RowAt(float distance) const;  // `distance` is counted from the start of the first row
    void UpdatePositions();
    void Free(std::size_t place);

    std::vector<float> m_positions{0};  // where each row begins, and where the last one ends
    std::vector<Strong<TableCell>> m_used, m_free;
    Weak<TableCell> m_touched;
    std::size_t m_touchedIndex = TableCell::kNoIndex;
    bool m_filling = false;
};

}
