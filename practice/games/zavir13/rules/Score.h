#pragma once
#include "games/zavir13/wire/PlayRecords.h"
#include "practice/games/zavir13/rules/Judge.h"

namespace practice::thirteen {

using Result = Zavir13::tagPK13_SERVER_GAME_RESULT;

/// Compares each hand with every other one. The result only lacks the amounts of money, and how many rounds each player has won.
Result Score(const Table::SeatIds& ids, const std::array<Piles, Table::kSeats>& hands, bool doublesMidFullHouse);
int Total(const Zavir13::tagPK13_PLAYER_RESULT& player);

}
