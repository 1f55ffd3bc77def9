#include <gmock/gmock.h>

#include "games/zavir13/stage/PlayStage.h"
#include "tests/support/InLobby.h"
#include "tests/support/Shown.h"

// Tests the table inside the whole app, with the practice platform as the server.
namespace Zavir13 {
namespace {

using namespace std::chrono_literals;

TEST(ThirteenPlay, TheTableCoversTheLobbyAndAPlayerWhoQuitsPaysForTheRound) {
    InLobby player(
        {.changes = R"({"seed": 13, "games": [{"name": "Zavir13", "themes": [{"name": "P13Game_1", "own": {"botArrival": 100}}]}]})"});
    player.Open(PvMobile::LOBBY_LAYER_POKER_13);
    std::vector<engine::Vec2> lobbyButtons;
    for (const char* name : {"HeadBtn", "ChangeStarBtn", "room1"}) lobbyButtons.push_back(test::Middle(*player.Find(name)));
    // A weak hand, against an opponent who has six pairs. So the player loses the round.
    player.platform.Lay("P13Game_1", "2C 2D 3H 3S 4C 5D 7H 8S 9C TD QH KS KC  4D 4H 6C 6D 7C 7D 9D 9H JC JD AC AD QS");
    const std::uint32_t before = player.Money();
    player.Tap("room0");
    ASSERT_TRUE(player.Await([&] { return player.Find("dealBanner"); }));
    player.platform.Broadcast(L"恭喜中獎");
    for (const engine::Vec2 place : lobbyButtons) player.app.Tap(place);
    player.Tap("suggestion0");
    player.Tap("send");
    EXPECT_EQ(player.PageType(), PvMobile::LOBBY_LAYER_POKER_13);
    EXPECT_THAT(player.Texts(), testing::Contains("恭喜中獎").Times(1))
        << "only the table's marquee must show the text, not the lobby's too";

    player.Tap("system");
    player.Run(0.5s);
    player.Tap("leave");
    EXPECT_THAT(player.AnswerBox(), testing::HasSubstr("也會計算輸贏"));
    ASSERT_TRUE(player.Await([&] { return !player.Find("playStage"); }));
    EXPECT_TRUE(player.Await([&] { return player.Money() == player.platform.Money("ana") && player.Money() < before; }, 10s))
        << "the app has " << player.Money() << ", the platform " << player.platform.Money("ana") << ", and before the round it was "
        << before;
}

// While the player is in another app, their showdown stands still, and the other players wait for a few minutes at most.
TEST(ThirteenPlay, PlayerWhoTakesACallDuringTheShowdownPlaysOn) {
    InLobby player({.changes = R"({"games": [{"name": "Zavir13", "themes": [{"name": "P13Game_1", "own": {"botArrival": 100},
        "setting": {"roundCount": 12}}]}]})"});  // the test needs three rounds; by default, the room has two
    player.Open(PvMobile::LOBBY_LAYER_POKER_13);
    player.Tap("room0");
    for (const InLobby::Seconds call : {50s, 100s}) {
        player.Tap("suggestion0");
        player.Tap("send");
        ASSERT_TRUE(player.Await([&] { return player.Find("showdown"); }));
        player.Run(8s);
        player.GoAway(call);
        ASSERT_TRUE(player.Await([&] { return player.Find("suggestion0"); }, 90s)) << call.count();
    }
}

}
}
