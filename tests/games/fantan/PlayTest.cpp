/*
 * Taps through the whole app, from the room list to the table and back, against the practice
 * platform. AtTable starts the app with a world made by World and opens the list; Pick then enters
 * a room, and IsBackInList tells whether the app has returned. In between, tests wait for named
 * nodes to appear, tap them and answer the question boxes. What a game costs is checked in the
 * app's own money, in the platform's account, or in both.
 */
#include <gmock/gmock.h>

#include "app/settings/AppConstants.h"
#include "games/fantan/stage/PlayStage.h"
#include "games/fantan/wire/Codes.h"
#include "lobby/rooms/GameCommonLayer.h"
#include "tests/games/fantan/Deals.h"
#include "tests/support/AtGame.h"

// The whole app at the practice platform's table.
namespace fantan {
namespace {

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::HasSubstr;

const std::string kAssigning = "FTGame_1", kChoosing = "FTGame_3";
// The longest time to wait for a node. It has to last for a game that is played to its end.
constexpr auto kWholeGame = 300s;

/// Makes games one round long. `own` has further settings of the rooms.
std::string World(const std::string& own) {
    // The text begins with the quote that closes a room's name and ends with the brace that closes
    // the room, so own must be the inside of a JSON object without its braces. For "botPause": 0
    // it gives {"name": "FTGame_1", "setting": {"roundCount": 1}, "own": {"botPause": 0}}.
    const std::string change = R"(", "setting": {"roundCount": 1}, "own": {)" + own + "}}";
    return R"({"seed": 7, "games": [{"name": "Fantan", "themes": [{"name": ")" + kAssigning + change + R"(, {"name": ")" + kChoosing +
           change + "]}]}";
}

struct AtTable : AtGame {
    explicit AtTable(const std::string& own) : AtGame({.changes = World(own)}) { Open(LOBBY_LAYER_FAN_TAN); }

    void Pick(const std::string& room) { Tap(Cell(room)); }
    // Serves for leaving a table and for cancelling the wait. Both layers must be gone before the
    // list counts as reached.
    bool IsBackInList() {
        return Await([this] { return !Find("playStage") && !Find("WaitJoinLayer"); }) && AwaitPage(LOBBY_LAYER_FAN_TAN);
    }
};

TEST(FantanPlay, PlayerCanPlayOnByButtonOrQuestionAndPaysForLeaving) {
    AtTable player(R"("botArrival": 300, "botPause": 0)");
    player.platform.Lay(kAssigning, "door=7H " + kEveryFeat);
    player.Pick(kAssigning);
    // The laid deal gives the player no card that can ever be played, so they are soon told to
    // cover one.
    player.UntilShown("coverMessage", kWholeGame);
    player.Picture("fantan-cover");
    const engine::Vec2 avatar = player.Find("avatar1")->Position();
    player.app.Press(avatar);
    EXPECT_TRUE(player.Shows("每分金額：5") && player.Shows("接龍加分"));
    player.Picture("fantan-players");
    player.app.Release(avatar);
    player.Tap("autoOn");
    player.UntilShown("roundResult", kWholeGame);
    player.Run(2s);
    player.Picture("fantan-stamps");
    player.UntilShown("continue", kWholeGame);
    // The player has 15 points for covering all cards, and the winner has 20. The difference of 5
    // points costs 25 coins at 5 a point.
    EXPECT_EQ(player.Money(), 100000u - 25);
    player.Tap("continue");

    player.UntilShown("autoOn", kWholeGame);  // a new game begins without automatic play
    // One bot loses its connection during the second game, so the final result has somebody to
    // mark as disconnected.
    player.platform.DropBot(kAssigning);
    player.Tap("autoOn");
    player.UntilShown("continue", kWholeGame);
    EXPECT_TRUE(player.Find("disconnected"));
    player.Picture("fantan-final");
    // This time the player accepts the question instead of tapping the button, and that must lead
    // to a new game too.
    EXPECT_THAT(player.AnswerBox(), HasSubstr("張值:5 1局"));

    player.UntilShown("autoOn", kWholeGame);
    const std::uint32_t before = player.Money();
    // Announce that the game ends after this round. Leaving costs the penalty all the same.
    player.SendFromRoom(practice::Message::Of(Fantan::FT_SERVER_GAME_FORCE_FINISH, Table::GameForceFinish()));
    player.Tap("system");
    player.Run(1s);
    player.Tap("leave");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("3000"));
    ASSERT_TRUE(player.IsBackInList());
    // The penalty is 600 times the value of a point, 3000 coins. The app and the platform must
    // both have booked it, and only once.
    EXPECT_EQ(std::pair(player.Money(), player.platform.Money("ana")), std::pair(before - 3000, before - 3000));
}

