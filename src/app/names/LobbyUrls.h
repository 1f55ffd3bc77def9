#pragma once
#include <string>

#include "app/settings/AppConstants.h"

// Patterns of web addresses for the lobby. Nothing uses them.
inline void GetLobbyGameWebUrl(std::string& url) { url = PvMobile::LOBBY_GAME_CONFIG_URL; }
inline void GetLobbyGameTransferCounterUrl(std::string& url) { url = PvMobile::LOBBY_GAME_TRANSFER_COUNTER_URL; }
inline void GetLobbyGameTransferAcdCounterUrl(std::string& url) { url = PvMobile::LOBBY_GAME_TRANSFER_ACD_COUNTER_URL; }
