#pragma once
#include <functional>

#include "models/wire/items/InventoryRecords.h"

namespace PvMobile {

/// A recipe that can still be composed.
struct SynthesisItemData {
    std::uint32_t recipeId = Pv2::kNoVitem;
    std::uint32_t itemA = Pv2::kNoVitem;  // the product
    std::array<std::uint32_t, Pv2::kMostMaterials> materialIds = {};
    std::array<std::uint8_t, Pv2::kMostMaterials> materialAmounts = {};
    Velkor::DateTime beginTime = Velkor::DateTime::MinValue(), endTime = Velkor::DateTime::MinValue();
    std::uint32_t itemB = Pv2::kNoVitem;  // what comes of it otherwise
    std::uint32_t itemC = 0;              // the product's chance, in percent
    std::wstring name;
    std::uint8_t materialCount = 0;
};

/// What changes the depot, and costs the player something.
struct ItemTrade {
    enum Kind { Compose, Sell, BuyBox };

    Kind kind = Compose;
    std::uint32_t vitemId = 0;  // of a sale
    auto operator<=>(const ItemTrade&) const = default;
};

enum InventoryNotifyResultType {
    INVENTORY_NOTIFY_SELL_OK = 1,  // with the item's id, as the next
    INVENTORY_NOTIFY_SELL_FAIL = 2,
    INVENTORY_NOTIFY_COMPOSE_OK = 3,    // with how many of the product
    INVENTORY_NOTIFY_COMPOSE_OK_1 = 4,  // with how many of the alternative
    INVENTORY_NOTIFY_COMPOSE_FAIL = 5,  // with the service's code
    INVENTORY_NOTIFY_DEPOT = 6,         // it has come anew; with 1 when a trade had no answer
};

/// What screens use of the player's depot. A sale or composition is false when it isn't sent: the service is away, or `CanTrade` says no.
class IInventoryClient {
public:
    using NotifyCallback = std::function<void(InventoryNotifyResultType, int)>;

    virtual bool SellPlayerVitem(int slot, std::uint32_t vitemId, int tag) = 0;  // one piece of this stack
    virtual void RequestUserDepot() = 0;
    virtual void RequestPlayerItemData() = 0;
    virtual void GetPlayerItemData(std::vector<Pv2::VitemData>& out) const = 0;
    virtual std::uint8_t GetPlayerDepotSize() const = 0;  // in storage boxes
    virtual void RequestSynthesisItemData() = 0;
    virtual void GetSynthesisItemData(std::vector<SynthesisItemData>& out) const = 0;
    virtual bool RequestCompose(std::uint32_t recipeId) = 0;
    virtual void SetNotifyCallback(NotifyCallback callback) = 0;
    virtual void DetachCallbacks() = 0;
    /// Not while the same has no answer yet, or the depot is on its way.
    virtual bool CanTrade(const ItemTrade& trade) const = 0;
    virtual bool IsDepotReady() const = 0;  // items, what each of them is, and the depot's size
    virtual bool IsDataReady() const = 0;   // these, recipes, and what their items are

protected:
    ~IInventoryClient() = default;
};

}
