/*
 * Fills, merges and empties one player's stacks. A stack has a slot, which is used again after the
 * stack is gone, and a tag, which isn't. The functions that can fail check first that they will
 * succeed, and only then touch the stacks.
 */
#include "practice/services/items/Depot.h"

#include "models/base/Lookup.h"

namespace practice {

using Pv2::FindBy;
using Pv2::VitemData;

const std::vector<VitemData>& Depot::Sorted() {
    std::stable_sort(m_stacks.begin(), m_stacks.end(), VitemData::InDepotOrder);
    return m_stacks;
}

std::uint32_t Depot::Count(std::uint32_t item) const {
    std::uint32_t count = 0;
    for (const VitemData& stack : m_stacks) count += stack.vitemId == item ? stack.count : 0;
    return count;
}

bool Depot::Sell(std::uint32_t item, std::uint32_t slot, std::uint32_t tag) {
    VitemData* const stack = FindBy(m_stacks, &VitemData::slot, slot);
    // The slot alone isn't enough: it may hold a newer stack of the same item by now, and only the
    // tag shows that.
    if (!stack || stack->vitemId != item || stack->tag != tag) return false;
    if (--stack->count == 0) m_stacks.erase(m_stacks.begin() + (stack - m_stacks.data()));
    return true;
}

bool Depot::Put(std::uint32_t item, std::uint32_t count) {
    for (VitemData& stack : m_stacks) {
        // A stack is used only if the whole count fits in it. Otherwise the items go into new
        // stacks, and nothing is divided among old ones.
        if (!stack.HasRoomFor(item, count)) continue;
        stack.count += count;
        return true;
    }
    if (count > FreePlaces() * VitemData::kMost) return false;
    while (count > 0) count -= PutApart(item, std::min(count, VitemData::kMost))->count;
    return true;
}

std::optional<VitemData> Depot::PutApart(std::uint32_t item, std::uint32_t count) {
    if (FreePlaces() == 0 || count > VitemData::kMost) return std::nullopt;
    // Takes the lowest free slot: with 0, 1 and 3 in use, it is 2.
    std::uint32_t slot = 0;
    while (FindBy(m_stacks, &VitemData::slot, slot)) ++slot;
    return m_stacks.emplace_back(VitemData{++m_lastTag, item, slot, static_cast<std::uint8_t>(count)});
}

bool Depot::Take(std::uint32_t item, std::uint32_t count) {
    if (Count(item) < count) return false;
    for (VitemData& stack : m_stacks) {
        const std::uint32_t taken = stack.vitemId == item ? std::min<std::uint32_t>(stack.count, count) : 0;
        stack.count -= taken;
        count -= taken;
    }
    std::erase_if(m_stacks, [](const VitemData& stack) { return stack.count == 0; });
    return true;
}

bool Depot::Merge(const Pv2::RequestVitemMove& move) {
    const VitemData* const from = FindBy(m_stacks, &VitemData::slot, move.fromSlot);
    VitemData* const to = FindBy(m_stacks, &VitemData::slot, move.toSlot);
    if (!from || !to || from == to || from->vitemId != move.fromVitemId || !to->HasRoomFor(from->vitemId, from->count)) return false;
    to->count += from->count;
    // Must come last, because erasing moves the later stacks, and the pointers may then point to
    // others.
    m_stacks.erase(m_stacks.begin() + (from - m_stacks.data()));
    return true;
}

std::size_t Depot::FreePlaces() const {
    constexpr std::size_t kWithoutBox = 19, kOfBox = 10;
    // With 2 boxes and 5 stacks, 19 + 20 - 5 = 34 places are free.
    return kWithoutBox + kOfBox * boxes - m_stacks.size();
}

}
