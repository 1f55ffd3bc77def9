/*
 * Judges a winning hand by the suits and ranks of its tiles, mostly with predicates that are
 * applied to the whole hand or to its groups, and records hits in the shared `Win`. Narrow
 * patterns have to be tested before the wider ones that they make redundant: `ThreeRanks` before
 * `FourRanks`, `AllEven`, `AllFives` and `ThreeRanks` before `AllSimples`, and the dragon and
 * green hands before `Suits`. `Flowers` differs from the rest, as it stores a number instead of
 * setting a hit.
 */
#include "games/mahjong/rules/fan/FanChecks.h"

namespace LumoMJ::FanChecks {
namespace {

template <int... Kinds>
bool OneOf(int index) {
    return ((index == Kinds) || ...);
}

// True for number tiles from `Low` to `High`. These count from 1, as on the tiles.
template <int Low, int High>
bool Ranks(int index) {
    return IsNumber(index) && index % 9 + 1 >= Low && index % 9 + 1 <= High;
}

}

void Suits(Win& win) {
    if (win.Any({Fan::ThirteenOrphans, Fan::SevenShiftedPairs})) return;
    const bool honours = win.Held(IsHonour) > 0;
    const int suits = NumberSuits(win.counts.all);
    if (suits == 1 && !honours) win.Set(Fan::OneSuit);
    if (suits == 1 && honours && !win.Any({Fan::AllGreen})) win.Set(Fan::HalfSuit);
    if (suits == 2 && !win.Any({Fan::LittleDragons, Fan::BigDragons})) win.Set(Fan::MissingSuit);
    // Dragons are the last kinds, from `White` on. More honours than dragons means that winds are
    // held too: 5 honours with 2 dragons leave 3 winds.
    const int dragons = win.Held([](int index) { return index >= Kind::White; });
    if (suits == 3 && dragons > 0 && win.Held(IsHonour) > dragons) win.Set(Fan::AllTypes);
}

void OutsideHand(Win& win) {
    if (win.Any({Fan::ThirteenOrphans})) return;
    // Every possible pair has to qualify, not just one. An empty list passes, so a hand without
    // triplets depends on its pairs and runs.
    if (std::ranges::all_of(win.triplets, IsOutside) && std::ranges::all_of(win.eyes, IsOutside) &&
        std::ranges::all_of(win.allRuns, [](int run) { return IsTerminal(run) || IsTerminal(run + 2); }))
        win.Set(Fan::OutsideHand);
}

void HonoursOrGreen(Win& win) {
    if (win.Held(IsNumber) == 0) win.Set(Fan::AllHonours, {Fan::AllTriplets, Fan::TerminalsAndHonours, Fan::OutsideHand, Fan::MissingSuit});
    // A full hand has 14 tiles and one more for each kong, so all of them must be green: with one
    // kong, 15 tiles are needed to exceed 13 + 1. The indexes are ranks 2, 3, 4, 6 and 8 of the
    // third suit.
    if (win.Held(OneOf<19, 20, 21, 23, 25, Kind::Green>) <= 13 + win.Kongs()) return;
    win.Set(Fan::AllGreen, {Fan::HalfSuit});
    if (win.counts.all[Kind::Green] > 0) win.Clear({Fan::OneSuit});
}

void OnlyTerminals(Win& win) {
    if (win.Any({Fan::ThirteenOrphans}) || win.Held([](int index) { return !IsTerminal(index); }) > 0) return;
    if (std::ranges::max(win.counts.all) >= 2) win.Set(Fan::AllTerminals, {Fan::NoFives, Fan::AllTriplets, Fan::TerminalRuns});
}

void NoHonours(Win& win) {
    if (win.Held(IsHonour) == 0 && !win.Any({Fan::NineGates, Fan::OneSuit})) win.Set(Fan::NoHonours);
}

void AllTerminals(Win& win) {
    if (win.AllAre(IsTerminal))
        win.Set(Fan::AllTerminals,
                {Fan::AllTriplets, Fan::NoHonours, Fan::OutsideTriplet, Fan::OutsideHand, Fan::TripleTriplet, Fan::DoubleTriplet});
}

void AllEven(Win& win) {
    // Ranks count from 0, so an odd remainder is an even tile: index 16 gives 16 % 9 = 7, which is
    // an eight.
    if (!win.Any({Fan::SevenPairs}) && win.AllAre([](int index) { return IsNumber(index) && index % 9 % 2 == 1; }))
        win.Set(Fan::AllEven, {Fan::AllTriplets, Fan::NoHonours, Fan::AllSimples});
}

void ThreeRanks(Win& win) {
    if (win.AllAre(Ranks<7, 9>)) win.Set(Fan::UpperTiles, {Fan::NoHonours, Fan::UpperFour});
    if (win.AllAre(Ranks<4, 6>)) win.Set(Fan::MiddleTiles, {Fan::NoHonours});
    if (win.AllAre(Ranks<1, 3>)) win.Set(Fan::LowerTiles, {Fan::NoHonours});
}

void AllFives(Win& win) {
    // Fewer than five groups can't be four sets and a pair. This also stops empty lists from
    // passing the tests below.
    if (win.Any({Fan::SevenPairs}) || win.runs.size() + win.triplets.size() + win.eyes.size() <= 4) return;
    // Runs are tested by their lowest tile: 3-4-5, 4-5-6 and 5-6-7 are the runs that contain a
    // five.
    if (std::ranges::all_of(win.runs, Ranks<3, 5>) && std::ranges::all_of(win.triplets, Ranks<5, 5>) &&
        std::ranges::all_of(win.eyes, Ranks<5, 5>))
        win.Set(Fan::AllFives, {Fan::AllSimples, Fan::NoHonours});
}

void FourRanks(Win& win) {
    // `MiddleTiles` needs no test here. Only sixes fit both 4 to 6 and 6 to 9, and there are just
    // 12 of them, too few for a hand; the same goes for fours.
    if (win.Any({Fan::UpperTiles, Fan::LowerTiles})) return;
    if (win.AllAre(Ranks<6, 9>)) win.Set(Fan::UpperFour, {Fan::NoHonours});
    if (win.AllAre(Ranks<1, 4>)) win.Set(Fan::LowerFour, {Fan::NoHonours});
}

void Reversible(Win& win) {
    if (win.AllAre(OneOf<9, 10, 11, 12, 13, 16, 17, 19, 21, 22, 23, 25, 26, Kind::White>)) win.Set(Fan::Reversible, {Fan::MissingSuit});
}

void AllSimples(Win& win) {
    if (!win.Any({Fan::AllEven, Fan::AllFives, Fan::MiddleTiles}) && win.Held(IsOutside) == 0) win.Set(Fan::AllSimples);
}

void Flowers(Win& win) {
    const int held = std::min(static_cast<int>(Filled(win.own.flowers).size()), 8);
    // Flowers that already count as a group are taken off. Five flowers with `Seasons` leave 5 - 4
    // = 1, and `EightFlowers` leaves 0. The group hits therefore have to be set before this.
    const int inGroups = win.Any({Fan::EightFlowers}) ? held : win.Any({Fan::Plants, Fan::Seasons}) ? 4 : 0;
    win.hits[Fan::Flowers] = static_cast<std::uint8_t>(held - inGroups);
}

}
