/*
 * Credits paid orders and makes timed offers with a bonus. OnAskOffer makes an offer and keeps it
 * in m_made, OnLoginCodeGiven marks it if it is still open, and Credit pays its bonus through
 * TakeBonus. The bonus therefore depends on these steps happening in that order.
 */
#include "practice/services/store/Store.h"

#include "models/base/Lookup.h"
#include "practice/services/missions/DepositMissions.h"

namespace practice {

using namespace Pv2;

namespace {

constexpr std::chrono::days kPauseAfterMissedOffer{1};

const Module::Kind s_kind = Module::Kind::Of<Store>("store");

}

void Store::Product::Fields(Velkor::FieldVisitor& v) {
    v.Text("id", id);
    v.U32("group", group);
    v.U32("price", price);
    v.U32("points", points);
    v.Text("currency", currency);
}

void Store::Offer::Fields(Velkor::FieldVisitor& v) {
    product.Fields(v);
    v.U32("bonus", bonus);
    v.U32("seconds", seconds);
}

void Store::Settings::Fields(Velkor::FieldVisitor& v) {
    v.List16("products", products);
    v.Record("firstOrder", firstOrder);
    v.List16("offers", offers);
    audience.Fields(v);
}

const CommandTable<Store, Player&> Store::kCommands = {
    {DEPOSIT_FAVOR_INFO, &Store::OnAskOffer},
    {DEPOSIT_FAVOR_BOUGHT, &Store::OnOfferBought},
};

Store::Store(Hub& hub) : ServicePart(hub, {ServiceType::PokerOperation}) {
    hub.world.Read("store", m_settings);
    for (Offer& offer : m_settings.offers) {
        const auto priced = [](const Product& product) { return std::tie(product.group, product.price, product.currency); };
        const auto same = std::ranges::find(m_settings.products, priced(offer.product), priced);
        // An offer without points takes those of the first product with the same group, price and
        // currency. Points that the settings name for the offer are kept.
        if (offer.product.points == 0 && same != m_settings.products.end()) offer.product.points = same->points;
    }
}

const Store::Product* Store::FindProduct(const std::string& id) const {
    // Offers come first, so an id that also occurs among the products means the offer's product.
    for (const Offer& offer : m_settings.offers) {
        if (offer.product.id == id) return &offer.product;
    }
    return FindBy(m_settings.products, &Product::id, id);
}

void Store::Credit(Player& player, const std::string& number, const Product& product, const std::wstring& channel) {
    // An order number is credited once. Reporting it again changes nothing and uses up no bonus.
    if (m_orders.contains(number)) return;
    const std::uint32_t points = product.points + TakeBonus(player, product);
    m_orders[number] = {player.account.name, product.id, points};
    const PrizeCode code = product.group == kDiamonds ? PrizeCode::Diamand() : PrizeCode::Icoin();
    m_hub.Give(player, {code.ToString(), points, channel}, Prize::Waiting);
    // This reads the deposit before the missions below are told of the new one.
    if (player.account.deposit == 0 && m_settings.firstOrder.amount > 0) m_hub.Give(player, m_settings.firstOrder, Prize::Waiting);
    m_hub.Find<DepositMissions>()->Deposit(player, product.price);
}

std::uint32_t Store::TakeBonus(const Player& player, const Product& product) {
    for (Made& made : m_made[&player]) {
        // The exchange comes last, so an offer is marked as paid only if the rest matches. If the
        // same offer was made twice, the older unpaid one is used first.
        if (made.hasLoginCode && made.offer->product.id == product.id && !std::exchange(made.isPaid, true)) return made.offer->bonus;
    }
    return 0;
}

void Store::OnLoginCodeGiven(Player& player) {
    std::vector<Made>& made = m_made[&player];
    // Only the latest offer counts, and only until its end. Once marked, its bonus is paid even if
    // the order is credited later, since TakeBonus doesn't look at the time.
    if (!made.empty() && m_hub.calendar.Now() <= made.back().end) made.back().hasLoginCode = true;
}

void Store::OnAskOffer(Player& player) {
    // Without an offer, this goes out with its default values.
    PlayerFavorDetailData answer;
    if (m_settings.audience.Has(player) && !m_settings.offers.empty()) {
        const Velkor::DateTime now = m_hub.calendar.Now();
        std::vector<Made>& made = m_made[&player];
        // An unpaid offer stays the current one until a day after its end. In that pause it is
        // sent again, with no seconds remaining.
        if (made.empty() || made.back().isPaid || now >= made.back().end + kPauseAfterMissedOffer) {
            // The number of offers made so far picks the next: with 3 in the settings, the fourth
            // is the first again. The list keeps a pointer to it, so the offers in the settings
            // must not be moved afterwards.
            const Offer& next = m_settings.offers[made.size() % m_settings.offers.size()];
            made.push_back({&next, now + std::chrono::seconds(next.seconds)});
        }
        const Offer& offer = *made.back().offer;
        answer.productId = offer.product.id;
        answer.baseAmount = static_cast<std::int32_t>(offer.product.points);
        answer.bonusAmount = static_cast<std::int32_t>(offer.bonus);
        answer.price = static_cast<std::int32_t>(offer.product.price);
        answer.remainSeconds = static_cast<std::int32_t>((made.back().end - now).TotalSeconds());
    }
    Send(player, Message::Of(DEPOSIT_FAVOR_INFO, answer));
}

}
