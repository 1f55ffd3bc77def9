#pragma once
#include <cstdint>
#include <optional>
#include <span>

namespace Table {

/// Whom a room takes, and how much it is to be preferred.
struct RoomTerms {
    std::uint32_t minMoney = 0;
    std::uint32_t maxMoney = 0;  // 0: no limit
    std::uint32_t rank = 0;      // the highest is chosen, the first of equal ones
    bool isWanted = true;        // false: never chosen, though its entry money counts for who lacks it
    std::uint32_t ownMoney = 0;  // chosen only for who has that, too
};

/// Chooses a room by the player's money, and remembers the entry money of the cheapest one that was too dear until he has it.
class RoomByMoney {
public:
    /// An index. Rooms without terms are passed over.
    std::optional<std::size_t> Choose(std::span<const std::optional<RoomTerms>> rooms, std::uint32_t money);

    std::uint32_t NeededMoney() const { return m_needed; }  // 0: none was too dear

private:
    std::uint32_t m_needed = 0;
};

}
