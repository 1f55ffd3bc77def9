/*
 * Declares a button whose look depends on one state, which its owner sets and the touch callbacks
 * may change.
 */
#pragma once
#include "lobby/rooms/ThemeCellEntries.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

/// One of the three buttons on the panel beside a room list. Its tag is its entry's kind.
class GameOptionCell : public BaseCell {
public:
    enum CellState { CELL_NORMAL = 1, CELL_SELECTED = 2, CELL_DISABLED = 3 };

    static GameOptionCell* Create(const GameOptionCellEntry& entry) { return engine::Make<GameOptionCell>(entry); }
    using BaseCell::Init;
    bool Init(const GameOptionCellEntry& entry);

    const GameOptionCellEntry& GetEntry() const { return m_entry; }
    CellState GetCellState() const { return m_state; }
    // A selected button counts as open too.
    bool IsOpen() const { return m_state != CELL_DISABLED; }
    void SwitchCellState(CellState state);

    // The size comes from the entry's `cellSize`, so it's valid only after `Init`.
    engine::Size GetCellSize() override { return ContentSize(); }
    // Both callbacks go through `Press`, which filters by kind; `SwitchCellState` itself has no
    // such filter.
    void Selected() override { Press(CELL_SELECTED); }
    void UnSelected() override { Press(CELL_NORMAL); }

private:
    void Press(CellState state);

    GameOptionCellEntry m_entry;
    CellState m_state = CELL_NORMAL;
};

}
