/*
 * Runs the mall: it lists offers, sells them for diamonds, and keeps what each player owns in
 * m_belongings. BelongingsOf creates a player's entry at first use, and the other methods go
 * through it. Purchases and prizes both end in Grant, while UseProp takes props out again when a
 * game starts. An item is either a number of single pieces, with `count` above 0, or something
 * that lasts until `deadline`, with `count` 0; Find, Grant and UseProp depend on this distinction.
 */
#include "practice/services/mall/Mall.h"

#include "practice/Hub.h"
#include "practice/wire/Parts.h"

namespace practice {
namespace {

// These numbers are sent to and received from the client, so a new code in the middle would
// renumber the ones after it.
enum Code : std::uint8_t { kAskBelongings = 1, kBelongings, kAskOffers, kOffers, kBuy, kBought, kChoose, kChosen };
enum Result : std::uint8_t { kDone, kNotOnSale, kTooFewDiamonds, kNotOwned, kOtherPrice, kOwnedForGood };

constexpr std::size_t kOffersPerPart = 20;

struct NoTrailer {
    void Fields(Velkor::FieldVisitor&) {}
};

const Module::Kind s_kind = Module::Kind::Of<Mall>("mall");

}

void Mall::Offer::Fields(Velkor::FieldVisitor& v) {
    v.U32("serial", serial);
    v.U8("kind", kind);
    v.U16("id", id);
    v.WideText("name", name);
    v.U16("days", days);
    v.U32("price", price);
    v.U8("mainType", mainType);
    v.U8("propsType", propsType);
    v.U8("score", score);
}

void Mall::Item::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.U16("id", id);
    v.WideText("name", name);
    v.U16("count", count);
    v.Date("deadline", deadline);
}

void Mall::Outfit::Fields(Velkor::FieldVisitor& v) {
    audience.Fields(v);
    v.List16("items", items);
}

void Mall::Settings::Fields(Velkor::FieldVisitor& v) {
    v.List16("free", free);
    v.List16("offers", offers);
    v.Record("outfit", outfit);
}

Mall::Item* Mall::Belongings::Find(Kind kind, std::uint16_t id, const Velkor::DateTime& now) {
    Item* found = nullptr;
    for (Item& item : items) {
        const bool isHis = item.kind == kind && item.id == id && item.deadline > now;
        // A later match replaces the first only if it lasts for a time. That way a timed item wins
        // whether it stands before or after the single pieces.
        if (isHis && (!found || item.count == 0)) found = &item;
    }
    return found;
}

const Pv2::CommandTable<Mall, Player&> Mall::kCommands = {
    {kAskBelongings, &Mall::SendBelongings},
    {kAskOffers, &Mall::SendOffers},
    {kBuy, &Mall::OnBuy},
    {kChoose, &Mall::OnChoose},
};

Mall::Mall(Hub& hub) : ServicePart(hub, {Pv2::ServiceType::ZynMechanics, 72}) {
    hub.world.Read("mall", m_settings);
    hub.putIntoMall = [this](Player& player, const Prize& prize) {
        // For these three kinds of prizes, `amount` is the id of the thing, not a quantity. Other
        // codes return false and grant nothing.
        for (const auto& [code, kind] : {std::pair(+Prize::kStar, Star), {Prize::kEmote, Emote}, {Prize::kProp, Prop}}) {
            if (prize.code != code) continue;
            Grant(player, kind, static_cast<std::uint16_t>(prize.amount), prize.days);
            return true;
        }
        return false;
    };
}

Mall::Belongings& Mall::BelongingsOf(const Player& player) {
    // The starting items are copied into the entry only if the player is new. The map doesn't move
    // its entries, so a returned reference stays valid when other players are added.
    const auto [entry, isNew] = m_belongings.try_emplace(&player, Belongings{FirstStar(), m_settings.free});
    if (isNew && m_settings.outfit.audience.Has(player))
        std::ranges::copy(m_settings.outfit.items, std::back_inserter(entry->second.items));
    return entry->second;
}

std::uint16_t Mall::StarOf(const Player& player) {
    Belongings& own = BelongingsOf(player);
    // A chosen star that has expired no longer counts, even if it is still in the list.
    return own.Find(Star, own.star, m_hub.calendar.Now()) ? own.star : FirstStar();
}

void Mall::Grant(const Player& player, Kind kind, std::uint16_t id, std::uint32_t days) {
    const auto isIt = [&](const auto& thing) { return thing.kind == kind && thing.id == id; };
    // Everyone has the free things already, so granting one changes nothing.
    if (std::ranges::any_of(m_settings.free, isIt)) return;

    const Velkor::DateTime now = m_hub.calendar.Now();
    std::vector<Item>& items = BelongingsOf(player).items;
    // Pieces only join pieces, and days only join an item that lasts for days. An expired item
    // that hasn't been removed yet is found too and gets a new deadline below.
    auto item = std::ranges::find_if(items, [&](const Item& one) { return isIt(one) && (one.count > 0) == (days == 0); });
    if (item == items.end()) {
        const auto offer = std::ranges::find_if(m_settings.offers, isIt);
        item = items.insert(item, Item{kind, id, offer == m_settings.offers.end() ? L"" : offer->name});
        // Without this, the days would be added to the default deadline, and the item would last
        // for good.
        if (days) item->deadline = now;
    }
    // With 3 days left, 7 more make 10. If the item has expired, the 7 days count from now, not
    // from the old deadline.
    if (days)
        item->deadline = std::max(item->deadline, now) + std::chrono::days(days);
    else
        ++item->count;
}

