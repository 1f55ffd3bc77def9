#pragma once
#include <string>

#include "app/settings/AppConstants.h"

// Web addresses of the lobby, as patterns that callers fill.
inline void GetLobbyGameWebUrl(std::string& url) { url = PvMobile::LOBBY_GAME_CONFIG_URL; }
inline void GetLobbyGameTransferCounterUrl(std::string& url) { url = PvMobile::LOBBY_GAME_TRANSFER_COUNTER_URL; }
inline void GetLobbyGameTransferAcdCounterUrl(std::string& url) { url = PvMobile::LOBBY_GAME_TRANSFER_ACD_COUNTER_URL; }
