#pragma once
#include "models/wire/player/AvatarRecords.h"
#include "practice/services/Announcement.h"
#include "practice/services/Audience.h"

namespace practice {

/// The players' pictures: which ready-made avatars they own, and which picture they use. Its settings are "avatars" in practice/world.
class Avatars : public ServicePart {
public:
    explicit Avatars(Hub& hub);

    // Sends players their list of avatars. It also contains the platform's time, by which the clients set their clocks.
    void TellTime() { m_owned.Make(); }
    std::uint32_t Count() const { return m_settings.count; }
    // Returns the number of the account's ready-made avatar; 0 if it has none. A number above `Count` means the picture of a social
    // network.
    std::uint32_t FaceOf(std::uint32_t accountId) const { return WearerOf(accountId).avatar; }
    std::string SocialIdOf(std::uint32_t accountId) const { return WearerOf(accountId).socialId; }

    void Upload(Player& player, std::string picture);  // sets the player's picture
    std::map<std::uint32_t, std::string> uploads;      // the players' own pictures, by account id

private:
    struct Wearer {
        std::string name;
        std::uint32_t avatar = 0;
        std::string socialId;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Price {
        std::uint32_t avatar = 0;
        Pv2::CurrencyType currency = Pv2::CurrencyType::Diamond;
        std::uint32_t price = 0;
        std::uint32_t days = 30;

        void Fields(Velkor::FieldVisitor& v);
    };
    /// Avatars that players get for their first login of the day.
    struct LoginPrize {
        Audience audience;
        std::vector<std::uint32_t> avatars;
        std::uint32_t days = 1;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Settings {
        std::uint32_t count = 1;  // number of avatars; their ids begin at 1, and all players own the first one
        std::vector<Wearer> wearers;
        std::vector<Price> prices;
        LoginPrize loginPrize;

        void Fields(Velkor::FieldVisitor& v);
    };

    static const Pv2::CommandTable<Avatars, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    void OnArrived(Player& player) override;
    void OnListening(Player& player) override;
    void OnNewDay() override;
    void OnPutForward() override { TellTime(); }
    void OnAvatarsOf(Player& player, const std::vector<std::uint32_t>& accountIds);
    void OnSocialIds(Player& player, const std::vector<std::uint32_t>& accountIds);
    void OnPrices(Player& player);
    void OnPurchase(Player& player, const Pv2::AvatarPurchase& purchase);

    void SendOwned(Player& player);
    void Grant(const Player& player, std::uint32_t avatar, std::uint32_t days);
    /// Returns the first avatar of the login prize that the player still owns; 0 if there is none.
    std::uint32_t PrizeOf(const Player& player) const;
    Wearer WearerOf(std::uint32_t accountId) const;

    Settings m_settings;
    ByPlayer<std::map<std::uint32_t, Velkor::DateTime>> m_ownedUntil;
    std::set<const Player*> m_prizedToday, m_untold;  // players with a login prize today, and those whose client doesn't know of it yet
    Announcement m_owned{m_hub, [this](Player& player) { SendOwned(player); }};
};

}
