#pragma once
#include "models/wire/items/InventoryRecords.h"

namespace practice {

/// One player's stacks of items. After a sale, a composition or a claim, the client usually changes its own copy without asking the
/// platform again. So this class must fill and empty the stacks in the same order as the client does.
class Depot {
public:
    static constexpr std::uint32_t kMostBoxes = 50;

    const std::vector<Pv2::VitemData>& Sorted();  // returns the stacks in the order in which the client sorts them
    std::uint32_t Count(std::uint32_t item) const;

    // Functions that change the stacks. If one fails, it has changed nothing.
    bool Put(std::uint32_t item, std::uint32_t count);
    std::optional<Pv2::VitemData> PutApart(std::uint32_t item, std::uint32_t count);  // adds the items as a stack of their own
    bool Take(std::uint32_t item, std::uint32_t count);
    bool Sell(std::uint32_t item, std::uint32_t slot, std::uint32_t tag);  // takes one item from this stack
    bool Merge(const Pv2::RequestVitemMove& move);

    std::uint32_t boxes = 0;

private:
    std::size_t FreePlaces() const;

    std::vector<Pv2::VitemData> m_stacks;
    std::uint32_t m_lastTag = 0;
};

}
