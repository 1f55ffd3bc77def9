/*
 * Supplies the values that turn the shared SeatingManager into Fantan's: the client id and
 * release, the room events it sends, the platform's game id and the title.
 */
#include "games/fantan/room/CommandMgr.h"

#include "games/fantan/room/Events.h"
#include "games/fantan/wire/Codes.h"
#include "net/PlatformGames.h"

namespace Fantan {
namespace {

constexpr Table::RoomListRow kRow{
    .manager = {.clientId = PvMobile::GameClient::Fantan,
                .release = {1, 0, 0},
                .traceName = "FT",
                .events = {RoomEvent::kJoined, RoomEvent::kJoinFailed, RoomEvent::kLeft}},
    .gameId = Pv2::PlatformGame::Fantan,
    .title = "Torvane",
    .hiddenServerType = 11,
};

}

CommandMgr::CommandMgr() : SeatingManager(kRow, kSeating) {}

}
