#pragma once
#include <functional>

#include "models/wire/items/InventoryRecords.h"

namespace PvMobile {

/// A recipe by which the player can combine items. Its period wasn't over when the recipe arrived.
struct SynthesisItemData {
    std::uint32_t recipeId = Pv2::kNoVitem;
    std::uint32_t itemA = Pv2::kNoVitem;  // the product of the recipe
    std::array<std::uint32_t, Pv2::kMostMaterials> materialIds = {};
    std::array<std::uint8_t, Pv2::kMostMaterials> materialAmounts = {};
    Velkor::DateTime beginTime = Velkor::DateTime::MinValue(), endTime = Velkor::DateTime::MinValue();
    std::uint32_t itemB = Pv2::kNoVitem;  // what the player may get instead of the recipe's product
    std::uint32_t itemC = 0;              // not an item, but the chance to get the recipe's product, in percent
    std::wstring name;
    std::uint8_t materialCount = 0;
};

/// An action that changes the depot and costs the player something.
struct ItemTrade {
    enum Kind { Compose, Sell, BuyBox };

    Kind kind = Compose;
    std::uint32_t vitemId = 0;  // the item that is sold; 0 for other trades
    auto operator<=>(const ItemTrade&) const = default;
};

/// What happened to the depot. `NotifyCallback` gets this value and an argument.
enum InventoryNotifyResultType {
    INVENTORY_NOTIFY_SELL_OK = 1,       // the callback's argument is the item's id
    INVENTORY_NOTIFY_SELL_FAIL = 2,     // the callback's argument is the item's id
    INVENTORY_NOTIFY_COMPOSE_OK = 3,    // the callback's argument is how many pieces of the product the player has got
    INVENTORY_NOTIFY_COMPOSE_OK_1 = 4,  // the callback's argument is how many pieces of `itemB` the player has got instead of the product
    INVENTORY_NOTIFY_COMPOSE_FAIL = 5,  // the callback's argument is the service's result code
    INVENTORY_NOTIFY_DEPOT = 6,         // new data; the callback's argument is 1 if it was requested because a trade got no answer, else 0
};

/// The functions of `InventoryClient` that screens use. It has the player's depot. `SellPlayerVitem` and `RequestCompose` return false and
/// send nothing if the service isn't available or `CanTrade` returns false.
class IInventoryClient {
public:
    using NotifyCallback = std::function<void(InventoryNotifyResultType, int)>;

    virtual bool SellPlayerVitem(int slot, std::uint32_t vitemId, int tag) = 0;  // sells one piece of the item in this slot
    virtual void RequestUserDepot() = 0;
    virtual void RequestPlayerItemData() = 0;
    virtual void GetPlayerItemData(std::vector<Pv2::VitemData>& out) const = 0;
    virtual std::uint8_t GetPlayerDepotSize() const = 0;  // in storage boxes, which players can buy
    virtual void RequestSynthesisItemData() = 0;
    virtual void GetSynthesisItemData(std::vector<SynthesisItemData>& out) const = 0;
    virtual bool RequestCompose(std::uint32_t recipeId) = 0;
    virtual void SetNotifyCallback(NotifyCallback callback) = 0;
    virtual void DetachCallbacks() = 0;
    /// False while the same trade waits for its answer, or the depot's data is missing or being requested again.
    virtual bool CanTrade(const ItemTrade& trade) const = 0;
    // If the names of items don't arrive within a few seconds, these functions return true without them.
    virtual bool IsDepotReady() const = 0;  // true when the items, their names and the depot's size have arrived
    virtual bool IsDataReady() const = 0;   // true when the depot's data, the recipes and the names of all their items have arrived

protected:
    ~IInventoryClient() = default;
};

}
