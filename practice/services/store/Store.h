#pragma once
#include "models/wire/missions/DepositFavorRecords.h"
#include "practice/Hub.h"
#include "practice/Prize.h"
#include "practice/services/Audience.h"

namespace practice {

/// The products that the platform sells for real money, its limited-time offers, and all paid orders. Its settings are "store" in
/// practice/world.
class Store : public ServicePart {
public:
    static constexpr std::uint32_t kCoins = 10, kDiamonds = 10010;  // the groups of products

    struct Product {
        std::string id;
        std::uint32_t group = kCoins;
        std::uint32_t price = 0;
        std::uint32_t points = 0;
        std::string currency = "TWD";

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Order {
        std::string user;
        std::string product;
        std::uint32_t points = 0;  // coins or diamonds, including an offer's bonus
    };

    explicit Store(Hub& hub);

    std::vector<Product>& Products() { return m_settings.products; }
    const Product* FindProduct(const std::string& id) const;  // also finds products of offers; null if there is none

    /// Records a paid order. An order number that is already known is ignored. The coins or diamonds wait at the finance service until the
    /// client claims them, which it does by itself. Its list of claimed prizes shows `channel` as their source, such as "Google Play".
    void Credit(Player& player, const std::string& number, const Product& product, const std::wstring& channel);
    const std::map<std::string, Order>& Orders() const { return m_orders; }  // by number

private:
    struct Offer {
        Product product;  // 0 `points` means as many as the store sells for this price
        std::uint32_t bonus = 0;
        std::uint32_t seconds = 0;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Settings {
        std::vector<Product> products;
        Prize firstOrder;           // extra prize for an account's first order; none if its amount is 0
        std::vector<Offer> offers;  // made to each player one after the other
        Audience audience;          // players who get offers

        void Fields(Velkor::FieldVisitor& v);
    };
    /// An offer that was made to a player.
    struct Made {
        const Offer* offer;
        Velkor::DateTime end;
        // The client got a login code during the offer. The player can use this code to pay even after the offer has ended.
        bool hasLoginCode = false;
        bool isPaid = false;
    };

    static const Pv2::CommandTable<Store, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    void OnLoginCodeGiven(Player& player) override;
    void OnAskOffer(Player& player);
    void OnOfferBought(Player& player) { Send(player, Message(Pv2::DEPOSIT_FAVOR_BOUGHT)); }
    std::uint32_t TakeBonus(const Player& player, const Product& product);

    Settings m_settings;
    ByPlayer<std::vector<Made>> m_made;
    std::map<std::string, Order> m_orders;
};

}
