#pragma once
#include <array>
#include <cstdint>

namespace Mj {

/// The patterns of the sixteen-tile game, numbered as in the record of a win (`Tw16::MjServerPlayWin`). `Banker` is the dealer (莊家).
namespace Tai {
// clang-format off
enum Id : std::uint8_t {
    Banker, SelfDraw, Concealed, ConcealedSelfDraw, RoundWind, SeatWind, Flowers, Plants, Seasons, EightFlowers, SevenRobOne, White,
    Green, Red, LittleDragons, BigDragons, LastTile, KongBloom, AllRuns, ThreeConcealed, FourConcealed, FiveConcealed, AllTriplets,
    AllClaimed, OneSuit, HalfSuit, FourKongs, LittleWinds, BigWinds, HeavenWin, EarthWin, HeavenReady, EarthReady, SingleWait, Riichi,
    NoHonoursNoFlowers, ExposedKongs, ConcealedKongs, RobbedKong, Ready, East, South, West, North, GoldCards, GoldWin, PropBonus,
    PlainWin, RobotWin, RobotSelfDraw, RobotShot, SelfDrawOnRobot, Count
};
// clang-format on
}

/// The patterns of a hand, by `Tai::Id`. 0: the hand doesn't have the pattern. Otherwise 1, or for some patterns a number, such as how many
/// flowers, or which wind. Entries from `Tai::Count` on are unused.
using PatternHits = std::array<std::uint8_t, 100>;

}
