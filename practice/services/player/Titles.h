#pragma once
#include <cstdint>

namespace practice {

class Hub;
class Player;

/// The level that his title stands for, for games that show it. Bots have one too.
std::uint8_t TitleLevelOf(Hub& hub, const Player& player);

}
