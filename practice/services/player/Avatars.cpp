/*
 * Keeps until when players own avatars, sells avatars, gives the daily login prize and decides
 * which picture an account shows. Purchases and login prizes both go through Grant into
 * m_ownedUntil, which SendOwned reports and PrizeOf searches. WearerOf makes the choice of picture
 * for the messages here and, through FaceOf and SocialIdOf, for other code. A login prize is
 * granted in OnArrived, but the client is told of it in OnListening.
 */
#include "practice/services/player/Avatars.h"

#include "models/base/Lookup.h"
#include "practice/games/table/Bots.h"

namespace practice {

using namespace Pv2;

namespace {

// SendOwned puts this avatar at the head of each list, without an end date. It needs no entry in
// m_ownedUntil.
constexpr std::uint32_t kEverybodys = 1;

const Module::Kind s_kind = Module::Kind::Of<Avatars>("avatars");

}

void Avatars::Wearer::Fields(Velkor::FieldVisitor& v) {
    // WearerOf compares this with the name of the account, so it has to match exactly.
    v.Text("name", name);
    v.U32("avatar", avatar);
    v.Text("socialId", socialId);
}

void Avatars::Price::Fields(Velkor::FieldVisitor& v) {
    v.U32("avatar", avatar);
    v.U32("currency", currency);
    v.U32("price", price);
    v.U32("days", days);
}

void Avatars::LoginPrize::Fields(Velkor::FieldVisitor& v) {
    audience.Fields(v);
    v.List16("avatars", avatars);
    v.U32("days", days);
}

void Avatars::Settings::Fields(Velkor::FieldVisitor& v) {
    v.U32("count", count);
    v.List16("wearers", wearers);
    v.List16("prices", prices);
    v.Record("loginPrize", loginPrize);
}

const CommandTable<Avatars, Player&> Avatars::kCommands = {
    {AVATAR_OF_PLAYERS, &Avatars::OnAvatarsOf},
    {AVATAR_FB_INFO, &Avatars::OnSocialIds},
    {AVATAR_SELL_SETTING, &Avatars::OnPrices},
    {AVATAR_PURCHASE, &Avatars::OnPurchase},
};

Avatars::Avatars(Hub& hub) : ServicePart(hub, {ServiceType::ZynRefill, 63}) { hub.world.Read("avatars", m_settings); }

// Gives the login prize here, before the client requests the player's picture.
void Avatars::OnArrived(Player& player) {
    const LoginPrize& prize = m_settings.loginPrize;
    // The audience is checked first. Players outside it aren't entered in m_prizedToday, so they
    // can still get the prize if they arrive again that day as part of the audience.
    if (!prize.audience.Has(player) || !m_prizedToday.insert(&player).second) return;
    for (const std::uint32_t avatar : prize.avatars) Grant(player, avatar, prize.days);
    m_untold.insert(&player);
}

void Avatars::OnListening(Player& player) {
    const LoginPrize& prize = m_settings.loginPrize;
    Send(player, Message::Of(AVATAR_CURRENT, WearerOf(player.account.id).avatar));
    SendOwned(player);
    // The erase succeeds once for each grant, so listening again doesn't repeat the notice.
    if (m_untold.erase(&player)) Send(player, Message::Of(AVATAR_LOGIN_PRIZE, AvatarLoginPrzieInfo{prize.days, prize.avatars}));
}

void Avatars::OnNewDay() {
    // From here on, the next arrival of a player earns the prize again. m_untold stays, because a
    // notice may still be due.
    m_prizedToday.clear();
    TellTime();
}

void Avatars::OnAvatarsOf(Player& player, const std::vector<std::uint32_t>& accountIds) {
    std::vector<PlayerAvatar> list;
    for (const std::uint32_t id : accountIds) list.push_back({id, WearerOf(id).avatar});
    Send(player, Message::Of(AVATAR_OF_PLAYERS, list));
}

// The social id comes from the same choice as the avatar. While an upload or a login prize decides
// the picture, the id is empty.
void Avatars::OnSocialIds(Player& player, const std::vector<std::uint32_t>& accountIds) {
    std::vector<PlayerFBInfo> list;
    for (const std::uint32_t id : accountIds) list.push_back({id, WearerOf(id).socialId});
    Send(player, Message::Of(AVATAR_FB_INFO, list));
}

void Avatars::OnPrices(Player& player) {
    std::vector<AvatarSellSetting> list;
    // Avatars without a price are listed too, with empty details. Prices for ids above the count
    // are left out.
    for (std::uint32_t avatar = 1; avatar <= m_settings.count; ++avatar) {
        list.push_back({avatar});
        for (const Price& price : m_settings.prices) {
            if (price.avatar == avatar)
                list.back().details.push_back({static_cast<std::uint32_t>(price.currency), price.price, price.days});
        }
    }
    SendList(player, AVATAR_SELL_SETTING, list, 8);
}

void Avatars::OnPurchase(Player& player, const AvatarPurchase& purchase) {
    const auto price = std::ranges::find_if(
        m_settings.prices, [&](const Price& price) { return price.avatar == purchase.avatarId && price.currency == purchase.currency; });
    // The order of the conditions matters: the price may be read only after the comparison with
    // end().
    const bool isBought =
        !Refusal(player, AVATAR_PURCHASE) && price != m_settings.prices.end() && player.Money(price->currency) >= price->price;
    if (isBought) {
        // The price is widened before the minus sign. Negating the unsigned 5 directly would give
        // 4294967291.
        player.Pay(-std::int64_t{price->price}, price->currency);
        Grant(player, price->avatar, price->days);
        SendOwned(player);
    }
    Send(player, Message::Of(AVATAR_PURCHASE, isBought));
}

void Avatars::Upload(Player& player, std::string picture) {
    uploads[player.account.id] = std::move(picture);
    // WearerOf returns an empty wearer for accounts with an upload, so the client is told avatar 0
    // here.
    Send(player, Message::Of(AVATAR_CURRENT, FaceOf(player.account.id)));
}

void Avatars::SendOwned(Player& player) {
    OwnAvatarInfo info{m_hub.calendar.Now(), {{kEverybodys}}};
    for (const auto& [avatar, until] : m_ownedUntil[&player]) {
        // Expired avatars stay in the map and are skipped here. Grant can renew them later.
        if (until > info.time) info.avatars.push_back({avatar, true, until});
    }
    Send(player, Message::Of(AVATAR_OWNED, info));
}

void Avatars::Grant(const Player& player, std::uint32_t avatar, std::uint32_t days) {
    Velkor::DateTime& until = m_ownedUntil[&player][avatar];
    // Adds to the time that is left: 30 days on top of 2 remaining days end in 32 days. An expired
    // avatar counts from now.
    until = std::max(until, m_hub.calendar.Now()) + std::chrono::days(days);
}

std::uint32_t Avatars::PrizeOf(const Player& player) const {
    const auto owned = m_ownedUntil.find(&player);
    if (owned == m_ownedUntil.end() || !m_settings.loginPrize.audience.Has(player)) return 0;
    // The order in the settings decides. How the player came by the avatar isn't recorded, so a
    // bought one that is also on the prize list counts as well.
    for (const std::uint32_t avatar : m_settings.loginPrize.avatars) {
        const auto until = owned->second.find(avatar);
        if (until != owned->second.end() && until->second > m_hub.calendar.Now()) return avatar;
    }
    return 0;
}

// The avatars of bots, and of the invented players in rankings, follow from their account ids. Other players have none, unless they
// got one as a login prize or practice/world names one for them.
Avatars::Wearer Avatars::WearerOf(std::uint32_t accountId) const {
    // The order of these checks is the order of precedence: upload, login prize, the wearer named
    // in the settings, then the number derived from the id.
    if (uploads.contains(accountId)) return {};
    const Player* const player = m_hub.FindPlayer([&](const Player& other) { return other.account.id == accountId; });
    if (const std::uint32_t prize = player ? PrizeOf(*player) : 0) return {.avatar = prize};
    if (const Wearer* const wearer = player ? FindBy(m_settings.wearers, &Wearer::name, player->account.name) : nullptr) return *wearer;
    const bool isOurs = player ? Bots::IsBot(*player) : FindBy(m_hub.world.rivals, &Rival::id, accountId) != nullptr;
    // With 12 avatars, account 25 gets 1 + 25 % 12 = 2, so the result stays between 1 and the
    // count. A count of 0 would otherwise divide by zero.
    return {.avatar = isOurs && m_settings.count ? 1 + accountId % m_settings.count : 0};
}

}
