/*
 * Matches the melds, sets and suits of a winning hand against patterns. The checks read what the
 * constructor of `Win` has prepared and write separate entries of `win.hits`, so their order among
 * themselves doesn't matter.
 */
#include "games/mahjong/rules/tai/TaiChecks.h"

namespace LumoMJ::TaiChecks {

void AllRuns(Win& win) {
    if (!win.flowers.empty() || win.Melded(Meld::Chow) != std::ssize(win.melds) || win.singleWait || win.selfDrawn) return;
    if (!win.pairs.empty() && (win.pairs.front() == win.winning || !IsNumber(win.pairs.front()))) return;
    int runs = 0;
    // `sets` includes the melds, so claimed chows count towards the five runs.
    Counts left = win.sets;
    for (int index = 0; IsNumber(index); ++index) {
        for (; HasRun(left, index); ++runs) TakeRun(left, index);
    }
    win.hits[Tai::AllRuns] = runs == 5;
}

void ConcealedTriplets(Win& win) {
    // A triplet doesn't count as concealed if an opponent's discard has completed it.
    const auto count = win.Melded(Meld::ConcealedKong) +
                       std::ranges::count_if(win.concealedTriplets, [&](int index) { return win.selfDrawn || index != win.winning; });
    // The ids are consecutive: 3 gives `ThreeConcealed`, 4 gives `FourConcealed`, 5 gives
    // `FiveConcealed`.
    if (count >= 3 && count <= 5) win.hits[Tai::ThreeConcealed + count - 3] = 1;
}

void AllTriplets(Win& win) {
    // Unlike in `ConcealedTriplets`, a triplet completed by a discard counts here.
    win.hits[Tai::AllTriplets] = std::ssize(win.melds) - win.Melded(Meld::Chow) + std::ssize(win.concealedTriplets) == 5;
}

void AllClaimed(Win& win) { win.hits[Tai::AllClaimed] = win.melds.size() == 5 && win.Melded(Meld::ConcealedKong) == 0; }

void FourKongs(Win& win) { win.hits[Tai::FourKongs] = std::ranges::count_if(win.melds, &Meld::IsKong) >= 4; }

void Suits(Win& win) {
    const bool honours = HasHonours(win.counts.all);
    // All honours together are one more group, so one number suit with honours gives 1 + 1 = 2.
    const int groups = NumberSuits(win.counts.all) + honours;
    win.hits[Tai::OneSuit] = groups == 1;  // also if all tiles are honours
    win.hits[Tai::HalfSuit] = groups == 2 && honours;
}

}
