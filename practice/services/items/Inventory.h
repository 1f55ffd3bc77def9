#pragma once
#include "practice/Period.h"
#include "practice/Service.h"
#include "practice/services/Audience.h"
#include "practice/services/items/Depot.h"

namespace practice {

/// The kinds of items, the recipes, and the depots of all players. Its settings are "inventory" in practice/world.
class Inventory : public Service {
public:
    Inventory(Hub& hub, Pv2::ServiceType type);

    bool IsItem(std::uint32_t id) const;
    Depot& DepotOf(const Player& player);  // changes to the depot aren't sent to the client

private:
    struct Item {
        std::uint32_t id = 0;
        std::wstring name, description, source;
        std::uint32_t price = 0;
        bool sellable = true;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Pieces {
        std::uint32_t item = 0;
        std::uint32_t count = 1;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Recipe {
        std::uint32_t id = 0;
        std::wstring name;
        std::vector<Pieces> materials;
        Pieces product, alternative;
        std::uint32_t rate = 100;  // chance in percent that the player gets `product`, not `alternative`
        Period period;

        void Fields(Velkor::FieldVisitor& v);
    };
    /// What some players own from the start.
    struct Stock {
        Audience audience;
        std::vector<Pieces> items;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Catalogue {
        std::vector<Item> items;
        std::vector<Recipe> recipes;
        std::vector<Stock> stocks;

        void Fields(Velkor::FieldVisitor& v);
    };

    static const Pv2::CommandTable<Inventory, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    void SendItems(Player& player);
    void OnDepot(Player& player);
    void OnAttributes(Player& player, std::uint32_t serial, bool isLast, const std::vector<std::uint32_t>& ids);
    void OnRecipes(Player& player);
    void OnCompose(Player& player, std::uint32_t recipeId);
    void OnMove(Player& player, const Pv2::RequestVitemMove& move);
    void OnSell(Player& player, const Pv2::VitemSellData& sale);

    std::uint8_t Compose(Depot& depot, std::uint32_t recipeId, Pv2::ComposeItemData& made);

    Catalogue m_catalogue;
    ByPlayer<Depot> m_depots;
};

}
