/*
 * Connects bull-bull to the shared arcade manager: `kRow` supplies its ids, events and messages,
 * and `ReadTerms` turns a room's custom info into entry terms. The requests go out through
 * `SendCommand`, as a bare code or with a small record.
 */
#include "games/niuniu/room/CommandMgr.h"

#include "games/niuniu/room/Events.h"
#include "games/niuniu/wire/Codes.h"
#include "net/PlatformGames.h"

namespace NiuNiu {
namespace {

using Pv2::Command;

// Serves as both `noRooms` and `tooRich`, so a new wording changes both messages.
constexpr char kClosed[] = "妞妞目前維修中，請靜候片刻，感謝您的耐心等候。";

const Table::ArcadeRow kRow{
    .manager = {.clientId = PvMobile::GameClient::BullBull,
                .release = {1, 0, 0},
                .traceName = "NiuNiu",
                .events = {.joinFailed = RoomEvent::kJoinFailed, .left = RoomEvent::kLeft}},
    .gameId = Pv2::PlatformGame::BullBull,
    .noRooms = kClosed,
    .tooPoor = "財產不足，\n無法進入妞妞。\n按「確認」立即補充吧！",
    .tooRich = kClosed,
};

}

CommandMgr::CommandMgr() : ArcadeManager(kRow) {}

std::optional<Table::RoomTerms> CommandMgr::ReadTerms(const Pv2::ThemeInfo& theme) const {
    // A local copy, so that looking at a room leaves `m_setting` alone; `TakeSetting` fills that
    // one for the chosen room.
    BaseSetting setting;
    if (!ReadCustomInfo(theme, setting)) return std::nullopt;
    return Table::RoomTerms{.minMoney = setting.minGate, .maxMoney = setting.maxGate, .rank = setting.minBet};
}

std::uint32_t CommandMgr::GetMinGate() const {
    // 0 stands for "none yet", and is the result if no room has terms. Minimums of 500 and 200
    // take it from 0 to 500 to 200.
    std::uint32_t least = 0;
    for (const auto& terms : AllTerms()) {
        if (terms && (least == 0 || terms->minMoney < least)) least = terms->minMoney;
    }
    return least;
}

std::uint32_t CommandMgr::GetMaxGate() const {
    std::uint32_t most = 0;
    for (const auto& terms : AllTerms()) {
        // Compares the minimums, not `maxMoney`: rooms for 200-1000 and 500-5000 give 500.
        if (terms) most = std::max(most, terms->minMoney);
    }
    return most;
}

void CommandMgr::RequestAllocateRoom(bool isBanker) {
    SendCommand({NIU_NIU_U2G_REQUEST_ALLOCATED, RequestAllocated{.isBanker = isBanker}});
}
void CommandMgr::RequestCancelAllocate() { SendCommand(Command(NIU_NIU_U2G_CANCEL_ALLOCATED)); }
void CommandMgr::SendEndMidwayOK() { SendCommand(Command(NIU_NIU_U2G_END_MIDWAY_OK)); }
void CommandMgr::SendReadyOK() { SendCommand(Command(NIU_NIU_U2G_READY_OK)); }
void CommandMgr::RequestBet(std::uint32_t money) { SendCommand({NIU_NIU_U2G_PLAYER_BET, PlayerBet{money}}); }
void CommandMgr::SendEndGameRoundOK() { SendCommand(Command(NIU_NIU_U2G_END_GAME_ROUND_OK)); }
void CommandMgr::RequestContinue() { SendCommand(Command(NIU_NIU_U2G_CONTINUE)); }
void CommandMgr::RequestLeft(std::uint32_t index) { SendCommand({NIU_NIU_U2G_REQUEST_LEAVE, RequestLeave{index}}); }

}
