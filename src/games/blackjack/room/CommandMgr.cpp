/*
 * Chooses a blackjack room that suits the player's money, and tracks the player's table and seat
 * once they are in. Room settings are read from each theme's custom data, and a room whose data
 * can't be read is passed over. Joining clears what is known of the last table and then asks for a
 * new one; the server's answers fill it in again.
 */
#include "games/blackjack/room/CommandMgr.h"

#include "app/gateway/UserApplication.h"
#include "core/trace/Trace.h"
#include "games/blackjack/room/Events.h"
#include "lobby/store/CollapseView.h"
#include "net/PlatformGames.h"

namespace BlackJack {

namespace Trace = Velkor::Trace;

namespace {

constexpr Table::RoomListRow kRow{
    .manager = {.clientId = PvMobile::GameClient::Blackjack,
                .release = {1, 0, 0},
                .traceName = "BJ",
                .loading = Table::Loading::Download,
                .events = {RoomEvent::kJoined, RoomEvent::kJoinFailed, RoomEvent::kLeft}},
    .gameId = Pv2::PlatformGame::Blackjack,
    .title = "21點",
    .hiddenServerType = 11,
};

}

CommandMgr::CommandMgr() : RoomListManager(kRow) {}

// --- Rooms

std::optional<ThemeSetting> CommandMgr::SettingOf(const Pv2::ThemeInfo& theme) {
    if (ThemeSetting setting; ReadCustomInfo(theme, setting)) return setting;
    Trace::WriteInfo("%s ThemeSetting Error!", theme.themeName);
    return std::nullopt;
}

bool CommandMgr::ReadSetting(const Pv2::ThemeInfo& theme, Pv2::Poker::ComplexSetting& setting) {
    const std::optional<ThemeSetting> read = SettingOf(theme);
    if (!read) return false;
    setting.lobbyId = static_cast<Pv2::Poker::LobbyId>(read->kind);
    setting.minMoney = static_cast<std::int32_t>(read->minMoney);
    setting.maxMoney = static_cast<std::int32_t>(read->maxMoney);
    setting.betMin = read->betMin;
    setting.betMax = read->betMax;
    setting.themeGroup = read->themeGroup;
    setting.isJoinable = read->isJoinable;
    return true;
}

// Unreadable rooms still get an empty entry, because the index that Choose returns is used on
// m_themes. Dropping them would shift the later rooms and pick the wrong one.
bool CommandMgr::GetOptimalTheme(Pv2::ThemeInfo& out) {
    std::vector<std::optional<Table::RoomTerms>> rooms;
    for (const Pv2::ThemeInfo& theme : m_themes) {
        auto& terms = rooms.emplace_back();
        if (const auto room = SettingOf(theme))
            terms = {room->minMoney, room->maxMoney, room->betMin, !room->isExcluded && room->kind != ThemeSetting::kNeverAutomatic,
                     room->betMin};
    }
    const auto chosen = m_choice.Choose(rooms, static_cast<std::uint32_t>(Money()));
    if (chosen) out = m_themes[*chosen];
    return chosen.has_value();
}

// GetOptimalTheme has to run first, since the failure branch reads NeededMoney from the same
// m_choice. If 5000 is needed and the player has 3000, CollapseView is offered the missing 2000,
// and the refill question follows only if Show returns false.
bool CommandMgr::JoinOptimalTheme() {
    if (GetOptimalTheme(m_joinedTheme)) {
        Join(m_joinedTheme.themeName);
        return true;
    }
    if (m_themes.empty() || m_choice.NeededMoney() == 0)
        ShowMaintenance();
    else if (!PvMobile::CollapseView::GetInstance()->Show(static_cast<std::int32_t>(m_choice.NeededMoney()) - Money(), "", true))
        AskToRefill("財產不足，\n無法進入21點。\n按「確認」立即補充吧！");
    return false;
}

// The old limits, table number and seat are cleared before the base class announces the join, so
// listeners can't see values from the last table.
void CommandMgr::TellJoined() {
    m_limits = {};
    m_tableNumber = ~0u;
    m_ownSeat = kNoSeat;
    RoomListManager::TellJoined();
    RequestAutoOpen();
}

void CommandMgr::TellLeft(Pv2::LeaveGameReason reason) {
    // An answer that assigns a seat may still be in the queue. It no longer counts.
    Clear();
    RoomListManager::TellLeft(reason);
}

void CommandMgr::OnCommand(const Pv2::Command& command) {
    Trace::WriteInfo("BJ CmdMgr OnCommand type : %d", command.Type());
    RoomListManager::OnCommand(command);
}

void CommandMgr::RequestLeft() {
    SendCommand({BJ_U2G_LEAVE, m_tableNumber});
    engine::Events::Send(RoomEvent::kLeftPlay);
}

// --- The local player's seat

bool CommandMgr::IsOwn(const GamePlayerInfo& player) {
    return player.accountId == PvMobile::UserApplication::sharedUserApplication()->GetAccountId();
}

// The player's own entry in the list takes precedence. The separate ownSeat field counts only if
// the list doesn't contain them.
void CommandMgr::RecvRoomInfo(const RoomInfo& info) {
    m_tableNumber = info.tableNumber;
    const auto own = std::ranges::find_if(info.players, IsOwn);
    m_ownSeat = own == info.players.end() ? info.ownSeat : own->seat;
}

void CommandMgr::RecvPlayerInfo(const GamePlayerInfo& info) {
    Trace::WriteInfo("PlayerInfo Seat: %d NickName: %s", info.seat, Velkor::NarrowString(info.nickname));
    if (IsOwn(info)) m_ownSeat = info.seat;
}

// Any other result type leaves the seat as it was.
void CommandMgr::RecvStandingResult(const StandingResult& result) {
    if (result.type == StandingResult::kStoodUp) m_ownSeat = kNoSeat;
    if (result.type == StandingResult::kSatDown) m_ownSeat = result.seat;
}

// Needs the server's limits first, because minBet is a divisor. Limits of 100 to 1000 give 100,
// 200, 400 and 500; limits of 100 to 500 give 100, 200, 300 and 500, as a ratio of exactly 5 takes
// the second list.
std::vector<int> CommandMgr::GetBetList() const {
    const int least = m_limits.minBet, most = m_limits.maxBet;
    if (most / least > 5) return {least, 2 * least, 4 * least, 5 * least};
    return {least, 2 * least, 3 * least, most};
}

}
