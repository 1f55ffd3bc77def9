/*
 * Prepares the data that the pattern checks share. The constructor of Win splits the hand around
 * one pair and sorts the sets into lists of runs and triplets, so the checks only have to search
 * these lists. They record their results through Set and Clear, and later checks can read them
 * with Any.
 */
#include "games/mahjong/rules/fan/FanChecks.h"

namespace LumoMJ::FanChecks {
namespace {

// Three equal runs are returned here, although `TripletsOf` also returns them as triplets.
Indexes RunsOf(Counts split) {
    Indexes runs;
    for (int index = 0; IsNumber(index); ++index) {
        while (HasRun(split, index)) {
            Counts rest = split;
            TakeRun(rest, index);
            // Takes a run only if the rest can still be split. With 1-1-1-2-3-4, taking 1-2-3
            // would strand 1-1-4, so the search moves on and takes 2-3-4.
            if (!CheckFourOk(rest)) break;
            split = rest;
            runs.push_back(index);
        }
    }
    return runs;
}

std::span<const Meld> FirstFour(const Melds& melds) {
    const auto held = Filled(melds);
    return held.first(std::min<std::size_t>(held.size(), 4));
}

}

// Keeps references to its arguments, so they must outlive the object. `own` must stay declared
// before `winning` and `melds`, which are initialised from it.
Win::Win(const Players& players, int seat, const FanSettings& settings, const HandCounts& counts, const Indexes& eyes, int eye)
    : players(players),
      own(players[seat]),
      settings(settings),
      counts(counts),
      eyes(eyes),
      eye(eye),
      winning(own.hand[kDrawnSlot].Index()),
      melds(FirstFour(own.melds)) {
    // An `eye` of -1 would index outside the counts.
    if (eye >= 0) {
        const Counts split = Without(counts.concealed, eye, 2);
        runs = RunsOf(Without(counts.withoutKongs, eye, 2));
        concealedRuns = RunsOf(split);
        concealedTriplets = TripletsOf(split);
    }
    for (const Meld meld : melds) {
        if (meld.GetTile().IsKind()) (meld.GetKind() == Meld::Chow ? allRuns : meldedTriplets).push_back(meld.GetTile().Index());
    }
    allRuns.insert(allRuns.end(), concealedRuns.begin(), concealedRuns.end());
    triplets = meldedTriplets;
    triplets.insert(triplets.end(), concealedTriplets.begin(), concealedTriplets.end());
}

void Win::Set(Fan::Id id, std::initializer_list<Fan::Id> inPlaceOf) {
    // Clears only hits that exist by now. A check that runs later can set a cleared pattern again.
    hits[id] = 1;
    Clear(inPlaceOf);
}

void Win::Clear(std::initializer_list<Fan::Id> ids) {
    for (const Fan::Id id : ids) hits[id] = 0;
}

bool Win::Any(std::initializer_list<Fan::Id> ids) const {
    return std::ranges::any_of(ids, [this](Fan::Id id) { return hits[id] != 0; });
}

int Win::Held(bool (*isOne)(int)) const {
    int held = 0;
    // Counts all four tiles of a kong, which is why AllAre expects one extra tile for each kong.
    for (int index = 0; index < kKinds; ++index) held += isOne(index) ? counts.all[index] : 0;
    return held;
}

bool AcrossSuits(const Indexes& list, int step) {
    // Must start in ascending order: next_permutation then visits all six orders before it reports
    // the end.
    std::array suits = {0, 9, 18};
    do {
        for (int rank = 0; rank + 2 * step < 9; ++rank) {
            if (Has(list, suits[0] + rank) && Has(list, suits[1] + rank + step) && Has(list, suits[2] + rank + 2 * step)) return true;
        }
    } while (std::ranges::next_permutation(suits).found);
    return false;
}

}
