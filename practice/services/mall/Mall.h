#pragma once
#include "practice/Module.h"
#include "practice/services/Audience.h"

namespace practice {

/// Sells figures, emotes and props for diamonds, and stores what each player owns. Its settings are "mall" in practice/world. The client's
/// side is resources/Lua/Mall/MallModel.lua.
class Mall : public ServicePart {
public:
    enum Kind : std::uint8_t { Star = 1, Emote = 2, Prop = 3 };

    explicit Mall(Hub& hub);

    /// Gives the player something for `days` more days. `days` is 0 for a single piece of a prop, which is used up. Single pieces are
    /// stored apart from what lasts for days. The client isn't notified.
    void Grant(const Player& player, Kind kind, std::uint16_t id, std::uint32_t days);
    std::uint16_t StarOf(const Player& player);  // the outfit that the player wears

    /// The prop that works for a player during one game. It adds tai or points to each win.
    struct PropInUse {
        std::uint16_t id = 0;  // 0 if the player uses no prop
        int tai = 0, points = 0;
        std::uint32_t endTime = 0;  // end of a prop that works for a time, in seconds since 1970; 0 for others
    };
    /// Returns the player's prop for a game that starts. If they own several, it is the last one in the list of offers. Unless the player
    /// also owns this prop for a time, a single piece is used up. It works for this game, or for an hour if the prop's `propsType` is 1.
    /// Props that add points only work if `pointsCount`.
    PropInUse UseProp(const Player& player, bool pointsCount);

private:
    struct Offer {
        std::uint32_t serial = 0;  // the offer's number, which resources/art/stars.list also uses
        Kind kind = Star;
        std::uint16_t id = 0;
        std::wstring name;
        std::uint16_t days = 0;
        std::uint32_t price = 0;
        std::uint8_t mainType = 0, propsType = 0, score = 0;  // only for props

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Item {
        Kind kind = Star;
        std::uint16_t id = 0;
        std::wstring name;
        std::uint16_t count = 0;
        Velkor::DateTime deadline = Velkor::DateTime::FromDate(2099, 12, 31);  // this date means that the item never expires

        bool IsForGood() const { return count == 0 && deadline >= Item().deadline; }
        void Fields(Velkor::FieldVisitor& v);
    };
    /// What some accounts own from the start. This isn't the outfit of a figure.
    struct Outfit {
        Audience audience;
        std::vector<Item> items;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Settings {
        std::vector<Item> free;  // all players have these; the first is the outfit of players who haven't chosen one
        std::vector<Offer> offers;
        Outfit outfit;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Belongings {
        std::uint16_t star = 0;
        std::vector<Item> items;

        // Returns an item that lasts for a time, or else a single piece; null if the player has neither.
        Item* Find(Kind kind, std::uint16_t id, const Velkor::DateTime& now);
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
    std::uint32_t m_serial = 0;  // number of the last list of offers that was sent
};

}
