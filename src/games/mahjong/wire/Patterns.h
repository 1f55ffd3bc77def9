#pragma once
#include <array>
#include <cstdint>

namespace Mj {

/// The patterns of the sixteen-tile game, as the win record numbers them. The banker is 莊家.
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

/// By pattern. 0: not counted; for some the value is a number of tiles, sets or hands. Those from `Tai::Count` on mean nothing.
using PatternHits = std::array<std::uint8_t, 100>;

}
