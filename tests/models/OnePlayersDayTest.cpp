/*
 * Follows one player through a day of wins, a box, a task, a sign-in, a slot game and the sale of
 * an item, then signs in another player and returns to the first. The test keeps the expected
 * balance in `money` and raises it beside the real one. `Standing` gathers progress, items and
 * ranks in a tuple, so that the evening can be compared with the state after the return. The
 * ranking model of the table works through its commands when told to, which the fixture does in
 * each frame.
 */
#include <gmock/gmock.h>

#include "app/settings/UserPreferences.h"
#include "models/chance/PokerSlotModel.h"
#include "models/contests/PassMessageModel.h"
#include "models/contests/RankingMultipleModel.h"
#include "models/items/VitemManager.h"
#include "models/missions/BoxMissionModel.h"
#include "models/missions/PrizeActivityModel.h"
#include "models/player/SignInModel.h"
#include "tests/support/Treasury.h"

using namespace Pv2;
using namespace testing;

namespace {

// The usual world of the practice platform, but with a single contest, whose rivals keep their scores of 1000, 750, 562 …, and with a task
// that one win finishes.
constexpr char kWorld[] = R"({"prizeActivities": {"groups": [{"name": "每日任務", "tasks": [{"name": "今天贏5局", "target": 1}]}]},
    "contests": {"list!": [{"name": "sum", "theme": "Echo1", "rivalsBest": 1000, "rivalsPace": 0}]}})";
constexpr std::uint16_t kEcho = 1;
constexpr std::uint32_t kWinTwice = 12;                   // a mission of the game's season
constexpr std::uint32_t kDailyTasks = 1, kPlayTwice = 1;  // a group of tasks in the lobby, and its first task
constexpr std::uint32_t kShard = 1, kBronze = 2, kBronzeRecipe = 1;

struct OnePlayersDay : Test {
    OnePlayersDay() {
        // The check for a table is needed because there is none before `SitDown`, nor during a
        // change of player.
        player.EachFrame([this] {
            while (table && !table->IsIdle()) table->ProcessRankingCommand();
        });
    }

    std::shared_ptr<BoxMissionModel> Boxes() const { return player.manager.GetBoxMissionModel(); }
    std::shared_ptr<PrizeActivityModel> Tasks() const { return player.manager.GetPrizeActivityModel(); }

    void SitDown() {
        player.Join("Echo1");
        table = PvMobile::UserPreferences::Instance()->RequireMultipleRankingModel(PvMobile::GameClientId{1});
        player.Settle();
        // Moves the missions from the lobby to the season of the game, so that `GetSetting` then
        // gives the season with `kWinTwice`.
        Boxes()->ReCheckMission(kEcho);
        player.Settle();
    }

    void Win(int money) {
        // The payment changes the balance, while the report counts for missions and contest. After
        // wins of 600 and 300, the test expects 900 more, not 1800.
        player.platform.Pay("ana", money);
        player.platform.ReportRound("ana", "Echo1", 100, money);
        player.Settle();
    }

    void ClaimBoxAndTask() {
        Boxes()->ReqMissionAward(1);
        Tasks()->RequestReceivePrize(kPlayTwice);
        player.Settle();
    }

    /// Returns the player's rank at the table, and in the lobby's copy of the contest.
    std::pair<int, int> Ranks() {
        const auto contests = player.manager.GetPassMessageModel();
        contests->RequsetPreRankingInfo(kEcho);
        player.Settle();
        RankingInfoWithRankingId standing;
        contests->GetRankingInfoWithRankingId(1, standing);
        return {table->GetDefaultRankingModel()->GetRankOrderInfoGroup().orders.at(0).rank, standing.playerRankInfo.myRank};
    }

