/*
 * Finds a player's contest rank by account id and turns it into a label. An account without an
 * entry gets 0, which is written as dashes.
 */
#include "games/table/views/Ranks.h"

#include <algorithm>

#include "core/text/Format.h"

namespace Table {

int RankOf(std::span<const Pv2::RankOrderInfo> ranks, std::uint32_t accountId) {
    const auto entry = std::ranges::find(ranks, accountId, &Pv2::RankOrderInfo::accountId);
    return entry == ranks.end() ? 0 : static_cast<int>(entry->rank);
}

std::string RankText(int rank) { return rank == 0 ? "排名 --" : Velkor::Sprintf("排名 %d", rank); }

}
