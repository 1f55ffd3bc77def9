/*
 * Checks the pattern names and the fan total that MjFanType gives to written hands, each won by
 * the player in seat 0. Count sets the winds, adds a second player with open tiles and runs
 * CalculateResult; the tests then read Hits and GetTotalResultTai from the counter it returns. In
 * the notation of the hands, round brackets hold open melds, square ones concealed kongs, + marks
 * the winning tile and f stands for flowers. A second test covers the Bloody count, which has a
 * total and a text of its own.
 */
#include <gtest/gtest.h>

#include "games/mahjong/rules/fan/MjFanType.h"
#include "tests/games/mahjong/Hands.h"

namespace {

using namespace LumoMJ;

// The winner sits south in the east round. Another player has a pung of 8 dots.
MjFanType Count(const char* hand) {
    MjFanType counter;
    // Winds count from 0 for east, so the table below expects 圈风刻 for a pung of 1z and 门风刻 for one
    // of 2z.
    counter.settings = {.seatWind = 1, .roundWind = 0, .currentUserId = 9};
    // The other player's pung matters to the row that wins with +8p: three copies already lie
    // open, so the winner takes the last one and 胡绝张 is expected. Without that pung the row would
    // lose this pattern and its fan.
    counter.CalculateResult({test::RecordOf(hand), test::RecordOf("(888p)")}, 0);
    return counter;
}

// The pattern `Fan::Ready` (听牌) is always counted, and left out of the names.
// clang-format off
const std::tuple<const char*, const char*, int> kCases[] = {
    {"(234m) 555p 678s 33z 34s +2s",                "无番胡", 9},
    {"(234m) 555p 678s 33z 34s +2s 126f",           "花牌 无番胡", 12},
    {"19m 19p 19s 1234567z +1m",                    "十三幺", 89},
    {"(555z) (666z) 777z 23m 99p +4m",              "大三元", 89},
    {"(555z) (666z) 77z 23m 456m +4m",              "小三元 混一色", 71},
    {"(555z) (666z) 33s 23m 456p +4m",              "双箭刻", 7},
    {"(777z) (111z) 33s 23m 456p +4m",              "五门齐 圈风刻 箭刻", 11},
    {"(111z) (222z) (333z) 444z 5z +5z",            "大四喜 字一色 单钓将", 154},
    {"(111z) (222z) (333z) 44z 23m +4m",            "小四喜 圈风刻 门风刻 混一色", 75},
    {"(222z) (333z) (444z) 55p 23m +4m",            "三风刻 门风刻", 15},
    {"(111m) (333m) (555m) 777m 9m +9m",            "碰碰胡 清一色 单钓将 么九刻", 33},
    {"222m 444p 666s 888s 2p +2p",                  "四暗刻 全双刻 单钓将", 90},
    {"222m 222p 222s 56m 99s +7m",                  "三暗刻 门清 无字 三同刻", 36},
    {"(222m) 222p 333s 56m 99s +7m",                "无字 双同刻 双暗刻", 6},
    {"(333m) (444p) (555s) 78m 11z +6m",            "三色三节高", 9},
    {"(1111m) (2222p) (5555s) (7777s) 3z +3z",      "全求 四杠 么九刻", 96},
    {"(2222m) (4444p) [7777s] 33z 67m +8m",         "三杠", 33},
    {"(2222m) (4444p) 345s 33z 67m +8m",            "双明杠", 5},
    {"[2222m] [4444p] 345s 33z 67m +8m",            "门清 双暗杠 双暗刻", 11},
    {"[2222m] (4444p) 345s 33z 67m +8m",            "暗杠 明杠", 4},
    {"(234m) (234p) 234s 55m 67p +8p",              "平胡 三相逢 无字 胡绝张 断么九", 18},
    {"(123m) 456m 789m 55p 12s +3s",                "平胡 无字 边张 青龙", 21},
    {"(123m) 789m 234p 234p 5s +5s",                "平胡 般高 老少 无字 单钓将", 7},
    {"(123m) 456m 123p 33z 46p +5p",                "平胡 缺门 连六 坎张 喜相逢", 7},
    {"(123m) 456p 789s 33z 45m +3m",                "平胡 花龙", 11},
    {"(234m) 345p 456s 222m 3z +3z",                "四归一 三色三步高 单钓将", 10},
    {"(123m) 789p 111s 99s 78m +9m",                "老少 全带幺 无字 么九刻", 8},
    {"1133m 5577p 2299s 1z +1z",                    "七对子", 25},
    {"2233445566778m +8m",                          "七连对 断么九", 91},
    {"(234s) (666s) 888s 66z 23s +4s",              "绿一色", 89},
    {"1112345678999p +5p",                          "九连宝灯 单钓将 双暗刻", 92},
    {"(111m) (999m) (111p) 999s 1s +1s",            "清么九 单钓将", 66},
    {"(111m) (999p) (333z) 999s 5z +5z",            "五门齐 双同刻 单钓将 混么九", 42},
    {"(234m) (234m) (234m) 77p 56s +7s",            "平胡 无字 一色三同顺 断么九", 30},
    {"(234m) (234m) (234m) 77p 23m +4m",            "平胡 无字 一色四同顺 胡绝张 断么九", 58},
    {"(123m) (234m) (345m) 77p 56m +4m",            "平胡 缺门 无字 一色三步高 连六", 22},
    {"(123m) (123m) (789m) 55m 78m +9m",            "一色双龙会", 65},
    {"(123m) (789m) (123p) 55s 78p +9p",            "三色双龙会", 17},
    {"(222m) (333m) (444m) 33z 56s +7s",            "缺门 一色三节高", 26},
    {"(222m) (333m) (444m) 555m 3z +3z",            "一色四节高 单钓将 混一色", 56},
    {"(789m) (777p) 999s 88m 78s +9s",              "四归一 全大 么九刻", 28},
    {"(456m) (444p) 666s 55m 45s +6s",              "四归一 全中", 27},
    {"(123m) (111p) 333s 22m 12s +3s",              "四归一 全小 边张 么九刻", 29},
    {"(678m) (777p) 999s 88m 67s +8s",              "大于5 么九刻", 14},
    {"(234m) (111p) 333s 22m 12s +3s",              "四归一 小于5 边张 么九刻", 17},
    {"(345m) (555p) 567s 55m 45p +6p",              "四归一 全带五 三色三步高", 25},
    {"147m 25p 36s 123456z +7z",                    "七星不靠", 25},
    {"147m 258p 369s 1234z +5z",                    "全不靠 组合龙", 25},
    {"147m 258p 369s 11z 23m +4m",                  "门清 组合龙", 15},
    {"(123p) (456s) 555z 99s 34p +5p",              "推不倒 箭刻", 11},
};
// clang-format on

TEST(MahjongFan, HandsAreWorthWhatTheirPatternsAddUpTo) {
    // Each total is a sum that includes the unnamed Fan::Ready. For example, 小三元 is worth 64, 混一色
    // 6 and Fan::Ready 1, which makes 71. The three flowers of the second row raise the 9 of the
    // first to 12.
    for (const auto& [hand, patterns, fan] : kCases) {
        const MjFanType counter = Count(hand);
        std::string names, text;
        // The names are joined in the order of their ids, so a row must list its patterns in that
        // order, not by worth. An id with several hits is still named once, as 花牌 is in the row
        // with three flowers.
        for (int id = 0; id < Fan::Ready; ++id) {
            if (counter.Hits()[id]) names += (names.empty() ? "" : " ") + std::string(MjFanTypeTable[id].name);
        }
        EXPECT_EQ(names, patterns) << hand;
        EXPECT_EQ(counter.GetTotalResultTai(MjFanType::Official, text), fan) << hand;
    }
}

TEST(MahjongFan, BloodyModeDescribesItsOwnCount) {
    const std::tuple<const char*, int, const char*> kBloody[] = {
        {"1122445577889m +9m", 5, "国标:清一色,帶么九,  血流:=== 5番"},
        {"(111m) (333m) (555m) 777m 9m +9m", 4, "国标:对对胡,清一色,  血流:=== 4番"},
        {"(234m) 555p 678s 33z 34s +2s", 0, "国标:  血流:=== 0番"},
    };
    for (const auto& [hand, fan, words] : kBloody) {
        std::string text;
        EXPECT_EQ(Count(hand).GetTotalResultTai(MjFanType::Bloody, text), fan);
        // Mode 2 must be worth 0 and must leave the words of the Bloody count in place, because
        // the string compared next has been through both calls.
        EXPECT_EQ(Count(hand).GetTotalResultTai(2, text), 0);
        EXPECT_EQ(text, words);
    }
}

}
