#include "models/wire/offers/VerifyBonus.h"
#include "practice/Hub.h"
#include "practice/Period.h"

namespace practice {
namespace {

using namespace Pv2::PokerOperation;

struct Settings {
    Prize prize;
    Period period;

    void Fields(Velkor::FieldVisitor& v) {
        v.Record("prize", prize);
        period.Fields(v);
    }
};

/// Offers a prize for having the account verified; it waits at the sign-in after that. The world's member "verifyBonus".
class VerifyOffer : public ServicePart {
public:
    explicit VerifyOffer(Hub& hub) : ServicePart(hub, {Pv2::ServiceType::PokerOperation, 64}) { hub.world.Read("verifyBonus", m_settings); }

private:
    void OnCommand(Player& player, const Message& command) override {
        if (command.type != VERIFY_BONUS_INFO) return;
        const auto& [prize, period] = m_settings;
        if (player.account.verified || prize.amount == 0 || !period.IsOpen(m_hub.calendar)) return Send(player, Message(VERIFY_BONUS_NONE));
        m_promised.insert(&player);
        Send(player, Message::Of(VERIFY_BONUS_INFO,
                                 VerifyBonus{prize.code, prize.amount, period.Begin(m_hub.calendar), period.End(m_hub.calendar)}));
    }

    void OnArrived(Player& player) override {
        if (player.account.verified && m_promised.erase(&player)) m_hub.Give(player, m_settings.prize, Prize::Waiting);
    }

    Settings m_settings;
    std::set<const Player*> m_promised;
};

const Module::Kind s_kind = Module::Kind::Of<VerifyOffer>("verifyBonus");

}
}
