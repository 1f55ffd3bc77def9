#pragma once
#include <cstdint>

#include "app/names/LobbyLayerType.h"

/// Counts on this device what an account does each day.
namespace PvMobile::DailyCounts {

bool CountLobbyEntry(std::int32_t accountId);                    // returns true for the day's first entry
void CountVisit(std::int32_t accountId, LOBBY_LAYER_TYPE page);  // counts only the few pages whose visits are reported to analytics

}
