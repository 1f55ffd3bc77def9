/*
 * Finds fans that come from triplets, kongs and sets of honours, using the tile counts and the
 * lists of groups in the shared `Win`. Large patterns suppress the smaller ones within them,
 * partly by tests of earlier hits, so the large ones have to be checked first: `Dragons` before
 * `DragonTriplets`, `FourWinds` before `ThreeWinds`, `TripleTriplet` before `DoubleTriplet`, and
 * `ConcealedTriplets` before `AllTriplets`. `OutsideTriplet` depends on several of these hits and
 * comes after them.
 */
#include "games/mahjong/rules/fan/FanChecks.h"

namespace LumoMJ::FanChecks {
namespace {

// The mask keeps the result among the four winds for any number: 3 gives the last wind, and 4
// begins again at `East`.
int WindKind(int wind) { return Kind::East + (wind & 3); }

// Returns the length of the longest row of marked ranks in the first suit that has a row of 3 or more. Returns 0 if no suit has one.
int RowOfMarks(const std::array<bool, kKinds>& marked) {
    for (int suit = 0; suit < Mj::Honours; ++suit) {
        int longest = 0;
        // `row` begins at 0 in each suit, so a nine never connects to the one of the next suit.
        // Marks on 2, 3, 4 and 6 give 3, because the gap at 5 resets it.
        for (int rank = 0, row = 0; rank < 9; ++rank) longest = std::max(longest, row = marked[suit * 9 + rank] ? row + 1 : 0);
        if (longest >= 3) return longest;
    }
    return 0;
}

}

void WindHits(Win& win) {
    if (win.counts.all[WindKind(win.settings.seatWind)] >= 3) win.Clear({Fan::RoundWind});
    if (win.counts.all[WindKind(win.own.seatWind)] >= 3) win.Clear({Fan::SeatWind});
}

void Dragons(Win& win) {
    const auto [sets, pairs] = SetsAndPairs(win.counts.all, Kind::White, Kind::Red);
    // Three sets are the big hand, and two sets with a pair the little one. Two sets without a
    // pair fail here and are left to `DragonTriplets`.
    if (sets >= 2 && sets + pairs == 3)
        win.Set(sets == 3 ? Fan::BigDragons : Fan::LittleDragons, {Fan::TwoDragonTriplets, Fan::DragonTriplet, Fan::MissingSuit});
}

void ConcealedTriplets(Win& win) {
    const auto sets = win.Melded(Meld::ConcealedKong) + std::ssize(win.concealedTriplets) - Has(win.concealedTriplets, win.winning);
    if (sets == 2) win.Set(Fan::TwoConcealed);
    if (sets == 3) win.Set(Fan::ThreeConcealed);
    if (sets == 4) win.Set(Fan::FourConcealed, {Fan::Concealed, Fan::AllTriplets, Fan::FullyConcealed});
}

void AllTriplets(Win& win) {
    if (win.triplets.size() == 4 && !win.Any({Fan::FourConcealed})) win.Set(Fan::AllTriplets);
}

void Kongs(Win& win) {
    const int exposed = win.Melded(Meld::ExposedKong);
    const int concealed = win.Melded(Meld::ConcealedKong);
    // The totals 4 and 3 return early, whatever the mix of exposed and concealed kongs. Below, at
    // most two kongs are left, so a count that isn't 2 is 1. One kong of each type sets both
    // single fans.
    if (win.Kongs() == 4) return win.Set(Fan::FourKongs, {Fan::AllTriplets, Fan::PairWait});
    if (win.Kongs() == 3) return win.Set(Fan::ThreeKongs);
    if (exposed > 0) win.Set(exposed == 2 ? Fan::TwoExposedKongs : Fan::ExposedKong);
    if (concealed > 0) win.Set(concealed == 2 ? Fan::TwoConcealedKongs : Fan::ConcealedKong);
}

void FourWinds(Win& win) {
    const auto [sets, pairs] = SetsAndPairs(win.counts.all, Kind::East, Kind::North);
    if (sets == 4)
        win.Set(Fan::BigWinds, {Fan::RoundWind, Fan::SeatWind, Fan::RoundWindTriplet, Fan::SeatWindTriplet, Fan::LittleWinds,
                                Fan::MissingSuit, Fan::OutsideTriplet, Fan::ThreeWinds, Fan::AllTriplets});
    // Three sets without a pair of the fourth wind set nothing here; `ThreeWinds` handles them.
    if (sets == 3 && pairs == 1) win.Set(Fan::LittleWinds, {Fan::RoundWind, Fan::SeatWind, Fan::ThreeWinds, Fan::MissingSuit});
}

void FourInOne(Win& win) {
    for (const int index : win.triplets) {
        const auto runs = std::ranges::count_if(win.runs, [&](int run) { return Covers(run, index); });
        // All four copies must be held, three in the triplet and the fourth in a run, as in 5-5-5
        // with 4-5-6. A kong also has four copies, but none is left over for a run, so it doesn't
        // match.
        if (win.counts.all[index] == 4 && runs == 1) win.Set(Fan::FourInOne);
    }
}

void TripleTriplet(Win& win) {
    if (AcrossSuits(win.triplets, 0)) win.Set(Fan::TripleTriplet, {Fan::DoubleRun});
}

// Tries the possible pairs one after another instead of `win.eye`, until it finds a row, or a pair that leaves fewer than three triplets.
// The marks aren't cleared in between, so triplets found with different pairs can form a row.
void ShiftedTriplets(Win& win) {
    if (win.Any({Fan::QuadrupleRun})) return;
    std::array<bool, kKinds> marked{};
    for (const int eye : win.eyes) {
        // The pair is removed before triplets are sought, so a kind with three copies is no
        // triplet while it serves as the pair. Melded triplets are added afterwards, because the
        // pair can't come from them.
        Indexes sets = TripletsOf(Without(win.counts.concealed, eye, 2));
        sets.insert(sets.end(), win.meldedTriplets.begin(), win.meldedTriplets.end());
        if (sets.size() <= 2) return;
        // Honours may be marked as well, but `RowOfMarks` reads only the three number suits.
        // Triplets of 3, 4 and 5 in one suit give a row of 3; a further triplet of 6 makes it 4.
        for (const int index : sets) marked[index] = true;
        const int row = RowOfMarks(marked);
        if (row == 3) return win.Set(Fan::ThreeShiftedTriplets, {Fan::TripleRun, Fan::ThreeShiftedRuns, Fan::AllRuns, Fan::TerminalRuns});
        if (row > 3)
            return win.Set(Fan::FourShiftedTriplets, {Fan::AllRuns, Fan::TerminalRuns, Fan::TripleRun, Fan::QuadrupleRun,
                                                      Fan::ThreeShiftedTriplets, Fan::AllTriplets, Fan::MissingSuit});
    }
}

void TerminalsAndHonours(Win& win) {
    // A negative `eye` means that the hand has no pair to test.
    if (win.Any({Fan::AllTerminals, Fan::AllHonours}) || win.eye < 0) return;
    if (std::ranges::count_if(win.triplets, IsOutside) == 4 && IsOutside(win.eye))
        win.Set(Fan::TerminalsAndHonours, {Fan::OutsideHand, Fan::AllTriplets, Fan::OutsideTriplet});
}

void DoubleTriplet(Win& win) {
    if (win.Any({Fan::TripleTriplet, Fan::AllTerminals})) return;
    for (const int one : win.triplets) {
        for (const int other : win.triplets) {
            // The order `one < other` keeps a triplet from matching itself and takes each pair of
            // triplets once. It also makes `one` a number tile whenever `other` is. Indexes 4 and
            // 13 both leave 4, so they are fives of two suits.
            if (one < other && IsNumber(other) && one % 9 == other % 9) win.Set(Fan::DoubleTriplet);
        }
    }
}

void DragonTriplets(Win& win) {
    if (win.Any({Fan::LittleDragons, Fan::BigDragons})) return;
    const auto dragons = std::ranges::count_if(win.triplets, [](int index) { return index >= Kind::White; });
    // Three dragon triplets are `BigDragons` and have already returned, so the count is 1 or 2
    // here.
    if (dragons > 0) win.Set(dragons == 2 ? Fan::TwoDragonTriplets : Fan::DragonTriplet);
}

void ThreeWinds(Win& win) {
    if (!win.Any({Fan::LittleWinds, Fan::BigWinds}) && SetsAndPairs(win.counts.all, Kind::East, Kind::North).first == 3)
        win.Set(Fan::ThreeWinds, {Fan::MissingSuit, Fan::OutsideTriplet});
}

void OutsideTriplet(Win& win) {
    if (win.Any({Fan::AllTerminals, Fan::TerminalsAndHonours, Fan::NineGates, Fan::LittleWinds, Fan::BigWinds, Fan::ThreeWinds})) return;
    // Dragons are excluded by the upper limit; terminals and winds remain. Several such triplets
    // still give one hit.
    if (std::ranges::any_of(win.triplets, [](int index) { return IsOutside(index) && index < Kind::White; })) win.Set(Fan::OutsideTriplet);
}

void MixedShiftedTriplets(Win& win) {
    if (AcrossSuits(win.triplets, 1)) win.Set(Fan::MixedShiftedTriplets);
}

void OwnWindTriplets(Win& win) {
    if (win.Any({Fan::BigWinds})) return;
    if (Has(win.triplets, WindKind(win.settings.roundWind))) win.Set(Fan::RoundWindTriplet, {Fan::OutsideTriplet});
    if (Has(win.triplets, WindKind(win.settings.seatWind))) win.Set(Fan::SeatWindTriplet, {Fan::OutsideTriplet});
}

}
