/*
 * Drives the whole app from the room list into a room, through waiting and play, and back, with
 * the practice platform as the server. AtRooms opens the list and waits for its two stable
 * screens, the waiting layer and the list itself. Fail tells the platform which command to refuse
 * or lose, and has to come before the tap that leads to that command. Tests that pick several
 * rooms come back to the list before the next Pick, because it taps a cell there.
 */
#include <gmock/gmock.h>

#include "app/gateway/GameStageId.h"
#include "app/names/LobbyEvents.h"
#include "app/text/MultiLanguage.h"
#include "games/zavir13/room/Zavir13Layer.h"
#include "games/zavir13/wire/Codes.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/games/table/ListedDealer.h"
#include "tests/support/AtGame.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/layers/SystemMessage.h"

// From the room list to a full table and back, in the whole app.
namespace Zavir13 {
namespace {

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::GameFault;
using testing::HasSubstr;
using State = Table::SeatingLayer::State;

const std::string kPlain = "P13Game_1", kExchange = "P13Game_2", kChoosing = "P13Game_3";

// No bots join the player, and there are no tables of bots.
const std::string kLonely = R"({"seed": 7, "games": [{"name": "Zavir13", "themes": [
    {"name": "P13Game_1", "own": {"botArrival": 600000}},
    {"name": "P13Game_2", "own": {"botArrival": 600000}},
    {"name": "P13Game_3", "own": {"botArrival": 600000, "botTables": 0}}]}]})";

struct AtRooms : AtGame {
    explicit AtRooms(const std::string& changes = kLonely, const std::string& name = "ana") : AtGame({.user = name, .changes = changes}) {
        Open(LOBBY_LAYER_POKER_13);
    }

    Zavir13Layer& Layer() { return dynamic_cast<Zavir13Layer&>(*Page()); }
    static CommandMgr& Manager() { return ManagerOf<CommandMgr>(GameClient::ThirteenCards); }
    // An open message box would be in the way of the tap, so this first waits until none is left.
    // The base tells apart the cells of one room that offers several bases; the default 0 is for
    // callers that don't care.
    void Pick(const std::string& room, int base = 0) {
        Await([this] { return !HasBox(); });
        Tap(Cell(room, base));
    }
    void Fail(GameFault fault) {
        fault.game = "Zavir13";
        platform.FaultGame(fault);
    }
    /// Answers the message box, and checks that there is only one, although both the lobby and the page want to tell the player the reason.
    void AnswerOnce(const std::string& reason) {
        EXPECT_THAT(AnswerBox(), HasSubstr(reason));
        Run(1s);
        EXPECT_FALSE(HasBox());
    }

    // The loading view can overlap the waiting layer, so the layer alone does not prove that the
    // join is complete.
    bool AwaitWaiting() {
        return Await([this] { return Find("WaitJoinLayer") && !IsLoading(); });
    }
    // The manager's join, the page's state, the loading view and the waiting layer are separate
    // things that need not change in the same frame. The list counts as back only when all four
    // agree; otherwise the next Pick could come too early.
    bool AwaitList() {
        return Await(
            [this] { return !Manager().IsJoined() && Layer().GetState() == State::WaitChoose && !IsLoading() && !Find("WaitJoinLayer"); });
    }
    std::string JoinedRoom() const { return user.GetThemeName(GameClient::ThirteenCards); }
};

TEST(ThirteenRoom, TheListOpensOnlyRoomsThatThePlayerCanAfford) {
    AtRooms player(kLonely, "bob");
    const auto open = [&] {
        std::vector<int> bases;
        for (const CommonThemeCell* cell : player.All<CommonThemeCell>()) {
            if (cell->getThemeData().isEnable) bases.push_back(cell->getThemeData().score);
        }
        return bases;
    };
    player.Picture("rooms");
    EXPECT_THAT(open(), testing::ElementsAre(10, 20, 50, 100));
    EXPECT_TRUE(player.Shows("張值 : 100"));
    EXPECT_TRUE(player.Await([&] { return player.Manager().CheckRecordDetail(); }));

    // The payment happens on the platform while the list is open, so the page has to update the
    // money and the enabled cells by itself. With 4700 less, only base 10 stays open, and the tap
    // on base 20 below must not join.
    player.platform.Pay("bob", -4700);
    EXPECT_TRUE(player.AwaitText("張值 : 10", 5s) && player.Await([&] { return open() == std::vector{10}; }, 5s));
    player.Picture("rooms of a poor player");
    player.Pick(kChoosing, 20);
    player.Run(1s);
    EXPECT_FALSE(player.Manager().IsJoined());
}

