// A game's room list in the lobby, and the wait for a table.
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "app/text/MultiLanguage.h"
#include "lobby/rooms/CommonThemeCell.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "net/link/LinkCommands.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"
#include "ui/layers/LoadingView.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using engine::Events;

namespace {

// Pays the difference between the wanted sum and the current one, so the name must be that of the
// signed-in player. The 64-bit type lets the difference be negative: from 500 down to 10 it is
// -490, where unsigned numbers would wrap around.
void SetMoney(InLobby& player, const std::string& name, std::uint32_t money) {
    player.platform.Pay(name, std::int64_t{money} - player.Money());
    ASSERT_TRUE(player.Await([&] { return player.Money() == money; }));
    player.Run(500ms);
}

/// The player waits for a room behind the loading view. The platform's answers take 1.5 s longer than usual.
void AwaitARoom(InLobby& player) {
    player.Open(LOBBY_LAYER_POKER_13);
    player.Run(500ms);
    // Set only after the list has opened, so that just the join is slowed down. The loading view
    // must appear within 1 s, before the delayed answer can remove it.
    practice::Lag::Set(1500, 1500);
    player.Tap("room0");
    ASSERT_TRUE(player.Await([] { return LoadingView::Instance()->getIsLoading(); }, 1s));
}

}

TEST(RoomList, PlayerTooPoorForAnyRoomIsOfferedCoinsOrTheFreeRoom) {
    InLobby player({.user = "poor"});
    player.Open(LOBBY_LAYER_POKER_13);
    ASSERT_TRUE(player.AwaitText("ｉ幣不足"));
    player.Run(1s);
    player.Picture("rooms of poor");
    for (const CommonThemeCell* cell : player.All<CommonThemeCell>()) EXPECT_FALSE(cell->getThemeData().isEnable);

    player.Tap("optionAuto");
    ASSERT_TRUE(player.Await([&] { return player.Find("buyRecharge"); }));
    player.Run(500ms);
    // The automatic seat must lead to the offer without starting to join: no client for the game
    // may exist yet.
    EXPECT_FALSE(player.user.GetGameClient(GameClient::ThirteenCards));

    player.Back();
    player.Run(500ms);
    EXPECT_FALSE(player.Find("buyRecharge") || player.HasBox()) << "the back key must close the offer, and nothing else";
    player.Open(LOBBY_LAYER_MAIN);
    player.Open(LOBBY_LAYER_BIG_2);
    ASSERT_TRUE(player.AwaitText("ｉ幣不足"));
    player.Picture("the free room");
    // Looks the cell up at each call, so the check after the payment doesn't rely on a cell that
    // the list may have replaced.
    const auto isFree = [&] { return dynamic_cast<CommonThemeCell&>(*player.Find("room0")).getThemeData().isEnable; };
    EXPECT_TRUE(isFree()) << "the free room must come first";

    // Even without a single coin the free room has to stay open, and the tap below must really
    // lead in.
    SetMoney(player, "poor", 0);
    EXPECT_TRUE(isFree());
    player.Tap("room0");
    EXPECT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::BigTwo); }));
}

TEST(RoomList, CoinsThatArriveDuringATapCount) {
    for (const char* const tapped : {"room0", "optionAuto"}) {
        InLobby player;
        SetMoney(player, "ana", 10);
        player.Open(LOBBY_LAYER_POKER_13);
        const engine::Node& cell = *player.Find(tapped);
        // Worked out before the press, so the release needs no cell, even if the list is built
        // anew when the money arrives.
        const engine::Vec2 place = cell.NodeToWorld(cell.ContentSize().At(0.5f, 0.5f));
        player.app.Press(place);
        // The coins come while the finger is down. At the press 10 weren't enough; what counts is
        // the sum at the release.
        SetMoney(player, "ana", 100000);
        player.app.Release(place);
        EXPECT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::ThirteenCards); }, 10s)) << tapped;
    }
}

