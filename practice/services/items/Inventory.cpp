/*
 * Keeps a depot of items for each player and answers the client's requests to list, describe,
 * compose, move and sell them. Requests arrive in OnCommand, and kCommands picks the handler. The
 * handlers look things up in m_catalogue, which is read once in the constructor, and reach a
 * player's depot through DepotOf, which creates and stocks it at first use. Outside code can add
 * items through hub.putIntoDepot, which also sends the client its new list.
 */
#include "practice/services/items/Inventory.h"

#include "models/base/Lookup.h"
#include "practice/Hub.h"

namespace practice {

using namespace Pv2;

namespace {

const Service::Kind s_kind = Service::Kind::Of<Inventory>(ServiceType::Inventory);

}

void Inventory::Item::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.WideText("name", name);
    v.WideText("description", description);
    v.WideText("source", source);
    v.U32("price", price);
    v.Bool("sellable", sellable);
}

void Inventory::Pieces::Fields(Velkor::FieldVisitor& v) {
    v.U32("item", item);
    v.U32("count", count);
}

void Inventory::Recipe::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.WideText("name", name);
    v.List16("materials", materials);
    v.Record("product", product);
    v.Record("alternative", alternative);
    v.U32("rate", rate);
    // The period gets the same visitor without a name of its own, so its settings stand beside the
    // recipe's, not in a nested record like `product`.
    period.Fields(v);
}

void Inventory::Stock::Fields(Velkor::FieldVisitor& v) {
    audience.Fields(v);
    v.List16("items", items);
}

void Inventory::Catalogue::Fields(Velkor::FieldVisitor& v) {
    v.List16("items", items);
    v.List16("recipes", recipes);
    v.List16("stocks", stocks);
}

const CommandTable<Inventory, Player&> Inventory::kCommands = {
    {INVENTORY_U2S_ITEMS, &Inventory::SendItems},
    {INVENTORY_U2S_DEPOT, &Inventory::OnDepot},
    {INVENTORY_U2S_ATTRIBUTES, &Inventory::OnAttributes},
    {INVENTORY_U2S_RECIPES, &Inventory::OnRecipes},
    {INVENTORY_U2S_COMPOSE, &Inventory::OnCompose},
    {INVENTORY_U2S_MOVE, &Inventory::OnMove},
    {INVENTORY_U2S_SELL, &Inventory::OnSell},
};

Inventory::Inventory(Hub& hub, ServiceType type) : Service(hub, type) {
    hub.world.Read("inventory", m_catalogue);
    for (const Recipe& recipe : m_catalogue.recipes) {
        // OnRecipes writes materials into the arrays of RecipeData by index and doesn't check the
        // bounds itself. It relies on this limit, so a recipe that exceeds it stops the service
        // from being constructed.
        if (recipe.materials.size() > kMostMaterials)
            throw std::runtime_error("recipe " + std::to_string(recipe.id) + " has too many materials");
    }
    // The function captures `this`, so it may be called only while this service exists. It returns
    // false for an id that isn't in the catalogue or if the depot doesn't accept the pieces, and
    // then sends nothing.
    hub.putIntoDepot = [this](Player& player, std::uint32_t item, std::uint32_t count) {
        if (!IsItem(item) || !DepotOf(player).Put(item, count)) return false;
        SendItems(player);
        return true;
    };
}

bool Inventory::IsItem(std::uint32_t id) const { return FindBy(m_catalogue.items, &Item::id, id); }

Depot& Inventory::DepotOf(const Player& player) {
    const auto [depot, isNew] = m_depots.try_emplace(&player);
    for (const Stock& stock : m_catalogue.stocks) {
        // Stocks are added only in the call that creates the depot, or they would be handed out
        // again at each access. A player who belongs to two audiences gets both stocks.
        if (!isNew || !stock.audience.Has(player)) continue;
        for (const Pieces& pieces : stock.items) depot->second.Put(pieces.item, pieces.count);
    }
    return depot->second;
}

void Inventory::SendItems(Player& player) { SendList(player, INVENTORY_S2U_ITEMS, DepotOf(player).Sorted(), 40); }

void Inventory::OnDepot(Player& player) {
    Send(player, Message::Of(INVENTORY_S2U_DEPOT, DepotSize{player.account.id, static_cast<std::uint8_t>(DepotOf(player).boxes)}));
}

// A long request comes in parts, and each part is answered with a list of its own.
void Inventory::OnAttributes(Player& player, std::uint32_t, bool, const std::vector<std::uint32_t>& ids) {
    std::vector<VitemAttribute> attributes;
    for (const Item& item : m_catalogue.items) {
        // The loop runs over the catalogue, not over the request. Unknown ids are therefore left
        // out, an id that is asked for twice is answered once, and the answer has the order of the
        // catalogue.
        if (std::ranges::count(ids, item.id) == 0) continue;
        attributes.push_back({.vitemId = item.id,
                              .value = item.price,
                              .byte2 = item.sellable,
                              .name = item.name,
                              .text2 = item.description,
                              .text3 = item.source,
                              .date = m_hub.calendar.Start()});
    }
    SendList(player, INVENTORY_S2U_ATTRIBUTES, attributes, 5);
}

