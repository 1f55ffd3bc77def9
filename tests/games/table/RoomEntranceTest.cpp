/*
 * Follows a player from a contest's page into its room and checks where the app goes while the
 * room is slow, or when it gives no seat. StartContest() does the way in for both parameterized
 * tests, and each of them then adds its own disturbance. A last test, without parameters, opens a
 * room list while the server has yet to let the player out of the slot machine's room.
 */
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"
#include "ui/layers/LoadingView.h"

// Most of these tests enter a room from the page of a contest. That page asks for the room and leads to the game's room list, which may
// open before the room has answered.
namespace {

using namespace PvMobile;
using namespace std::chrono_literals;

struct Entrance {
    const char* name;
    LOBBY_LAYER_TYPE page;
    const char* game;  // name in practice/world
    const char* room;
    LOBBY_LAYER_TYPE after;  // the page that follows if the room gives no seat
};
void PrintTo(const Entrance& entrance, std::ostream* out) { *out << entrance.name; }

// clang-format off
const Entrance kEntrances[] = {
    {"BigTwo",    LOBBY_LAYER_BIG_2,      "Ruv2",      "Ruv2_2",      LOBBY_LAYER_BIG_2},
    {"Thirteen",  LOBBY_LAYER_POKER_13,   "Zavir13",   "P13Game_1",   LOBBY_LAYER_POKER_13},
    {"Fantan",    LOBBY_LAYER_FAN_TAN,    "Fantan",    "FTGame_1",    LOBBY_LAYER_FAN_TAN},
    {"Blackjack", LOBBY_LAYER_BLACK_JACK, "BlackJack", "BlackJack_1", LOBBY_LAYER_MAIN},
};
// clang-format on

class RoomEntrance : public testing::TestWithParam<Entrance> {
protected:
    // The lag is set only after the pages are open, so that it slows the answer to the contest's
    // start and not the way there.
    void StartContest() {
        player.Open(game.page);
        for (const char* tap : {"optionContests", "contestInfo"}) {
            player.Tap(tap);
            player.Run(1s);
        }
        practice::Lag::Set(1500, 1500);
        player.Tap("contestStart");
    }

    // This must stay above `player`: members are initialized in the order of their declaration,
    // and the player's world needs the name of the room.
    const Entrance& game = GetParam();
    InLobby player{{.changes = std::string(R"({"contests": {"list": [{"name": "入口賽", "theme": ")") + game.room + "\"}]}}"}};
};

TEST_P(RoomEntrance, OpensNoOtherPageBeforeTheRoomHasAnswered) {
    StartContest();
    // A seat shows either as the panel that waits for other players or as the table itself.
    const auto isSeated = [this] { return !player.All<WaitJoinLayer>().empty() || player.Find("playStage"); };
    // 600 frames of 0.033 seconds are about 20 seconds. In every frame without a loading view, the
    // profile button is tapped if it is there, as an impatient player would do.
    for (int frame = 0; frame < 600 && !isSeated(); ++frame) {
        const engine::Node* const profile = player.Find("HeadBtn");
        if (profile && !LoadingView::Instance()->getIsLoading()) player.Tap(*profile);
        player.app.Step(0.033f);
        ASSERT_NE(player.PageType(), LOBBY_LAYER_RECORD) << "the lobby has opened the career page after " << frame << " frames";
    }
    EXPECT_TRUE(isSeated());
}

TEST_P(RoomEntrance, LeadsOutOfARoomThatGivesNoSeat) {
    // The high number of times keeps the fault in force even if the app asks again.
    player.platform.FaultGame({.game = game.game, .times = 1000000});
    StartContest();
    player.AnswerBox();
    EXPECT_TRUE(player.AwaitPage(game.after));
    EXPECT_TRUE(player.Await([] { return !CrossGame::Instance()->IsJoined(); }));
}

// While the slot machine's page is open, the player is in a room of Big Two.
TEST(RoomList, ShowsAlthoughTheSlotIsStillBeingLeft) {
    InLobby player;
    player.Open(LOBBY_LAYER_BIG_2);
    player.Tap("room0");
    // The seat must exist before the hub can remove it below.
    ASSERT_TRUE(player.Await([&] { return !player.All<WaitJoinLayer>().empty(); }));
    player.platform.Run(
        [](practice::Hub& hub) { hub.GetPlayer("ana").Seats().at(0)->Remove(Pv2::LeaveGameReason::GameServerDisconnected); });
    player.AnswerBox();
    player.Back();
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

    player.Open(LOBBY_LAYER_SLOT);
    // The request to leave gets no answer, so the main page opens while the server still counts
    // the player as in the slot's room.
    player.platform.Fault({.kind = practice::Fault::Ignore, .command = Pv2::U2B_REQUEST_LEAVE_GAME});
    player.Tap("slotBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    engine::Events::Send(LobbyEvent::kButton, LOBBY_LAYER_BIG_2, 0);
    EXPECT_TRUE(player.Await([&] { return player.Find("room0") && !LoadingView::Instance()->getIsLoading(); }, 10s));
}

INSTANTIATE_TEST_SUITE_P(, RoomEntrance, testing::ValuesIn(kEntrances), [](const auto& info) { return info.param.name; });

}
