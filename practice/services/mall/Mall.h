#pragma once
#include "practice/Module.h"
#include "practice/services/Audience.h"

namespace practice {

/// Sells stars, emotes and props for diamonds, and keeps what each player owns. The world's member "mall"; the client's side is
/// resources/Lua/Mall/MallModel.lua.
class Mall : public ServicePart {
public:
    enum Kind : std::uint8_t { Star = 1, Emote = 2, Prop = 3 };

    explicit Mall(Hub& hub);

    /// For so many days more; one that has none is a piece to use up, and lies beside the days. The client learns of it when it asks.
    void Grant(const Player& player, Kind kind, std::uint16_t id, std::uint32_t days);
    std::uint16_t StarOf(const Player& player);  // the packet that he has chosen

    /// What each win of a game gets on top.
    struct PropInUse {
        std::uint16_t id = 0;  // 0: he has none
        int tai = 0, points = 0;
        std::uint32_t endTime = 0;  // of a timed one, in seconds since 1970
    };
    /// For a game that starts: the last of the offers that he owns. A piece is used up, but only when he has no days of the same; that of a
    /// timed prop lasts an hour.
    PropInUse UseProp(const Player& player, bool pointsCount);

private:
    struct Offer {
        std::uint32_t serial = 0;  // as in the star catalogue
        Kind kind = Star;
        std::uint16_t id = 0;
        std::wstring name;
        std::uint16_t days = 0;
        std::uint32_t price = 0;
        std::uint8_t mainType = 0, propsType = 0, score = 0;  // of a prop

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Item {
        Kind kind = Star;
        std::uint16_t id = 0;
        std::wstring name;
        std::uint16_t count = 0;
        Velkor::DateTime deadline = Velkor::DateTime::FromDate(2099, 12, 31);  // never

        bool IsForGood() const { return count == 0 && deadline >= Item().deadline; }
        void Fields(Velkor::FieldVisitor& v);
    };
    /// What some accounts own from the start.
    struct Outfit {
        Audience audience;
        std::vector<Item> items;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Settings {
        std::vector<Item> free;  // everybody has them; the first is his star until he chooses one
        std::vector<Offer> offers;
        Outfit outfit;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Belongings {
        std::uint16_t star = 0;
        std::vector<Item> items;

        Item* Find(Kind kind, std::uint16_t id, const Velkor::DateTime& now);  // days before pieces; null: he has none
    };

    static const Pv2::CommandTable<Mall, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    void SendBelongings(Player& player);
    void SendOffers(Player& player);
    void OnBuy(Player& player, std::uint32_t serial, std::uint32_t price);
    void OnChoose(Player& player, std::uint16_t star);

    std::uint8_t Sell(Player& player, std::uint32_t serial, std::uint32_t price);
    Belongings& BelongingsOf(const Player& player);
    std::uint16_t FirstStar() const { return m_settings.free.empty() ? 0 : m_settings.free.front().id; }

    Settings m_settings;
    std::map<const Player*, Belongings> m_belongings;
    std::uint32_t m_serial = 0;  // of the lists of offers
};

}
