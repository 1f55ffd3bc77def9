/*
 * Holds at most one gift per player, with an id and a time limit. A gift comes from Offer, called
 * either by other code or by OnAsk for a player of the audience who has had none so far. Claim
 * then pays it out.
 */
#include "practice/services/offers/Gifts.h"

#include "practice/Hub.h"

namespace practice {

using namespace Pv2;

namespace {

const Module::Kind s_kind = Module::Kind::Of<Gifts>("gifts");

}

void Gifts::Settings::Fields(Velkor::FieldVisitor& v) {
    audience.Fields(v);
    v.Record("prize", prize);
    v.U32("seconds", seconds);
    v.WideText("description", description);
}

const CommandTable<Gifts, Player&> Gifts::kCommands = {
    {GODSEND_ASK, &Gifts::OnAsk},
    {GODSEND_CLAIM, &Gifts::OnClaim},
};

Gifts::Gifts(Hub& hub) : ServicePart(hub, {ServiceType::PokerOperation, 62}) { hub.world.Read("gift", m_settings); }

void Gifts::Offer(Player& player, const Prize& prize, std::uint32_t seconds) {
    const Velkor::DateTime end = m_hub.calendar.Now() + std::chrono::seconds(seconds);
    // Replaces any gift the player still holds. The new id makes a late claim for the old one end
    // in GIFT_UNKNOWN.
    m_gifts[&player] = {++m_lastId, PrizeCode(prize.code).ToString(), prize.name,         prize.amount,
                        end,        m_settings.description,           "Gift" + prize.code};
    OnAsk(player);
}

void Gifts::OnAsk(Player& player) {
    const auto held = m_gifts.find(&player);
    // Offer calls OnAsk again, but by then the player has an entry, so this branch isn't taken
    // twice.
    if (held == m_gifts.end() && m_settings.audience.Has(player)) return Offer(player, m_settings.prize, m_settings.seconds);
    GiftInfo gift;
    if (const Velkor::DateTime now = m_hub.calendar.Now(); held != m_gifts.end() && now < held->second.date) {
        gift = held->second;
        // Set in the copy, because the time left differs with each request.
        gift.seconds = static_cast<std::uint32_t>((gift.date - now).TotalSeconds());
    }
    Send(player, Message::Of(GODSEND_OFFER, gift));
}

void Gifts::OnClaim(Player& player, std::uint32_t giftId) {
    const auto refusal = Refusal(player, GODSEND_CLAIM);
    Send(player, Message::Of(GODSEND_CLAIM, static_cast<std::uint8_t>(refusal ? *refusal : Claim(player, giftId))));
}

GiftResult Gifts::Claim(Player& player, std::uint32_t giftId) {
    const auto held = m_gifts.find(&player);
    if (giftId == 0 || held == m_gifts.end() || held->second.giftId != giftId) return GIFT_UNKNOWN;
    // The gift is emptied but its entry stays, which keeps OnAsk from offering the standard gift
    // again. As this precedes the time check, an expired gift is used up too.
    const GiftInfo gift = std::exchange(held->second, {});
    if (m_hub.calendar.Now() >= gift.date) return GIFT_EXPIRED;
    m_hub.Give(player, {gift.prizeCode, gift.count, gift.prizeName});
    return GIFT_GIVEN;
}

}
