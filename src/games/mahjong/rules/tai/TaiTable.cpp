#include "games/mahjong/rules/tai/TaiTable.h"

#include "games/mahjong/data/Resources.h"

namespace LumoMJ {

// The blanks at the end belong to the names.
const TaiType Tw16MjFanTypeTable[Tai::Count] = {
    {"莊家 ", 1, 16},        // 0 Banker
    {"自摸 ", 1, 17},        // 1 SelfDraw
    {"門清 ", 1, 18},        // 2 Concealed
    {"門清自摸", 3, 34},     // 3 ConcealedSelfDraw
    {"圈風 ", 1, 0},         // 4 RoundWind
    {"門風 ", 1, 0},         // 5 SeatWind
    {"花牌 ", 1, 23},        // 6 Flowers
    {"梅蘭竹菊", 2, 31},     // 7 Plants
    {"春夏秋冬", 2, 32},     // 8 Seasons
    {"八仙過海", 8, 45},     // 9 EightFlowers
    {"七搶一 ", 8, 46},      // 10 SevenRobOne
    {"白板 ", 1, 24},        // 11 White
    {"青發 ", 1, 25},        // 12 Green
    {"紅中 ", 1, 26},        // 13 Red
    {"小三元 ", 4, 36},      // 14 LittleDragons
    {"大三元 ", 8, 42},      // 15 BigDragons
    {"海底撈月", 1, 27},     // 16 LastTile
    {"槓上開花", 1, 28},     // 17 KongBloom
    {"平胡 ", 2, 29},        // 18 AllRuns
    {"三暗刻 ", 2, 30},      // 19 ThreeConcealed
    {"四暗刻 ", 5, 38},      // 20 FourConcealed
    {"五暗刻 ", 8, 41},      // 21 FiveConcealed
    {"碰碰胡 ", 4, 35},      // 22 AllTriplets
    {"全求 ", 2, 33},        // 23 AllClaimed
    {"清一色 ", 8, 39},      // 24 OneSuit
    {"混一色 ", 4, 37},      // 25 HalfSuit
    {"四槓 ", 8, 40},        // 26 FourKongs
    {"小四喜 ", 8, 43},      // 27 LittleWinds
    {"大四喜 ", 16, 48},     // 28 BigWinds
    {"天胡 ", 24, 49},       // 29 HeavenWin
    {"地胡 ", 16, 50},       // 30 EarthWin
    {"天聽 ", 8, 47},        // 31 HeavenReady
    {"地聽 ", 4, 44},        // 32 EarthReady
    {"獨聽 ", 1, 51},        // 33 SingleWait
    {"立直 ", 0, 51},        // 34 Riichi
    {"無字無花", 2, 0},      // 35 NoHonoursNoFlowers
    {"槓牌 ", 1, 0},         // 36 ExposedKongs
    {"暗槓 ", 2, 0},         // 37 ConcealedKongs
    {"搶槓胡 ", 1, 0},       // 38 RobbedKong
    {"聽牌 ", 1, 0},         // 39 Ready
    {"東風 ", 1, 0},         // 40 East
    {"南風 ", 1, 0},         // 41 South
    {"西風 ", 1, 0},         // 42 West
    {"北風 ", 1, 0},         // 43 North
    {"金牌", 1, 0},          // 44 GoldCards
    {"胡金牌 ", 3, 0},       // 45 GoldWin
    {"胡牌加台 ", 1, 0},     // 46 PropBonus
    {"屁胡 ", 0, 51},        // 47 PlainWin
    {"機器大咖胡牌", 1, 0},  // 48 RobotWin
    {"機器大咖自摸", 1, 0},  // 49 RobotSelfDraw
    {"機器大咖放槍", 1, 0},  // 50 RobotShot
    {"自摸機器大咖", 1, 0},  // 51 SelfDrawOnRobot
};

std::string GetResultName(const PatternHits& hits, int id) {
    if (id < 0 || id >= Tai::Count) return {};
    std::string name = Tw16MjFanTypeTable[id].name;
    const int streak = id == Tai::Banker ? hits[id] - 1 : 0;
    if (streak >= 1 && streak <= 10) name += Res::PATTERN_NAMES_16[Res::FIRST_STREAK_NAME + streak - 1];
    return name;
}

std::uint8_t GetResultTai(const PatternHits& hits, int id) {
    if (id < 0 || id >= Tai::Count) return 0;
    // For `RoundWind` and `SeatWind`, `hits` says which wind it is. If both are the same wind, `RoundWind` gets the tai of both, and
    // `SeatWind` gets none.
    const bool sameWind = hits[Tai::RoundWind] == hits[Tai::SeatWind];
    switch (id) {
        case Tai::Banker:
            return static_cast<std::uint8_t>(hits[id] <= 1 ? 1 : 2 * hits[id] - 1);
        case Tai::RoundWind:
            return sameWind ? 2 : 1;
        case Tai::SeatWind:
            return sameWind ? 0 : 1;
        case Tai::Flowers:
        case Tai::GoldCards:
        case Tai::PropBonus:
        case Tai::RobotWin:
        case Tai::RobotSelfDraw:
        case Tai::RobotShot:
        case Tai::SelfDrawOnRobot:
            return hits[id];
        case Tai::ExposedKongs:
        case Tai::ConcealedKongs:
            return static_cast<std::uint8_t>(hits[id] * Tw16MjFanTypeTable[id].tai);
        default:
            return Tw16MjFanTypeTable[id].tai;
    }
}

}
