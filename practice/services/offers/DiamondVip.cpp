/*
 * Pays a fixed number of diamonds per day to members, and to everyone while the trial period is
 * open. The client asks for its state with one command and claims with another, and both rely on
 * m_paidToday, which Claim fills and OnNewDay empties. Two announcements tell the clients when
 * their state is out of date: one for a new day, one for a change of the trial.
 */
#include "models/wire/offers/DiamondVIPRecords.h"
#include "practice/Period.h"
#include "practice/services/Announcement.h"
#include "practice/services/Audience.h"

namespace practice {
namespace {

using namespace Pv2;

struct Settings {
    Audience members;
    Period trial{0, 0};  // all players count as members during this time
    std::uint32_t diamonds = 5;

    void Fields(Velkor::FieldVisitor& v) {
        members.Fields(v);
        v.Record("trial", trial);
        v.U32("diamonds", diamonds);
    }
};

/// Gives VIP members diamonds once a day. Its settings are "diamondVip" in practice/world.
class DiamondVip : public ServicePart {
public:
    explicit DiamondVip(Hub& hub) : ServicePart(hub, {ServiceType::PokerOperation, 69}) {
        hub.world.Read("diamondVip", m_settings);
        // Both the start and the end of the trial are announced, since either changes who may
        // claim.
        m_settings.trial.Watch(hub.calendar, [this](bool) { m_changed.Make(); });
    }

private:
    // These values go to the client as a single byte: 1, 2 and 3. A refusal is sent in the same
    // byte.
    enum Result : std::uint8_t { kPaid = 1, kPaidBefore, kNoMember };

    void OnCommand(Player& player, const Message& command) override {
        if (command.type == DIAMOND_VIP_INFO) SendInfo(player);
        if (command.type != DIAMOND_VIP_PRIZE) return;
        const auto refusal = Refusal(player, DIAMOND_VIP_PRIZE);
        const auto result = static_cast<std::uint8_t>(refusal ? *refusal : Claim(player));
        Send(player, Message::Of(DIAMOND_VIP_PRIZE, result));
        if (result == kPaid) Send(player, Message(DIAMOND_VIP_CHANGED));
    }

    void SendInfo(Player& player) const {
        const Calendar& calendar = m_hub.calendar;
        const DiamondVIPInfo info{.activityFlag = m_settings.trial.IsOpen(calendar),
                                  .activityTime = m_settings.trial.End(calendar),
                                  .activeFlag = m_settings.members.Has(player),
                                  .prizeReceived = m_paidToday.contains(&player),
                                  .secondTime = calendar.Now(),
                                  .rewards = {{static_cast<std::uint32_t>(CurrencyType::Diamond), m_settings.diamonds}}};
        Send(player, Message::Of(DIAMOND_VIP_INFO, info));
    }

    Result Claim(Player& player) {
        if (!m_settings.members.Has(player) && !m_settings.trial.IsOpen(m_hub.calendar)) return kNoMember;
        // Follows the membership check so that a refused player isn't marked as paid, and can
        // still claim if the trial opens later that day.
        if (!m_paidToday.insert(&player).second) return kPaidBefore;
        player.Pay(m_settings.diamonds, CurrencyType::Diamond);
        return kPaid;
    }

    void OnNewDay() override {
        // Emptied before the announcement, so that a client that asks again because of it sees the
        // prize as not yet received.
        m_paidToday.clear();
        // Clients of players who aren't members ignore DIAMOND_VIP_NEW_DAY. So they get DIAMOND_VIP_CHANGED during the trial.
        (m_settings.trial.IsOpen(m_hub.calendar) ? m_changed : m_newDay).Make();
    }

    Settings m_settings;
    std::set<const Player*> m_paidToday;
    Announcement m_newDay{m_hub, [this](Player& player) { Send(player, Message(DIAMOND_VIP_NEW_DAY)); }};
    Announcement m_changed{m_hub, [this](Player& player) { Send(player, Message(DIAMOND_VIP_CHANGED)); }};
};

const Module::Kind s_kind = Module::Kind::Of<DiamondVip>("diamondVip");

}
}
