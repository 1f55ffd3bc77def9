#pragma once
#include "models/items/IInventoryClient.h"
#include "models/items/VitemManager.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

struct VitemComposeCellEntry {
    bool HasMaterials() const;
    /// What to call the alternative: worth at least the product, it is a lucky hit.
    static const char* OutcomeWord(const VitemInfo& product, const VitemInfo& alternative) {
        return alternative.value >= product.value ? "爆擊" : "失敗";
    }

    SynthesisItemData recipe;
    std::shared_ptr<IInventoryClient> inventory;
    engine::Slot onConfirmed;
    engine::Size m_cellSize;
};

/// A recipe: its product, its materials with how many the player holds, and the button that asks whether to compose it.
class VitemComposeCell : public BaseCell {
public:
    static VitemComposeCell* Create(const VitemComposeCellEntry& entry) { return engine::Make<VitemComposeCell>(entry); }
    using BaseCell::Init;
    bool Init(const VitemComposeCellEntry& entry);

    engine::Size GetCellSize() override { return ContentSize(); }

protected:
    void OnFrame(float) override;

private:
    bool AddMaterial(std::size_t slot);  // false: the catalogue doesn't know it
    void OnSynBtnClick() const;

    VitemComposeCellEntry m_entry;
    engine::Strong<engine::MenuItem> m_compose;
    bool m_hasMaterials = false;
};

}
