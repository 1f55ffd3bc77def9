/*
 * Answers two requests about the depot's size: one for the current offer and one to buy a box. The
 * boxes are counted in the player's Depot, which belongs to Inventory and is changed here by
 * reference. SellBox makes all checks before it takes money, and its reason goes back to the
 * client in the purchase answer.
 */
#include "models/wire/items/ShopRecords.h"
#include "practice/Hub.h"
#include "practice/services/items/Inventory.h"

namespace practice {
namespace {

using namespace Pv2;

/// Sells boxes, which enlarge the depot. "shop" in practice/world is the offer that clients get.
class Shop : public ServicePart {
public:
    explicit Shop(Hub& hub) : ServicePart(hub, {ServiceType::PokerOperation, 61}) { hub.world.Read("shop", m_offer); }

private:
    void OnCommand(Player& player, const Message& command) override {
        if (command.type == SHOP_DEPOT_OFFER) Send(player, Message::Of(SHOP_DEPOT_OFFER, m_offer));
        if (command.type != SHOP_PURCHASE_DEPOT) return;
        const std::uint32_t reason = SellBox(player);
        Send(player, Message::Of(SHOP_PURCHASE_DEPOT, TransactionResult{reason == TransactionResult::Bought, reason}));
    }

    std::uint32_t SellBox(Player& player) {
        Depot& depot = m_hub.Find<Inventory>()->DepotOf(player);
        if (const auto refusal = Refusal(player, SHOP_PURCHASE_DEPOT)) return *refusal;
        if (depot.boxes >= Depot::kMostBoxes) return TransactionResult::LimitReached;
        if (player.Money(m_offer.currencyType) < m_offer.price) return TransactionResult::TooPoor;
        // Nothing can fail from here on, so payment and box go together. The checks above must
        // stay ahead of this line.
        player.Pay(-std::int64_t{m_offer.price}, m_offer.currencyType);
        ++depot.boxes;
        return TransactionResult::Bought;
    }

    DepotOffer m_offer{CurrencyType::Diamond, 10};
};

const Module::Kind s_kind = Module::Kind::Of<Shop>("shop");

}
}
