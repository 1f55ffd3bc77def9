#pragma once
#include <cstdint>
#include <optional>

#include "lobby/LobbyLayerType.h"

// The pages that belong to a game, or to all of them: those over which the top bar stays.
namespace PvMobile {

bool HasTopBar(LOBBY_LAYER_TYPE type);
bool IsGameLobby(LOBBY_LAYER_TYPE type);                       // where the player chooses a game's room
std::optional<std::uint16_t> GameIdOf(LOBBY_LAYER_TYPE type);  // 0 for the main page; nothing: it leaves the game as it is

}
