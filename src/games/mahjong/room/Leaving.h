#pragma once
#include "games/mahjong/wire/RoomRecords.h"

// What the table and the game's page share when the player goes.
namespace LumoMJ {

/// False: it answers no request, and nothing follows from it.
bool TraceQuitAnswer(const Mj::TableQuitAck& answer);
/// The room was left for the one reason of which the lobby wants to hear.
bool HasLeftWithLobbyNotice();
void SwitchToLobbyMusic();

}
