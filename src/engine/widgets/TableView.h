#pragma once
#include "engine/widgets/ScrollView.h"

namespace engine {

class TableView;

/// One row; used again for other rows as the table scrolls.
class TableCell : public Node {
public:
    static TableCell* Create();
    static constexpr std::size_t kNoIndex = static_cast<std::size_t>(-1);
    std::size_t Index() const { return m_index; }
    void SetIndex(std::size_t index) { m_index = index; }
    virtual void Reset() { m_index = kNoIndex; }  // it left the view

private:
    std::size_t m_index = kNoIndex;
};

class TableSource : public Velkor::Watched {
public:
    virtual ~TableSource() = default;
    virtual std::size_t CellCount(TableView* table) = 0;
    virtual Size CellSize(TableView* table) = 0;  // the common one
    virtual Size CellSizeAt(TableView* table, std::size_t) { return CellSize(table); }
    /// Reuse `table->FreeCell()`, or keep a cell for each row and give that. Null leaves the row empty.
    virtual TableCell* CellAt(TableView* table, std::size_t index) = 0;
};

class TableDelegate : public ScrollDelegate {
public:
    virtual void OnCellTouched(TableView* table, TableCell* cell) = 0;
    virtual void OnCellHighlighted(TableView*, TableCell*) {}
    virtual void OnCellUnhighlighted(TableView*, TableCell*) {}
};

/// Rows of which only those in view are in the tree. Filled from the top down or from the left.
/// A tap on a menu item in a row is also one on the row, after the item's handler; a widget that swallows keeps it.
class TableView : public ScrollView {
public:
    static TableView* Create(TableSource* source, Size view);
    TableView();
    ~TableView() override;
    using ScrollView::Init;
    bool Init(TableSource* source, Size view);

    void SetSource(TableSource* source) { m_source = source; }
    void SetTableDelegate(TableDelegate* delegate);

    virtual void ReloadData();  // and shows the start
    void UpdateCell(std::size_t index);
    TableCell* CellInView(std::size_t index) const;
    const std::vector<Strong<TableCell>>& CellsInView() const { return m_used; }  // by index
    TableCell* FreeCell();                                                        // or null
    void ClearFreeCells();
    std::size_t IndexAt(Vec2 offsetInContent) const;  // kNoIndex beside the rows
    Vec2 OffsetOf(std::size_t index) const;           // the row's lower left corner in the container
    Vec2 TouchStart() const { return m_touchStart; }  // world

    void SetViewSize(Size view) override;
    bool OnTouchBegan(Touch& touch) override;
    void OnTouchMoved(Touch& touch) override;
    void OnTouchEnded(Touch& touch) override;
    void OnTouchCancelled(Touch& touch) override;

protected:
    void ContentMoved() override;
    virtual void FillView();  // takes in the rows that came into view, frees those that left
    void Unhighlight();       // what is pressed will not be tapped
    Velkor::WatchedPtr<TableSource> m_source;
    Velkor::WatchedPtr<TableDelegate> m_tableDelegate;

private:
    bool IsAcross() const { return Direction() == ScrollDirection::Across; }
    std::size_t RowAt(float distance) const;  // from where the rows begin
    void UpdatePositions();
    void Free(std::size_t place);

    std::vector<float> m_positions{0};  // where each row begins, and the end
    std::vector<Strong<TableCell>> m_used, m_free;
    Weak<TableCell> m_touched;
    std::size_t m_touchedIndex = TableCell::kNoIndex;
    Vec2 m_touchStart;
    bool m_filling = false;
};

}
