#pragma once
#include <array>
#include <vector>

#include "games/mahjong/wire/Tile.h"

// Functions that find sets, pairs and waits among tiles. A kind is a tile's index, 0 to 33.
namespace practice::mahjong {

using Mj::kKinds;
using Mj::kSeats;
using Mj::Meld;
using Mj::Tile;
using Tiles = std::vector<Tile>;
using Counts = std::array<std::uint8_t, kKinds>;

constexpr int kFirstWind = 27, kFirstDragon = 31;

Counts With(Counts counts, int kind, int more = 1);  // a negative `more` removes tiles
int Total(const Counts& counts);
Tiles Sorted(const Counts& counts);

/// One way to divide a complete hand: into a pair, triplets, and runs of the other tiles.
struct Reading {
    int pair;
    std::vector<int> triplets;
};
std::vector<Reading> Readings(const Counts& counts);  // sorted by their pairs, the lowest first

bool IsWin(const Counts& counts);
Tiles Waits(const Counts& counts);
/// Returns how many tiles are missing until `counts` contains `sets` sets and a pair; 1 for a ready hand.
int Missing(const Counts& counts, int sets);

}
