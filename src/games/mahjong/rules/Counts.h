#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "games/mahjong/data/PlayerRecord.h"

// Hands in the form of counts: how many tiles of each kind they have. The functions that look for pairs, runs and triplets use this form.
namespace LumoMJ {

using Counts = std::array<std::uint8_t, kKinds>;  // number of tiles by `Tile::Index`
using Indexes = std::vector<int>;                 // tile indexes; a run is represented by its lowest tile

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

/// Ignores empty slots and flowers.
Counts CountTiles(std::span<const Tile> tiles);
/// Adds the tiles of a meld. Does nothing if they are unknown, as in an opponent's concealed kong.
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
/// Looks at the kinds from `first` to `last`. Returns how many of them have at least three tiles, and how many have exactly two.
std::pair<int, int> SetsAndPairs(const Counts& counts, int first, int last);

/// Returns true if all tiles can be split into triplets and runs.
bool CheckFourOk(Counts counts);
/// Returns true if all tiles can be split into one pair, triplets and runs, and there are at most four of each kind.
bool CheckWho34(const Counts& counts);
/// Returns the kinds that can be the hand's pair, in ascending order: the remaining tiles then form triplets and runs. The search ends at
/// the first kind that has more than four tiles.
Indexes PossiblePairs(const Counts& counts);
/// `split` is a hand without its pair. Returns the kinds that can be a triplet: the remaining tiles then form triplets and runs, too.
Indexes TripletsOf(const Counts& split);

/// A player's tiles, counted in the three ways that the checks for patterns need. The drawn tile is included.
struct HandCounts {
    explicit HandCounts(const tagPLAYER_ori& player);

    Counts concealed;     // tiles in the hand, without melds
    Counts withoutKongs;  // tiles in the hand, in chows and in pungs
    Counts all;           // tiles in the hand and in all melds
};

}
