#pragma once
#include <memory>

#include "lobby/finance/VitemCell.h"
#include "models/items/IInventoryClient.h"
#include "models/items/ShoppingCenterModel.h"
#include "ui/lists/ExtBaseTableView.h"

namespace PvMobile {

/// The tab with the player's items. Here, players sell items, and buy storage boxes to have room for more.
class TreasurePage : public engine::Node, public Pv2::ShoppingCenterModelCallbacks {
public:
    static TreasurePage* Create(engine::Size size, std::shared_ptr<Pv2::IUserClient> user, std::shared_ptr<IInventoryClient> inventory) {
        return engine::Make<TreasurePage>(size, std::move(user), std::move(inventory));
    }
    using Node::Init;
    bool Init(engine::Size size, std::shared_ptr<Pv2::IUserClient> user, std::shared_ptr<IInventoryClient> inventory);

    void RefreshVitemView();
    bool HasItems() const { return m_hasItems; }
    bool IsSellPending() const;  // true while a message box asks the player to confirm a sale

    void OnSold(bool succeeded, std::uint32_t vitemId);
    void OnRecvTransactionResult(const Pv2::TransactionResult& result) override;

private:
    using Table = ExtBaseTableView<VitemCell, VitemCellEntry>;

    void OnSellVitemsBtnClick(const Pv2::VitemData& stack);
    void DoSellVitem(const Pv2::VitemData& stack);
    void CancelSellItem() { m_isSellPending = false; }
    void OnBuyItemBoxBtnClick();
    void SendBuyItemBox() const;
    void OpenDeposit(Pv2::CurrencyType currency) const;

    std::shared_ptr<Pv2::IUserClient> m_user;
    std::shared_ptr<IInventoryClient> m_inventory;
    engine::Strong<Table> m_table;
    bool m_isSellPending = false;
    bool m_hasItems = false;
};

}
