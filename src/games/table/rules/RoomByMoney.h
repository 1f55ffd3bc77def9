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
};

/// Chooses a room by the player's money, and remembers what he needs for the cheapest one that was too dear.
class RoomByMoney {
public:
    /// An index. Rooms without terms are passed over.
    std::optional<std::size_t> Choose(std::span<const std::optional<RoomTerms>> rooms, std::uint32_t money);

    std::uint32_t NeededMoney() const { return m_needed; }  // 0: none was too dear
    bool WasTooRich() const { return m_wasTooRich; }        // for some room

private:
    std::uint32_t m_needed = 0;
    bool m_wasTooRich = false;
};

}
