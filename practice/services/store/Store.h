#pragma once
#include "models/wire/missions/DepositFavorRecords.h"
#include "practice/Hub.h"
#include "practice/Prize.h"
#include "practice/services/Audience.h"

namespace practice {

/// What the platform sells for real money, its offers for a limited time, and the book of what was paid. The world's member "store".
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
        std::uint32_t points = 0;  // with an offer's bonus
    };

    explicit Store(Hub& hub);

    std::vector<Product>& Products() { return m_settings.products; }
    const Product* FindProduct(const std::string& id) const;  // of an offer too; null: none

    /// An order that is paid. Its number counts once. The points wait at the finance service, named after the channel.
    void Credit(Player& player, const std::string& number, const Product& product, const std::wstring& channel);
    const std::map<std::string, Order>& Orders() const { return m_orders; }  // by number

private:
    struct Offer {
        Product product;  // without points: as many as the store gives for this price
        std::uint32_t bonus = 0;
        std::uint32_t seconds = 0;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Settings {
        std::vector<Product> products;
        Prize firstOrder;           // comes with an account's first one; without an amount: nothing does
        std::vector<Offer> offers;  // in turn
        Audience audience;          // of the offers

        void Fields(Velkor::FieldVisitor& v);
    };
    /// An offer that a player was made.
    struct Made {
        const Offer* offer;
        Velkor::DateTime end;
        bool hasLoginCode = false;  // one was given out while it ran, so its order may come at any time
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
