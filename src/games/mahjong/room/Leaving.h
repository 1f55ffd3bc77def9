#pragma once
#include "games/mahjong/wire/RoomRecords.h"

// Shared by the play stage, the table and `LumoMJLayer`, for when the player leaves.
namespace LumoMJ {

/// Logs a `TableQuitAck`. Returns false if it doesn't answer a request of this client: then the caller must ignore it.
bool TraceQuitAnswer(const Mj::TableQuitAck& answer);
/// Returns true if the player has left for the platform's reason 25, which `Pv2::LeaveGameReason` has no name for. Mahjong sends
/// `LobbyEvent::kLeftGame` only then.
bool HasLeftWithLobbyNotice();
void SwitchToLobbyMusic();

}
