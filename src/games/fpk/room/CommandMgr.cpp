/*
 * Fits video poker into the shared arcade manager: it supplies the texts and events, turns a
 * room's custom info into terms, and sends the requests. GetMaxTheme relies on ReadTerms to filter
 * the rooms.
 */
#include "games/fpk/room/CommandMgr.h"

#include <algorithm>

#include "app/names/LobbyEvents.h"
#include "core/trace/Trace.h"
#include "games/fpk/room/Events.h"
#include "net/PlatformGames.h"

namespace FPK {
namespace {

constexpr char kClosed[] = "FPK目前維修中，請靜候片刻，感謝您的耐心等候。";

constexpr Table::ArcadeRow kRow{
    .manager = {.clientId = PvMobile::GameClient::VideoPoker,
                .release = {1, 3, 10},
                .traceName = "FPK",
                .events = {.joinFailed = RoomEvent::kJoinFailed, .left = RoomEvent::kLeftGame}},
    .gameId = Pv2::PlatformGame::VideoPoker,
    .noRooms = kClosed,
    .tooPoor = "財產不足，\n無法進入Fennick。\n按「確認」立即補充吧！",
    .tooRich = kClosed,
};

}

CommandMgr::CommandMgr() : ArcadeManager(kRow) {}

std::optional<Table::RoomTerms> CommandMgr::ReadTerms(const Pv2::ThemeInfo& theme) const {
    FPK_GAME_CUSTOM_INFO info;
    // Without terms, a room is passed over: its info can't be read or its kind is never chosen
    // automatically.
    if (!ReadCustomInfo(theme, info) || info.themeKind == FPK_GAME_CUSTOM_INFO::kNeverAutomatic) return std::nullopt;
    return Table::RoomTerms{info.minMoney, info.maxMoney, info.level};
}

void CommandMgr::GetMaxTheme(Pv2::ThemeInfo& out) {
    std::optional<std::uint32_t> highest;
    for (const Pv2::ThemeInfo& theme : m_themes) {
        const auto terms = ReadTerms(theme);
        // An empty optional is less than any number, so the first room with terms passes even at
        // level 0. Among equal levels, the earliest room stays.
        if (!terms || terms->rank <= highest) continue;
        highest = terms->rank;
        out = theme;
        TakeSetting(theme);
    }
}

void CommandMgr::RequestLogout() { engine::Events::Send(PvMobile::LobbyEvent::kLogout); }

void CommandMgr::OfferMissingMoney(std::uint32_t betStep) {
    Pv2::ThemeInfo fitting;
    // With 5000 needed, 3000 owned and a step of 500, the offer is 2000. If a room already fits,
    // it is 500. The 1 covers a step of 0.
    const std::int64_t missing = GetOptimalTheme(fitting) ? 0 : std::int64_t{NeededMoney()} - Money();
    OfferRecharge(static_cast<std::int32_t>(std::max<std::int64_t>({missing, betStep, 1})), kRow.tooPoor);
}

void CommandMgr::SendTraced(const Pv2::Command& command) {
    Velkor::Trace::WriteInfo(" ======= CommandMgr %d ======= ", int{command.Type()});
    SendCommand(command);
}

}
