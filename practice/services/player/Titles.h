#pragma once
#include <cstdint>

namespace practice {

class Hub;
class Player;

/// Returns a player's level, for games that show it. Bots have one, too.
std::uint8_t TitleLevelOf(Hub& hub, const Player& player);

}
