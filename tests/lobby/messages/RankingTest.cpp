/*
 * Follows a player's rank from the simulated platform to the ranking icon of a table and to the
 * ranking window opened by GameRanking. Sit joins a room, waits for its ranking model and builds
 * the panel from it, so each test begins with it; Win and Hold work on that panel. Win reports a
 * round and waits until the rank has changed, while Hold reads the list that is visible only as
 * long as the icon is pressed. The tests then compare these ranks with each other, across contests
 * and after the player has left and come back.
 */
#include <gmock/gmock.h>

#include "app/settings/UserPreferences.h"
#include "engine/text/Label.h"
#include "lobby/ranking/GameRanking.h"
#include "lobby/ranking/RankingPanel.h"
#include "models/contests/RankingMultipleModel.h"
#include "net/settings/ReleaseVersion.h"
#include "tests/support/InLobby.h"

using namespace PvMobile;
using namespace std::chrono_literals;

namespace {

constexpr GameClientId kGame{200};  // none of the lobby's games has this number

/// The ranking icon of a table, in a room with a contest.
class Ranking : public testing::Test {
protected:
    void Sit(const std::string& theme) {
        player.user.Join(kGame, theme, {});
        const UserPreferences& preferences = *UserPreferences::Instance();
        // The model arrives some time after the join. Until then the pointer is null and there is
        // nothing to create the panel from.
        ASSERT_TRUE(player.Await([&] { return preferences.RequireMultipleRankingModel(kGame) != nullptr; }));
        panel = RankingPanel::Create(preferences.RequireMultipleRankingModel(kGame), player.user.GetUserClient());
        panel->SetIconPosition(kIcon);
        panel->SetIsShowRankingIcon(true);
        panel->SetThemeScore(100);
        player.app.Add(panel->GetPanel(), 100);
        player.app.Add(panel.Get(), 100);
        ASSERT_TRUE(player.Await([&] { return player.Find("RankingIcon"); }));
        player.Run(1s);
    }
    void Win(const std::string& theme, int money) {
        // The rank before the report is the reference for the wait, so the money must be enough to
        // change the rank. A win that leaves it as it was would run into the time limit.
        const int before = panel->GetPlayerRank();
        player.platform.ReportRound("ana", theme, 100, money);
        ASSERT_TRUE(player.Await([&] { return panel->GetPlayerRank() != before; }));
        player.Run(1s);
    }
    /// Holds the icon. Returns the rank in the middle row of the ranking that appears, and the name there if the row is highlighted.
    std::string Hold(const std::string& picture) {
        // The icon stays pressed until the rows have been read, because releasing it takes the
        // list away, as the last check confirms.
        player.app.Press(kIcon);
        player.Run(1s);
        player.Picture(picture);
        const auto text = [&](const char* name) { return static_cast<engine::Label*>(player.Find(name))->Text(); };
        // The blank is added even without a highlighted row: "2 " means rank 2 without the
        // player's name, and "-- " means no rank at all.
        const std::string row = text("rank1") + " " + (player.Find("highlight") ? text("name1") : "");
        player.app.Release(kIcon);
        player.Run(1s);
        EXPECT_FALSE(player.Find("rank1"));
        return row;
    }

