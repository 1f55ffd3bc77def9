#pragma once
#include "practice/games/blackjack/rules/Hand.h"
#include "practice/games/table/Chance.h"

// A bot plays by rules of thumb.
namespace practice::blackjack {

std::uint32_t ChooseBet(const ThemeSetting& room, std::uint32_t money, Chance& chance);  // 0 means no bet
PLAYER_ACTION ChooseAction(const Hand& hand, std::uint8_t allowed, CardCode upCard);

}
