/*
 * Counts the tai of written hands twice, with the client's Tw16MjFanTypes and with the dealer's
 * Patterns and TaiOf, and expects the same total from both. A Case holds the hand and a few words
 * about how it was won; Count turns these words into the client's player, play data and settings,
 * and DealersTai turns them into the dealer's structures. A word that is new to the table
 * therefore has to be handled in both functions. The last test looks at the words of a result.
 */
#include <gtest/gtest.h>

#include "games/mahjong/rules/tai/Tw16MjFanTypes.h"
#include "games/mahjong/wire/Codes.h"
#include "practice/games/mahjong/rules/Score.h"
#include "tests/games/mahjong/Hands.h"

namespace {

using namespace LumoMJ;
namespace house = practice::mahjong;

// The winner sits south in the east round, and neither the winner nor the shooter is the dealer, unless a word in `how` says otherwise.
struct Case {
    // `how` is a list of words separated by spaces, and an empty one means a plain win on another
    // player's discard.
    std::string hand, how, patterns;
    int tai;

    // This finds the word anywhere in `how`, even inside a longer one, so no word may be part of
    // another.
    bool Says(const char* word) const { return how.find(word) != how.npos; }
};

// clang-format off
const Case kCases[] = {
    {"(123m) 456p 789s 222s 99p 34m +5m",           "",                   "",                              0},
    {"123m 456p 789s 222s 99p 34m +5m",             "",                   "門清",                          1},
    {"123m 456p 789s [2222s] 99p 34m +5m",          "drawn",              "莊家 門清自摸",                 4},
    {"(123m) 456p 789s 234s 99p 34m +5m",           "",                   "平胡",                          2},
    {"(123m) 456p 789s 234s 99p 34m +5m",           "drawn",              "莊家 自摸",                     2},
    {"(123m) 456p 789s 234s 99p 35m +4m",           "",                   "獨聽",                          1},
    {"(123m) 456p 789s 234s 33z 34m +5m",           "",                   "",                              0},
    {"(123m) 456p 789s 234s 99p 34m +5m 15f",       "",                   "花牌",                          2},
    {"(123m) 456p 789s 234s 99p 34m +5m 12345f",    "",                   "花牌 梅蘭竹菊",                 3},
    {"(123m) 456p 789s 234s 99p 34m +5m 5678f",     "",                   "春夏秋冬",                      2},
    {"(111m) (333m) (555m) 777m 99m 33z +9m",       "",                   "碰碰胡 混一色",                 8},
    {"(555z) (666z) 777z 123m 99p 34s +5s",         "",                   "大三元",                        8},
    {"(555z) (666z) 77z 123m 999p 34s +5s",         "",                   "小三元",                        4},
    {"(555z) (666z) 77p 123m 999p 34s +5s",         "",                   "白板 青發",                     2},
    {"(777z) (111z) (222z) 77p 123m 34s +5s",       "",                   "圈風 門風 紅中",                3},
    {"(123m) 456p 789s 111z 99p 34m +5m",           "east",               "圈風 門風",                     2},
    {"(111z) (222z) (333z) 44z 123m 34s +5s",       "",                   "小四喜",                        8},
    {"(111z) (222z) (333z) (444z) 55z 66z +6z",     "",                   "青發 碰碰胡 清一色 大四喜",     29},
    {"(111z) (222z) (333z) (444z) 55m 34s +5s",     "winds",              "大四喜 東風 南風 西風 北風",    20},
    {"(1111m) [2222p] 456p 789s 99p 34m +5m",       "winds",              "無字無花 槓牌 暗槓",            5},
    {"(123m) 456p 789s 222s 99p 34m +5m 1234f",     "winds",              "花牌 梅蘭竹菊",                 6},
    {"(123m) 111p 333p 555s 99s 22m +2m",           "",                   "三暗刻",                        2},
    {"(123m) 111p 333p 555s 99s 22m +2m",           "drawn",              "莊家 自摸 四暗刻",              7},
    {"777m 111p 333p 555s 999s 2m +2m",             "",                   "門清 五暗刻 碰碰胡 獨聽",       14},
    {"(1111m) (2222p) (3333s) (9999s) (456m) 7p +7p", "",                 "全求 四槓",                     10},
    {"(123m) 456p 789s 222s 99p 34m +5m",           "banker streak",      "莊家",                          5},
    {"(123m) 456p 789s (2222s) 99p 34m +5m",        "drawn kong last",    "莊家 自摸 海底撈月 槓上開花",   4},
    {"123m 456p 789s 222s 99p 34m +5m",             "banker drawn first", "莊家 門清自摸 天胡",            28},
    {"123m 456p 789s 222s 99p 34m +5m",             "first",              "門清 地胡",                     17},
    {"123m 456p 789s 222s 99p 34m +5m",             "banker ready atOnce", "莊家 門清 天聽",               10},
    {"123m 456p 789s 222s 99p 34m +5m",             "ready atOnce",       "門清 地聽",                     5},
    {"(123m) 456p 789s 222s 99p 34m +5m",           "ready robbed",       "搶槓胡 聽牌",                   2},
    {"(123m) 456p 789s 222s 99p 34m +5m",           "gold",               "金牌",                          10},
    {"12345678f",                                   "flowers",            "八仙過海",                      8},
    {"1234567f",                                    "flowers",            "七搶一",                        8},
};
// clang-format on

const std::vector<Tile> kGold = test::ReadTiles("3m 2s 7z");
// The gold row shows the sum: its hand holds two 3m and three 2s, melds included, and no 7z. Five
// gold tiles at 2 tai each make 10, and the hand itself is worth 0.
constexpr int kGoldTai = 2;

Tw16MjFanTypes Count(const Case& row) {
    // Seat 0 wins and seat 1 is the shooter. The 8f of seat 1 is the flower missing from the row
    // "1234567f", which makes that row 七搶一.
    Players players{test::RecordOf(row.hand), test::RecordOf("8f")};
    tagPLAYER_ori& own = players[0];
    own.userId = 7;
    // The negation gives 0, which is east, if the word is there, and otherwise 1, which is south.
    own.seatWind = !row.Says("east");
    own.bFirstDiu = own.bServerFirstHu = row.Says("first");
    own.declaredReady = row.Says("ready");
    own.bSListen = row.Says("atOnce");
    PLAYDATA play;
    // Seat 2 is neither the winner nor the shooter, so by default the dealer has no part in a win
    // by discard.
    play.dealerSeat = row.Says("banker") ? 0 : 2;
    // The winner's own seat 0 stands here for a self-drawn win, and the shooter's seat 1
    // otherwise. On a self-drawn win the dealer pays as well, which is why the "drawn" rows list
    // 莊家 even if the winner isn't the banker.
    play.currentSeat = play.drawingSeat = !row.Says("drawn");
    // This is 0 for the last tile and 1 for the others.
    play.cntGet = !row.Says("last");
    play.ownKong = row.Says("kong");

    Tw16MjFanTypes counter;
    // A streak of 2 adds 4 tai to the 1 for the banker, which gives the 5 of the "banker streak"
    // row.
    counter.settings.streak = row.Says("streak") ? 2 : 0;
    // The options exclude each other here: in a row with both words, "winds" would win and the
    // gold cards would not count.
    counter.settings.ruleOptions = row.Says("winds") ? Mj::RuleOption::WindByWind : row.Says("gold") ? Mj::RuleOption::GoldCards : 0;
    counter.settings.goldCards = kGold;
    // This is the winner's userId in all rows, so it is the robbed tile, set on the next line,
    // that sets the "robbed" row apart.
    counter.settings.kongRobber = 7;
    if (row.Says("robbed")) counter.settings.robbedTile = own.hand[kDrawnSlot];
    counter.CalculateResult(players, play, 0, kGoldTai);
    // The flower rows have no tiles in the hand. Their pattern comes from this extra call, which
    // follows the normal count.
    if (row.Says("flowers")) counter.CountFlowerWin(players, 0);
    return counter;
}

int DealersTai(const Case& row) {
    const tagPLAYER_ori own = test::RecordOf(row.hand);
    house::Hand hand;
    // The drawn slot is left out because the dealer's code takes the winning tile apart from the
    // concealed ones; counting it here as well would give the hand one tile too many.
    for (const Tile tile : std::span(own.hand).first(kDrawnSlot)) {
        // A hand with melds has empty slots, which have no index to count.
        if (tile) ++hand.concealed[tile.Index()];
    }
    std::ranges::copy(Filled(own.melds), std::back_inserter(hand.melds));
    std::ranges::copy(Filled(own.flowers), std::back_inserter(hand.flowers));
    hand.seatWind = !row.Says("east");
    // The dealer states the opposite of what the client does: a win in the first round of turns is
    // one before the winner has thrown.
    hand.hasThrown = !row.Says("first");
    hand.madeKong = row.Says("kong");
    hand.isDeclared = row.Says("ready");
    hand.declaredAtOnce = row.Says("atOnce");
    // The gold tiles are passed just for the gold rows, whereas the client gets them each time and
    // lets ruleOptions decide.
    return house::TaiOf(house::Patterns(hand, {.tile = own.hand[kDrawnSlot],
                                               .isSelfDrawn = row.Says("drawn"),
                                               .isRobbed = row.Says("robbed"),
                                               .isLastTile = row.Says("last"),
                                               .isBanker = row.Says("banker"),
                                               .bankerPays = row.Says("drawn"),
                                               .streak = row.Says("streak") ? 2 : 0,
                                               .windByWind = row.Says("winds"),
                                               .goldCards = row.Says("gold") ? kGold : house::Tiles(),
                                               .goldTai = kGoldTai}),
                        true);
}

TEST(MahjongTai, HandsAreWorthWhatTheirPatternsAddUpTo) {
    for (const Case& row : kCases) {
        const Tw16MjFanTypes counter = Count(row);
        std::string names;
        for (int id = 0; id < Tai::Count; ++id) {
            const std::string name = Tw16MjFanTypeTable[id].name;
            // The table's names can carry more text after a space, and the rows list the first
            // word. Without a space, find returns npos and substr keeps the whole name.
            if (counter.Hits()[id]) names += (names.empty() ? "" : " ") + name.substr(0, name.find(' '));
        }
        EXPECT_EQ(names, row.patterns) << row.hand;
        EXPECT_EQ(counter.GetTotalResultTai(), row.tai) << row.hand;
        // Flower wins are skipped because such a row has no winning tile to pass to the dealer's
        // count.
        if (!row.Says("flowers")) EXPECT_EQ(DealersTai(row), row.tai) << row.hand;
    }
}

TEST(MahjongTai, AResultNamesTheStreakAndSkipsUnknownPatterns) {
    PatternHits hits;
    hits.fill(1);
    // For the banker the number of hits is the streak plus one: 2 hits name a streak of one and 11
    // a streak of ten. With 12 the words for the streak are left out and the plain name remains.
    for (const auto& [hit, name] : {std::pair(1, "莊家 "), {2, "莊家 莊家連一拉一"}, {11, "莊家 莊家連十拉十"}, {12, "莊家 "}}) {
        hits[Tai::Banker] = static_cast<std::uint8_t>(hit);
        EXPECT_EQ(GetResultName(hits, Tai::Banker), name);
    }
    // All hits are 1, so an empty name or a worth of 0 comes from the unknown id and not from a
    // pattern that was missed.
    EXPECT_EQ(GetResultName(hits, 52), "");
    EXPECT_EQ(GetResultTai(hits, 99), 0);
}

}
