/*
 * Centres an optional node in a list cell and scales that node, not the cell, when a selectable
 * cell is pressed or released.
 */
#include "games/ruv2/room/Ruv2LayerCell.h"

#include "engine/motion/Action.h"

namespace Ruv2 {

bool Ruv2LayerCell::Init(const Ruv2LayerCellEntry& entry) {
    m_entry = entry;
    SetContentSize(entry.size);
    SetAnchor(0.5f, 0.5f);
    if (!entry.content) return true;
    entry.content->SetAnchor(0.5f, 0.5f);
    entry.content->SetPosition(entry.size.At(0.5f, 0.5f));
    AddChild(entry.content);
    return true;
}

void Ruv2LayerCell::Selected() { ScaleContent(0.96f); }
void Ruv2LayerCell::UnSelected() { ScaleContent(1); }

void Ruv2LayerCell::ScaleContent(float scale) {
    if (!m_entry.content || !m_entry.isSelectable) return;
    // Stops a shrink that is still running, so that it can't compete with the growth after a quick
    // tap.
    m_entry.content->StopAllActions();
    m_entry.content->RunAction(engine::ScaleTo(0.02f, scale));
}

}
