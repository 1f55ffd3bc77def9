/*
 * Keeps a copy of the player's items, depot size and recipes, and adjusts it as trades are
 * answered. Process reports new data, handles the queued commands and then sends or repeats the
 * requests that are due. Sales and compositions go through Send, which opens a trade that OnSold
 * or OnComposed ends. A successful answer in time changes m_items directly; after a late one, the
 * items are requested as a whole. Names are requested separately for ids that VitemManager doesn't
 * know, and its item counts have to be updated after a change of m_items.
 */
#include "models/items/InventoryClient.h"

#include "models/items/VitemManager.h"
#include "net/IUserClient.h"

namespace PvMobile {

using namespace Pv2;

namespace {

SynthesisItemData ToSynthesis(const RecipeData& recipe) {
    SynthesisItemData data{recipe.recipeId, recipe.itemA, {},           {},          recipe.beginTime,
                           recipe.endTime,  recipe.itemB, recipe.itemC, recipe.name, recipe.materialCount};
    // Entries from materialCount on stay 0. The count must not exceed kMostMaterials, the size of
    // both arrays.
    std::copy_n(recipe.materialIds.begin(), recipe.materialCount, data.materialIds.begin());
    std::copy_n(recipe.materialAmounts.begin(), recipe.materialCount, data.materialAmounts.begin());
    return data;
}

}

const CommandTable<InventoryClient> InventoryClient::kCommands = {
    {INVENTORY_S2U_ITEMS, &InventoryClient::OnItemPart},
    {INVENTORY_S2U_ITEMS_OF_PLAYER, &InventoryClient::Drop<std::uint32_t, std::vector<VitemData>>},
    {INVENTORY_S2U_DEPOT, &InventoryClient::OnDepot},
    {INVENTORY_S2U_ATTRIBUTES, &InventoryClient::OnAttributePart},
    {INVENTORY_S2U_RECIPES, &InventoryClient::OnRecipePart},
    {INVENTORY_S2U_COMPOSED, &InventoryClient::OnComposed},
    {INVENTORY_S2U_MOVED, &InventoryClient::Drop<std::uint8_t>},
    {INVENTORY_S2U_SOLD, &InventoryClient::OnSold},
    {INVENTORY_S2U_RECIPE_INFO, &InventoryClient::Drop<RecipeInfo>},
    {INVENTORY_S2U_COMPOSED_WITH_ITEMS, &InventoryClient::Drop<ComposeVitemResult, std::vector<VitemData>>},
};

void InventoryClient::Start() {
    VitemManager::Instance()->UpdateVitemCount(m_items);  // the manager may still count the previous player's items
    m_service.Open(*m_userClient);
    DetachCallbacks();
}

void InventoryClient::Process() {
    // Report new data of the depot one call late. If the answer to a purchase (`ShoppingCenterModel`) arrived before that data, the answer
    // has been handled by then.
    if (IsDepotReady() && std::exchange(m_isDepotNew, false)) Notify(INVENTORY_NOTIFY_DEPOT, m_trades.TableCame());
    for (Command command; m_service.TryPop(command);) CommandProcess(command);
    AskForTables();
    RequestPendingAttributes();
}

void InventoryClient::CommandProcess(const Command& command) { kCommands.Dispatch(*this, command); }

void InventoryClient::RequestPlayerItemData() {
    if (!m_itemsRequest.IsAwaited()) Ask(m_itemsRequest, Command(INVENTORY_U2S_ITEMS));
}

void InventoryClient::RequestUserDepot() {
    if (!m_depotRequest.IsAwaited()) Ask(m_depotRequest, Command(INVENTORY_U2S_DEPOT, m_userClient->GetAccountId()));
}

void InventoryClient::RequestSynthesisItemData() { Ask(m_recipesRequest, Command(INVENTORY_U2S_RECIPES)); }

void InventoryClient::Ask(Outstanding& request, const Command& question) {
    if (request.IsOpen() && !m_service.IsAvailable()) return;  // it is sent when the service is available again
    m_service.Send(question);
    // Marked as sent even if Send fails; the request then stays open until it counts as lost, and
    // AskForTables repeats it.
    request.Sent();
}

// Repeats requests whose answers got lost. Also requests the depot's data if a trade got no answer.
void InventoryClient::AskForTables() {
    const bool isOverdue = m_trades.IsOverdue();
    // An open request is repeated only once it is lost; one that is closed is due when a trade is
    // overdue.
    const auto isDue = [&](const Outstanding& request) { return request.IsOpen() ? request.IsLost() : isOverdue; };
    if (isDue(m_itemsRequest)) RequestPlayerItemData();
    if (isDue(m_depotRequest)) RequestUserDepot();
    if (m_recipesRequest.IsLost()) RequestSynthesisItemData();
}

void InventoryClient::RequestVitemAttributes(const std::vector<std::uint32_t>& ids) {
    for (const std::uint32_t id : ids) {
        if (id != kNoVitem && !VitemManager::Instance()->IsVitemInfoExisted(id)) m_pendingAttributeIds.insert(id);
    }
    RequestPendingAttributes();
}

void InventoryClient::RequestPendingAttributes() {
    std::erase_if(m_pendingAttributeIds, [](std::uint32_t id) { return VitemManager::Instance()->IsVitemInfoExisted(id); });
    const bool isWanted = !m_pendingAttributeIds.empty() || m_attributesRequest.IsLost();
    if (!isWanted || m_attributesRequest.IsAwaited() || !m_service.IsAvailable()) return;
    // Ids of a lost request are still in m_askedAttributeIds, so they go out again with the new
    // ones: 5 and 8 asked, 9 pending, gives 5, 8 and 9.
    m_askedAttributeIds.merge(std::exchange(m_pendingAttributeIds, {}));
    SequenceCommandSender<std::uint32_t>(INVENTORY_U2S_ATTRIBUTES, [this](const Command& part) {
        m_service.Send(part);
    }).Send({m_askedAttributeIds.begin(), m_askedAttributeIds.end()});
    m_attributesRequest.Sent();
}

bool InventoryClient::Send(const ItemTrade& trade, const Command& command) {
    // The trade is opened only after Send has succeeded; otherwise a failed send would block the
    // same trade while it waits for an answer that can't come.
    if (!CanTrade(trade) || !m_service.Send(command)) return false;
    BeginTrade(trade);
    return true;
}

bool InventoryClient::RequestCompose(std::uint32_t recipeId) {
    return Send({ItemTrade::Compose}, Command(INVENTORY_U2S_COMPOSE, recipeId));
}

void InventoryClient::RequestMove(const RequestVitemMove& move) { m_service.Send(Command(INVENTORY_U2S_MOVE, move)); }

bool InventoryClient::SellPlayerVitem(int slot, std::uint32_t vitemId, int tag) {
    const VitemSellData sale{static_cast<std::uint32_t>(slot), vitemId, static_cast<std::uint32_t>(tag)};
    if (!Send({ItemTrade::Sell, vitemId}, Command(INVENTORY_U2S_SELL, sale))) return false;
    // OnSold needs slot and tag to find the stack. One entry per item is enough, since CanTrade
    // refuses a second sale of the item while the first is open.
    m_sales[vitemId] = sale;
    return true;
}

void InventoryClient::AddPlayerVitem(std::uint32_t vitemId, std::uint32_t amount) {
    VitemData* const stack = FindStackWithRoom(vitemId, amount);
    if (!stack) return RequestPlayerItemData();  // only the service knows the new stack's slot
    stack->count += amount;
    VitemManager::Instance()->UpdateVitemCount(m_items);
}

// Waits for the items' names only until their first request is overdue. Otherwise one item without a name would block the whole depot.
bool InventoryClient::IsDepotReady() const {
    // kNoVitem counts as known because its name is never requested; waiting for it would delay the
    // depot.
    const auto isKnown = [](const VitemData& stack) {
        return stack.vitemId == kNoVitem || VitemManager::Instance()->IsVitemInfoExisted(stack.vitemId);
    };
    return m_itemsRequest.IsAnswered() && m_depotRequest.IsAnswered() && (!AreNamesAwaited() || std::ranges::all_of(m_items, isKnown));
}

// Stricter than IsDepotReady: while names are awaited, this is false even if the names of the
// depot's items are known, because a recipe's may be missing.
bool InventoryClient::IsDataReady() const {
    return m_itemsRequest.IsAnswered() && m_depotRequest.IsAnswered() && m_recipesRequest.IsAnswered() && !AreNamesAwaited();
}

void InventoryClient::OnItemPart(Velkor::MemoryReader& part) {
    if (!m_itemParts.Receive(part)) return;
    m_items = m_itemParts.Take();
    std::stable_sort(m_items.begin(), m_items.end(), VitemData::InDepotOrder);
    VitemManager::Instance()->UpdateVitemCount(m_items);
    std::vector<std::uint32_t> ids;
    for (const VitemData& stack : m_items) ids.push_back(stack.vitemId);
    RequestVitemAttributes(ids);
    m_itemsRequest.Answered();
    m_isDepotNew = true;
}

void InventoryClient::OnDepot(const DepotSize& size) {
    m_depotSize = size.boxes;
    m_depotRequest.Answered();
    m_isDepotNew = true;
}

void InventoryClient::OnAttributePart(Velkor::MemoryReader& part) {
    if (!m_attributeParts.Receive(part)) return;
    for (const VitemAttribute& attribute : m_attributeParts.Take()) VitemManager::Instance()->AddVitemInfo(VitemInfo(attribute));
    if (!m_attributesRequest.IsFresh()) m_isDepotNew = true;  // the items may already be shown without their names
    // Cleared before RequestPendingAttributes, which could otherwise ask for the answered ids
    // again. Ids that got no attributes are forgotten, too, and aren't requested until
    // RequestVitemAttributes gets them again.
    m_askedAttributeIds.clear();
    // Must precede the next call, which returns at once while an answer is awaited.
    m_attributesRequest.Answered();
    RequestPendingAttributes();
}

void InventoryClient::OnRecipePart(Velkor::MemoryReader& part) {
    if (!m_recipeParts.Receive(part)) return;
    const Velkor::DateTime now = Velkor::DateTime::Now();
    std::set<std::uint32_t> ids;
    m_synthesis.clear();  // the recipes may have been requested twice: keep only the last answer
    for (const RecipeData& recipe : m_recipeParts.Take()) {
        if (recipe.endTime <= now) continue;
        m_synthesis.push_back(ToSynthesis(recipe));
        // The set removes items shared by several recipes. itemC stays out because it is a
        // percentage, and RequestVitemAttributes skips an itemB that is kNoVitem.
        ids.insert({recipe.itemA, recipe.itemB});
        ids.insert(recipe.materialIds.begin(), recipe.materialIds.begin() + recipe.materialCount);
    }
    m_recipesRequest.Answered();
    RequestVitemAttributes({ids.begin(), ids.end()});
}

void InventoryClient::OnComposed(const ComposeVitemResult& result) {
    // Ends the trade before the result is looked at, so that a refused composition can be tried
    // again, too.
    const bool isInTime = EndTrade({ItemTrade::Compose});
    if (result.result > ComposeVitemResult::Alternative) return Notify(INVENTORY_NOTIFY_COMPOSE_FAIL, result.result);
    // A late answer isn't applied locally, as items requested after the trade became overdue may
    // already contain the change.
    if (isInTime) {
        AddComposeItem(result.item);
        ReduceMaterialAmount(result.recipeId);
        VitemManager::Instance()->UpdateVitemCount(m_items);
    } else {
        RequestPlayerItemData();
    }
    Notify(result.result == ComposeVitemResult::Product ? INVENTORY_NOTIFY_COMPOSE_OK : INVENTORY_NOTIFY_COMPOSE_OK_1,
           static_cast<int>(result.item.count));
}

void InventoryClient::OnSold(VitemSellResult result) {
    // If the answer names no known item, it belongs to the oldest open sale. Otherwise it belongs to the open sale of that item. If there
    // is none, the answer is late.
    const auto isSale = [](const ItemTrade& trade) { return trade.kind == ItemTrade::Sell; };
    if (const ItemTrade* sale = m_trades.FindFirst(isSale); sale && !VitemManager::Instance()->IsVitemInfoExisted(result.vitemId))
        result.vitemId = sale->vitemId;
    const int vitemId = static_cast<int>(result.vitemId);
    const bool isInTime = EndTrade({ItemTrade::Sell, result.vitemId});
    if (!result.sold) return Notify(INVENTORY_NOTIFY_SELL_FAIL, vitemId);
    const VitemSellData sale = m_sales[result.vitemId];
    // In a sale, slot and tag are swapped.
    const auto stack = std::ranges::find_if(m_items, [&](const VitemData& stack) {
        // A sale with slot 3 and tag 7 matches the stack with slot 7 and tag 3.
        return std::tie(stack.vitemId, stack.slot, stack.tag) == std::tie(sale.vitemId, sale.tag, sale.slot);
    });
    if (isInTime && stack != m_items.end()) {
        if (--stack->count == 0) m_items.erase(stack);
        VitemManager::Instance()->UpdateVitemCount(m_items);
    } else {
        RequestPlayerItemData();
    }
    Notify(INVENTORY_NOTIFY_SELL_OK, vitemId);
}

// The pointer leads into m_items and holds only until stacks are added, erased or sorted.
VitemData* InventoryClient::FindStackWithRoom(std::uint32_t vitemId, std::uint32_t amount) {
    const auto found = std::ranges::find_if(m_items, [&](const VitemData& stack) { return stack.HasRoomFor(vitemId, amount); });
    return found == m_items.end() ? nullptr : &*found;
}

void InventoryClient::AddComposeItem(const ComposeItemData& item) {
    VitemData* const stack = FindStackWithRoom(item.vitemId, item.count);
    if (!stack) return m_items.push_back({item.tag, item.vitemId, item.slot, static_cast<std::uint8_t>(item.count)});
    // The product has arrived in a slot of its own, so the service is asked to move it onto the
    // existing stack. The local count is raised at once, without waiting for INVENTORY_S2U_MOVED.
    RequestMove({item.slot, item.vitemId, stack->slot, stack->vitemId});
    stack->count += item.count;
}

void InventoryClient::ReduceMaterialAmount(std::uint32_t recipeId) {
    const auto recipe = std::ranges::find(m_synthesis, recipeId, &SynthesisItemData::recipeId);
    if (recipe == m_synthesis.end()) return;
    for (std::size_t i = 0; i < recipe->materialCount; ++i) ReduceItem(recipe->materialIds[i], recipe->materialAmounts[i]);
}

void InventoryClient::ReduceItem(std::uint32_t vitemId, int amount) {
    for (VitemData& stack : m_items) {
        if (stack.vitemId != vitemId) continue;
        // Takes from the stacks in their order until the amount is used up: with stacks of 3 and 5
        // and an amount of 4, it takes 3 and 1 and leaves 0 and 4.
        const int taken = std::min<int>(stack.count, amount);
        stack.count -= taken;
        amount -= taken;
    }
    // Empty stacks are erased after the loop, since erasing inside it would invalidate its
    // iterators.
    std::erase_if(m_items, [](const VitemData& stack) { return stack.count == 0; });
}

void InventoryClient::Notify(InventoryNotifyResultType type, int value) {
    if (const NotifyCallback notify = m_notify) notify(type, value);  // a copy: the callback may replace `m_notify`
}

}