TEST(RoomList, AutomaticSeatSkipsAFullRoom) {
    // A limit of no players makes the room full from the start, without anyone having to sit
    // there.
    InLobby player({.changes = R"({"games": [{"name": "Zavir13", "themes": [{"name": "P13Game_2", "maxPlayers": 0}]}]})"});
    player.Open(LOBBY_LAYER_POKER_13);
    ASSERT_TRUE(player.AwaitText("客滿"));
    EXPECT_FALSE(player.Shows("廳館上限")) << "the room is full: the player's money isn't the reason";
    // Asks for an automatic seat directly, without a tap. The room chosen must be one of those
    // that aren't full.
    Events::Send(LobbyEvent::kAutoPlay);
    EXPECT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::ThirteenCards); }));
}

TEST(RoomList, IfAllRoomsAreFullThePlayerIsToldButThePlatformIsStillAsked) {
    InLobby player({.changes = R"({"games": [{"name": "Zavir13", "themes": [
        {"name": "P13Game_1", "maxPlayers": 0}, {"name": "P13Game_2", "maxPlayers": 0}, {"name": "P13Game_3", "maxPlayers": 0}]}]})"});
    player.Open(LOBBY_LAYER_POKER_13);
    ASSERT_TRUE(player.AwaitText("客滿"));
    player.Picture("full rooms");
    // Discards what the platform has heard so far, so a join found below was sent after the
    // request for a seat.
    player.platform.TakeHeard();
    Events::Send(LobbyEvent::kAutoPlay);
    EXPECT_EQ(player.AnswerBox(), MultiLanguage::SystemInfoString("STRING_USER_JOIN_GAME_THEME_IS_FULL"));
    // Other servers and other messages don't count: it has to be the join request, received by the
    // base server.
    const auto joins = [](const practice::Heard& heard) {
        return heard.server == "base" && heard.message.type == Pv2::U2B_REQUEST_JOIN_GAME;
    };
    EXPECT_TRUE(player.Await([&] { return std::ranges::any_of(player.platform.TakeHeard(), joins); }))
        << "the app must still ask, because it may have an old number of players";
}

TEST(RoomList, TapWorksWhileTheMoneyChangesAndARemovalIsReportedOnce) {
    InLobby player({.user = "bob"});
    player.Open(LOBBY_LAYER_POKER_13);
    ASSERT_TRUE(player.AwaitText("新手廳"));
    player.Run(500ms);
    player.Picture("rooms of bob");
    player.app.Drag({900, 300}, {780, 300});
    player.Picture("rooms, scrolled");
    // Drags back by the same 120 units, so the first room is in its old place when its centre is
    // worked out below.
    player.app.Drag({780, 300}, {900, 300});
    player.Run(500ms);

    const engine::Node& room = *player.Find("room0");
    const engine::Vec2 place = room.NodeToWorld(room.ContentSize().At(0.5f, 0.5f));
    player.app.Press(place);
    // The payment changes the list under the finger. Waiting for the new sum before the release
    // makes sure that the tap spans the update.
    player.platform.Pay("bob", 1);
    ASSERT_TRUE(player.Await([&] { return player.Money() == 5001; }));
    player.Run(100ms);
    player.app.Release(place);
    ASSERT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::ThirteenCards); }));

    player.platform.Kick("bob");
    // Answers the first report of the removal. Any second one would show up in the half second
    // after it.
    EXPECT_NE(player.AnswerBox(), "");
    player.Run(500ms);
    EXPECT_FALSE(player.HasBox());
}

TEST(RoomList, TheBackKeyAsksNothingThatTheLoadingViewWouldCover) {
    InLobby player;
    ASSERT_NO_FATAL_FAILURE(AwaitARoom(player));
    player.Back();
    // Shorter than the added 1.5 s, so the loading view is still there. A box opened now would lie
    // beneath it, where the player couldn't answer.
    player.Run(300ms);
    ASSERT_TRUE(LoadingView::Instance()->getIsLoading());
    EXPECT_FALSE(player.HasBox());
}

