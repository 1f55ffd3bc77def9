/*
 * Counts the tiles of each kind and finds out whether they can be split into sets of three, with
 * or without a pair. Number suits take nine indexes each and the honours follow. `WalkPairs` is
 * the common core: it takes the suit from `SuitOfThePair`, removes each candidate pair and lets
 * `CheckFourOk` test the rest.
 */
#include "games/mahjong/rules/Counts.h"

namespace LumoMJ {
namespace {

// Returns the suit that must contain the pair: when its number of tiles is divided by 3, the remainder is 2. In every other suit, it must
// be 0. Returns -1 if there is no such suit.
int SuitOfThePair(const Counts& counts) {
    // A set lies within one suit, so only the pair can disturb divisibility by 3. Suits with 6, 5,
    // 3 and 0 tiles give suit 1. A remainder of 1, or two suits with remainder 2, rules out any
    // split.
    int found = -1;
    for (int suit = 0; suit <= Mj::Honours; ++suit) {
        int tiles = 0;
        // The honours have fewer than nine kinds, so the upper limit keeps the index within the
        // array.
        for (int index = suit * 9; index < std::min(suit * 9 + 9, kKinds); ++index) tiles += counts[index];
        if (tiles % 3 == 0) continue;
        if (tiles % 3 == 1 || found >= 0) return -1;
        found = suit;
    }
    return found;
}

// Calls `take` for each possible pair, until it returns true or a kind has more than four tiles.
template <class Take>
bool WalkPairs(const Counts& counts, Take take) {
    const int suit = SuitOfThePair(counts);
    for (int index = 0; suit >= 0 && index < kKinds && counts[index] <= 4; ++index) {
        // The count is tested before `Without` takes two tiles, so it can't fall below zero.
        if (index / 9 == suit && counts[index] >= 2 && CheckFourOk(Without(counts, index, 2)) && take(index)) return true;
    }
    return false;
}

}

Counts CountTiles(std::span<const Tile> tiles) {
    Counts counts{};
    for (const Tile tile : tiles) {
        if (tile.IsKind()) ++counts[tile.Index()];
    }
    return counts;
}

void AddMeld(Counts& counts, Meld meld) {
    if (!meld.GetTile().IsKind()) return;
    const int index = meld.GetTile().Index();
    if (meld.GetKind() == Meld::Pon) counts[index] += 3;
    if (meld.IsKong()) counts[index] += 4;
    // The meld's tile is the lowest of the run: index 6 adds to 6, 7 and 8. `StartsRun` keeps the
    // run from crossing into the next suit.
    if (meld.GetKind() == Meld::Chow && StartsRun(index)) ++counts[index], ++counts[index + 1], ++counts[index + 2];
}

int NumberSuits(const Counts& counts) {
    int suits = 0;
    for (int start = 0; IsNumber(start); start += 9) suits += std::ranges::max(std::span(counts).subspan(start, 9)) > 0;
    return suits;
}

bool HasHonours(const Counts& counts) { return std::ranges::max(std::span(counts).subspan(Kind::East)) > 0; }

std::pair<int, int> SetsAndPairs(const Counts& counts, int first, int last) {
    const auto kinds = std::span(counts).subspan(first, last - first + 1);
    // `last` is included. Three or four equal tiles count as one set, and only exactly two count
    // as a pair: counts of 3, 4, 2 and 1 give {2, 1}.
    return {std::ranges::count_if(kinds, [](int held) { return held >= 3; }), std::ranges::count(kinds, 2)};
}

bool CheckFourOk(Counts counts) {
    for (int index = 0; index < kKinds; ++index) {
        // Going upwards, leftover tiles of the lowest kind can only start runs, and three equal
        // runs are the same tiles as three triplets. Counts 4, 1, 1 leave one run and succeed; 2,
        // 1, 1 would need two runs and fail. No tiles at all also succeed.
        const std::uint8_t runs = counts[index] % 3;  // what remains after the triplets
        if (runs == 0) continue;
        if (!StartsRun(index) || counts[index + 1] < runs || counts[index + 2] < runs) return false;
        counts[index + 1] -= runs;
        counts[index + 2] -= runs;
    }
    return true;
}

bool CheckWho34(const Counts& counts) {
    // The walk stops at the first pair, so kinds after it still have to be checked for more than
    // four tiles.
    return WalkPairs(counts, [](int) { return true; }) && std::ranges::max(counts) <= 4;
}

Indexes PossiblePairs(const Counts& counts) {
    Indexes pairs;
    WalkPairs(counts, [&](int index) {
        pairs.push_back(index);
        // Returning false keeps the walk going to further pairs. The tiles 2 2 2 3 4 5 5 5 of the
        // first suit give indexes 1 and 4.
        return false;
    });
    return pairs;
}

Indexes TripletsOf(const Counts& split) {
    Indexes triplets;
    for (int index = 0; index < kKinds; ++index) {
        // Having three tiles isn't enough; the rest must still split. In 1 2 3 3 3 4 4 5 5, the 3s
        // are all needed for runs, so they are no triplet.
        if (split[index] >= 3 && CheckFourOk(Without(split, index, 3))) triplets.push_back(index);
    }
    return triplets;
}

// The other two counts start as copies of `concealed`, so it must be declared before them.
// Afterwards a kong is added only to `all`, and other melds to both.
HandCounts::HandCounts(const tagPLAYER_ori& player) : concealed(CountTiles(player.hand)), withoutKongs(concealed), all(concealed) {
    for (const Meld meld : Filled(player.melds)) {
        AddMeld(all, meld);
        if (!meld.IsKong()) AddMeld(withoutKongs, meld);
    }
}

}
