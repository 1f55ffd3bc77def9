#pragma once
#include <span>
#include <string>

#include "models/wire/contests/RankingRecords.h"

// The ranks in a contest that a table shows beside its players. 0 means that a player has no rank.
namespace Table {

int RankOf(std::span<const Pv2::RankOrderInfo> ranks, std::uint32_t accountId);  // a player's first entry counts
std::string RankText(int rank);

}