TEST(FantanPlay, AtAChosenTableOnlyAQuestionOffersAnotherGame) {
    AtTable player(R"("botArrival": 300, "botPause": 0, "botTables": 0)");
    player.Pick(kChoosing);
    player.UntilShown("autoOn", kWholeGame);
    player.Tap("autoOn");
    player.UntilShown("leaveGame", kWholeGame);
    // In this kind of room the final result has no button to go on, so accepting the box is the
    // way into the next game.
    EXPECT_FALSE(player.Find("continue"));
    player.AnswerBox();
    player.UntilShown("doorBanner", kWholeGame);
    player.platform.EndGames(kChoosing);
    player.Tap("autoOn");
    player.UntilShown("leaveGame", kWholeGame);
    // Refusing the offer must lead back to the list without a tap on the leave button.
    player.AnswerBox(false);
    EXPECT_TRUE(player.IsBackInList());
}

TEST(FantanPlay, TheQuestionToLeaveHidesNoFinalResult) {
    AtTable player(R"("botArrival": 300, "botPause": 0)");
    player.Pick(kAssigning);
    player.UntilShown("autoOn", kWholeGame);
    player.Tap("autoOn");
    // The question to leave stays unanswered while automatic play ends the game. The final result
    // must then replace the box, or the player couldn't see it.
    player.Back();
    player.UntilShown("continue", kWholeGame);
    EXPECT_FALSE(player.HasBox());
}

// The deal waits for all players, and one of them may be slow. The app must not leave by itself, because that could cost coins.
TEST(FantanPlay, ADealThatComesLateIsWaitedFor) {
    AtTable player(R"("botArrival": 300, "botPause": 0)");
    player.platform.FaultGame(
        {.kind = practice::GameFault::Delay, .game = "Fantan", .command = Fantan::FT_SERVER_GAME_PLAY_BASE, .value = 90000});
    player.Pick(kAssigning);
    player.Until("the table", [&] { return player.Find("system"); });
    // The deal is held back for 90 s, so after 70 s the table is still waiting. The player then
    // declines to leave, and play must begin when the deal arrives.
    player.Run(70s);
    player.Picture("fantan-late");
    player.Back();
    EXPECT_THAT(player.AnswerBox(false), HasSubstr("3000"));
    player.UntilShown("autoOn", kWholeGame);
    // A full account proves that the app hasn't left the table in the meantime, since that would
    // have cost 3000 coins.
    EXPECT_EQ(player.platform.Money("ana"), 100000u);
}

TEST(FantanPlay, TheWaitCanBeCancelledInBothKindsOfRoom) {
    // Bots that come this late can't fill the table during the test, so the app stays on its
    // waiting layer until the player cancels.
    AtTable player(R"("botArrival": 600000, "botTables": 0)");
    for (const std::string& room : {kAssigning, kChoosing}) {
        player.Pick(room);
        player.UntilShown("WaitJoinLayer", kWholeGame);
        player.Run(1s);
        player.Tap("cancel");
        // The next room is picked from the same list, so the loop can't go on if the app isn't
        // back there.
        ASSERT_TRUE(player.IsBackInList()) << room;
    }
}

TEST(FantanPlay, AFailedDownloadIsReportedAndTheBackKeyLeadsOut) {
    LUA_DYNAMIC_LOADING = 1;
    // Without all games installed, a tap on the cell starts a download, which the fault below
    // answers with 404.
    InLobby player({.allGames = false});
    player.platform.Fault({.kind = practice::Fault::Refuse, .value = 404, .server = "web", .times = 0});
    player.Tap("cell25");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("下載資料發生錯誤"));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_FAN_TAN)) << "the player must stay in the room list";
    player.Back();
    player.AnswerBox();
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

}
}
