#pragma once
#include <memory>
#include <optional>

#include "lobby/finance/VitemComposeCell.h"
#include "ui/layers/LoadingHold.h"
#include "ui/lists/ExtBaseTableView.h"

namespace PvMobile {

/// The tab on which players combine items into others. It lists the recipes that are still valid, and begins with those for which the
/// player has all materials.
class ComposePage : public engine::Node {
public:
    static ComposePage* Create(engine::Size size, std::shared_ptr<IInventoryClient> inventory) {
        return engine::Make<ComposePage>(size, std::move(inventory));
    }
    using Node::Init;
    bool Init(engine::Size size, std::shared_ptr<IInventoryClient> inventory);

    void CreateComposeCellEntry();  // reads the recipes again and shows them

    void OnComposed(bool isAlternative, int count);
    void OnFailed(int code);
    void OnDepot();  // new data about the player's items has arrived
    void StopWaiting() { m_loading.End(); }

private:
    using Table = ExtBaseTableView<VitemComposeCell, VitemComposeCellEntry>;

    void OrderVitemComposeCellEntry();
    void RefreshVitemComposeView();
    void OnSendSynthesisRequest(const SynthesisItemData& recipe);

    std::shared_ptr<IInventoryClient> m_inventory;
    engine::Strong<Table> m_table;
    std::vector<VitemComposeCellEntry> m_entries;
    std::optional<SynthesisItemData> m_composing;  // the recipe that was sent to the platform and has no answer yet
    LoadingHold m_loading;
};

}
