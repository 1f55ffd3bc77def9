/*
 * Answers a single command with the offers whose period is open at that moment. The offers are
 * read in the constructor and nothing is remembered about players, so each request builds its list
 * anew from the settings and the calendar.
 */
#include "models/wire/missions/DepositRecords.h"
#include "practice/Hub.h"
#include "practice/Period.h"

namespace practice {
namespace {

using namespace Pv2;

struct Offer {
    std::string name;
    std::uint32_t deposit = 0;
    Prize prize;
    Period period;

    void Fields(Velkor::FieldVisitor& v) {
        v.Text("name", name);
        v.U32("deposit", deposit);
        v.Record("prize", prize);
        period.Fields(v);
    }
};

struct Settings {
    std::vector<Offer> offers;

    void Fields(Velkor::FieldVisitor& v) { v.List16("offers", offers); }
};

/// Sends the list of extra prizes that are offered now for certain purchases. Its settings are "limitedOffers" in practice/world.
class LimitedOffers : public ServicePart {
public:
    explicit LimitedOffers(Hub& hub) : ServicePart(hub, {ServiceType::PokerOperation, 67}) { hub.world.Read("limitedOffers", m_settings); }

private:
    void OnCommand(Player& player, const Message& command) override {
        if (command.type != LIMITED_DEPOSIT_OFFERS) return;
        const Calendar& calendar = m_hub.calendar;
        std::vector<LimitedDepositPrize> list;
        std::uint32_t number = 0;
        // The names are bound by position, so a change to the fields of Offer or their order must
        // be repeated here.
        for (const auto& [name, deposit, prize, period] : m_settings.offers) {
            // Closed offers are counted too, which keeps the numbers stable: if the second of
            // three is closed, the client gets 1 and 3.
            ++number;
            if (period.IsOpen(calendar))
                list.push_back({name, number, deposit, prize.code, prize.amount, period.Begin(calendar), period.End(calendar)});
        }
        Send(player, Message::Of(LIMITED_DEPOSIT_OFFERS, list));
    }

    Settings m_settings;
};

const Module::Kind s_kind = Module::Kind::Of<LimitedOffers>("limitedOffers");

}
}