TEST(ThirteenRoom, TheAutomaticSeatIsInTheMostExpensiveRoomUnlessOneIsPreferred) {
    AtRooms player(R"({"games": [{"name": "Zavir13", "themes": [{"name": "P13Game_997", "setting": {"matchScore": 4}}]}]})");
    Pv2::ThemeInfo room;
    std::vector<Pv2::ThemeInfo> rooms = player.Manager().GetThemes();
    // The last room gets the same status bytes as the first one, so that the choice between them
    // does not hang on a missing status. GetOptimalTheme must then name P13Game_997.
    rooms.back().customStatus = rooms.front().customStatus;
    player.Manager().OnFoundThemes(rooms);
    EXPECT_TRUE(player.Manager().GetOptimalTheme(room));
    EXPECT_EQ(room.themeName, "P13Game_997");

    // Five bytes in place of the status make the choice fall on another room: the automatic seat
    // is now in P13Game_2. This part goes through the button and a real join, not only through
    // GetOptimalTheme.
    rooms.back().customStatus = Velkor::SharedBuffer("short", 5);
    player.Manager().OnFoundThemes(rooms);
    player.Tap("optionAuto");
    ASSERT_TRUE(player.AwaitWaiting());
    EXPECT_EQ(player.JoinedRoom(), kExchange);
}

TEST(ThirteenRoom, ARoomThatIsGoneIsNotReplacedByTheOneBefore) {
    AtRooms player;
    // This is a copy, taken while the cell is on the screen. Joining and cancelling P13Game_1
    // first gives the client a previous room, which it could wrongly join again when the renamed
    // room is not found.
    BasicThemeData gone = player.Cell(kPlain).getThemeData();
    player.Pick(kPlain);
    ASSERT_TRUE(player.AwaitWaiting());
    player.Picture("waiting");
    player.Tap("cancel");
    ASSERT_TRUE(player.AwaitList());

    gone.themeInfo.themeName = "P13Game_9";
    player.Manager().RequestJoinGame(gone);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("13支目前維修中"));
    EXPECT_FALSE(player.Manager().IsJoined());
}

TEST(ThirteenRoom, EveryRefusalEndsInTheListWithItsReason) {
    AtRooms player;
    const std::string noTable = MultiLanguage::LocalizedString("MSG_ENTER_GAME_FAIL", "Lua/Zavir13Resource/Locale/Localizable");
    const struct {
        std::string room;
        GameFault fault;
    } kCases[] = {
        {kPlain, {.kind = GameFault::Refuse, .command = PK13_CLIENT_GAME_AUTO_ASSIGN}},
        {kChoosing, {.kind = GameFault::Refuse, .command = Table::CLIENT_EMPTY_TABLE, .value = 1}},
        {kChoosing, {.kind = GameFault::Refuse, .command = Table::CLIENT_TABLE_CREATE}},
        {kPlain, {.kind = GameFault::Lose, .command = Table::SERVER_VALIDATE}},
    };
    // Each case stops the join at another command: three are refused and one answer is lost, so
    // the client has to give up by itself. All must end with the same text, and the return to the
    // list shows that the next case starts without leftovers.
    for (const auto& [room, fault] : kCases) {
        SCOPED_TRACE(fault.command);
        player.Fail(fault);
        player.Pick(room);
        EXPECT_THAT(player.AnswerBox(), HasSubstr(noTable));
        ASSERT_TRUE(player.AwaitList());
    }

    // Here the refusal is in the answer to the permission to join, before any command of the game,
    // and it has a reason of its own. AnswerOnce checks that this reason is told one time.
    player.platform.Fault({.value = Pv2::USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM, .command = Pv2::B2U_PERMIT_JOIN_GAME});
    player.Pick(kPlain);
    player.AnswerOnce(SystemMessage::GetJoinResult(Pv2::USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM));
    ASSERT_TRUE(player.AwaitList());

    player.Pick(kPlain);
    ASSERT_TRUE(player.AwaitWaiting());
    // The message is handed directly to the page while the player waits at a table. It has to end
    // the waiting too, and the last Pick proves that the room can still be joined afterwards.
    player.Layer().OnSystemMessage({120});
    EXPECT_THAT(player.AnswerBox(false), HasSubstr("不符合入桌限制"));
    ASSERT_TRUE(player.AwaitList());
    player.Pick(kPlain);
    EXPECT_TRUE(player.AwaitWaiting());
}

