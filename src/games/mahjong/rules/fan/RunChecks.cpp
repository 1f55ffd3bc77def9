/*
 * Finds the patterns that are made of runs. A run is the index of its lowest tile, so dividing by
 * 9 gives its suit and the remainder its rank. The checks differ in the list they search: `runs`
 * may combine tiles of melds with concealed ones, `allRuns` keeps chows as they were claimed, and
 * `concealedRuns` leaves them out. Several checks read or clear earlier hits and therefore depend
 * on the order in MjFanType.cpp.
 */
#include "games/mahjong/rules/fan/FanChecks.h"

namespace LumoMJ::FanChecks {
namespace {

constexpr int kSuitStarts[] = {0, 9, 18};

// Doesn't check for the end of a suit, so callers must choose values that stay inside it.
// HasAll(runs, 9, 3, 3) looks for 9, 12 and 15.
bool HasAll(const Indexes& runs, int first, int step, int count) {
    for (int i = 0; i < count; ++i) {
        if (!Has(runs, first + i * step)) return false;
    }
    return true;
}

bool HasBothEnds(const Indexes& runs, int suitStart) { return HasAll(runs, suitStart, 6, 2); }

// Compares every two entries once. Three equal runs therefore count as three pairs, not one.
int CountPairs(const Indexes& runs, bool (*match)(int, int)) {
    int pairs = 0;
    for (std::size_t i = 0; i < runs.size(); ++i) {
        for (std::size_t k = 0; k < i; ++k) pairs += match(runs[i], runs[k]);
    }
    return pairs;
}

}

void AllRuns(Win& win) {
    // Kongs aren't part of `runs`, so a hand with a kong has too few tiles left for four runs.
    if (win.runs.size() == 4) win.Set(Fan::AllRuns);
}

void EqualRuns(Win& win) {
    if (win.Any({Fan::SevenShiftedPairs})) return;
    if (AcrossSuits(win.allRuns, 0)) win.Set(Fan::MixedTripleRun, {Fan::MixedDoubleRun});
    // Exactly one match: two different double runs give 2, and three equal runs give 3.
    if (CountPairs(win.concealedRuns, [](int a, int b) { return a == b; }) == 1) win.Set(Fan::DoubleRun);
}

void TerminalRuns(Win& win) {
    if (win.Any({Fan::Dragon})) return;
    if (std::ranges::any_of(kSuitStarts, [&](int start) { return HasBothEnds(win.runs, start); })) win.Set(Fan::TerminalRuns);
}

void RepeatedRuns(Win& win) {
    for (const int run : win.allRuns) {
        const auto times = std::ranges::count(win.allRuns, run);
        if (times == 3) win.Set(Fan::TripleRun);
        // If two of the four runs are chows, EqualRuns has seen just the two concealed ones and
        // set DoubleRun, which has to go again.
        if (times == 4) win.Set(Fan::QuadrupleRun, {Fan::TripleRun, Fan::DoubleRun, Fan::FourInOne, Fan::MissingSuit});
    }
}

// The last match decides. So four shifted runs only count as three: after all four, the loop also finds the upper three.
void ShiftedRuns(Win& win) {
    int found = 0;
    for (const int start : kSuitStarts) {
        for (const int step : {2, 1}) {
            // The limit keeps the third run inside the suit, as no run starts above rank 6. Step 2
            // tries ranks 0 to 2, and step 1 tries 0 to 4.
            for (int rank = 0; rank + 2 * step <= 6; ++rank) {
                if (HasAll(win.allRuns, start + rank, step, 3))
                    found = rank + 3 * step <= 6 && Has(win.allRuns, start + rank + 3 * step) ? 4 : 3;
            }
        }
    }
    if (found == 3 && !win.Any({Fan::TripleRun})) win.Set(Fan::ThreeShiftedRuns);
    if (found == 4) win.Set(Fan::FourShiftedRuns, {Fan::MissingSuit});
}

void PureTerminalRuns(Win& win) {
    const int start = win.eye - 4;
    // RunsOf returns runs in ascending order, so the lists can be compared directly. For a pair of
    // 13, the runs must be 9, 9, 15, 15.
    if (win.Any({Fan::OneSuit}) && win.eye % 9 == 4 && win.runs == Indexes{start, start, start + 6, start + 6})
        win.Set(Fan::PureTerminalRuns, {Fan::AllRuns, Fan::OneSuit, Fan::MissingSuit, Fan::DoubleRun, Fan::TwoDoubleRuns, Fan::TerminalRuns,
                                        Fan::SevenPairs, Fan::NoHonours});
}

void MixedTerminalRuns(Win& win) {
    // The honour 31 also leaves 4 when divided by 9, so IsNumber is needed. A missing pair, -1,
    // fails the last test.
    if (win.runs.size() != 4 || !IsNumber(win.eye) || win.eye % 9 != 4) return;
    // The suit of the pair is exempt. For a pair of 22, the first two suits must supply the runs
    // 0, 6, 9 and 15.
    if (std::ranges::all_of(kSuitStarts, [&](int start) { return start + 4 == win.eye || HasBothEnds(win.runs, start); }))
        win.Set(Fan::MixedTerminalRuns, {Fan::TerminalRuns, Fan::NoHonours, Fan::AllRuns, Fan::DoubleRun});
}

void ShortStraight(Win& win) {
    if (win.Any({Fan::Dragon, Fan::ThreeShiftedTriplets, Fan::FourShiftedTriplets, Fan::SevenPairs, Fan::SevenShiftedPairs})) return;
    // The suits must be compared, too: runs 6 and 9 are 3 apart but belong to different suits.
    if (CountPairs(win.runs, [](int a, int b) { return a / 9 == b / 9 && std::abs(a - b) == 3; }) > 0) win.Set(Fan::ShortStraight);
}

void MixedShiftedRuns(Win& win) {
    if (AcrossSuits(win.runs, 1)) win.Set(Fan::MixedShiftedRuns);
}

void MixedStraight(Win& win) {
    if (AcrossSuits(win.runs, 3)) win.Set(Fan::MixedStraight);
}

void MixedDoubleRun(Win& win) {
    if (win.Any({Fan::MixedTripleRun, Fan::MixedTerminalRuns})) return;
    // Needs two matches: runs 0, 9, 3 and 12 have them, while 0 and 9 alone aren't enough.
    if (CountPairs(win.runs, [](int a, int b) { return a != b && a % 9 == b % 9; }) >= 2) win.Set(Fan::MixedDoubleRun);
}

void PureStraight(Win& win) {
    if (win.Any({Fan::Dragon})) return;
    // Runs at ranks 0, 3 and 6 also satisfy ShortStraight and TerminalRuns, so this check has to
    // come after both to clear them.
    if (std::ranges::any_of(kSuitStarts, [&](int start) { return HasAll(win.runs, start, 3, 3); }))
        win.Set(Fan::PureStraight, {Fan::ShortStraight, Fan::TerminalRuns});
}

}
