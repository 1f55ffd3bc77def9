#pragma once
#include "models/wire/player/AvatarRecords.h"
#include "practice/services/Announcement.h"
#include "practice/services/Audience.h"

namespace practice {

/// Who wears and owns which of the ready-made avatars. The world's member "avatars".
class Avatars : public ServicePart {
public:
    explicit Avatars(Hub& hub);

    void TellTime() { m_owned.Make(); }  // clients set their server clock by the list of their avatars
    std::uint32_t Count() const { return m_settings.count; }
    std::uint32_t FaceOf(std::uint32_t accountId) const { return WearerOf(accountId).avatar; }  // 0: a picture of his own
    std::string SocialIdOf(std::uint32_t accountId) const { return WearerOf(accountId).socialId; }

    void Upload(Player& player, std::string picture);  // he wears it from now on
    std::map<std::uint32_t, std::string> uploads;      // the players' own pictures, by account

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
    /// Once a day, for signing in.
    struct LoginPrize {
        Audience audience;
        std::vector<std::uint32_t> avatars;
        std::uint32_t days = 1;

        void Fields(Velkor::FieldVisitor& v);
    };
    struct Settings {
        std::uint32_t count = 1;  // the ids are 1 to this; everybody owns the first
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
    std::uint32_t PrizeOf(const Player& player) const;  // for signing in; he wears it while it lasts
    Wearer WearerOf(std::uint32_t accountId) const;

    Settings m_settings;
    ByPlayer<std::map<std::uint32_t, Velkor::DateTime>> m_ownedUntil;
    std::set<const Player*> m_prizedToday, m_untold;  // the second haven't heard of it yet
    Announcement m_owned{m_hub, [this](Player& player) { SendOwned(player); }};
};

}
