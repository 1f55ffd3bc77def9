#pragma once
#include "models/wire/offers/GiftRecords.h"
#include "practice/Module.h"
#include "practice/Prize.h"
#include "practice/services/Audience.h"

namespace practice {

/// Gifts that players have to claim within some seconds. A player has one at a time. The gift that "gift" in practice/world describes is
/// offered to a player at most once, when their client asks for a gift for the first time.
class Gifts : public ServicePart {
public:
    explicit Gifts(Hub& hub);

    void Offer(Player& player, const Prize& prize, std::uint32_t seconds);  // replaces a gift that the player hasn't claimed yet

private:
    struct Settings {
        Audience audience;
        Prize prize;
        std::uint32_t seconds = 120;
        std::wstring description;

        void Fields(Velkor::FieldVisitor& v);
    };

    static const Pv2::CommandTable<Gifts, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }
    void OnAsk(Player& player);
    void OnClaim(Player& player, std::uint32_t giftId);
    Pv2::GiftResult Claim(Player& player, std::uint32_t giftId);

    Settings m_settings;
    ByPlayer<Pv2::GiftInfo> m_gifts;  // each player's last gift, until they claim it; `date` is when it expires
    std::uint32_t m_lastId = 0;
};

}