TEST(ThirteenRoom, PlayerGetsAnotherTableOrOpensOneWithTheSameBase) {
    AtRooms player(
        R"({"seed": 7, "games": [{"name": "Zavir13", "themes": [{"name": "P13Game_3", "own": {"botArrival": 600000, "botTables": 12}}]}]})");
    // Joins a table of this base, reads from the platform's first dealer which table it is, and
    // cancels. If no table number arrives, it returns an empty TableData, whose values then fail
    // the caller's comparison.
    const auto sitsAt = [&](int base) {
        player.Pick(kChoosing, base);
        if (!player.Await([&] { return player.Manager().m_tableNo != 0; }) || !player.AwaitWaiting()) return Table::TableData{};
        Table::TableData table;
        player.platform.Run([&](practice::Hub& hub) {
            table = dynamic_cast<practice::ListedDealer&>(*practice::TableRoom::Of(hub, kChoosing).Dealers().at(0)).GetTable();
        });
        player.Run(500ms);
        player.Picture("choosing " + std::to_string(base));
        player.Tap("cancel");
        EXPECT_TRUE(player.AwaitList());
        return table;
    };
    TraceLines lines;
    player.Fail({.kind = GameFault::Refuse, .command = Table::CLIENT_TABLE_JOIN});
    const Table::TableData second = sitsAt(50);
    // The log line about the best table must come twice: once for the table whose join was
    // refused, and once for the next choice with base 50. A name other than "New" shows that the
    // player joined a listed table and did not open one.
    EXPECT_EQ(std::pair(second.base, lines.Count("最好的桌子是")), std::pair(50, 2));
    EXPECT_NE(second.name, "New");

    // The room closed its tables when the player left, and gives their numbers to new ones. So the client must not use its old list.
    EXPECT_EQ(sitsAt(20).base, 20);

    // Now the refusals go on, so no listed table can be joined. The client has to open a table
    // itself, which has the name "New" and keeps the chosen base 20.
    player.Fail({.kind = GameFault::Refuse, .command = Table::CLIENT_TABLE_JOIN, .times = 0});
    const Table::TableData own = sitsAt(20);
    EXPECT_EQ(std::pair(own.base, own.name), std::pair(20, std::string("New")));
}

TEST(ThirteenRoom, TheTableShowsTheMessageBoxesOnlyWhileItIsOpen) {
    AtRooms player(R"({"seed": 7})");
    player.Pick(kPlain);
    ASSERT_TRUE(player.Await([&] { return player.Find("board"); }));
    player.platform.Kick("ana");
    player.AnswerOnce(SystemMessage::GetLeaveReason(Pv2::LeaveGameReason::KickedByAdmin));
    ASSERT_TRUE(player.AwaitList());
    EXPECT_FALSE(player.Find("playStage"));

    player.Pick(kPlain);
    ASSERT_TRUE(player.Await([&] { return player.Find("playStage"); }));
    player.Run(2s);
    player.Picture("deal");
    bool hasAnswered = false;
    const auto heard = engine::Events::Listen(LobbyEvent::kAutoPlay, [&] { hasAnswered = true; });
    // The tap goes to the place of the lobby's button. If the table let it through, kAutoPlay
    // would be sent and the flag would become true.
    player.Tap("optionAuto");  // this button is behind the table
    EXPECT_FALSE(hasAnswered);

    player.Back();
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitList());
    // The box is requested for the lobby's stage after the table has closed, so it shows that the
    // lobby has its message boxes back.
    MsgBoxMgr::GetInstance()->RequestMsgBox(1, "for the lobby", {}, STAGE_LOBBY);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("for the lobby"));
}

TEST(ThirteenRoom, PlayerWhoCancelsAfterContinuingStaysOut) {
    AtRooms player(R"({"seed": 7, "games": [{"name": "Zavir13", "themes": [{"name": "P13Game_1", "own": {"botArrival": 300}}]}]})");
    player.Pick(kPlain);
    ASSERT_TRUE(player.Await([&] { return player.Layer().GetState() == State::WaitJoinFull; }));
    player.platform.EndGames(kPlain);
    player.Run(700ms);
    player.Picture("full table");
    ASSERT_TRUE(player.Await([&] { return player.Find("continue"); }));
    player.Run(2s);
    // Without the start command, the player who continues stays in the waiting layer, and the test
    // has time to cancel there.
    player.Fail({.kind = GameFault::Lose, .command = Table::SERVER_GAME_START});
    player.Tap("continue");
    ASSERT_TRUE(player.AwaitWaiting());
    player.Picture("waiting again");
    player.Tap("cancel");
    ASSERT_TRUE(player.AwaitList());
    // Two more seconds give a late answer to the second join the chance to arrive. It must not
    // join the player, open the table or show a box.
    player.Run(2s);
    EXPECT_FALSE(player.Manager().IsJoined() || player.Find("playStage") || player.HasBox());
}

}
}
