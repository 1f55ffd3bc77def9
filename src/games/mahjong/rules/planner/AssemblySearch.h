#pragma once
#include <array>
#include <cstdint>
#include <span>

#include "games/mahjong/rules/Counts.h"

namespace LumoMJ {

/// A group of tiles that belong together in a hand.
struct Assembly {
    enum Kind : std::uint8_t { Single, Pair, Gap, Row, Run, Triplet };  // a gap is r and r + 2, a row r and r + 1

    std::uint8_t index = 0;  // of its lowest tile
    Kind kind = Single;
    int value = 0;

    std::span<const int> Steps() const;  // from the lowest tile to each of its tiles
};

/// A hand has 17 tiles, so no more groups.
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

/// The best splits of one suit.
struct SuitSplit {
    AssemblyList withEye;  // a lone pair is valued as the hand's pair
    AssemblyList withoutEye;
    int eyeGain = 0;
};

/// Tries the ways to split a suit of the hand. Unfinished groups are worth more the more of their missing tiles are `unseen`.
SuitSplit SearchBestAssembly(const Counts& hand, int suit, const Counts& unseen);

}
