#pragma once
#include <cstdint>

#include "app/names/LobbyLayerType.h"

/// What the device counts of an account's day.
namespace PvMobile::DailyCounts {

bool CountLobbyEntry(std::int32_t accountId);                    // true: the first one today
void CountVisit(std::int32_t accountId, LOBBY_LAYER_TYPE page);  // of the few pages that analytics hears of

}
