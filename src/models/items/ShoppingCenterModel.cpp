/*
 * Asks for the depot offer on start, sends purchases, and passes both kinds of answers on to the
 * listener. A purchase has to pass `CanTrade` of the depot's client first, and stays registered
 * there from the sending until its result arrives. Without a depot client, purchases are sent all
 * the same, but nothing tracks them.
 */
#include "models/items/ShoppingCenterModel.h"

#include "models/items/InventoryClient.h"
#include "models/items/ItemClients.h"

namespace Pv2 {
namespace {

constexpr PvMobile::ItemTrade kBuyBox{PvMobile::ItemTrade::BuyBox};

// The depot's data shows whether a purchase was successful. So the depot's client keeps track of purchases that have no answer yet.
const std::shared_ptr<PvMobile::InventoryClient>& Depot() { return PvMobile::GetItemClients().inventory; }

}

const CommandTable<ShoppingCenterModel> ShoppingCenterModel::kCommands = {
    {SHOP_DEPOT_OFFER, &ShoppingCenterModel::OnOffer},
    {SHOP_PURCHASE_DEPOT, &ShoppingCenterModel::OnPurchased},
};

void ShoppingCenterModel::Start() { SendShoppingCommand(Command(SHOP_DEPOT_OFFER)); }
void ShoppingCenterModel::ProcessCommand() { ProcessNext(kCommands); }

bool ShoppingCenterModel::ReqPurchaseDepot() {
    if (Depot() && !Depot()->CanTrade(kBuyBox)) return false;
    if (!SendShoppingCommand(Command(SHOP_PURCHASE_DEPOT))) return false;
    // Registered only after the sending has succeeded, since a command that was not sent gets no
    // answer that would end the trade.
    if (Depot()) Depot()->BeginTrade(kBuyBox);
    return true;
}

bool ShoppingCenterModel::SendShoppingCommand(const Command& command) {
    return SendWhileAvailable(command, "ShoppingCenter not Running %d");
}

void ShoppingCenterModel::OnOffer(const DepotOffer& offer) {
    m_offer = offer;
    m_listener.Tell(&ShoppingCenterModelCallbacks::OnRecvDepotInfo);
}

void ShoppingCenterModel::OnPurchased(const TransactionResult& result) {
    if (Depot()) Depot()->EndTrade(kBuyBox);
    m_listener.Tell(&ShoppingCenterModelCallbacks::OnRecvTransactionResult, result);
}

}
