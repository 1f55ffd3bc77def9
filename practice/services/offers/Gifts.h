#pragma once
#include "models/wire/offers/GiftRecords.h"
#include "practice/Module.h"
#include "practice/Prize.h"
#include "practice/services/Audience.h"

namespace practice {

/// Gifts that have to be claimed within seconds, one at a time. The world's member "gift" is offered once, at the first asking.
class Gifts : public ServicePart {
public:
    explicit Gifts(Hub& hub);

    void Offer(Player& player, const Prize& prize, std::uint32_t seconds);  // in place of one that he holds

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
    ByPlayer<Pv2::GiftInfo> m_gifts;  // of whoever has ever had one; `date` is when it expires
    std::uint32_t m_lastId = 0;
};

}
