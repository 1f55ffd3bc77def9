#pragma once
#include <array>
#include <vector>

#include "games/mahjong/wire/Tile.h"

// What some tiles make, whoever holds them. A kind is a tile's index, 0 to 33.
namespace practice::mahjong {

using Mj::kKinds;
using Mj::kSeats;
using Mj::Meld;
using Mj::Tile;
using Tiles = std::vector<Tile>;
using Counts = std::array<std::uint8_t, kKinds>;

constexpr int kFirstWind = 27, kFirstDragon = 31;

Counts With(Counts counts, int kind, int more = 1);  // or fewer
int Total(const Counts& counts);
Tiles Sorted(const Counts& counts);

/// One way to read a won hand: a pair, triplets, and runs for the rest.
struct Reading {
    int pair;
    std::vector<int> triplets;
};
std::vector<Reading> Readings(const Counts& counts);  // lowest pair first

bool IsWin(const Counts& counts);
Tiles Waits(const Counts& counts);
/// How many tiles still have to come until these are a pair and so many sets: 1 for a ready hand.
int Missing(const Counts& counts, int sets);

}