    void SignInAnew(const std::string& user) {
        // Lets go of the table first, so that the frame handler doesn't go on working with the
        // model of the player who is leaving.
        table.reset();
        player.Leave();
        player.SignIn(user);
        treasury.Open();
        // `Standing` counts items, so those of the new player have to be loaded again.
        treasury.Load();
        EXPECT_TRUE(player.Await([&] { return player.manager.GetSignInModel()->GetIsHaveSigninData(); }));
        SitDown();
    }

    /// Returns the player's progress, items and ranks, for a comparison.
    auto Standing() {
        BoxMissionAchievementsData season;
        Boxes()->GetMissionAchievements(Boxes()->GetSetting().id, season);
        PlayerAchievementsNew task;
        Tasks()->GetAchievement(kDailyTasks, kPlayTwice, task);
        const auto* const items = PvMobile::VitemManager::Instance();
        return std::tuple(season.score, season.boxStates.at(0).received, task.value, player.manager.GetSignInModel()->GetIsTodaySignIn(),
                          items->GetVitemCount(kShard), items->GetVitemCount(kBronze), Ranks());
    }

    SignedIn player{{.changes = kWorld}};
    Treasury treasury{player};
    std::shared_ptr<RankingMultipleModel> table;
};

}

TEST_F(OnePlayersDay, PrizesArePaidOnceAndOnlyToTheirWinner) {
    std::uint32_t money = player.Money();
    treasury.Load();
    SitDown();
    const BoxMissionRequestItem take{Boxes()->GetSetting().id, kWinTwice, 1};
    Boxes()->RequestChangeState(&take);
    player.Settle();

    Win(600);
    // With 600, the player stands behind the rivals with 1000 and 750. The next win makes it 900,
    // which is second.
    EXPECT_THAT(Ranks(), Pair(3, 3));
    Win(300);
    EXPECT_THAT(Ranks(), Pair(2, 2));
    money += 600 + 300;
    FinishedTasks finished;
    Boxes()->GetIsComplete(finished);
    EXPECT_THAT(finished, ElementsAre(Pair("贏2局", "2/2")));

    ClaimBoxAndTask();
    // The macro evaluates its arguments once, so `money` grows by exactly one box and one task
    // while it is compared.
    EXPECT_EQ(player.Money(), money += 200 + 200);
    ClaimBoxAndTask();
    EXPECT_EQ(player.Money(), money);

    player.manager.GetSignInModel()->RequestDoSign({});
    player.Settle();
    EXPECT_EQ(player.Money(), money += 200);

    // The result has to be fixed before the bet, which costs 1000 and wins 3000.
    player.platform.StopSlotAt(3, 8, 3);
    player.manager.GetPokerSlotModel()->PlayerBet(PokerSlotMode::Small);
    money += 3000 - 1000;
    EXPECT_TRUE(player.Await([&] { return player.Money() == money; }));

    // The recipe turns three shards into one bronze medal, and one medal is then sold for 80.
    treasury.inventory->RequestCompose(kBronzeRecipe);
    player.Settle();
    treasury.Sell(kBronze);
    player.Settle();
    EXPECT_EQ(player.Money(), money += 80);

    // At first, the player had eleven shards and three bronze medals. The first win brought a shard.
    const auto evening = Standing();
    EXPECT_THAT(evening, FieldsAre(20, 1, 2, true, 11 + 1 - 3, 3 + 1 - 1, Pair(2, 2)));

    SignInAnew("bob");
    // Bob has no share in what ana did, and rank 0 stands for a player without a place in the
    // contest.
    EXPECT_THAT(Standing(), FieldsAre(0, 0, 0, false, 0, 0, Pair(0, 0)));
    EXPECT_EQ(player.Money(), 5000u);

    SignInAnew("ana");
    // Claims once more after the return. This must change neither the progress nor the balance, on
    // the client or on the platform.
    ClaimBoxAndTask();
    EXPECT_EQ(Standing(), evening);
    EXPECT_FALSE(Boxes()->GetIsComplete(finished));
    EXPECT_EQ(player.Money(), money);
    EXPECT_EQ(player.platform.Money("ana"), money);
}
