/*
 * Checks what becomes of a seat that the player gives up while the table still waits for others.
 * RoomWait uses the back key and looks for the game's cancel command among the requests.
 * LateCancel loses the cancel on its way and lets the game begin anyway: then the player either
 * plays on or, if an answer arrives at the table, leaves. Both write the arrival of bots into the
 * practice world, since that decides when a table fills.
 */
#include <gmock/gmock.h>

#include "games/fantan/wire/Codes.h"
#include "games/mahjong/wire/Codes.h"
#include "games/ruv2/wire/Codes.h"
#include "games/table/wire/Seating.h"
#include "games/zavir13/wire/Codes.h"
#include "lobby/rooms/CommonThemeCell.h"
#include "net/link/LinkCommands.h"
#include "tests/support/AtGame.h"

// The player gives up while a panel waits for the table's other players. The table may fill before the player is out. So the app must
// cancel the seat: if it only left, that could cost the player coins.
namespace {

using namespace PvMobile;
using namespace std::chrono_literals;

// `room` is the room's name in the practice world, where its bots are held back, while `taps` lead
// to the same room through the app's pages. The two must match, or bots could fill the table
// during the wait.
struct Wait {
    const char* name;
    const char* game;  // name in practice/world
    const char* room;
    LOBBY_LAYER_TYPE page;
    std::vector<const char*> taps;
    int cancel;
};
void PrintTo(const Wait& wait, std::ostream* out) { *out << wait.name; }

// clang-format off
const Wait kWaits[] = {
    {"Mahjong",        "LumoMJ",  "MJ_303",     LOBBY_LAYER_LUMO_MJ_MAIN, {"room1"},                    Mj::ClientCode::CancelAssign},
    {"MahjongContest", "LumoMJ",  "MJ_Contest", LOBBY_LAYER_LUMO_MJ_MAIN, {"contests", "enterContest"}, Mj::ClientCode::CancelAssign},
    {"Thirteen",       "Zavir13", "P13Game_1",  LOBBY_LAYER_POKER_13,     {"room0"},                    Zavir13::PK13_CLIENT_GAME_AUTO_ASSIGN_CANCEL},
    {"Fantan",         "Fantan",  "FTGame_1",   LOBBY_LAYER_FAN_TAN,      {"room0"},                    Fantan::FT_CLIENT_GAME_AUTO_ASSIGN_CANCEL},
    {"BigTwo",         "Ruv2",    "Ruv2_1",     LOBBY_LAYER_BIG_2,        {"room0"},                    Ruv2::U2G_CANCEL_ALLOCATE},
};
// clang-format on

class RoomWait : public testing::TestWithParam<Wait> {};

TEST_P(RoomWait, EndsByTheBackKeyAndTheSeatIsCancelled) {
    const Wait& wait = GetParam();
    // Only the bots of this one room are held back, long enough for the panel to stay until the
    // back key.
    AtGame player({.changes = std::string(R"({"games": [{"name": ")") + wait.game + R"(", "themes": [{"name": ")" + wait.room +
                              R"(", "own": {"botArrival": 600000}}]}]})"});
    player.Open(wait.page);
    for (const char* tap : wait.taps) {
        player.Run(1s);
        player.Tap(tap);
    }
    player.UntilShown("WaitJoinLayer");
    player.Run(1s);
    player.Back();
    // Not every game has to ask before it leaves, so a box is answered only if one appears within
    // a second.
    if (player.Await([&] { return player.HasBox(); }, 1s)) player.AnswerBox();
    ASSERT_TRUE(player.Await([] { return !CrossGame::Instance()->IsJoined(); }));
    // Gives the last commands time to reach the server before they are read.
    player.Run(1s);
    std::vector<int> types;
    for (const practice::Message& request : player.TakeRequests()) types.push_back(request.type);
    // The cancel may stand among other requests, such as the one for the seat.
    EXPECT_THAT(types, testing::Contains(wait.cancel));
}

INSTANTIATE_TEST_SUITE_P(, RoomWait, testing::ValuesIn(kWaits), [](const auto& info) { return info.param.name; });

// `assigning` is the room in which bots join and a whole game is played. In `choosing` no bots
// come, and the test itself sends the messages of the table.
struct Game {
    const char* name;  // in practice/world
    const char* assigning;
    const char* choosing;
    LOBBY_LAYER_TYPE page;
    const char* playing;  // node that is visible during a round
};
void PrintTo(const Game& game, std::ostream* out) { *out << game.name; }

const Game kGames[] = {
    {"Zavir13", "P13Game_1", "P13Game_3", LOBBY_LAYER_POKER_13, "suggestion0"},
    {"Fantan", "FTGame_1", "FTGame_3", LOBBY_LAYER_FAN_TAN, "autoOn"},
};

/// The player cancels the wait, and then the app learns that the game begins.
struct LateCancel : testing::TestWithParam<Game> {
    // The fault is set only when the panel is up and the cancel comes next. Set earlier, it could
    // swallow the command that asks for the seat, and there would be nothing to cancel.
    void Cancel(const char* room) {
        player.Open(GetParam().page);
        player.Tap(player.Cell(room));
        player.UntilShown("WaitJoinLayer");
        player.Run(1s);
        player.platform.Fault({.kind = practice::Fault::Ignore, .command = Pv2::U2B_GAME_COMMAND});
        player.Tap("cancel");
    }

    // In the first room the bots come late enough for the cancel and soon enough for the test's
    // wait of 20 seconds, and a game has one round, so that "continue" follows soon. In the second
    // room they stay away.
    AtGame player{{.changes = std::string(R"({"seed": 5, "games": [{"name": ")") + GetParam().name + R"(", "themes": [{"name": ")" +
                              GetParam().assigning + R"(", "setting": {"roundCount": 1}, "own": {"botArrival": 2000, "seconds": 5}},)" +
                              R"({"name": ")" + GetParam().choosing + R"(", "own": {"botArrival": 600000, "botTables": 0}}]}]})"}};
};

// Here the game goes on to its end, so a cancel that is still remembered could do harm later, when
// the player asks for the next game.
TEST_P(LateCancel, PlayerGoesOnPlayingIfTheCancelIsNotAnswered) {
    Cancel(GetParam().assigning);
    player.UntilShown("playStage", 20s);
    player.UntilShown(GetParam().playing);
    EXPECT_FALSE(player.IsLoading());
    player.UntilShown("continue", 600s);
    player.Tap("continue");
    player.UntilShown("play");
    player.Run(500ms);
    EXPECT_FALSE(player.IsLoading()) << "the earlier cancel must not bring the loading view: now the player wants the next game";
}

// The order of the messages matters: the stage must be open before the answer comes, so that the
// table and not the waiting panel has to deal with it.
TEST_P(LateCancel, PlayerLeavesIfTheCancelIsAnsweredAtTheTable) {
    Cancel(GetParam().choosing);
    player.SendFromRoom(practice::Message(Table::SERVER_GAME_START));
    player.UntilShown("playStage", 6s);
    player.SendFromRoom(practice::Message(Table::SERVER_PLAY_BASE));  // the deal was sent before the cancel arrived
    player.SendFromRoom(practice::Message::Of(Table::SERVER_TABLE_LEAVE, Table::TableAnswer{Table::TableAnswer::kDone, 1}));
    EXPECT_TRUE(player.Await([] { return !CrossGame::Instance()->IsJoined(); }));
    EXPECT_TRUE(player.AwaitPage(GetParam().page));
}

INSTANTIATE_TEST_SUITE_P(, LateCancel, testing::ValuesIn(kGames), [](const auto& info) { return info.param.name; });

}
