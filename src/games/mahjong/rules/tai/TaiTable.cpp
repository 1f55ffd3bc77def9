/*
 * Holds the name and the basic tai of the patterns in a table indexed by id, and works out from
 * the hits of a win what a pattern is called and earns. Most hits are flags, but some are counts,
 * wind numbers or a streak plus one, which is why the lookup treats several ids separately.
 * Neither function tests whether the pattern was hit at all: without a hit, `Banker` still gives 1
 * tai. Callers must skip the entries that are 0.
 */
#include "games/mahjong/rules/tai/TaiTable.h"

#include <algorithm>
#include <ranges>

#include "games/mahjong/data/Resources.h"

namespace LumoMJ {

// The blanks at the end belong to the names.
constexpr TaiType Tw16MjFanTypeTable[Tai::Count] = {
    {Tai::Banker, "莊家 ", 1, 16},
    {Tai::SelfDraw, "自摸 ", 1, 17},
    {Tai::Concealed, "門清 ", 1, 18},
    {Tai::ConcealedSelfDraw, "門清自摸", 3, 34},
    {Tai::RoundWind, "圈風 ", 1, 0},
    {Tai::SeatWind, "門風 ", 1, 0},
    {Tai::Flowers, "花牌 ", 1, 23},
    {Tai::Plants, "梅蘭竹菊", 2, 31},
    {Tai::Seasons, "春夏秋冬", 2, 32},
    {Tai::EightFlowers, "八仙過海", 8, 45},
    {Tai::SevenRobOne, "七搶一 ", 8, 46},
    {Tai::White, "白板 ", 1, 24},
    {Tai::Green, "青發 ", 1, 25},
    {Tai::Red, "紅中 ", 1, 26},
    {Tai::LittleDragons, "小三元 ", 4, 36},
    {Tai::BigDragons, "大三元 ", 8, 42},
    {Tai::LastTile, "海底撈月", 1, 27},
    {Tai::KongBloom, "槓上開花", 1, 28},
    {Tai::AllRuns, "平胡 ", 2, 29},
    {Tai::ThreeConcealed, "三暗刻 ", 2, 30},
    {Tai::FourConcealed, "四暗刻 ", 5, 38},
    {Tai::FiveConcealed, "五暗刻 ", 8, 41},
    {Tai::AllTriplets, "碰碰胡 ", 4, 35},
    {Tai::AllClaimed, "全求 ", 2, 33},
    {Tai::OneSuit, "清一色 ", 8, 39},
    {Tai::HalfSuit, "混一色 ", 4, 37},
    {Tai::FourKongs, "四槓 ", 8, 40},
    {Tai::LittleWinds, "小四喜 ", 8, 43},
    {Tai::BigWinds, "大四喜 ", 16, 48},
    {Tai::HeavenWin, "天胡 ", 24, 49},
    {Tai::EarthWin, "地胡 ", 16, 50},
    {Tai::HeavenReady, "天聽 ", 8, 47},
    {Tai::EarthReady, "地聽 ", 4, 44},
    {Tai::SingleWait, "獨聽 ", 1, 51},
    {Tai::Riichi, "立直 ", 0, 51},
    {Tai::NoHonoursNoFlowers, "無字無花", 2, 0},
    {Tai::ExposedKongs, "槓牌 ", 1, 0},
    {Tai::ConcealedKongs, "暗槓 ", 2, 0},
    {Tai::RobbedKong, "搶槓胡 ", 1, 0},
    {Tai::Ready, "聽牌 ", 1, 0},
    {Tai::East, "東風 ", 1, 0},
    {Tai::South, "南風 ", 1, 0},
    {Tai::West, "西風 ", 1, 0},
    {Tai::North, "北風 ", 1, 0},
    {Tai::GoldCards, "金牌", 1, 0},
    {Tai::GoldWin, "胡金牌 ", 3, 0},
    {Tai::PropBonus, "胡牌加台 ", 1, 0},
    {Tai::PlainWin, "屁胡 ", 0, 51},
    {Tai::RobotWin, "機器大咖胡牌", 1, 0},
    {Tai::RobotSelfDraw, "機器大咖自摸", 1, 0},
    {Tai::RobotShot, "機器大咖放槍", 1, 0},
    {Tai::SelfDrawOnRobot, "自摸機器大咖", 1, 0},
};
// Both functions use the id as the row number, so a misplaced row would give one pattern the name
// and tai of another. A forgotten row fails too, because the array is then filled up with a row
// whose id is 0.
static_assert(std::ranges::equal(Tw16MjFanTypeTable, std::views::iota(0, int{Tai::Count}), {}, &TaiType::id),
              "the rows must be in the order of `Tai::Id`");

std::string GetResultName(const PatternHits& hits, int id) {
    if (id < 0 || id >= Tai::Count) return {};
    std::string name = Tw16MjFanTypeTable[id].name;
    // The hit is the streak plus one: a hit of 3 means a streak of 2 and appends the second streak
    // name. A hit of 1 appends nothing, nor does a streak above 10.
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
            // One tai for the dealer and two for each win of the streak: hits of 1, 2 and 3 give
            // 1, 3 and 5.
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
            // These hits are the tai themselves, so the table's value isn't used.
            return hits[id];
        case Tai::ExposedKongs:
        case Tai::ConcealedKongs:
            // These hits are numbers of kongs: two concealed ones give 2 * 2 = 4 tai.
            return static_cast<std::uint8_t>(hits[id] * Tw16MjFanTypeTable[id].tai);
        default:
            return Tw16MjFanTypeTable[id].tai;
    }
}

}
