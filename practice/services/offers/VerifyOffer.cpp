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

/// A prize for verifying the phone number, once for each account. Its settings are "verifyBonus" in practice/world.
class VerifyOffer : public ServicePart {
public:
    explicit VerifyOffer(Hub& hub) : ServicePart(hub, {Pv2::ServiceType::PokerOperation, 64}) { hub.world.Read("verifyBonus", m_settings); }

private:
    void OnCommand(Player& player, const Message& command) override {
        if (command.type != VERIFY_BONUS_INFO) return;
        if (player.account.verified || !IsOffered()) return Send(player, Message(VERIFY_BONUS_NONE));
        const auto& [prize, period] = m_settings;
        Send(player, Message::Of(VERIFY_BONUS_INFO,
                                 VerifyBonus{prize.code, prize.amount, period.Begin(m_hub.calendar), period.End(m_hub.calendar)}));
    }

    // The lobby's news board promises the prize to all players. So an account that was already verified gets it, too.
    void OnPhoneChecked(Player& player) override {
        if (IsOffered() && m_paid.insert(&player).second) m_hub.Give(player, m_settings.prize.From(L"手機認證"), Prize::Waiting);
    }

    bool IsOffered() const { return m_settings.prize.amount > 0 && m_settings.period.IsOpen(m_hub.calendar); }

    Settings m_settings;
    std::set<const Player*> m_paid;
};

const Module::Kind s_kind = Module::Kind::Of<VerifyOffer>("verifyBonus");

}
}
