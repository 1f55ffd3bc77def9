/*
 * Picks the best affordable room in one pass and keeps the lowest unaffordable minimum across
 * calls.
 */
#include "games/table/rules/RoomByMoney.h"

#include <algorithm>

namespace Table {

std::optional<std::size_t> RoomByMoney::Choose(std::span<const std::optional<RoomTerms>> rooms, std::uint32_t money) {
    if (money >= m_needed) m_needed = 0;
    std::optional<std::size_t> best;
    for (std::size_t i = 0; i < rooms.size(); ++i) {
        const std::optional<RoomTerms>& room = rooms[i];
        if (!room || (room->maxMoney != 0 && money > room->maxMoney)) continue;
        if (money < std::max(room->minMoney, room->ownMoney)) {
            // With 100 money, rooms that need 500 and 300 leave 300 here. 0 stands for "none yet",
            // so it is always replaced.
            if (m_needed == 0 || room->minMoney < m_needed) m_needed = room->minMoney;
        } else if (room->isWanted && (!best || room->rank > rooms[*best]->rank)) {
            best = i;
        }
    }
    return best;
}

}
