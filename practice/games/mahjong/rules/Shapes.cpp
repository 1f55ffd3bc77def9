#include "practice/games/mahjong/rules/Shapes.h"

#include <algorithm>
#include <numeric>
#include <unordered_map>

namespace practice::mahjong {
namespace {

constexpr int kMostSets = 5;

bool CanStartRun(int kind) { return kind < kFirstWind && kind % 9 < 7; }

// Calls `found` for each way to divide the tiles, until it returns true. `triplets` has a bit for each kind.
template <class Found>
bool Read(Counts& left, int kind, int pair, std::uint64_t triplets, const Found& found) {
    while (kind < kKinds && left[kind] == 0) ++kind;
    if (kind == kKinds) return pair >= 0 && found(pair, triplets);

    // Uses all tiles of the lowest kind at once: three for a triplet, two for the pair, or none for either, and the others for runs.
    for (const int alike : {0, 2, 3}) {
        const int runs = left[kind] - alike;
        if (runs < 0 || (alike == 2 && pair >= 0)) continue;
        if (runs > 0 && (!CanStartRun(kind) || left[kind + 1] < runs || left[kind + 2] < runs)) continue;
        Counts rest = left;
        for (int step = 1; runs > 0 && step < 3; ++step) rest[kind + step] -= runs;
        const std::uint64_t triplet = alike == 3 ? std::uint64_t{1} << kind : 0;
        if (Read(rest, kind + 1, alike == 2 ? kind : pair, triplets | triplet, found)) return true;
    }
    return false;
}

/// The largest number of tiles that are useful for a hand. The first index is the number of sets that they are used for. The second one is
/// 1 if they are also used for a pair.
using Usable = std::array<std::array<int, 2>, kMostSets + 1>;
using Ranks = std::array<std::uint8_t, 11>;  // number of tiles by rank; the last two are always 0

/// Tiles that are a set or a pair, or a part of one.
struct Piece {
    std::array<std::uint8_t, 3> copies;  // number of tiles of one rank, and of the two ranks above it
    bool isForPair = false;
};
constexpr Piece kPieces[] = {{{1}, true}, {{2}, true}, {{1}}, {{2}}, {{3}}, {{1, 1}}, {{1, 0, 1}}, {{1, 1, 1}}};

const Usable& UsableOf(const Ranks& ranks, bool hasRuns) {
    thread_local std::unordered_map<std::uint32_t, Usable> known;
    std::uint32_t key = hasRuns;
    for (int rank = 0; rank < 9; ++rank) key = key * 8 + ranks[rank];
    if (const auto found = known.find(key); found != known.end()) return found->second;

    const int low = static_cast<int>(std::ranges::find_if(ranks, [](int held) { return held > 0; }) - ranks.begin());
    if (low >= 9) return known[key] = {};
    Ranks without = ranks;
    --without[low];
    Usable best = UsableOf(without, hasRuns);
    for (const auto& [copies, isForPair] : kPieces) {
        if (!hasRuns && copies[1] + copies[2] > 0) continue;
        if (!std::equal(copies.begin(), copies.end(), ranks.begin() + low, std::less_equal())) continue;
        Ranks rest = ranks;
        for (int step = 0; step < 3; ++step) rest[low + step] -= copies[step];
        const Usable& others = UsableOf(rest, hasRuns);
        for (int sets = !isForPair; sets <= kMostSets; ++sets) {
            for (int pair = isForPair; pair < 2; ++pair) {
                const int used = copies[0] + copies[1] + copies[2] + others[sets - !isForPair][pair - isForPair];
                best[sets][pair] = std::max(best[sets][pair], used);
            }
        }
    }
    return known[key] = best;
}

Usable Join(const Usable& one, const Usable& other) {
    Usable both{};
    for (int sets = 0; sets <= kMostSets; ++sets) {
        for (int share = 0; share <= sets; ++share) {
            const auto &a = one[share], &b = other[sets - share];
            both[sets] = {std::max(both[sets][0], a[0] + b[0]), std::max({both[sets][1], a[1] + b[0], a[0] + b[1]})};
        }
    }
    return both;
}

}

Counts With(Counts counts, int kind, int more) {
    counts[kind] = static_cast<std::uint8_t>(counts[kind] + more);
    return counts;
}

int Total(const Counts& counts) { return std::accumulate(counts.begin(), counts.end(), 0); }

Tiles Sorted(const Counts& counts) {
    Tiles tiles;
    for (int kind = 0; kind < kKinds; ++kind) tiles.insert(tiles.end(), counts[kind], Tile::FromIndex(kind));
    return tiles;
}

std::vector<Reading> Readings(const Counts& counts) {
    std::vector<Reading> readings;
    Counts left = counts;
    Read(left, 0, -1, 0, [&](int pair, std::uint64_t triplets) {
        readings.push_back({pair, {}});
        for (int kind = 0; kind < kKinds; ++kind) {
            if (triplets >> kind & 1) readings.back().triplets.push_back(kind);
        }
        return false;
    });
    std::ranges::stable_sort(readings, {}, &Reading::pair);
    return readings;
}

bool IsWin(const Counts& counts) {
    Counts left = counts;
    return Read(left, 0, -1, 0, [](int, std::uint64_t) { return true; }) && std::ranges::max(counts) <= 4;
}

Tiles Waits(const Counts& counts) {
    Tiles waits;
    for (int kind = 0; kind < kKinds; ++kind) {
        if (IsWin(With(counts, kind))) waits.push_back(Tile::FromIndex(kind));
    }
    return waits;
}

int Missing(const Counts& counts, int sets) {
    Usable usable{};
    for (int first = 0; first < kKinds; first += 9) {
        Ranks ranks{};
        std::copy_n(counts.begin() + first, std::min(9, kKinds - first), ranks.begin());
        usable = Join(usable, UsableOf(ranks, first < kFirstWind));
    }
    return 3 * sets + 2 - usable[sets][1];
}

}
