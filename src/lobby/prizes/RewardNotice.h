#pragma once
#include <cstdint>
#include <string>

#include "lobby/notices/ActivityMessage.h"

namespace PvMobile {

/// Returns a notice about a reward of golden points, coins, diamonds or items. Its first line is `heading`. For other
/// kinds of reward, the notice has no text.
ActivityMessageEntry RewardNotice(const std::string& heading, MessageType kind, std::uint32_t amount, const std::string& itemName);

}
