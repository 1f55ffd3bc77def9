/*
 * Gives each pattern of the thirteen-tile game a number and describes the table row that goes with
 * it. The same number indexes MjFanTypeTable and the hits of a hand, so a new or moved entry in
 * the enum needs the same change in the table. The entries count up from 0 without gaps, which
 * lets Count, at the end, serve as the size of both arrays and as the limit of loops over all
 * patterns.
 */
#pragma once
#include <cstdint>

namespace LumoMJ {

/// The patterns of the thirteen-tile game: rows of `MjFanTypeTable`.
namespace Fan {
// clang-format off
enum Id : std::uint8_t {
    RoundWind, SeatWind, AllRuns, FullyConcealed, White, Green, Red, LittleDragons, BigDragons, LastTileClaim, KongBloom, ThreeConcealed,
    FourConcealed, AllTriplets, PureFourTriplets, SingleWait, AllClaimed, HalfClaimed, OneSuit, NearlyOneSuit, MissingSuit, AllTypes,
    Dragon, TwoKongs, ThreeKongs, FourKongs, LittleWinds, BigWinds, HeavenWin, EarthWin, Eyes, ShortTerminals, WholeTerminals, NoFives,
    DoubleRun, TwoDoubleRuns, MixedTripleRun, TerminalRuns, FourInOne, FourInTwo, OutsideHand, PureTerminals, PureOutside, AllEyeTriplets,
    ThreeNumbers, TwoNumbers, ClosedFive, SevenPairs, ThirteenOrphans, ThreeLinked, FourLinked, ThreeSuitTriplets, AllHonours, AllGreen,
    MixedOldHeads, PureOldHeads, NineGates, Concealed, SelfDraw, Riichi, HeavenReady, EarthReady, RobbedKong, PlainWin, NoHonours,
    TripleRun, QuadrupleRun, SevenShiftedPairs, FourShiftedRuns, PureTerminalRuns, AllTerminals, ThreeShiftedTriplets,
    FourShiftedTriplets, AllEven, RoundWindTriplet, UpperTiles, MiddleTiles, LowerTiles, MixedTerminalRuns, ThreeShiftedRuns, AllFives,
    UpperFour, LowerFour, GreaterKnitted, LesserKnitted, Reversible, TripleTriplet, DoubleTriplet, TwoDragonTriplets, DragonTriplet,
    ShortStraight, LastCopy, MixedShiftedRuns, MixedShiftedTriplets, PairWait, EdgeWait, ClosedWait, MixedStraight, ThreeWinds,
    OutsideTriplet, PureStraight, TerminalsAndHonours, AllSimples, TwoConcealedKongs, TwoExposedKongs, MixedDoubleRun, SeatWindTriplet,
    LastTileDraw, TwoConcealed, KnittedStraight, ConcealedKong, ExposedKong, HalfSuit, Flowers, Plants, Seasons, EightFlowers,
    ChickenHand, Ready, GoldCard, Count
};
// clang-format on
}

// `fan` is what the pattern adds to the sum. For RoundWind, SeatWind and Flowers,
// MjFanType::GetResultTai works out the value itself and doesn't read it.
struct FanType {
    Fan::Id id;
    const char* name;
    std::uint8_t fan;
};
extern const FanType MjFanTypeTable[Fan::Count];

}
