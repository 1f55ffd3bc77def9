#pragma once
#include <optional>
#include <vector>

#include "models/items/IInventoryClient.h"
#include "ui/lists/BaseCell.h"

namespace engine {
class MenuItem;
}

namespace PvMobile {

struct VitemCellEntry {
    /// How full the depot is.
    struct Summary {
        std::size_t stacks = 0;
        std::uint32_t boxes = 0;
    };

    std::vector<Pv2::VitemData> stacks;  // the two stacks of items in this row; the last row has one or none
    std::optional<Summary> summary;      // how full the depot is; only in the last row, beside or instead of a stack
    std::shared_ptr<IInventoryClient> inventory;
    engine::Callback<void(const Pv2::VitemData&)> onSell;
    engine::Slot onBuyBox;
    engine::Size m_cellSize;
};

/// A row of the player's items.
class VitemCell : public BaseCell {
public:
    static VitemCell* Create(const VitemCellEntry& entry) { return engine::Make<VitemCell>(entry); }
    using BaseCell::Init;
    bool Init(const VitemCellEntry& entry);

    engine::Size GetCellSize() override { return ContentSize(); }

protected:
    void OnFrame(float) override;

private:
    engine::Node& AddHalf(const char* picture);
    void InitializeCellOfItemTable(const Pv2::VitemData& stack, const VitemCellEntry& entry);
    void AddSummary(const VitemCellEntry::Summary& summary, const engine::Slot& onBuyBox);

    std::shared_ptr<IInventoryClient> m_inventory;
    std::vector<std::pair<engine::Strong<engine::MenuItem>, ItemTrade>> m_buttons;
};

}
