#pragma once
#include <span>
#include <string>

#include "models/wire/contests/RankingRecords.h"

// The players' places in a contest, as their table shows them. 0 is no rank.
namespace Table {

int RankOf(std::span<const Pv2::RankOrderInfo> ranks, std::uint32_t accountId);  // his first entry counts
std::string RankText(int rank);

}