Mall::PropInUse Mall::UseProp(const Player& player, bool pointsCount) {
    constexpr std::uint8_t kGivesPoints = 1, kTimed = 1;  // values of `mainType` and `propsType`
    const Velkor::DateTime now = m_hub.calendar.Now();
    Belongings& own = BelongingsOf(player);
    // Going backwards makes the last suitable offer win. A prop that adds points is passed over if
    // points don't count, so an earlier offer can still be used.
    for (auto offer = m_settings.offers.rbegin(); offer != m_settings.offers.rend(); ++offer) {
        const bool givesPoints = offer->mainType == kGivesPoints;
        Item* const item = offer->kind == Prop ? own.Find(Prop, offer->id, now) : nullptr;
        if (!item || (givesPoints && !pointsCount)) continue;
        PropInUse prop{offer->id};
        (givesPoints ? prop.points : prop.tai) = offer->score;
        const bool isPiece = item->count > 0, isTimed = offer->propsType == kTimed;
        // This copy is made before the erase below, after which `item` no longer points to the
        // prop. It has count 0, so games in the next hour find it as a timed item and use up no
        // further piece.
        const Item hour{Prop, item->id, item->name, 0, now + std::chrono::hours(1)};
        if (isTimed) prop.endTime = static_cast<std::uint32_t>(Calendar::ToTimeT(isPiece ? hour.deadline : item->deadline));
        if (isPiece && --item->count == 0) own.items.erase(own.items.begin() + (item - own.items.data()));
        if (isPiece && isTimed) own.items.push_back(hour);
        return prop;
    }
    return {};
}

/// Expired things are sent once as such, and then forgotten.
void Mall::SendBelongings(Player& player) {
    Belongings& own = BelongingsOf(player);
    // The fallback is stored, so a star that expired isn't worn again after a new purchase until
    // the player chooses it.
    own.star = StarOf(player);
    std::vector<Item> kept, expired;
    for (const Item& item : own.items) (item.deadline > m_hub.calendar.Now() ? kept : expired).push_back(item);
    own.items = kept;
    Send(player, Message::Of(kBelongings, own.star, kept, expired));
}

void Mall::SendOffers(Player& player) {
    SendParts(kOffers, ++m_serial, m_settings.offers, kOffersPerPart, NoTrailer(), [&](const Message& part) { Send(player, part); });
}

/// `price` is the price that the player has seen.
void Mall::OnBuy(Player& player, std::uint32_t serial, std::uint32_t price) {
    const auto refusal = Refusal(player, kBought);
    const std::uint8_t result = refusal ? static_cast<std::uint8_t>(*refusal) : Sell(player, serial, price);
    Send(player, Message::Of(kBought, result, serial));
    // A player who tries to buy what they own for good gets their belongings too, as the client's
    // list may be out of date.
    if (result == kDone || result == kOwnedForGood) SendBelongings(player);
    if (result == kOtherPrice) SendOffers(player);
}

std::uint8_t Mall::Sell(Player& player, std::uint32_t serial, std::uint32_t price) {
    const auto offer = std::ranges::find(m_settings.offers, serial, &Offer::serial);
    if (offer == m_settings.offers.end()) return kNotOnSale;
    if (price != offer->price) return kOtherPrice;
    const Item* const own = BelongingsOf(player).Find(offer->kind, offer->id, m_hub.calendar.Now());
    // This also catches free things with the default deadline, which Grant would ignore after the
    // player has paid.
    if (own && own->IsForGood()) return kOwnedForGood;
    if (player.Money(Pv2::CurrencyType::Diamond) < offer->price) return kTooFewDiamonds;
    // The price is widened before it is negated: as an unsigned number, minus 5 would be
    // 4294967291.
    player.Pay(-std::int64_t{offer->price}, Pv2::CurrencyType::Diamond);
    Grant(player, offer->kind, offer->id, offer->days);
    return kDone;
}

void Mall::OnChoose(Player& player, std::uint16_t star) {
    Belongings& own = BelongingsOf(player);
    std::uint8_t result = own.Find(Star, star, m_hub.calendar.Now()) ? kDone : kNotOwned;
    if (const auto refusal = Refusal(player, kChosen)) result = static_cast<std::uint8_t>(*refusal);
    if (result == kDone) own.star = star;
    // The belongings go out before the result, and also after a failure, so the client has the
    // star that really applies when the result arrives.
    SendBelongings(player);
    Send(player, Message::Of(kChosen, result));
}

}
