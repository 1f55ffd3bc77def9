#pragma once
#include "games/mahjong/wire/RoomRecords.h"

// Shared by the table and the game's page, for when the player leaves.
namespace LumoMJ {

/// Logs the answer to a request to leave the table. Returns false if it doesn't answer a request; ignore it then.
bool TraceQuitAnswer(const Mj::TableQuitAck& answer);
/// Returns true if the platform gave the one reason for leaving after which the lobby needs `LobbyEvent::kLeftGame`.
bool HasLeftWithLobbyNotice();
void SwitchToLobbyMusic();

}
