/*
 * Gives the shared SeatingManager its data for thirteen-card poker: a constant row with ids,
 * events and the preferred room, and kSeating. The constructor does nothing beyond passing them
 * on.
 */
#include "games/zavir13/room/CommandMgr.h"

#include "games/zavir13/room/Events.h"
#include "games/zavir13/wire/Codes.h"
#include "net/PlatformGames.h"

namespace Zavir13 {
namespace {

constexpr Table::RoomListRow kRow{
    .manager = {.clientId = PvMobile::GameClient::ThirteenCards,
                .release = {1, 0, 0},
                .traceName = "Zavir13",
                .events = {RoomEvent::kJoined, RoomEvent::kJoinFailed, RoomEvent::kLeft}},
    .gameId = Pv2::PlatformGame::ThirteenCards,
    .title = "13支",
    .preferredRoom = "P13Game_997",
};

}

CommandMgr::CommandMgr() : SeatingManager(kRow, kSeating) {}

}
