/*
 * Checks the mahjong data that the screens draw on: seats, the dealer's streak, the deal, the
 * wall, discards and texts. The functions work on shared global state such as Player, VT, GameID
 * and gp, so a test first fills what it needs and then calls them in the order of a real round.
 * SeatFour prepares the four players and the local one for the tests that depend on seats.
 */
#include <gtest/gtest.h>

#include "games/mahjong/data/Game.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/stage/table/HandAccount.h"
#include "tests/games/mahjong/Hands.h"

namespace {

using namespace LumoMJ;
using test::ReadTiles;
using test::TilesText;

// The ids run from 10 to 13 and the second ids from 13 to 16, so 13 belongs to two players on
// purpose. A failed assertion ends only this function; the calling test goes on.
void SeatFour() {
    for (int seat = 0; seat < kSeats; ++seat) {
        Player[seat].userId = 10 + seat;
        Player[seat].secondId = 13 + seat;
    }
    GameID = 12;
    SetReplacementData({{1, 2, 3}, {11, 13, 12, 10}});
    ASSERT_TRUE(ReplacementViewtypeChange());
}

TEST(MahjongData, ScreenSeatsFollowTheSeatDrawFromTheLocalPlayerOn) {
    SeatFour();
    const auto views = [] { return std::array{Player[0].view, Player[1].view, Player[2].view, Player[3].view}; };
    // The local player 12 drew place 2 and gets view 0. Player 10 drew place 3 and so sits at 3 -
    // 2 = 1, and player 11 at place 0 wraps round to view 2.
    EXPECT_EQ(views(), (std::array{1, 2, 0, 3}));
    EXPECT_EQ(std::pair(VT[1].seat, VT[1].userId), std::pair(0, 10u));
    // For 13 the first id wins over the second id of player 0. An id of 0 finds nobody.
    EXPECT_EQ((std::array{GetSelfIndex(), GetPlayerIndex(13), GetPlayerIndex(14), GetPlayerIndex(0)}), (std::array{2, 3, 1, -1}));

    // The draws hold a second id instead of a first one, an unknown id, and an id that comes
    // twice. A refused draw must leave the former views in place.
    for (const Mj::BySeat<std::uint32_t> ids : {std::array{11u, 13u, 15u, 10u}, {12, 13, 99, 10}, {12, 13, 13, 10}}) {
        SetReplacementData({{1, 2, 3}, ids});
        EXPECT_FALSE(ReplacementViewtypeChange());
        EXPECT_EQ(views(), (std::array{1, 2, 0, 3}));
    }
}

TEST(MahjongData, TheDealersStreakGoesUpToTenByWinsAndUpToNineWithoutAWinner) {
    constexpr std::uint32_t kBanker = 11, kOther = 12, kNobody = 0;
    const std::tuple<std::uint32_t, int, int> kCases[] = {
        {kBanker, 9, 10}, {kBanker, 10, 0}, {kOther, 3, 0}, {kNobody, 8, 9}, {kNobody, 9, 0}};
    SeatFour();
    PlayDataMgr::Instance()->setPlayMaster(kBanker);
    for (const auto& [winner, before, after] : kCases) {
        gp->cycleCounter = before;
        Tw16::MjServerPlayWin win;
        win.winner = winner;
        HandAccount account;
        // PassBank decides by the winner that Open has taken from the record, so it must come
        // second.
        account.Open(win);
        account.PassBank();
        EXPECT_EQ(gp->cycleCounter, after) << "winner " << winner << ", after a streak of " << before;
    }
}

TEST(MahjongData, TheDealReplacesTheOwnFlowersAndLaysOutTheOthers) {
    SeatFour();
    // The sixteen tiles include two flowers. The replacements 7z and 1m take their places, so the
    // hand has sixteen tiles again.
    std::ranges::copy(ReadTiles("9m 3f 12345678p 1f 11223z"), gp->dealt.begin());
    std::ranges::copy(ReadTiles("7z 1m"), gp->replacements.begin());
    gp->flowers[0][0] = test::TileOf("8f");
    MJStartInit();
    MJAssignMJ();
    // The result is 3: two flowers of the local player and one of player 0.
    EXPECT_EQ(MJAssignMJ2(), 3);
    PlayerSortMJ(&Player[2].hand, &Player[2].flowers);
    EXPECT_EQ(TilesText(Player[2].hand), TilesText(ReadTiles("19m 12345678p 112237z")));
    EXPECT_TRUE(std::ranges::equal(Filled(Player[2].flowers), ReadTiles("13f")));
    EXPECT_EQ(Filled(Player[0].flowers).size(), 1u);
    EXPECT_EQ(Filled(Player[0].hand).size(), 16u);
}

TEST(MahjongData, TheTailIsTakenStackByStackUpperTileFirst) {
    std::vector<int> places;
    // The 144 places form stacks of two, the even one on top. After a stack is used up, the index
    // steps back to the one before, and from 0 and 1 it wraps to 142.
    for (gp->iTailGet = 2; places.size() < 5; places.push_back(gp->iTailGet)) calculateTailGet();
    EXPECT_EQ(places, (std::vector{0, 1, 142, 143, 140}));
}

TEST(MahjongData, PictureNumbersBecomeTilesAndFullDiscardsTakeNoMore) {
    // The pictures are numbered without gaps, but the codes start a new row for each kind: 26 ends
    // the third row of nine, 27 begins the honours and 34 the eight flowers. Numbers outside 0 to
    // 41 give the empty tile.
    for (const auto& [picture, code] : {std::pair(26, 0xFF28), {27, 0xFF30}, {34, 0xFF40}, {41, 0xFF47}, {42, 0xFFFF}, {-1, 0xFFFF}})
        EXPECT_EQ(IMG_TO_Mj_CODE(picture).value, code);
    for (int i = 0; i < 90; ++i) PlayerAddSeaMJ(Player[0], {0});
    EXPECT_EQ(Player[0].seaCount, 85);
}

TEST(MahjongData, TheTablesTextsLastUntilTheGameIsCleared) {
    TableInfo info(1, 100, 3, 0, 20, "");
    info.setWind(1, 3);
    EXPECT_EQ(info.themeName + "|" + info.firstText + "|" + info.stakeText + "|" + info.feeText + "|" + info.windText,
              "初级场|换3张|底/台 100/20||南風北");
    PlayDataMgr& data = *PlayDataMgr::Instance();
    data.setTableInfo(info);
    data.setowner("安娜");
    data.clearData();
    // Clearing removes the table's texts but keeps the owner, so only the name is left of the
    // joined text.
    EXPECT_EQ(data.getTableInfo().stakeText + data.getowner(), "安娜");
}

TEST(MahjongData, AGamesRulesNameItsTilesRoundsAndStakes) {
    // A round count of 0 stands for a quarter of a round, not for none.
    const std::tuple<MJKIND, int, const char*> kCases[] = {
        {MJKIND_16, 0, "16張 1/4圈\n100/20"}, {MJKIND_16, 1, "16張 1圈\n100/20"}, {MJKIND_13, 4, "13張 4圈\n100/20"}};
    for (const auto& [kind, rounds, text] : kCases)
        EXPECT_EQ(RulesText({.kind = kind, .base = 100, .taiValue = 20, .rounds = rounds}), text);
}

}
