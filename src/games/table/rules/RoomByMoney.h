#pragma once
#include <cstdint>
#include <optional>
#include <span>

namespace Table {

/// Which players a room accepts, and how it compares with other rooms.
struct RoomTerms {
    std::uint32_t minMoney = 0;
    std::uint32_t maxMoney = 0;  // 0 means no limit
    std::uint32_t rank = 0;      // the room with the highest rank is chosen; among equal ones, the first
    bool isWanted = true;        // if false, the room is never chosen, but it counts for `NeededMoney`
    std::uint32_t ownMoney = 0;  // another minimum for the player's money, such as the lowest bet; `NeededMoney` only considers `minMoney`
};

/// Chooses a room by the player's money. It also remembers how much the player needs for the cheapest room that they couldn't afford.
class RoomByMoney {
public:
    /// Returns the index of the chosen room, or nullopt if none fits. Rooms without terms are ignored.
    std::optional<std::size_t> Choose(std::span<const std::optional<RoomTerms>> rooms, std::uint32_t money);

    /// The least money of the cheapest room that was too expensive. `Choose` forgets it when the player has as much. 0 if there is none.
    std::uint32_t NeededMoney() const { return m_needed; }

private:
    std::uint32_t m_needed = 0;
};

}
