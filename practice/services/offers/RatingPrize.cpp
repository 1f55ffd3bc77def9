/*
 * Offers a configured prize for a rating and pays it when the client claims it. Both commands ask
 * IsOffered, which combines the audience, the period and the keys in m_paid. A paid claim adds the
 * keys of its account and device to that set, so later requests with one of these keys find no
 * offer.
 */
#include "models/wire/offers/RatingRecords.h"
#include "practice/Hub.h"
#include "practice/Period.h"
#include "practice/services/Audience.h"

namespace practice {
namespace {

using namespace Pv2;

struct Settings {
    Audience audience;
    std::uint8_t kind = RatingPrizeInfo::Both;
    std::vector<Prize> prizes;
    std::uint32_t winMultiple = 5;
    Period period;

    void Fields(Velkor::FieldVisitor& v) {
        // The audience and the period get the same visitor, so their fields stand beside "kind"
        // and "prizes" rather than in records of their own.
        audience.Fields(v);
        v.U8("kind", kind);
        v.List16("prizes", prizes);
        v.U32("winMultiple", winMultiple);
        period.Fields(v);
    }
};

/// A prize for rating the app. Each account and each device gets it only once. Its settings are "ratingPrize" in practice/world.
class RatingPrize : public ServicePart {
public:
    explicit RatingPrize(Hub& hub) : ServicePart(hub, {ServiceType::PokerOperation, 68}) { hub.world.Read("ratingPrize", m_settings); }

private:
    static const CommandTable<RatingPrize, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }

    void OnAsk(Player& player, const RequestRatingPrizeInfo& device) {
        // Without an offer, the answer still goes out with winMultiple, but without rewards and
        // times.
        RatingPrizeInfo info{.winMultiple = m_settings.winMultiple};
        if (IsOffered(player, device)) {
            info.kind = m_settings.kind;
            for (const Prize& prize : m_settings.prizes) info.rewards.push_back({prize.code, prize.name, prize.amount});
            info.startTime = m_settings.period.Begin(m_hub.calendar);
            info.endTime = m_settings.period.End(m_hub.calendar);
        }
        Send(player, Message::Of(RATING_PRIZE_INFO, info));
    }

    void OnClaim(Player& player, const RequestRatingPrizeInfo& device) {
        constexpr std::uint8_t kPaid = 1, kNotOffered = 2;
        // A refusal comes first: its code is the answer, and the offer isn't even checked.
        const auto refusal = Refusal(player, RATING_PRIZE_CLAIM);
        const bool pays = !refusal && IsOffered(player, device);
        if (pays) {
            // One shared key is enough to block a claim. After account A is paid on device 5, A
            // gets nothing on device 6, and B gets nothing on device 5.
            m_paid.merge(KeysOf(player, device));
            for (const Prize& prize : m_settings.prizes) m_hub.Give(player, prize.From(L"好評獎勵"), Prize::Waiting);
        }
        Send(player, Message::Of(RATING_PRIZE_CLAIM, static_cast<std::uint8_t>(refusal.value_or(pays ? kPaid : kNotOffered))));
    }

    bool IsOffered(const Player& player, const RequestRatingPrizeInfo& device) const {
        return m_settings.audience.Has(player) && m_settings.period.IsOpen(m_hub.calendar) &&
               std::ranges::none_of(KeysOf(player, device), [&](const std::string& key) { return m_paid.contains(key); });
    }

    static std::set<std::string> KeysOf(const Player& player, const RequestRatingPrizeInfo& device) {
        // The prefixes keep an account named "7" apart from device 7. A missing device id adds no
        // key, or else all clients without one would count as the same device.
        std::set<std::string> keys = {"account " + player.account.name};
        if (device.deviceId != 0) keys.insert("device " + std::to_string(device.deviceId));
        if (!device.newDeviceId.empty()) keys.insert("storage " + device.newDeviceId);
        return keys;
    }

    Settings m_settings;
    std::set<std::string> m_paid;
};

const CommandTable<RatingPrize, Player&> RatingPrize::kCommands = {
    {RATING_PRIZE_INFO, &RatingPrize::OnAsk},
    {RATING_PRIZE_CLAIM, &RatingPrize::OnClaim},
};

const Module::Kind s_kind = Module::Kind::Of<RatingPrize>("ratingPrize");

}
}
