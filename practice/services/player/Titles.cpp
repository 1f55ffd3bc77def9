/*
 * Counts the rounds of each player and turns them into a level, which is also what most title
 * answers contain. OnRound compares the level before and after a round; when it rises, it pays the
 * prizes, tells the table and sends the new title. LevelOf and TitleOf call each other: bots go
 * from the level to the title, other players from the title to the level, so the calls end.
 */
#include "practice/services/player/Titles.h"

#include "models/wire/player/TitleRecords.h"
#include "practice/Hub.h"
#include "practice/games/table/Bots.h"
#include "practice/services/Audience.h"

namespace practice {
namespace {

using namespace Pv2;

constexpr int kPassType = 16;
constexpr std::uint32_t kFirstLevel = 11, kLastLevel = 62;  // the levels that have a title

struct Settings {
    Audience vips;
    std::uint32_t roundsPerLevel = 10;
    std::vector<Prize> prizes;  // paid for each new level
    std::string toldIn;         // only the table of this game can show a new level

    void Fields(Velkor::FieldVisitor& v) {
        // The fields of the audience stand directly among the settings, without a name of their
        // own.
        vips.Fields(v);
        v.U32("roundsPerLevel", roundsPerLevel);
        v.List16("prizes", prizes);
        v.Text("toldIn", toldIn);
    }
};

/// The players' levels, which rise with the rounds played. A player's level is also their title, except for VIPs. The settings are
/// "titles" in practice/world.
class Titles : public ServicePart {
public:
    explicit Titles(Hub& hub) : ServicePart(hub, {ServiceType::PokerOperation, 59}) { hub.world.Read("titles", m_settings); }

    std::uint32_t LevelOf(const Player& player) {
        if (Bots::IsBot(player)) return TitleOf(player.account.id).titleId;
        // With 10 rounds per level, 25 rounds give 11 + 2 = 13, and from 510 rounds on the level
        // stays at 62. A setting of 0 counts as 1, to avoid a division by zero.
        return std::min(kFirstLevel + m_rounds[&player] / std::max(m_settings.roundsPerLevel, 1u), kLastLevel);
    }

private:
    static const CommandTable<Titles, Player&> kCommands;
    void OnCommand(Player& player, const Message& command) override { Dispatch(kCommands, player, command); }

    void SendOwn(Player& player) { Send(player, Message::Of(TITLE_OWN, TitleOf(player.account.id))); }

    void OnList(Player& player, const std::vector<std::uint32_t>& accountIds) {
        std::vector<TitleInfo> list;
        for (const std::uint32_t id : accountIds) list.push_back(TitleOf(id));
        Send(player, Message::Of(TITLE_LIST, list));
    }

    void OnRound(const Round& round) override {
        Player& player = round.player;
        // Has to be read before the round is counted. Bots, whose level doesn't depend on rounds,
        // and players at the last level end at the comparison below and get no prizes.
        const std::uint32_t before = LevelOf(player);
        ++m_rounds[&player];
        const std::uint32_t level = LevelOf(player);
        if (level == before) return;

        // The title is the first award in the notice, and the prizes follow in the order of the
        // settings.
        LevelAwardInfo info{static_cast<std::uint8_t>(level), {{"title", L"等級 " + std::to_wstring(level), level}}};
        for (const Prize& prize : m_settings.prizes) {
            m_hub.Give(player, prize);
            info.awards.push_back({prize.code, prize.name, prize.amount});
        }
        for (const auto& seat : player.Seats()) {
            // The notice goes to the seat where the round was played. In other games the prizes
            // are paid without it, and the player still gets the new title below.
            if (seat->room.GetTheme().id == round.themeId && seat->room.GetGame().name == m_settings.toldIn)
                m_hub.exchange.SendPass(*seat, kPassType, Message::Of(TITLE_LEVEL_AWARD, info));
        }
        SendOwn(player);
    }

    // The titles of bots, and of the invented players in rankings, follow from their account ids.
    TitleInfo TitleOf(std::uint32_t accountId) {
        const Player* const player = m_hub.FindPlayer([&](const Player& other) { return other.account.id == accountId; });
        // The remainder of 52 keeps the title between 11 and 62, and the factor 7 moves
        // neighbouring ids apart: account 10 gets 11 + 70 % 52 = 29, account 11 gets 36.
        if (!player || Bots::IsBot(*player)) return {accountId, kFirstLevel + accountId * 7 % (kLastLevel - kFirstLevel + 1)};
        return {accountId, m_settings.vips.Has(*player) ? TitleInfo::kVip : LevelOf(*player)};
    }

    Settings m_settings;
    ByPlayer<std::uint32_t> m_rounds;
};

const CommandTable<Titles, Player&> Titles::kCommands = {
    {TITLE_OWN, &Titles::SendOwn},
    {TITLE_LIST, &Titles::OnList},
};

const Module::Kind s_kind = Module::Kind::Of<Titles>("titles");

}

// The last level is 62, so the cast loses nothing. VIPs get their level from rounds here, not the
// VIP title.
std::uint8_t TitleLevelOf(Hub& hub, const Player& player) { return static_cast<std::uint8_t>(hub.Find<Titles>()->LevelOf(player)); }

}
