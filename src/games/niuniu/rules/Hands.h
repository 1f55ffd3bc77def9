#pragma once
#include "games/niuniu/wire/Records.h"

namespace NiuNiu {

/// The number of a group of hands that have the same payout, from 0 for the lowest payout. The payouts are in `kOdds`.
enum OddsCardKind : std::uint32_t { ODDS_COUNT = 8 };

inline constexpr std::int32_t kOdds[ODDS_COUNT] = {1, 2, 3, 4, 5, 8, 10, 12};
inline constexpr std::int32_t kHighestOdds = kOdds[ODDS_COUNT - 1];

std::string Translate(CardKind kind);
std::string Translate(OddsCardKind group);

enum WinLoseType { WIN_LOSE_MIXED, BANKER_WINS_ALL, BANKER_LOSES_ALL };

WinLoseType Classify(const GameResult& result);

/// Converts a server seat to a screen seat: 0 is the local player's, and the others follow around the table.
constexpr int RelativeSeat(SeatIndex seat, SeatIndex own) { return (seat + kSeats - own % kSeats) % kSeats; }

}
