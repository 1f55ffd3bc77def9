#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "games/mahjong/data/PlayerRecord.h"

// Tiles counted by kind: the form that every test of a shape works on.
namespace LumoMJ {

using Counts = std::array<std::uint8_t, kKinds>;  // by tile index
using Indexes = std::vector<int>;                 // tile indexes; a run stands as its lowest

namespace Kind {
enum : int { East = 27, South, West, North, White, Green, Red };
}

constexpr int MjToAry(Tile tile) { return tile.Index(); }
constexpr Tile AryToMj(int index) { return Tile::FromIndex(index); }
constexpr bool IsNumber(int index) { return index < Kind::East; }
constexpr bool IsTerminal(int index) { return IsNumber(index) && index % 9 % 8 == 0; }
constexpr bool IsHonour(int index) { return !IsNumber(index); }
constexpr bool IsOutside(int index) { return IsTerminal(index) || IsHonour(index); }
constexpr bool StartsRun(int index) { return IsNumber(index) && index % 9 <= 6; }

/// Empty slots and flowers are left out.
Counts CountTiles(std::span<const Tile> tiles);
/// Adds the tiles of a meld; nothing for a hidden one.
void AddMeld(Counts& counts, Meld meld);

constexpr bool HasRun(const Counts& counts, int index) {
    return StartsRun(index) && counts[index] && counts[index + 1] && counts[index + 2];
}
constexpr void TakeRun(Counts& counts, int index) { --counts[index], --counts[index + 1], --counts[index + 2]; }
constexpr Counts Without(Counts counts, int index, int copies) {
    counts[index] = static_cast<std::uint8_t>(counts[index] - copies);
    return counts;
}

int NumberSuits(const Counts& counts);  // 0 to 3
bool HasHonours(const Counts& counts);
/// How many of the kinds from `first` to `last` are there three times or more, and how many twice.
std::pair<int, int> SetsAndPairs(const Counts& counts, int first, int last);

/// Whether the tiles split wholly into triplets and runs.
bool CheckFourOk(Counts counts);
/// Whether they are one pair and such a split. No kind may be there more than four times.
bool CheckWho34(const Counts& counts);
/// The pairs that leave such a split, lowest first. The walk ends at a kind that is there more than four times.
Indexes PossiblePairs(const Counts& counts);
/// The triplets that can be taken out of a split so that one remains.
Indexes TripletsOf(const Counts& split);

/// A player's tiles in the three ways that the counters of patterns look at them. The drawn tile is among them.
struct HandCounts {
    explicit HandCounts(const tagPLAYER_ori& player);

    Counts concealed;
    Counts withoutKongs;  // with chows and pons
    Counts all;
};

}
