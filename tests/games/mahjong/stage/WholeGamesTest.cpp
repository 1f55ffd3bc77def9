#include "bridges/LuaPlayerInfo.h"
#include "core/records/SharedBufferChunk.h"
#include "games/mahjong/rules/tai/TaiTable.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "games/mahjong/wire/Career.h"
#include "lobby/gifts/RatingPrizeLayer.h"
#include "lobby/stage/LobbyStage.h"
#include "models/PokerServiceManager.h"
#include "models/player/GameRecord.h"
#include "tests/games/mahjong/stage/AtTable.h"
#include "tests/support/Runs.h"
#include "tests/support/TraceLines.h"

namespace {

using namespace LumoMJ;
using namespace test;

class MahjongByTouch : public testing::TestWithParam<const char*> {};

/// Checks that the result on the screen names every pattern of the server's record, and that the players' money is the same as there.
void ExpectTheServersResult(AtTable& ana) {
    const auto win = ana.Table()->getMjGP().As<Tw16::MjServerPlayWin>();
    for (int id = 0; id < Tai::Count; ++id) EXPECT_TRUE(win.patterns[id] == 0 || ana.ResultSays(GetResultName(win.patterns, id))) << id;
    for (int place = 0; place < kSeats; ++place)
        EXPECT_EQ(static_cast<std::int32_t>(Player[GetPlayerIndex(ReplacementPlayerID(place))].money), win.totals[place]);
}

// A short run plays the first round at the gold table. A long run plays a whole game in each of `kRooms`; at the gold table, that is a wind
// round.
TEST_P(MahjongByTouch, TheScreenShowsTheDealersTilesAndResults) {
    AtTable ana(GetParam(), {}, 11);
    TraceLines warnings(Velkor::Trace::Warning);
    ana.Sit();
    for (int hands = test::Runs(1, 100); hands > 0 && !ana.ShowsFinalResult() && !HasFailure(); --hands) {
        ana.PlayUntil("the end of the round", [] { return gp->handEnded; });
        ana.UntilResult();
        ExpectTheServersResult(ana);
        ana.Picture(std::string(GetParam()) + " result");
        ana.PlayUntil("the next round or the final result", [&] { return !gp->handEnded || ana.ShowsFinalResult(); });
    }
    EXPECT_GT(ana.comparisons, 5);  // a game may be a single short round
    EXPECT_FALSE(warnings.Has("StopAtState"));
}

const char* const kRooms[] = {"MJ_Gold", "MJ_303", "MJ_Contest", "MJ_Rich"};
INSTANTIATE_TEST_SUITE_P(, MahjongByTouch, testing::ValuesIn(kRooms, kRooms + test::Runs(1, 4)),
                         [](const auto& info) { return info.param; });

std::uint32_t CommandsInUse() {
    using Velkor::SharedBufferChunk;
    return SharedBufferChunk::GetNumAllocatedChunks() - SharedBufferChunk::GetNumPooledChunks();
}

TEST(MahjongGames, PlayerWinsTwoGamesAndTheLobbyShowsBoth) {
    AtTable ana("MJ_303", {}, 1, R"(, "titles": {"roundsPerLevel": 1}, "ratingPrize": {"users": ["ana"], "kind": 2})");
    TraceLines warnings(Velkor::Trace::Warning);
    const std::string hand = "banker: me; me: 123m 456m 789m 123p 55z 23s; draws: 1s";
    ana.Begin(hand);
    ana.UntilOffered(MENU_HU);
    ana.platform.Broadcast(L"恭喜中獎");
    ana.Until("the marquee", [&] { return ana.Shows("恭喜中獎"); });
    ana.Pass(2s);
    ana.Picture("marquee");
    ana.PlayToFinalResult();
    ana.Picture("final result");
    const std::uint32_t commands = CommandsInUse();

    ana.Lay("dice: 123; " + hand);
    ASSERT_TRUE(ana.TapButton(ana.Table()->getFinalResultLayer(), FinalResultLayer::Continue));
    ana.Until("the wait for a table", [&] { return ana.Find("WaitJoinLayer"); });
    ana.UntilOffered(MENU_HU);
    EXPECT_FALSE(ana.ShowsFinalResult() || ana.Find("WaitJoinLayer"));
    EXPECT_TRUE(ana.Find("role1") && ana.Find("role2") && ana.Find("role3"));
    ana.PlayToFinalResult();
    ana.Until("no more waiting commands than a game ago", [&] { return CommandsInUse() <= commands; }, 5s);
    EXPECT_FALSE(warnings.Has("Unknown PassCommand Type"));
    ana.Leave();

    EXPECT_EQ(ana.PageType(), PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN);
    EXPECT_GT(ana.Money(), 100000u);
    EXPECT_EQ(ana.Money(), ana.platform.Money("ana"));
    EXPECT_EQ(PvMobile::StoredGameRecords(ana.user.GetAccountId()).gameRecords.size(), 2u);
    ana.Until("the player's new career record", [] { return PvMobile::LuaPlayerInfo::GetInstance()->MahjongRecord()->winBySelf == 2; });
    ana.Until("the notice of the task that the player finished at the table", [&] { return ana.Shows("今天玩2局"); });

    // Nothing in the app creates the invitation to rate the app. If somebody adds the invitation, it must appear after a big win like this.
    ana.Stage()->AddChild(PvMobile::RatingPrizeLayer::Create(), 1000);
    Pv2::PokerServiceManager::Instance()->GetRatingPrizeModel()->AskHasRatingPrize();
    ana.Until("the invitation to rate the app", [&] { return ana.Shows("贏牌評價後獎勵立即送給您"); });
    ana.Pass(1s);
    ana.Picture("rating prize");
}

}
