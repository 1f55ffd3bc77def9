#pragma once
#include <memory>
#include <optional>

#include "lobby/finance/VitemComposeCell.h"
#include "ui/layers/LoadingHold.h"
#include "ui/lists/ExtBaseTableView.h"

namespace PvMobile {

/// The recipes that aren't over, first those whose materials the player holds.
class ComposePage : public engine::Node {
public:
    static ComposePage* Create(engine::Size size, std::shared_ptr<IInventoryClient> inventory) {
        return engine::Make<ComposePage>(size, std::move(inventory));
    }
    using Node::Init;
    bool Init(engine::Size size, std::shared_ptr<IInventoryClient> inventory);

    void CreateComposeCellEntry();  // and shows them

    void OnComposed(bool isAlternative, int count);
    void OnFailed(int code);
    void OnDepot();                          // the items have come anew
    void StopWaiting() { m_loading.End(); }  // for an answer

private:
    using Table = ExtBaseTableView<VitemComposeCell, VitemComposeCellEntry>;

    void OrderVitemComposeCellEntry();
    void RefreshVitemComposeView();
    void OnSendSynthesisRequest(const SynthesisItemData& recipe);

    std::shared_ptr<IInventoryClient> m_inventory;
    engine::Strong<Table> m_table;
    std::vector<VitemComposeCellEntry> m_entries;
    std::optional<SynthesisItemData> m_composing;  // its answer is still to come
    LoadingHold m_loading;
};

}
