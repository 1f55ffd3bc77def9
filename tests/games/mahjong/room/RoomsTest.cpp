/*
 * Drives the mahjong room pages as a player would, by taps and message boxes, against a practice
 * platform whose rooms, money and faults each test sets up. Most tests choose a room, let the
 * attempt end in some way, and check that the player is back in the list and can choose again. Two
 * go below that level: one hands server answers straight to the game's own page, the other shows
 * the waiting screen without a lobby.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "app/names/LobbyEvents.h"
#include "app/text/MultiLanguage.h"
#include "engine/system/Files.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/room/LumoMJLayer.h"
#include "games/mahjong/room/WaitJoinLayer.h"
#include "games/mahjong/wire/Codes.h"
#include "games/mahjong/wire/RoomRecords.h"
#include "lobby/pages/ScriptHost.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "net/link/LinkCommands.h"
#include "tests/support/InLobby.h"
#include "tests/support/TraceLines.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

namespace {

using namespace PvMobile;
using namespace std::chrono_literals;
using LumoMJ::CommandMgr;
using practice::GameFault;

// No bots come, so the player waits until the test ends the wait.
const std::string kNoBots = R"({"games": [{"name": "LumoMJ", "themes": [{"name": "MJ_303", "own": {"botArrival": 600000}},
    {"name": "MJ_Contest", "own": {"botArrival": 600000}}]}]})";

bool IsJoined(const InLobby& player) { return player.user.IsJoined(GameClient::Mahjong); }
bool Waits(InLobby& player) {
    return player.Await([&] { return player.Find("WaitJoinLayer"); }, 10s);
}
// The list counts as reached when the game is left, the waiting screen is gone and loading has
// ended. All three can also hold just after a tap, before anything has happened, so half a second
// passes before the first look.
bool IsBackInList(InLobby& player) {
    player.Run(500ms);
    return player.Await([&] { return !IsJoined(player) && !player.Find("WaitJoinLayer") && !LoadingView::Instance()->getIsLoading(); },
                        10s);
}
bool Says(const std::string& text, const std::string& part) { return text.find(part) != std::string::npos; }

TEST(MahjongRooms, WhateverEndsTheWaitTheNextRoomCanBeChosen) {
    InLobby player({.changes = kNoBots});
    player.Open(LOBBY_LAYER_LUMO_MJ_MAIN);
    EXPECT_TRUE(player.Shows("100 底 / 20 台") && player.Shows("金牌・換三張") && !player.Shows("好友廳"));
    player.Picture("mahjong rooms");

    player.Tap("room1");
    ASSERT_TRUE(Waits(player));
    player.Run(1s);
    player.Picture("mahjong waiting");
    player.Tap("cancel");
    ASSERT_TRUE(IsBackInList(player));

    // Here the room has been joined but the table is refused, so the player must leave the room
    // again. The trace line proves that this happened; without it, a tap that did nothing would
    // pass as well.
    for (const auto refusal : {Mj::AAR_ALLOCATE_FAIL, Mj::AAR_VALIDATE_FAIL}) {
        TraceLines lines;
        player.platform.FaultGame({.kind = GameFault::Refuse, .game = "LumoMJ", .command = Mj::ClientCode::Assign, .value = refusal});
        player.Tap("room1");
        ASSERT_TRUE(player.Await([&] { return lines.Has("LumoMJ OnLeft"); }, 10s));
        ASSERT_TRUE(IsBackInList(player));
        EXPECT_FALSE(player.HasBox());
    }

    // The quick start tries the three rooms of this page that aren't for contests, one after the other.
    using practice::Fault;
    for (const auto& [kind, refusal] :
         {std::pair(Fault::Refuse, Pv2::USER_JOIN_GAME_THEME_NOT_ACTIVE), {Fault::Ignore, Pv2::USER_JOIN_GAME_GAME_SERVER_TIMEOUT}}) {
        // Made anew in each round, so that the count of failed joins below starts from zero.
        TraceLines lines;
        // Three faults match the three rooms that the quick start tries. Fewer would let the last
        // attempt through, and more would be left over to spoil the later joins in this test.
        player.platform.Fault(
            {.kind = kind, .value = static_cast<std::uint32_t>(refusal), .command = Pv2::U2B_REQUEST_JOIN_GAME, .times = 3});
        player.Tap("quickStart");
        // Three rooms have failed, yet one answered box must be enough to get back to the list.
        EXPECT_EQ(player.AnswerBox(), SystemMessage::GetJoinResult(refusal));
        EXPECT_EQ(lines.Count("LumoMJ OnJoinFailed"), 3);
        ASSERT_TRUE(IsBackInList(player));
    }

    // Copies the data of a real room and changes just the name, so the unknown name is the reason
    // for the refusal. The request goes to the manager directly, since the page has no button for
    // such a room.
    BasicThemeData gone = CommandMgr::Registered()->getThemeData();
    gone.themeInfo.themeName = "MJ_Gone";
    CommandMgr::Registered()->RequestJoinGame(gone);
    EXPECT_TRUE(Says(player.AnswerBox(), "維修中"));
    ASSERT_TRUE(IsBackInList(player));

    player.Tap("room1");
    ASSERT_TRUE(Waits(player));
    player.platform.Kick("ana");
    player.AnswerBox();
    EXPECT_TRUE(IsBackInList(player));
}

TEST(MahjongRooms, WithoutRoomsThePageSaysSo) {
    // `themes!` replaces the whole list of rooms, whereas the plain `themes` in `kNoBots` changes
    // the named rooms and keeps the others.
    InLobby player({.changes = R"({"games": [{"name": "LumoMJ", "themes!": []}]})"});
    player.Open(LOBBY_LAYER_LUMO_MJ_MAIN);
    EXPECT_TRUE(player.Shows("目前沒有開放的廳館"));
    player.Tap("quickStart");
    EXPECT_TRUE(Says(player.AnswerBox(), "維修中"));

    ASSERT_TRUE(ScriptHost::Run("LumoMj/LumoMjLayer.lua"));  // draws the page as it is while an app store reviews the app
    EXPECT_TRUE(player.Find("quickStart") && !player.Find("contests"));
}

TEST(MahjongRooms, APoorPlayerIsOfferedTheStoreAndNoRoom) {
    InLobby player({.changes = kNoBots});
    // Pays the difference, which may be negative, so that exactly 1000 remain: a player with 30000
    // is paid -29000.
    player.platform.Pay("ana", 1000 - std::int64_t{player.Money()});
    player.Open(LOBBY_LAYER_LUMO_MJ_MAIN);
    player.Picture("mahjong rooms of a poor player");
    EXPECT_EQ(std::ranges::count(player.Texts(), "財產不足"), 3);
    player.Tap("room2");
    player.AnswerBox(false);
    EXPECT_FALSE(IsJoined(player));

    const auto manager = CommandMgr::Registered();
    // The lowest gate equals the player's 1000, so the manager still finds a room and passes the
    // player, although three rooms on the page say that the money is short.
    EXPECT_EQ(manager->GetMinGate(), 1000);
    Pv2::ThemeInfo best;
    EXPECT_TRUE(manager->GetOptimalTheme(best) && best.themeName == "MJ_303");
    EXPECT_TRUE(manager->CheckPlayerDetail());

    player.Run(500ms);
    player.Tap("close");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(MahjongRooms, TheQuickStartOffersCoinsOnlyToAPlayerWhoNeedsThem) {
    InLobby player({.changes = R"({"games": [{"name": "LumoMJ", "themes!": [{"name": "MJ_303", "serverType": 1, "own": {"servers": [
        {"serverTitle": "小", "serverType": 1, "coinLimit": 500, "coinUnder": 1000, "dei": 100, "tai": 20, "time": [8], "isJoinable": true},
        {"serverTitle": "大", "serverType": 2, "coinLimit": 50000, "coinUnder": 90000, "dei": 300, "tai": 50, "time": [8], "isJoinable": true}
        ]}}]}]})"});
    player.Open(LOBBY_LAYER_LUMO_MJ_MAIN);
    const std::string poor = MultiLanguage::SystemInfoString("STRING_APP_STORE_BANKRUPTCY");
    // The small table takes 500 to 1000, the big one 50000 to 90000. 300 is below both, and 2000
    // is too much for the small table but too little for the big one, so both lead to the offer of
    // coins. 100000 is above both, where coins wouldn't help, so the box names the upper limit of
    // the big table.
    for (const auto& [money, answer] : {std::pair(300, poor), {2000, poor}, {100000, "大：財產超過上限。"}}) {
        player.platform.Pay("ana", money - std::int64_t{player.Money()});
        // The payment is made on the platform, so the tap must wait until the client knows the new
        // balance. Otherwise the quick start would judge by the old one.
        ASSERT_TRUE(player.Await([&, money = money] { return std::cmp_equal(player.Money(), money); }));
        player.Tap("quickStart");
        EXPECT_EQ(player.AnswerBox(false), answer) << money;
    }
    EXPECT_FALSE(IsJoined(player));
}

TEST(MahjongRooms, TheContestsShowTheirRulesAndTakeOneClickAtATime) {
    InLobby player({.changes = kNoBots});
    player.Open(LOBBY_LAYER_LUMO_MJ_MAIN);
    player.Tap("contests");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MJ_CONTEST));
    player.Picture("mahjong contests");
    // Discards the calls made so far, so that the search below finds only what the tap on the tab
    // has caused.
    player.host.TakeCalls();
    player.Tap("tab2");
    EXPECT_TRUE(std::ranges::any_of(player.host.TakeCalls(), [](const std::string& call) { return Says(call, "/mahjong/contest-rules"); }));
    player.Back();  // closes the rules, and the rooms show again

    // Lives until the end of the test, because it must catch the lines of both attempts: the
    // refused one and the cancelled one.
    TraceLines lines;
    player.platform.FaultGame(
        {.kind = GameFault::Refuse, .game = "LumoMJ", .command = Mj::ClientCode::Assign, .value = Mj::AAR_ALLOCATE_FAIL});
    player.Tap("enterContest");
    ASSERT_TRUE(player.Await([&] { return lines.Has("LumoMJ OnLeft"); }, 10s));
    ASSERT_TRUE(IsBackInList(player));

    player.Tap("enterContest");
    ASSERT_TRUE(Waits(player));
    player.Tap("cancel");
    ASSERT_TRUE(IsBackInList(player));
    EXPECT_TRUE(lines.Has("MjContest GQRA_CANCEL_SUCCESS"));
    player.Tap("close");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_LUMO_MJ_MAIN));
}

TEST(MahjongRooms, TheContestsShowTheirOwnRoomsWhereverTheyAreOpenedFrom) {
    InLobby player;
    player.Open(LOBBY_LAYER_POKER_13);
    player.Open(LOBBY_LAYER_MAIN);
    player.Open(LOBBY_LAYER_MJ_CONTEST);  // directly, as a button of the news can
    // The mahjong page hasn't been opened before, so the contest page must get its rooms by
    // itself. The button may therefore appear some time after the page.
    ASSERT_TRUE(player.Await([&] { return player.Find("enterContest"); }, 10s));
    player.Tap("enterContest");
    EXPECT_TRUE(player.Await([&] { return IsJoined(player); }, 10s));
}

TEST(MahjongRooms, ABrokenScriptLeadsBackToTheMainPage) {
    InLobby player;
    // A script in the writable folder is used in place of the app's own. It must be there before
    // the page opens, and the temporary stream closes the file at the end of its statement, so the
    // page reads it complete.
    const std::filesystem::path script = engine::Files::WritablePath() + "Lua/LumoMj/LumoMjLayer.lua";
    std::filesystem::create_directories(script.parent_path());
    std::ofstream(script) << "error('broken')";
    player.Open(LOBBY_LAYER_LUMO_MJ_MAIN);
    EXPECT_EQ(player.AnswerBox(), "進入Lumora失敗。");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(MahjongRooms, TheGamesOwnPageFollowsTheAnswersThatItIsHanded) {
    InLobby player;
    player.Open(LOBBY_LAYER_LUMO_MJ_MAIN);
    player.Open(LOBBY_LAYER_LUMO_MJ);
    // The cast to a reference throws if another page is open, which ends the test here instead of
    // letting it go on with the wrong object.
    auto& page = dynamic_cast<LumoMJ::LumoMJLayer&>(*player.Page());
    const auto reaches = [&](LumoMJ::LumoMJState state) { return player.Await([&] { return page.GetState() == state; }, 2s); };

    page.OnJoined();
    EXPECT_TRUE(reaches(LumoMJ::LUMO_MJ_WAIT_ALLOCATE));
    page.OnAssignAck({Mj::ServerCode::AssignAck, Mj::AssignAck{Mj::AAR_ALLOCATING}});
    EXPECT_TRUE(Waits(player));
    page.OnAssignAck({Mj::ServerCode::AssignAck, Mj::AssignAck{Mj::AAR_SUCCESS}});
    // The two states are awaited in this order: the page must first wait for a full table and then
    // go on to play by itself, without a further answer from the server.
    EXPECT_TRUE(reaches(LumoMJ::LUMO_MJ_WAIT_JOIN_FULL) && reaches(LumoMJ::LUMO_MJ_START_PLAY));
    page.OnAssignTableQuit({Mj::ServerCode::TableQuit, Mj::TableQuitAck{1, Mj::GQRA_CANCEL_SUCCESS}});
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_LUMO_MJ_MAIN));
    EXPECT_FALSE(player.Find("WaitJoinLayer"));
}

TEST(MahjongWaitingScreen, CountsDownAndOpensTheTable) {
    Headless app;
    Resources resources;
    NothingMissing nothingMissing;
    auto& screen = app.Add(LumoMJ::WaitJoinLayer::Create());
    // Lists the visible parts in a fixed order, each followed by a space. One comparison thus also
    // proves that all other parts in the list are hidden.
    const auto shown = [&] {
        std::string names;
        for (const char* name : {"Star01", "Star02", "Star03", "Num01", "Num02", "Num03", "Leave"})
            names += screen.Find(std::string("WaitJoin_") + name)->IsVisible() ? name + std::string(" ") : "";
        return names;
    };
    screen.Show();
    EXPECT_EQ(shown(), "Num03 Leave ");
    // The stars stand for the other players present, and the number for the players still to come.
    // With 3 players that makes two stars and `Num01`; with 4 it makes three stars, no number, and
    // no way to leave. 0 shows neither stars nor a number. The full table comes last because the
    // next step takes a player away from it.
    const std::pair<int, const char*> kCases[] = {{3, "Star01 Star02 Num01 Leave "}, {0, "Leave "}, {4, "Star01 Star02 Star03 "}};
    for (const auto& [players, names] : kCases) {
        screen.UpdatePendingNumber(players);
        EXPECT_EQ(shown(), names);
    }
    screen.UpdatePendingNumber(3);  // a player has left again
    app.Run(1.2s);
    // The fourth player's arrival was followed at once by a departure, so the table must not open,
    // even after the time in which it otherwise would.
    EXPECT_EQ(screen.Find("table_Words_open")->RunningActions(), 0u);

    screen.UpdatePendingNumber(4);
    app.Run(1.2s);
    // With the table still full after the same 1.2 seconds, the opening words are moving, while
    // the other words have no action running.
    EXPECT_GT(screen.Find("table_Words_open")->RunningActions(), 0u);
    EXPECT_EQ(screen.Find("table_Words_PK")->RunningActions(), 0u);
}

}
