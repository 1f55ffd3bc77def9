#pragma once
#include <array>

#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace Pv2 {

enum InventoryRequest : std::uint8_t {
    INVENTORY_U2S_ITEMS = 2,
    INVENTORY_U2S_DEPOT = 3,
    INVENTORY_U2S_COMPOSE = 5,
    INVENTORY_U2S_MOVE = 6,
    INVENTORY_U2S_SELL = 9,
    INVENTORY_U2S_RECIPES = 11,
    INVENTORY_U2S_ATTRIBUTES = 12,
};

enum InventoryAnswer : std::uint8_t {
    INVENTORY_S2U_ITEMS = 2,
    INVENTORY_S2U_ITEMS_OF_PLAYER = 3,
    INVENTORY_S2U_DEPOT = 4,
    INVENTORY_S2U_ATTRIBUTES = 5,
    INVENTORY_S2U_RECIPES = 6,
    INVENTORY_S2U_COMPOSED = 7,
    INVENTORY_S2U_MOVED = 9,
    INVENTORY_S2U_SOLD = 10,
    INVENTORY_S2U_RECIPE_INFO = 11,
    INVENTORY_S2U_COMPOSED_WITH_ITEMS = 12,
};

inline constexpr std::uint32_t kNoVitem = 0xFFFFFFFF;
inline constexpr std::size_t kMostMaterials = 6;

/// One stack in the depot.
struct VitemData {
    static constexpr std::uint32_t kMost = 9;

    std::uint32_t tag = 0;  // unique among the player's stacks
    std::uint32_t vitemId = kNoVitem;
    std::uint32_t slot = 0;
    std::uint8_t count = 0;

    bool HasRoomFor(std::uint32_t item, std::uint32_t more) const { return vitemId == item && std::uint64_t{count} + more <= kMost; }
    /// Sorts by item. The largest stack of an item comes first.
    static bool InDepotOrder(const VitemData& a, const VitemData& b) {
        return a.vitemId != b.vitemId ? a.vitemId < b.vitemId : a.count > b.count;
    }

    void Fields(Velkor::FieldVisitor& v);
};

struct DepotSize {
    std::uint32_t accountId = 0;
    std::uint8_t boxes = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// One kind of item.
struct VitemAttribute {
    std::uint32_t vitemId = kNoVitem;
    std::uint32_t value = 0;  // coins that a sale brings
    std::uint8_t byte1 = 0;
    std::uint8_t byte2 = 0;  // whether the item can be sold
    std::uint8_t byte3 = 0;
    std::wstring name;
    std::wstring text2;  // description
    std::wstring text3;  // how players get the item
    Velkor::DateTime date = Velkor::DateTime::MinValue();

    void Fields(Velkor::FieldVisitor& v);
};

struct RecipeData {
    std::uint32_t recipeId = kNoVitem;
    std::wstring name;
    std::uint32_t itemA = kNoVitem;  // the product of the recipe
    std::uint8_t byteA = 255;
    std::uint32_t itemB = kNoVitem;  // what the player may get instead of the recipe's product
    std::uint8_t byteB = 255;
    std::uint32_t itemC = kNoVitem;  // not an item, but the chance to get the recipe's product, in percent
    std::uint8_t byteC = 255;
    std::uint8_t materialCount = 0;
    std::array<std::uint32_t, kMostMaterials> materialIds = {kNoVitem, kNoVitem, kNoVitem, kNoVitem, kNoVitem, kNoVitem};
    std::array<std::uint8_t, kMostMaterials> materialAmounts = {255, 255, 255, 255, 255, 255};
    Velkor::DateTime beginTime = Velkor::DateTime::MinValue();
    Velkor::DateTime endTime = Velkor::DateTime::MinValue();

    void Fields(Velkor::FieldVisitor& v);
};

struct ComposeItemData {
    std::uint32_t tag = kNoVitem;
    std::uint32_t vitemId = kNoVitem;
    std::uint32_t slot = kNoVitem;
    std::uint32_t count = kNoVitem;

    void Fields(Velkor::FieldVisitor& v);
};

struct ComposeVitemResult {
    enum Result : std::uint8_t { Product, Alternative, DepotFull, PeriodOver, MaterialsMissing, Failed, FailedForNow, Busy = 255 };

    std::uint8_t result = Busy;
    ComposeItemData item;
    std::uint32_t recipeId = kNoVitem;

    void Fields(Velkor::FieldVisitor& v);
};

struct RecipeInfo {
    std::uint32_t recipeId = 0;
    VitemAttribute product;
    VitemAttribute alternative;
    std::vector<VitemAttribute> materials;

    void Fields(Velkor::FieldVisitor& v);
};

/// A sale. The names `tag` and `slot` are swapped, and that is meant: the service expects the stack's slot in `tag`, and its tag in `slot`.
struct VitemSellData {
    std::uint32_t tag = 0;
    std::uint32_t vitemId = 0;
    std::uint32_t slot = 0;
    std::uint8_t amount = 1;

    void Fields(Velkor::FieldVisitor& v);
};

struct VitemSellResult {
    bool sold = false;
    std::uint32_t vitemId = 0;
    std::uint32_t value = 0;
    std::uint8_t amount = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RequestVitemMove {
    std::uint32_t fromSlot = 0;
    std::uint32_t fromVitemId = 0;
    std::uint32_t toSlot = 0;
    std::uint32_t toVitemId = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
