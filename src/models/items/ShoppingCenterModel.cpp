#include "models/items/ShoppingCenterModel.h"

namespace Pv2 {

const CommandTable<ShoppingCenterModel> ShoppingCenterModel::kCommands = {
    {SHOP_DEPOT_OFFER, &ShoppingCenterModel::OnOffer},
    {SHOP_PURCHASE_DEPOT, &ShoppingCenterModel::OnPurchased},
};

void ShoppingCenterModel::Start() { SendShoppingCommand(Command(SHOP_DEPOT_OFFER)); }
void ShoppingCenterModel::ProcessCommand() { ProcessNext(kCommands); }

void ShoppingCenterModel::ReqPurchaseDepot() { SendShoppingCommand(Command(SHOP_PURCHASE_DEPOT)); }
void ShoppingCenterModel::SendShoppingCommand(const Command& command) { SendWhileAvailable(command, "ShoppingCenter not Running %d"); }

void ShoppingCenterModel::OnOffer(const DepotOffer& offer) {
    m_offer = offer;
    m_listener.Tell(&ShoppingCenterModelCallbacks::OnRecvDepotInfo);
}

void ShoppingCenterModel::OnPurchased(const TransactionResult& result) {
    m_listener.Tell(&ShoppingCenterModelCallbacks::OnRecvTransactionResult, result);
}

}
