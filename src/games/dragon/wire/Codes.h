#pragma once
#include <cstdint>

namespace DragonShoot {

/// A request and its answer have the same code.
namespace Code {
enum : std::uint8_t {
    ChooseMode = 3,
    Setting = 51,
    Bet = 52,
    Deal = 53,
    LastCard = 54,
    Leave = 56,
    CrashSetting = 71,
    CrashCards = 72,
    CrashAward = 73,
    FeverSetting = 81,
    FeverStart = 82,
    FeverEnd = 83,
    FeverBonus = 84,
    FeverAdd = 85,
};
}

enum class BetResult : std::uint8_t { Refused = 0, Accepted = 1 };  // all other values also mean that the bet was refused
enum class DealResult : std::uint8_t { Failed, Interval, Pair, Adjacent };
enum class Choice : std::uint8_t { Shoot = 1, Double = 3, Big = 4, Small = 5 };
enum class GameResult : std::uint8_t { Refused, Lost, Won, Crash, GuessWon, GuessLost, GuessCrash, None, Skipped };
enum class FlushType : std::uint8_t { None, Starts, Last, Extended, GoesOn };

/// The kinds of deals in the pay table. 1 to 11 are the number of ranks between the two cards.
namespace Region {
enum : std::uint8_t { WidestGap = 11, Adjacent = 12, Pair = 13, StraightFlush = 14 };
}

namespace RoomKind {
enum : std::uint8_t { HappyDragon = 11, SmallDragon = 12, BigDragon = 13 };
}

}