TEST(RoomList, PlayerWhoWasInAnotherAppWhileTheRoomAnsweredIsLetIn) {
    InLobby player;
    // A failed assertion in a helper only ends the helper. This macro passes the failure on and
    // stops the test as well.
    ASSERT_NO_FATAL_FAILURE(AwaitARoom(player));
    // Far longer than the delay, so the answer is due while the player is away. On return it must
    // count as a success, not as a wait that ran out.
    player.GoAway(20s);
    EXPECT_TRUE(player.Await([&] { return !LoadingView::Instance()->getIsLoading(); }));
    EXPECT_FALSE(player.HasBox());
    EXPECT_TRUE(player.user.IsJoined(GameClient::ThirteenCards));
}

TEST(RoomList, TheWaitCountsToFourShowsNamesAndCanBeCancelled) {
    InLobby player;
    int cancelled = 0;
    // The action is registered before the panel is shown. It counts its calls, which lets the test
    // tell one cancellation from none or two.
    Events::Send(LobbyEvent::kWaitJoinSet, [&] { ++cancelled; });
    Events::Send(LobbyEvent::kWaitJoinShow, WaitJoinInfo{.rounds = 3, .seconds = 45, .score = 200, .type = WAIT_JOIN_CARDS});
    // For a card game the panel holds just these three numbers; another text in it would fail the
    // comparison, though their order doesn't matter.
    EXPECT_THAT(player.Texts(player.All<WaitJoinLayer>().at(0)), testing::UnorderedElementsAre("3", "45", "200"));
    // Taps a button of the lobby that lies under the panel. The page must stay the same, because
    // the panel takes the touch.
    player.Tap("bottom13");
    player.Run(100ms);
    EXPECT_EQ(player.PageType(), LOBBY_LAYER_MAIN) << "the waiting panel must cover the lobby's buttons";
    Events::Send(LobbyEvent::kWaitJoinUpdate, 3);
    player.Picture("waiting, counted");
    player.Tap("cancel");
    EXPECT_EQ(cancelled, 1);
    // With four players the table is complete and cancelling is no longer possible. Back at three,
    // the button has to return.
    Events::Send(LobbyEvent::kWaitJoinUpdate, 4);
    EXPECT_FALSE(player.Find("cancel"));
    Events::Send(LobbyEvent::kWaitJoinUpdate, 3);
    EXPECT_TRUE(player.Find("cancel") && !player.Find("play")) << "a player has left before the game began";

    Events::Send(LobbyEvent::kWaitJoinHide);
    Events::Send(LobbyEvent::kWaitJoinShow,
                 WaitJoinInfo{.score = 100, .dei = 50, .type = WAIT_JOIN_MAHJONG, .roomKey = 7, .playerNames = {"安娜", ""}});
    // Only names that aren't empty count as seated: "安娜" and one blank make 1/4. The two amounts
    // appear with dei before score, hence 50/100.
    for (const char* text : {"1/4", "50/100", "安娜"}) EXPECT_TRUE(player.Shows(text)) << text;
    EXPECT_TRUE(player.Find("cancel"));
    player.Picture("waiting, seated");
    // Here the number of players follows from the names. Four of them hide the cancel button, and
    // a blank in the last place brings it back.
    Events::Send(LobbyEvent::kWaitJoinUpdatePlayerNames, {{"安娜", "小博", "阿窮", "大頭"}});
    EXPECT_TRUE(player.Shows("大頭"));
    EXPECT_FALSE(player.Find("cancel"));
    Events::Send(LobbyEvent::kWaitJoinUpdatePlayerNames, {{"安娜", "小博", "阿窮", ""}});
    EXPECT_TRUE(player.Find("cancel") && !player.Find("play"));
}
