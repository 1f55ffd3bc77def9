#pragma once
#include "ui/lists/BaseCell.h"

namespace Ruv2 {

struct Ruv2LayerCellEntry {
    bool isSelectable = false;
    engine::Strong<engine::Node> content;
    engine::Size size;
};

/// A list cell with any node as its content. If the cell can be selected, its content shrinks a little under a finger. No page uses it.
class Ruv2LayerCell : public BaseCell {
public:
    static Ruv2LayerCell* Create(const Ruv2LayerCellEntry& entry) { return engine::Make<Ruv2LayerCell>(entry); }
    using BaseCell::Init;
    bool Init(const Ruv2LayerCellEntry& entry);

    engine::Size GetCellSize() override { return ContentSize(); }
    void Selected() override;
    void UnSelected() override;

private:
    void ScaleContent(float scale);

    Ruv2LayerCellEntry m_entry;
};

}
