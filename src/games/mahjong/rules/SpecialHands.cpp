/*
 * Recognises special winning hands from their tile counts. The two knitted checks try all six ways
 * to assign the three rank groups to the suits. BloodYaoJiu adds the winning tile,
 * BloodYaoJiuDChoiceEyeCard tries each possible pair, and CheckBloodYaoJiu examines the sets that
 * remain.
 */
#include "games/mahjong/rules/SpecialHands.h"

namespace LumoMJ {
namespace {

constexpr int kOrphans[] = {0, 8, 9, 17, 18, 26, 27, 28, 29, 30, 31, 32, 33};

using Knit = std::array<int, 3>;  // lowest rank in each suit; the suit's other two ranks are 3 and 6 higher
constexpr Knit kKnits[] = {{0, 1, 2}, {0, 2, 1}, {1, 0, 2}, {1, 2, 0}, {2, 0, 1}, {2, 1, 0}};

// For {0, 2, 1}, this gives 0, 3, 6 in the first suit, 11, 14, 17 in the second and 19, 22, 25 in
// the third.
std::array<int, 9> TilesOf(const Knit& knit) {
    std::array<int, 9> tiles;
    for (int i = 0; i < 9; ++i) tiles[i] = i / 3 * 9 + knit[i / 3] + i % 3 * 3;
    return tiles;
}

// Three equal runs 1-2-3 or 7-8-9 look like triplets. Returns true if a suit may have them. `end` is the rank of their 1 or 9, and `inward`
// is the step from there to their next rank.
bool HasTripletsAtEnd(const Counts& counts, int end, int inward) {
    for (int index = end; IsNumber(index); index += 9) {
        if (counts[index] >= 3 && (counts[index + inward] >= 3 || counts[index + 2 * inward] >= 3)) return true;
    }
    return false;
}

// A triplet of 1 or 9 passes by itself. One of 2 or 3 needs triplets at the low end, one of 7 or 8
// at the high end, and one of 4, 5 or 6 fails.
bool TripletPasses(const Counts& counts, int rank) {
    if (rank == 0 || rank == 8) return true;
    if (rank <= 2) return HasTripletsAtEnd(counts, 0, 1);
    return rank >= 6 && HasTripletsAtEnd(counts, 8, -1);
}

}

bool IsSevenPairs(const Counts& counts, bool fourAreTwoPairs) {
    return std::ranges::count(counts, 2) + (fourAreTwoPairs ? 2 * std::ranges::count(counts, 4) : 0) == 7;
}

// Expects fourteen tiles: one of each orphan and a second copy of one of them leave no room for
// others.
bool IsThirteenOrphans(const Counts& counts) {
    return std::ranges::all_of(kOrphans, [&](int index) { return counts[index] > 0; }) &&
           std::ranges::count_if(kOrphans, [&](int index) { return counts[index] > 1; }) == 1;
}

bool IsKnitted(const Counts& counts) {
    const auto honours = std::count(counts.begin() + Kind::East, counts.end(), 1);
    if (std::ranges::count(counts, 1) != 14 || honours < 5) return false;
    return std::ranges::any_of(kKnits, [&](const Knit& knit) {
        int held = 0;
        for (const int index : TilesOf(knit)) held += counts[index];
        // Equal only if every number tile belongs to this knit. With six honours, it must hold the
        // other eight tiles.
        return held == 14 - honours;
    });
}

std::optional<Counts> WithoutKnittedStraight(const Counts& counts) {
    std::optional<Counts> rest;
    for (const Knit& knit : kKnits) {
        Counts left = rest.value_or(counts);
        // The count of a missing tile wraps around here, but `left` is a copy and is dropped if
        // the knit doesn't match.
        if (std::ranges::all_of(TilesOf(knit), [&](int index) { return left[index]-- > 0; })) rest = left;
    }
    return rest;
}

bool BloodYaoJiu(const Hand& hand, Tile tile) {
    Hand whole = hand;
    whole[kDrawnSlot] = tile;
    // CountTiles would silently skip a flower, so flowers must be ruled out first.
    return std::ranges::none_of(whole, [](Tile one) { return one && !one.IsKind(); }) && BloodYaoJiuDChoiceEyeCard(CountTiles(whole));
}

bool BloodYaoJiuDChoiceEyeCard(const Counts& counts) {
    return std::ranges::any_of(PossiblePairs(counts), [&](int pair) { return CheckBloodYaoJiu(Without(counts, pair, 2), pair); });
}

bool CheckBloodYaoJiu(const Counts& withoutPair, int pair) {
    if (pair % 9 % 8 != 0 || !CheckFourOk(withoutPair)) return false;
    Counts left = withoutPair;
    for (int index = 0; index < kKinds; ++index) {
        // TripletPasses needs the untouched counts: when the loop reaches a 2, `left` has already
        // lost its 1s.
        if (left[index] >= 3 && !TripletPasses(withoutPair, index % 9)) return false;
        // CheckFourOk has shown that the tiles can be split, so whatever remains after a triplet
        // must start runs. These may only start at rank 0 or 6, as 1-2-3 or 7-8-9.
        for (left[index] %= 3; left[index] > 0; TakeRun(left, index)) {
            if (index % 9 % 6 != 0) return false;
        }
    }
    return true;
}

}
