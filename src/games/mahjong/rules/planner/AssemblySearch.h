#pragma once
#include <array>
#include <cstdint>
#include <span>

#include "games/mahjong/rules/Counts.h"

namespace LumoMJ {

/// A group of tiles that belong together in a hand.
struct Assembly {
    enum Kind : std::uint8_t { Single, Pair, Gap, Row, Run, Triplet };  // Gap: ranks r and r + 2; Row: ranks r and r + 1

    std::uint8_t index = 0;  // index of the lowest tile
    Kind kind = Single;
    int value = 0;

    std::span<const int> Steps() const;  // ranks of the group's tiles, counted from the lowest one
};

/// A list of groups of tiles. There are at most 17, because a hand has 17 tiles.
class AssemblyList {
public:
    void Add(Assembly assembly) {
        if (m_size < m_entries.size()) m_entries[m_size++] = assembly;
    }
    Assembly* begin() { return m_entries.data(); }
    Assembly* end() { return begin() + m_size; }
    const Assembly* begin() const { return m_entries.data(); }
    const Assembly* end() const { return begin() + m_size; }
    std::size_t size() const { return m_size; }

    int Count(Assembly::Kind kind) const;
    int TotalValue() const;

private:
    std::array<Assembly, 17> m_entries;
    std::size_t m_size = 0;
};

/// The best ways to split the tiles of one suit into groups.
struct SuitSplit {
    AssemblyList withEye;     // the best split if this suit has the hand's pair
    AssemblyList withoutEye;  // the best split if another suit has the hand's pair
    int eyeGain = 0;          // how much more `withEye` is worth than `withoutEye`
};

/// Finds the best ways to split one suit of the hand into groups. An unfinished run is worth more if more of the tiles that it lacks are
/// still `unseen`.
SuitSplit SearchBestAssembly(const Counts& hand, int suit, const Counts& unseen);

}
