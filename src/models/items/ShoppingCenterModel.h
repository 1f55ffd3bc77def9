/*
 * Declares the model for depot purchases and the callbacks through which it reports the offer and
 * the result of a purchase. An offer is stored before the listener is told, so a listener can read
 * it with `GetDepotOffer` inside the callback.
 */
#pragma once
#include "models/base/PokerServiceModel.h"
#include "models/wire/items/ShopRecords.h"

namespace Pv2 {

class ShoppingCenterModelCallbacks : public Velkor::Watched {
public:
    virtual void OnRecvDepotInfo() {}
    virtual void OnRecvTransactionResult(const TransactionResult&) {}

protected:
    ~ShoppingCenterModelCallbacks() = default;
};

/// Buys the storage boxes that enlarge the depot.
class ShoppingCenterModel : public PokerServiceModel, public HasCallback<ShoppingCenterModelCallbacks> {
public:
    using PokerServiceModel::PokerServiceModel;
    void Start() override;
    void Stop() override { ResetCallback(); }
    void ProcessCommand() override;

    bool ReqPurchaseDepot();  // returns false if `InventoryClient::CanTrade` does, or if the service isn't available
    // Holds a default record until the first offer arrives. The reference stays tied to the
    // member, which the next offer overwrites.
    const DepotOffer& GetDepotOffer() const { return m_offer; }

private:
    static const CommandTable<ShoppingCenterModel> kCommands;
    bool SendShoppingCommand(const Command& command);
    void OnOffer(const DepotOffer& offer);
    void OnPurchased(const TransactionResult& result);

    DepotOffer m_offer;
};

}
