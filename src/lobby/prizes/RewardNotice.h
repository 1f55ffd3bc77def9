#pragma once
#include <cstdint>
#include <string>

#include "lobby/notices/ActivityMessage.h"

namespace PvMobile {

/// The notice of a reward of golden points, coins, diamonds or items, below a first line that says what it was for.
/// Of any other kind it has no text.
ActivityMessageEntry RewardNotice(const std::string& heading, MessageType kind, std::uint32_t amount, const std::string& itemName);

}
