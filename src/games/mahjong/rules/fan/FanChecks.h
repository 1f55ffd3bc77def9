#pragma once
#include <initializer_list>

#include "games/mahjong/rules/Counts.h"
#include "games/mahjong/rules/fan/MjFanType.h"

// The checks for the patterns of the thirteen-tile game. They fill `Win::hits`. MjFanType.cpp has the order in which they run.
namespace LumoMJ::FanChecks {

/// A winning hand, split into sets and one of its possible pairs. If the concealed tiles can't be split, only the melds count as runs and
/// triplets.
struct Win {
    Win(const Players& players, int seat, const FanSettings& settings, const HandCounts& counts, const Indexes& eyes, int eye);

    void Set(Fan::Id id, std::initializer_list<Fan::Id> inPlaceOf = {});  // clears the patterns in `inPlaceOf`
    void Clear(std::initializer_list<Fan::Id> ids);
    bool Any(std::initializer_list<Fan::Id> ids) const;

    int Melded(Meld::Kind kind) const { return static_cast<int>(std::ranges::count(melds, kind, &Meld::GetKind)); }
    int Kongs() const { return Melded(Meld::ExposedKong) + Melded(Meld::ConcealedKong); }
    /// Returns the number of the player's tiles for which `isOne` is true.
    int Held(bool (*isOne)(int index)) const;
    bool AllAre(bool (*isOne)(int index)) const { return Held(isOne) == 14 + Kongs(); }

    const Players& players;
    const tagPLAYER_ori& own;
    const FanSettings& settings;
    const HandCounts& counts;
    const Indexes& eyes;  // every possible pair
    const int eye;        // the pair that remains when the hand is split into sets; -1 if there is none
    const int winning;
    const std::span<const Meld> melds;  // the player's first four melds
    /// Runs found when the tiles of chows and pungs are mixed with the concealed ones, so that a run can combine tiles of both.
    Indexes runs;
    Indexes concealedRuns;
    Indexes allRuns;  // chows, then concealed runs
    Indexes concealedTriplets;
    Indexes meldedTriplets;  // pungs and kongs
    Indexes triplets;        // melded triplets, then concealed ones

    FanHits hits{};
};

inline bool Has(const Indexes& list, int index) { return std::ranges::find(list, index) != list.end(); }
inline bool Covers(int run, int index) { return index >= run && index <= run + 2; }
/// Returns true if `list` has an entry in each of the three suits, and their ranks are `r`, `r + step` and `r + 2 * step`, in any order of
/// the suits.
bool AcrossSuits(const Indexes& list, int step);

// Sets of equal tiles: TripletChecks.cpp
void WindHits(Win& win);
void Dragons(Win& win);
void ConcealedTriplets(Win& win);
void AllTriplets(Win& win);
void Kongs(Win& win);
void FourWinds(Win& win);
void FourInOne(Win& win);
void TripleTriplet(Win& win);
void ShiftedTriplets(Win& win);
void TerminalsAndHonours(Win& win);
void DoubleTriplet(Win& win);
void DragonTriplets(Win& win);
void ThreeWinds(Win& win);
void OutsideTriplet(Win& win);
void MixedShiftedTriplets(Win& win);
void OwnWindTriplets(Win& win);

// Runs: RunChecks.cpp
void AllRuns(Win& win);
void EqualRuns(Win& win);
void TerminalRuns(Win& win);
void RepeatedRuns(Win& win);
void ShiftedRuns(Win& win);
void PureTerminalRuns(Win& win);
void MixedTerminalRuns(Win& win);
void ShortStraight(Win& win);
void MixedShiftedRuns(Win& win);
void MixedStraight(Win& win);
void MixedDoubleRun(Win& win);
void PureStraight(Win& win);

// Which tiles the hand is made of: TileChecks.cpp
void Suits(Win& win);
void OutsideHand(Win& win);
void HonoursOrGreen(Win& win);
void OnlyTerminals(Win& win);
void NoHonours(Win& win);
void AllTerminals(Win& win);
void AllEven(Win& win);
void ThreeRanks(Win& win);
void AllFives(Win& win);
void FourRanks(Win& win);
void Reversible(Win& win);
void AllSimples(Win& win);
void Flowers(Win& win);

// Special hands, and how a hand was won: SpecialChecks.cpp
void ThirteenOrphans(Win& win);
void Concealed(Win& win);
void AllClaimed(Win& win);
void SevenPairs(Win& win);
void NineGates(Win& win);
void SevenShiftedPairs(Win& win);
void Knitted(Win& win);
void LastCopy(Win& win);
void EdgeOrClosedWait(Win& win);
void PairWait(Win& win);
void KnittedStraight(Win& win);
void ChickenHand(Win& win);
void Ready(Win& win);

}
