#pragma once
#include <deque>

#include "ui/lists/CellTable.h"

/// Creates the cell of one entry each time that its row comes into view. The entry's `m_cellSize` is the size of the row.
template <class Cell, class Entry>
struct ExtCellCreator {
    Entry entry;
    int index = 0;

    engine::Size GetCellSize() const { return entry.m_cellSize; }
    Cell* CreateCell() const {
        Cell* cell = Cell::Create(entry);
        if (cell) cell->setIndex(index);
        return cell;
    }
};

/// A list for many rows. It keeps their entries, and creates cells only for the rows in view. It has no default position, unlike
/// `BaseTableView`.
///     m_mails = ExtBaseTableView<MailCell, MailCellEntry>::Create(size, engine::ScrollDirection::Down);
///     m_mails->SetEntries(entries);
template <class Cell, class Entry>
class ExtBaseTableView : public CellTable {
public:
    static ExtBaseTableView* Create(engine::Size view, engine::ScrollDirection direction) {
        return engine::Make<ExtBaseTableView>(view, direction);
    }
    bool Init(engine::Size view, engine::ScrollDirection direction) override {
        if (!CellTable::Init(view, direction)) return false;
        SetContentSize(view);
        return true;
    }

    /// Replaces all entries and scrolls to the start.
    template <class Entries>
    void SetEntries(const Entries& entries) {
        m_creators.clear();
        for (const Entry& entry : entries) m_creators.push_back({entry, static_cast<int>(m_creators.size())});
        ReloadData();
        UpdateDotMenu();
    }
    std::size_t Count() const { return m_creators.size(); }
    /// After a change of the entry, call `UpdateCellAtIndex` to show it.
    Entry& EntryAt(std::size_t index) { return m_creators.at(index).entry; }
    void UpdateCellAtIndex(std::size_t index) { Table().UpdateCell(index); }

protected:
    std::size_t CellCount(engine::TableView*) override { return m_creators.size(); }
    engine::Size CellSize(engine::TableView* table) override { return CellSizeAt(table, 0); }
    engine::Size CellSizeAt(engine::TableView*, std::size_t index) override {
        return index < m_creators.size() ? m_creators[index].GetCellSize() : engine::Size{};
    }
    engine::TableCell* CellAt(engine::TableView* table, std::size_t index) override {
        table->ClearFreeCells();  // cells aren't reused
        return index < m_creators.size() ? m_creators[index].CreateCell() : nullptr;
    }

private:
    std::deque<ExtCellCreator<Cell, Entry>> m_creators;
};
