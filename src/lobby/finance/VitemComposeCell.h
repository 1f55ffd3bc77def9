#pragma once
#include "models/items/IInventoryClient.h"
#include "models/items/VitemManager.h"
#include "ui/lists/BaseCell.h"

namespace engine {
class MenuItem;
}

namespace PvMobile {

struct VitemComposeCellEntry {
    bool HasMaterials() const;
    /// Combining items may give another item, the alternative, instead of the recipe's product. Returns the word that the player then
    /// reads: "critical hit" if the alternative is worth at least as much as the product, otherwise "failure".
    static const char* OutcomeWord(const VitemInfo& product, const VitemInfo& alternative) {
        return alternative.value >= product.value ? "爆擊" : "失敗";
    }

    SynthesisItemData recipe;
    std::shared_ptr<IInventoryClient> inventory;
    engine::Slot onConfirmed;
    engine::Size m_cellSize;
};

/// The row of a recipe: its product, its materials, how many of them the player has, and the button for combining them.
class VitemComposeCell : public BaseCell {
public:
    static VitemComposeCell* Create(const VitemComposeCellEntry& entry) { return engine::Make<VitemComposeCell>(entry); }
    using BaseCell::Init;
    bool Init(const VitemComposeCellEntry& entry);

    engine::Size GetCellSize() override { return ContentSize(); }

protected:
    void OnFrame(float) override;

private:
    bool AddMaterial(std::size_t slot);  // returns false if the material is unknown
    void OnSynBtnClick() const;

    VitemComposeCellEntry m_entry;
    engine::Strong<engine::MenuItem> m_compose;
    bool m_hasMaterials = false;
};

}