    // Sit places the icon here and Hold presses the same point, so the two can't drift apart.
    static constexpr engine::Vec2 kIcon{60, 480};
    InLobby player{{.changes = R"({"contests": {"list": [{"name": "接續賽", "theme": "Echo1", "begins": 10, "rivalsBest": 0}]}})"}};
    // Null until Sit has run.
    engine::Strong<RankingPanel> panel;
};

TEST_F(Ranking, TheOwnRowMovesUpAndTheScriptShowsTheSameRank) {
    Sit("Echo1");
    EXPECT_EQ(Hold("ranking-none"), "2 ");
    Win("Echo1", 1000);
    const int low = panel->GetPlayerRank();
    Win("Echo1", 30000);
    const int rank = panel->GetPlayerRank();
    // A smaller number is a better rank.
    EXPECT_LT(rank, low);
    EXPECT_EQ(Hold("ranking"), std::to_string(rank) + " 安娜");

    // The second round proves that the window can be opened again after it was closed, with the
    // same rank.
    for (int time = 0; time < 2; ++time) {
        GameRanking::Instance()->RunShowContest(kGame, LOBBY_LAYER_NONE);
        ASSERT_TRUE(player.AwaitText("你是第 " + std::to_string(rank) + " 名"));
        player.Run(1s);
        player.Picture("ranking-script");
        player.TapText("獎項");
        EXPECT_TRUE(player.Shows("ｉ幣 100000"));
        // Contains compares whole texts, so the amount with its unit, found by the check above,
        // doesn't match here. Only a bare number would.
        EXPECT_THAT(player.Texts(), testing::Not(testing::Contains("100000"))) << "the headline has no rank, so it isn't listed";
        player.Picture("ranking-awards");
        player.Tap("close");
        ASSERT_TRUE(player.Await([&] { return !player.Find("rankingTitle"); }));
    }
}

TEST_F(Ranking, TheRankingOfAnotherGameLiesOverTheFirstAndBothCanBeClosed) {
    Sit("Echo1");
    for (const GameClientId game : {kGame, GameClient::BigTwo}) {
        GameRanking::Instance()->RunShowContest(game, LOBBY_LAYER_NONE);
        player.Run(1s);
    }
    // Both windows have the same title node. After the first close it is still found, because the
    // other ranking lies there; after the second it must be gone.
    for (const bool isOneLeft : {true, false}) {
        player.Tap("close");
        player.Run(1s);
        EXPECT_EQ(player.Find("rankingTitle") != nullptr, isOneLeft);
    }
}

TEST_F(Ranking, RankStillMovesAfterThePlayerHasJoinedTheRoomAgain) {
    Sit("Echo1");
    Win("Echo1", 1000);
    // The panel outlives the sitting. It is told of the departure before the player leaves, and
    // later receives the new model through OnJoinGame instead of being created again.
    panel->OnLeaveGame();
    player.user.Leave(kGame);
    ASSERT_TRUE(player.Await([&] { return player.user.IsLeft(kGame); }));
    player.Run(1s);
    player.user.Join(kGame, "Echo1", {});
    const UserPreferences& preferences = *UserPreferences::Instance();
    ASSERT_TRUE(player.Await([&] { return preferences.RequireMultipleRankingModel(kGame) != nullptr; }));
    panel->OnJoinGame(preferences.RequireMultipleRankingModel(kGame));
    player.Run(1s);
    Win("Echo1", 30000);
    EXPECT_EQ(Hold("ranking, second sitting"), std::to_string(panel->GetPlayerRank()) + " 安娜");
}

TEST_F(Ranking, TheNextContestBeginsWithoutTheStandingsOfTheLast) {
    Sit("Echo1");
    // The win gives the panel a standing first; otherwise the empty row at the end would prove
    // nothing about clearing it.
    Win("Echo1", 30000);
    player.platform.EndContests("Echo1");
    player.platform.Forward(10min);
    player.Run(1s);
    EXPECT_EQ(Hold("ranking, next contest"), "-- ") << "nobody has a rank yet";
}

TEST_F(Ranking, ARoundRankingCountsItsRounds) {
    Sit("Echo2");
    Win("Echo2", 5000);
    // Only the end of the row is checked. Since Hold adds the name just for a highlighted row,
    // this shows that the player is listed, whatever the rank.
    EXPECT_THAT(Hold("ranking-rounds"), testing::EndsWith("安娜"));
}

TEST_F(Ranking, TheIconFlashesInAMultiplierPeriodOnly) {
    Sit("Echo1");
    // The wait is expected to fail: three seconds without a flash. After half an hour has been
    // skipped, the same limit must be enough for one to appear.
    EXPECT_FALSE(player.Await([&] { return player.Find("RankingFlash"); }, 3s));
    player.platform.Forward(30min);
    EXPECT_TRUE(player.Await([&] { return player.Find("RankingFlash"); }, 3s));
}

}
