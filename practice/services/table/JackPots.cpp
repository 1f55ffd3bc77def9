/*
 * Lets jackpots grow with the stakes of rounds and hands them to winners. The constructor makes
 * the pots from the plans and the hub's rooms, and everything afterwards finds them by theme id.
 * OnRound adds to a pot and calls Win for a winning hand; Win pays and then calls Claim, which
 * resets the pot and spreads the news. A new value goes both to the seats of the pot's room and to
 * the lobby.
 */
#include "practice/services/table/JackPots.h"

#include "practice/Hub.h"
#include "practice/services/Broadcasts.h"
#include "practice/services/contests/ContestService.h"

namespace practice {
namespace {

namespace Code = Pv2::JackPotCode;

const Module::Kind s_kind = Module::Kind::Of<JackPots>("jackpots");

// This is a template because Plan is private to JackPots: the constructor can name it as an
// argument, but code out here can't.
template <class Plan>
struct Plans {
    std::vector<Plan> list;

    void Fields(Velkor::FieldVisitor& v) { v.List16("list", list); }
};

}

void JackPots::Plan::Fields(Velkor::FieldVisitor& v) {
    v.WideText("name", name);
    v.Text("theme", theme);
    v.Text("game", game);
    v.Text("hand", hand);
    v.U32("start", start);
    v.U32("share", share);
    v.U32("minStake", minStake);
    v.U32("maxStake", maxStake);
}

Pv2::JackPotSetting JackPots::Pot::Setting() const {
    return {id, plan.name, plan.minStake, plan.maxStake, static_cast<std::uint32_t>(Pv2::CurrencyType::Coin)};
}

JackPots::JackPots(Hub& hub) : PassPart(hub, 17) {
    Plans<Plan> plans;
    hub.world.Read("jackPots", plans);
    for (const Plan& plan : plans.list) {
        for (const auto& [theme, room] : hub.rooms) {
            // One match is enough, so a plan with a game gives each room of that game a pot with
            // its own value.
            if (theme != plan.theme && room->GetGame().name != plan.game) continue;
            // emplace keeps an existing entry, so the first plan that fits a room wins, and a plan
            // for a single room must stand before the one for its game. Ids run from 1 without
            // gaps, as a plan that is passed over doesn't raise the size.
            m_pots.emplace(room->GetTheme().id, Pot{plan, room.get(), static_cast<std::uint32_t>(m_pots.size() + 1), plan.start});
        }
    }
}

std::uint32_t JackPots::ValueIn(const Room& room) const {
    const auto pot = m_pots.find(room.GetTheme().id);
    return pot == m_pots.end() ? 0 : pot->second.value;
}

std::uint32_t JackPots::LeastStakeIn(const Room& room) const {
    const auto pot = m_pots.find(room.GetTheme().id);
    return pot == m_pots.end() ? 0 : pot->second.plan.minStake;
}

std::vector<Pv2::JackPotInfo> JackPots::Describe() const {
    std::vector<Pv2::JackPotInfo> all;
    for (const auto& [theme, pot] : m_pots) all.push_back({pot.id, pot.room->GetTheme().name, {pot.Setting()}, {{pot.id, pot.value}}});
    return all;
}

void JackPots::OnCommand(Seat& seat, const Message& command) {
    if (command.type != Code::AskSettings) return;
    // Both lists stay empty in a room without a jackpot, but are sent all the same.
    std::vector<Pv2::JackPotSetting> settings;
    std::vector<Pv2::JackPotValue> values;
    if (const auto pot = m_pots.find(seat.room.GetTheme().id); pot != m_pots.end()) {
        settings = {pot->second.Setting()};
        values = {pot->second.Value()};
    }
    Send(seat, Message::Of(Code::Settings, settings));
    Send(seat, Message::Of(Code::Values, values));
}

void JackPots::OnRound(const Round& round) {
    const auto found = m_pots.find(round.themeId);
    if (found == m_pots.end()) return;
    Pot& pot = found->second;
    const Plan& plan = pot.plan;
    // Both limits are included. A round outside them can't win either, since the hand is compared
    // only later.
    if (round.stake == 0 || round.stake < plan.minStake || (plan.maxStake && round.stake > plan.maxStake)) return;

    // The product is computed in 64 bits because it can exceed 32. With a share of 2, a stake of
    // 1000 adds 20, 75 adds 1 after rounding down, and 10 adds 1 instead of 0.
    const std::uint64_t share = std::max<std::uint64_t>(std::uint64_t{round.stake} * plan.share / 100, 1);
    const std::uint32_t before =
        std::exchange(pot.value, static_cast<std::uint32_t>(std::min<std::uint64_t>(pot.value + share, INT32_MAX)));
    // The share of this round is already in the pot, so the winner gets it too. Claim sends the
    // value after the reset, so SendValue isn't needed here.
    if (!plan.hand.empty() && round.hand == plan.hand) {
        Win(round.player, *pot.room);
        return;
    }
    SendValue(pot);
    // This holds only in the round that reaches twice the start: with a start of 100000, going
    // from 199990 to 200010 sends the notice, and the next round, which begins at 200010, doesn't.
    if (const std::uint32_t notable = 2 * plan.start; before < notable && notable <= pot.value) {
        for (const auto& [theme, other] : m_pots) SendRoom(other, Message::Of(Code::ValueNotice, pot.Value()));
        SendLobby(Message::Of(Pv2::ContestCode::JackPotNotice, pot.LobbyValue()));
    }
}

std::uint32_t JackPots::Win(Player& player, const Room& room) {
    // The payment must come before Claim, which resets the value that is read here.
    if (const std::uint32_t value = ValueIn(room)) player.Pay(value);
    return Claim(player, room);
}

std::uint32_t JackPots::Claim(Player& player, const Room& room) {
    const auto found = m_pots.find(room.GetTheme().id);
    if (found == m_pots.end()) return 0;
    Pot& pot = found->second;
    const Account& winner = player.account;
    const std::uint32_t won = std::exchange(pot.value, pot.plan.start);

    const Pv2::JackPotReward reward{pot.id, won, winner.id, winner.nickname};
    // Pots are compared by address, which works because `pot` refers to the entry in this same
    // map.
    for (const auto& [theme, other] : m_pots) SendRoom(other, Message::Of(&other == &pot ? Code::Won : Code::WonElsewhere, reward));
    SendRoom(pot, Message::Of(Code::Message, Pv2::JackPotMsg{pot.id, winner.nickname + L" 贏得 " + pot.plan.name}));
    SendLobby(Message::Of(Pv2::ContestCode::JackPotWon,
                          Pv2::JPRewardInfo{pot.id, room.GetTheme().name, pot.id, won, winner.id, winner.nickname}));
    SendValue(pot);
    m_hub.Find<Broadcasts>()->AnnounceJackPot(player, room.GetTheme().title, won);
    return won;
}

void JackPots::SendValue(const Pot& pot) const {
    SendRoom(pot, Message::Of(Code::Renewed, pot.Value()));
    SendLobby(Message::Of(Pv2::ContestCode::JackPotValue, pot.LobbyValue()));
}

void JackPots::SendRoom(const Pot& pot, const Message& command) const {
    for (Seat* seat : pot.room->Seats()) Send(*seat, command);
}

void JackPots::SendLobby(const Message& command) const { m_hub.Find<ContestService>()->Push(command); }

}
