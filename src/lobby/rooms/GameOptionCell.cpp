/*
 * Lays a button's pictures on top of each other and shows the one that matches its state. `Init`
 * centres them and picks the first state by kind; after that, changes go through
 * `SwitchCellState`, which keeps `m_state` and the visible picture in step.
 */
#include "lobby/rooms/GameOptionCell.h"

#include "ui/layout/DisplayFix.h"

namespace PvMobile {

bool GameOptionCell::Init(const GameOptionCellEntry& entry) {
    if (!BaseCell::Init()) return false;
    m_entry = entry;
    // Only the contest button keeps a lock picture. Any other kind would show nothing in
    // `CELL_DISABLED`.
    if (entry.kind != GameOptionCellEntry::Contests) m_entry.lockNode = nullptr;
    SetTag(entry.kind);
    SetContentSize(entry.cellSize);
    SetAnchor(0.5f, 0.5f);
    for (engine::Node* look : {m_entry.normalNode.Get(), m_entry.selectedNode.Get(), m_entry.lockNode.Get()}) {
        if (!look) continue;
        look->SetAnchor(0.5f, 0.5f);
        look->SetPosition(DisplayFix::Center(this));
        AddChild(look);
    }
    // The list opens on the rooms, so that button starts selected, and the contests stay closed
    // until `SwitchCellState` opens them.
    SwitchCellState(entry.kind == GameOptionCellEntry::Rooms      ? CELL_SELECTED
                    : entry.kind == GameOptionCellEntry::Contests ? CELL_DISABLED
                                                                  : CELL_NORMAL);
    return true;
}

void GameOptionCell::SwitchCellState(CellState state) {
    m_state = state;
    if (m_entry.normalNode) m_entry.normalNode->SetVisible(state == CELL_NORMAL);
    if (m_entry.selectedNode) m_entry.selectedNode->SetVisible(state == CELL_SELECTED);
    if (m_entry.lockNode) m_entry.lockNode->SetVisible(state == CELL_DISABLED);
}

/// Only the `AutoSeat` button looks pressed under a finger. The room list and `LobbyContestLayer` set the state of the other
/// buttons.
void GameOptionCell::Press(CellState state) {
    if (m_entry.kind == GameOptionCellEntry::AutoSeat) SwitchCellState(state);
}

}