void Inventory::OnRecipes(Player& player) {
    std::vector<RecipeData> list;
    for (const Recipe& recipe : m_catalogue.recipes) {
        RecipeData& data =
            list.emplace_back(RecipeData{recipe.id, recipe.name, recipe.product.item, static_cast<std::uint8_t>(recipe.product.count)});
        // At a rate of 100 the alternative can't come up, so the client isn't told about one.
        if (recipe.rate < 100) {
            data.itemB = recipe.alternative.item;
            data.byteB = static_cast<std::uint8_t>(recipe.alternative.count);
        }
        data.itemC = recipe.rate;
        for (const Pieces& material : recipe.materials) {
            // materialCount is the index for both arrays and grows only in the second statement,
            // so that an id and its amount end up at the same place.
            data.materialIds[data.materialCount] = material.item;
            data.materialAmounts[data.materialCount++] = static_cast<std::uint8_t>(material.count);
        }
        data.beginTime = recipe.period.Begin(m_hub.calendar);
        data.endTime = recipe.period.End(m_hub.calendar);
    }
    SendList(player, INVENTORY_S2U_RECIPES, list, 4);
}

void Inventory::OnCompose(Player& player, std::uint32_t recipeId) {
    ComposeVitemResult answer{.recipeId = recipeId};
    const auto refusal = Refusal(player, INVENTORY_S2U_COMPOSED);
    // A refusal keeps Compose from running at all, so the depot stays as it is. Compose fills
    // answer.item only if it succeeds.
    answer.result = refusal ? static_cast<std::uint8_t>(*refusal) : Compose(DepotOf(player), recipeId, answer.item);
    Send(player, Message::Of(INVENTORY_S2U_COMPOSED, answer));
}

std::uint8_t Inventory::Compose(Depot& depot, std::uint32_t recipeId, ComposeItemData& made) {
    const Recipe* const recipe = FindBy(m_catalogue.recipes, &Recipe::id, recipeId);
    if (!recipe) return ComposeVitemResult::Failed;
    // This must be asked before IsOpen, because a period that is over isn't open either and would
    // be reported as FailedForNow.
    if (recipe->period.IsOver(m_hub.calendar)) return ComposeVitemResult::PeriodOver;
    if (!recipe->period.IsOpen(m_hub.calendar)) return ComposeVitemResult::FailedForNow;
    // Everything happens in a copy, so that each early return below leaves the player's depot
    // untouched, even if some materials have already been taken. Taking them first also lets the
    // outcome use the room that they free.
    Depot after = depot;
    for (const Pieces& material : recipe->materials) {
        if (!after.Take(material.item, material.count)) return ComposeVitemResult::MaterialsMissing;
    }
    // With a rate of 30, rolls from 1 to 30 give the product and higher ones the alternative.
    const bool isProduct = m_hub.random.NextUint(1, 100) <= recipe->rate;
    const Pieces& outcome = isProduct ? recipe->product : recipe->alternative;
    const auto stack = after.PutApart(outcome.item, outcome.count);  // the client asks to merge it with another stack if there is room
    // The materials aren't lost here, since the copy is dropped. The roll isn't kept either: the
    // next attempt rolls again.
    if (!stack) return ComposeVitemResult::DepotFull;
    depot = std::move(after);
    made = {stack->tag, stack->vitemId, stack->slot, stack->count};
    return isProduct ? ComposeVitemResult::Product : ComposeVitemResult::Alternative;
}

void Inventory::OnMove(Player& player, const RequestVitemMove& move) {
    const bool isMoved = DepotOf(player).Merge(move);
    Send(player, Message::Of(INVENTORY_S2U_MOVED, isMoved));
    if (!isMoved) SendItems(player);  // the client has already merged the stacks in its own copy
}

void Inventory::OnSell(Player& player, const VitemSellData& sale) {
    const Item* const item = FindBy(m_catalogue.items, &Item::id, sale.vitemId);
    VitemSellResult answer{.vitemId = sale.vitemId};
    const std::uint32_t slot = sale.tag, tag = sale.slot;  // not a mistake: the client sends these two swapped
    // Depot::Sell comes last because it changes the depot, which may happen only after the other
    // conditions hold. If one of them fails, the answer keeps its defaults and just names the
    // item, and the player isn't paid.
    if (!Refusal(player, INVENTORY_S2U_SOLD) && item && item->sellable && DepotOf(player).Sell(item->id, slot, tag)) {
        player.Pay(item->price);
        answer = {true, item->id, item->price, 1};
    }
    Send(player, Message::Of(INVENTORY_S2U_SOLD, answer));
}

}
