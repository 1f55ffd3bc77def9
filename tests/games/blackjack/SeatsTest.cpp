/*
 * Drives the blackjack client against the practice platform and compares what the table shows with
 * what the platform's accounts hold. A test usually fixes the cards or sets up a fault first, then
 * enters the table, presses buttons, and waits for a game state before it looks at money, texts or
 * banners. Other players have no app: SendAs puts their commands straight into the same room, so
 * the test must send each step that a second client would take. Cards and faults must be in place
 * before the step that uses them.
 */
#include <gmock/gmock.h>

#include "app/settings/AppConstants.h"
#include "games/blackjack/room/CommandMgr.h"
#include "games/blackjack/views/ResultActor.h"
#include "lobby/hosted/CrossGame.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/games/table/TableRoom.h"
#include "practice/services/Mail.h"
#include "practice/wire/Lag.h"
#include "tests/games/blackjack/AtTable.h"
#include "ui/layers/SystemMessage.h"

// Most of these tests are about coming to a table and leaving it.
namespace BlackJack {
namespace {

using namespace PvMobile;
using enum PlayStage::GameState;
using practice::GameFault, practice::Message;
using testing::ElementsAre, testing::HasSubstr;

/// Sends a command for another player, without an app. The first command also lets that player join the room.
void SendAs(const std::string& name, AtTable& player, const Message& command) {
    // The command goes directly to the room under the player's first seat entry. Joining again is
    // skipped if there is one, so the helper also works for a player whose own app has already
    // joined.
    player.platform.Run([&](practice::Hub& hub) {
        practice::Room& room = hub.GetRoom(AtTable::kRoom);
        practice::Player& other = hub.GetPlayer(name);
        if (other.Seats().empty()) other.Join(&room, AtTable::kRoom);
        room.OnCommand(*other.Seats().at(0), command);
    });
}
void SendAsBob(AtTable& player, const Message& command) { SendAs("bob", player, command); }

/// Takes the first free seat except for the middle one, and returns its number.
int SitDown(AtTable& player) {
    // Seat 2 is passed over even if it is free. A seat is free if its button exists, so the search
    // depends on the buttons that the table shows at this moment.
    int seat = 0;
    while (seat < kSeats && (seat == 2 || !player.Find("sit" + std::to_string(seat)))) ++seat;
    player.Tap("sit" + std::to_string(seat));
    return seat;
}

TEST(BlackJackSeats, PlayerCanWatchChangeSeatsReadTheHelpAndLeave) {
    AtTable player(3);
    player.Picture("blackjack rooms");
    const engine::Node& head = *player.Find("HeadBtn");
    // This is the point 40 units to the right of the button's right edge. It is worked out before
    // Enter, while the room list is on the screen, and tapped afterwards to show that the list's
    // buttons don't react beneath the table.
    const engine::Vec2 lobbyButton = head.NodeToWorld(head.ContentSize().At(1, 0.5f)) + engine::Vec2{40, 0};
    player.Enter();
    player.app.Tap(lobbyButton);
    player.Until(BJ_BETTING);
    // The chip is laid but not confirmed with "deal" before the player stands up. It must not cost
    // anything, which the amount after the next bet shows.
    player.Press({"chip0", "watch"});
    player.Until(BJ_GAME_RESULT);
    EXPECT_TRUE(player.Shows("請選擇座位"));
    EXPECT_EQ(player.PageType(), LOBBY_LAYER_BLACK_JACK);
    player.Pass(0.6s);
    player.Picture("blackjack watching");

    const int seat = SitDown(player);
    player.Press({"chip0", "deal"});
    player.Until(BJ_DEAL_CARD);
    // The player starts with 100000, and chip0 is worth 100. If the chip from before watching had
    // been charged as well, this would be 99800.
    EXPECT_EQ(player.MoneyAt(seat), 99900);
    EXPECT_FALSE(player.Find("watch"));

    player.Tap("ranking");
    EXPECT_TRUE(player.AwaitText("每週爭霸賽"));
    player.Pass(1s);
    player.Picture("blackjack ranking");
    player.Tap("close");
    player.Pass(1s);

    player.Tap("help");
    for (const char* text : {"過五關", "莊家牌面總點數", "多拿一張牌"}) {
        player.Pass(0.6s);
        EXPECT_TRUE(player.Shows(text));
        player.Picture(std::string("blackjack help ") + text);
        // A drag to the left turns to the next page of the help, and the text in the list shows
        // that the right page has come.
        player.app.Drag({900, 320}, {200, 320});
    }
    player.Tap("helpClose");
    player.Tap("leave");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("不退回已發牌的押注金"));
    player.AwaitList();
    EXPECT_THAT(player.Sent(BJ_U2G_LEAVE), ElementsAre(1)) << "the request to leave must contain the table's number";
    EXPECT_EQ(player.PageType(), LOBBY_LAYER_BLACK_JACK);
    // The table has closed after the deal, so the stake of 100 stays paid. The app and the
    // platform must agree on that.
    EXPECT_EQ(std::pair(player.Money(), player.platform.Money("ana")), std::pair(99900u, 99900u));
}

TEST(BlackJackSeats, SpectatorWhoSitsDownDuringTheDealSeesTheRoundsEnd) {
    AtTable player(3);
    // The dealer's blackjack ends the round without a turn. So the app doesn't get the command for a turn, which would bring it up to date.
    player.platform.Lay(AtTable::kRoom, "KC AD");
    player.Enter();
    player.Until(BJ_BETTING);
    player.Press({"chip0", "watch"});
    player.Until(BJ_DEAL_CARD);
    SitDown(player);
    // The betting state also ends the wait. If the app skips the result, the check below then
    // fails at once with the wrong state, not after a long wait.
    player.Until("the round's result or the next round", [&] { return player.State() == BJ_GAME_RESULT || player.State() == BJ_BETTING; });
    EXPECT_EQ(player.State(), BJ_GAME_RESULT);
}

TEST(BlackJackSeats, LeavingWarnsOfABetWhoseAnswerWasLost) {
    AtTable player;
    player.Enter();
    player.Until(BJ_BETTING);
    // The platform takes the bet, but the app doesn't hear of it. The warning must therefore
    // depend on the request that was sent and not on its answer.
    player.platform.FaultGame({.kind = GameFault::Lose, .game = "BlackJack", .command = BJ_G2U_BET_ACK});
    player.Press({"chip0", "deal"});
    player.Pass(0.2s);
    player.Back();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("不退回已發牌的押注金"));
}

TEST(BlackJackSeats, ALetterReportsABetThatEndedWhileThePlayerWasInAnotherApp) {
    AtTable player;
    // The dealer's two cards, then the player's. The player doesn't act, and so stands with 11.
    player.platform.Lay(AtTable::kRoom, "TC 9C 5D 6D");
    player.Enter();
    player.Press({"chip0", "deal"});
    player.Until(BJ_DEAL_CARD);
    player.GoAway(60s);
    std::string letter;
    player.platform.Run([&](practice::Hub& hub) { letter = hub.Find<practice::Mail>()->LatestOf(hub.GetPlayer("ana"))->text; });
    // The dealer has 10 + 9 = 19 against the player's 5 + 6 = 11, so the stake of 100 is lost.
    EXPECT_THAT(letter, HasSubstr("：-100 ｉ幣"));
}

TEST(BlackJackSeats, TheRankingClosesIfThePlayerLeavesWhileItSlidesIn) {
    AtTable player;
    player.Enter();
    practice::Lag::Set(1500, 1500);  // the page closes before the request to leave is answered
    player.Tap("ranking");
    player.Back();
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    // A ranking that was still sliding in gets time to appear, so that the check below doesn't
    // pass too early.
    player.Pass(2s);
    EXPECT_FALSE(player.Find("rankingTitle"));
}

TEST(BlackJackSeats, PlayerWhoArrivesDuringARoundSeesItAndPlaysTheNext) {
    AtTable player;
    // The dealer gets 6 and ace, vip 10 and 6, and bob two eights. The 10 and the 3 go to bob's
    // split hands, and the 9 is for his double.
    player.platform.Lay(AtTable::kRoom, "6C AD  TS 6S  8H 8S  TH 3C  9D");
    const auto sendAsBoth = [&](const Message& command) {
        for (const char* name : {"bob", "vip"}) SendAs(name, player, command);
    };
    for (const Message& command : {Message(BJ_U2G_ALLOCATE), Message(BJ_U2G_ENTER)}) sendAsBoth(command);
    // The request for the dealer's place must not be granted. The later checks rely on vip sitting
    // at seat 0, where the first turn is.
    for (const std::uint8_t seat : {int{kDealerSeat}, 0}) SendAs("vip", player, Message::Of(BJ_U2G_CHANGE_SEAT, seat));
    player.Pass(2s);
    sendAsBoth(Message::Of(BJ_U2G_BET, std::uint32_t{300}));
    player.Pass(1s);
    sendAsBoth(Message(BJ_U2G_DEAL_CARD_END));
    player.Pass(1s);
    // Insurance can be bought because the dealer's open card is the ace. It costs half the bet,
    // 150.
    sendAsBoth(Message::Of(BJ_U2G_INSURANCE, true));
    player.Pass(2s);
    SendAs("vip", player, Message::Of(BJ_U2G_ACTION, PlayerActionRequest{PA_SURRENDER}));
    player.Pass(1s);
    // After the split a surrender must have no effect. If it counted, the hand of 18 would lose
    // half its bet and the final amount of 5750 couldn't be reached. The stand then ends this
    // hand, and the second one is left waiting with 11.
    for (const PLAYER_ACTION action : {PA_SPLIT, PA_SURRENDER, PA_STAND})
        SendAsBob(player, Message::Of(BJ_U2G_ACTION, PlayerActionRequest{action}));

    player.Enter();
    player.UntilShown("PlayCardArrow");
    // Ana's app didn't see these cards being dealt, so the totals must come from the description
    // of the round that she gets on arrival. A single ace is shown with both of its values.
    EXPECT_EQ(player.Says("CardNum_2_0") + " " + player.Says("CardNum_2_1") + " " + player.Says("DealerCardNum"), "18 11 1/11");
    player.Pass(0.5s);
    EXPECT_EQ(player.MoneyAt(2), 5000 - 2 * 300 - 150) << "bob has paid for two hands and the insurance";
    // The seat of a player who has surrendered still counts as part of the round.
    EXPECT_EQ(player.All<PlayerInfo>().at(0)->GetFirstActiveSeat(), 0);
    player.Picture("blackjack arrival");

    // The double brings the 9, and 11 becomes 20. The dealer stays at 17.
    SendAsBob(player, Message::Of(BJ_U2G_ACTION, PlayerActionRequest{PA_DOUBLE}));
    player.Until(BJ_GAME_RESULT);
    // Bob started with 5000. The hand of 18 wins 300, the doubled hand wins 600, and the insurance
    // loses 150, which makes 5750.
    EXPECT_EQ(player.MoneyAt(2), 5750);
    EXPECT_EQ(player.platform.Money("bob"), 5750u);
    EXPECT_EQ(player.MoneyAt(0), player.platform.Money("vip")) << "vip had surrendered before ana arrived";
    SendAs("vip", player, Message(BJ_U2G_LEAVE));
    SendAsBob(player, Message(BJ_U2G_ENTER));

    // A player who leaves before the cards are dealt gets the bet back.
    player.Until(BJ_BETTING);
    SendAsBob(player, Message::Of(BJ_U2G_BET, std::uint32_t{300}));
    SendAsBob(player, Message(BJ_U2G_LEAVE));
    player.Press({"chip0", "deal"});
    player.Until(BJ_DEAL_CARD);
    // MoneyAt gives -1 for a seat without a visible panel, so bob's panel must have gone with him.
    EXPECT_EQ(player.MoneyAt(2), -1);
    EXPECT_EQ(player.platform.Money("bob"), 5750u);
}

TEST(BlackJackSeats, PlayerWhoArrivesBeforeTheDealersBlackJackSeesTheOthersCorrectMoney) {
    AtTable player;
    player.platform.Lay(AtTable::kRoom, "KC AD  8H 8S");
    for (const Message& command : {Message(BJ_U2G_ALLOCATE), Message(BJ_U2G_ENTER)}) SendAsBob(player, command);
    player.Pass(2s);
    SendAsBob(player, Message::Of(BJ_U2G_BET, std::uint32_t{300}));
    player.Pass(1s);
    // Ana arrives after bob's bet and before he reports the end of the deal, so she misses the bet
    // itself but sees the insurance and the result.
    player.Enter();
    SendAsBob(player, Message(BJ_U2G_DEAL_CARD_END));
    player.Pass(1s);
    SendAsBob(player, Message::Of(BJ_U2G_INSURANCE, true));
    player.Until(BJ_BETTING);
    // Bob loses his bet of 300 to the blackjack. The insurance of 150 pays two to one, which is
    // 300, so he is back at 5000.
    EXPECT_EQ(player.platform.Money("bob"), 5000u);
    EXPECT_EQ(player.MoneyAt(2), 5000);
}

TEST(BlackJackSeats, MoneyReceivedElsewhereCanBeBetInTheNextRound) {
    AtTable player;
    // This brings both accounts to exactly 550, whatever they held before. The signed type matters
    // because the difference can be negative.
    for (const char* name : {"ana", "bob"}) player.platform.Pay(name, 550 - std::int64_t{player.platform.Money(name)});
    player.Pass(1s);
    player.Enter();
    for (const Message& command : {Message(BJ_U2G_ALLOCATE), Message(BJ_U2G_ENTER)}) SendAsBob(player, command);
    const auto play = [&](const std::string& cards) {
        player.platform.Lay(AtTable::kRoom, cards);
        // The answers to both bets come twice. An app that added them up would show 1000 instead
        // of 500 below.
        player.platform.FaultGame({.kind = GameFault::Repeat, .game = "BlackJack", .command = BJ_G2U_BET_ACK, .times = 2});
        SendAsBob(player, Message::Of(BJ_U2G_BET, std::uint32_t{500}));
        player.Press({"chip3", "deal"});
        player.Until(BJ_DEAL_CARD);
        EXPECT_EQ(player.Says("BetNum_2_0") + " " + player.Says("BetNum_3_0"), "500 500");
        SendAsBob(player, Message(BJ_U2G_DEAL_CARD_END));
        player.Press({"stand"});
        player.Until(BJ_GAME_RESULT);
        // Bob has to enter again after the result, or his bet in the next round would come without
        // it.
        SendAsBob(player, Message(BJ_U2G_ENTER));
    };
    player.Until(BJ_BETTING);
    // The dealer has 20 and both players have 17. Ana loses 500 of her 550, so 50 are left, too
    // little for the next bet until she is paid.
    play("TC TD  TH 7S  TH 7S");
    EXPECT_EQ(player.MoneyAt(2), 50);
    for (const char* name : {"ana", "bob"}) player.platform.Pay(name, 50000);
    player.Until(BJ_BETTING);
    EXPECT_EQ(player.MoneyAt(2), 50050);

    // The base server is late: it sends the amount from before the win.
    play("TC 7D  TH 9S  TH 7S");
    player.platform.Run([](practice::Hub& hub) {
        hub.GetPlayer("ana").Send(Message::Of(Pv2::B2U_MONEY, std::uint32_t{50050}, std::vector<Pv2::Currency>()));
    });
    player.Until(BJ_BETTING);
    // The late amount changes the money of the account but must leave the amount at the seat
    // alone, because the seat already contains the win.
    EXPECT_EQ(std::pair(player.MoneyAt(2), player.Money()), std::pair(std::int64_t{50550}, 50050u));
}

TEST(BlackJackSeats, EachReasonToLeaveIsShownAndLeadsToTheRoomList) {
    const std::pair<std::uint8_t, const char*> kTypes[] = {{1, "伺服器忙碌中"}, {9, "伺服器忙碌中"},  {7, "門檻下限"},
                                                           {8, "競賽結束"},     {10, "三次均未押注"}, {11, "伺服器關閉"}};
    AtTable player;
    for (const auto& [type, text] : kTypes) {
        SCOPED_TRACE(int{type});
        player.Enter();
        // These results must neither open a box nor end the game. A box from one of them would
        // come first, and its text would fail the check below.
        for (const std::uint8_t silent : {0, 3, 4, 12}) player.SendFromRoom(Message::Of(BJ_G2U_LEAVE_RESULT_ACK, LeaveResult{silent}));
        player.SendFromRoom(Message::Of(BJ_G2U_LEAVE_RESULT_ACK, LeaveResult{type}));
        player.Until(BJ_LEFT);
        // Types 7 and 10 are answered with no, the others with yes. The room list must follow in
        // both cases.
        EXPECT_THAT(player.AnswerBox(type != 7 && type != 10), HasSubstr(text));
        player.AwaitList();
    }

    // The player wants to watch and is refused for both reasons. Then they may watch, but the last player leaves the table.
    player.Enter();
    player.Until(BJ_BETTING);
    for (const auto& [type, text] : {std::pair(StandingResult::kWrongState, "狀態錯誤"), {StandingResult::kTooFewPlayers, "人數過少"}}) {
        player.SendFromRoom(Message::Of(BJ_G2U_STANDING_RESULT, StandingResult{2, type}));
        EXPECT_THAT(player.AnswerBox(), HasSubstr(text));
    }
    // The other player is announced before the local one stands up, so the table isn't empty at
    // that moment. Only the second notice, with PS_LEFT, leaves it without players.
    GamePlayerInfo other{.accountId = 77, .seat = 0};
    player.SendFromRoom(Message::Of(BJ_G2U_PLAYER_CHANGE_NOTIFY, other));
    player.SendFromRoom(Message::Of(BJ_G2U_STANDING_RESULT, StandingResult{2, StandingResult::kStoodUp}));
    other.state = PS_LEFT;
    player.SendFromRoom(Message::Of(BJ_G2U_PLAYER_CHANGE_NOTIFY, other));
    EXPECT_EQ(player.AnswerBox(), "遊戲中無玩家，離開遊戲。");
    player.AwaitList();

    // If the room removes the player while the app asks whether to leave, the reason is shown after the player has said no.
    player.Enter();
    player.Press({"chip0", "deal"});
    player.Until(BJ_DEAL_CARD);
    player.Tap("leave");
    player.SendFromRoom(Message::Of(BJ_G2U_LEAVE_RESULT_ACK, LeaveResult{8}));
    player.Until(BJ_LEFT);
    EXPECT_THAT(player.AnswerBox(false), HasSubstr("是否要退出遊戲"));
    player.Pass(1s);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("競賽結束"));
    player.AwaitList();
}

TEST(BlackJackSeats, PlayerWhoIsRefusedASeatReadsWhyAndCanTryAgain) {
    AtTable player;
    const auto refuse = [&](std::uint32_t result) {
        // The fault must be set before the tap, because the tap leads to the request that is
        // refused. It is used up by one request, so a later tap on the same room succeeds.
        player.platform.FaultGame({.kind = GameFault::Refuse, .game = "BlackJack", .command = BJ_U2G_ALLOCATE, .value = result});
        player.Tap("room0");
        return player.AnswerBox();
    };
    // Here joining the game is refused, before any seat is requested. The refusals further down
    // concern the seat itself and have other texts.
    player.platform.Fault(
        {.kind = practice::Fault::Refuse, .value = Pv2::USER_JOIN_GAME_THEME_IS_FULL, .command = Pv2::B2U_PERMIT_JOIN_GAME});
    player.Tap("room0");
    EXPECT_EQ(player.AnswerBox(), SystemMessage::GetJoinResult(Pv2::USER_JOIN_GAME_THEME_IS_FULL));
    player.Pass(1s);
    player.AwaitList();
    player.Pass(1s);

    EXPECT_THAT(refuse(5), HasSubstr("伺服器忙碌中"));
    player.Pass(1s);
    player.Tap("room0");
    player.AwaitTable();
    player.Tap("leave");
    player.AwaitList();

    // Saying yes to this box leads to the deposit page, and from there the player gets back to the
    // list.
    EXPECT_THAT(refuse(3), HasSubstr("門檻下限"));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_DEPOSIT));
    player.AwaitList();

    player.OpenRooms();
    player.TapText("大小注 : 500 / 5000");
    player.AwaitTable();
    player.Until(BJ_BETTING);
    // The fourth chip is worth five times the room's lower stake, 5 * 500.
    EXPECT_EQ(player.Find("chip3")->Tag(), 2500);
    player.Picture("blackjack automatic");
}

TEST(BlackJackSeats, PlayerWhoMustWaitForASeatGetsItAfterTheRound) {
    AtTable player;
    player.platform.FaultGame(
        {.kind = GameFault::Refuse, .game = "BlackJack", .command = BJ_U2G_ALLOCATE, .value = AllocatedResult::kPending});
    player.Tap("room0");
    // The app has to go on waiting for 80 seconds in all, 20 of them in the background, without
    // giving up or asking for an answer.
    player.Pass(20s);
    player.GoAway(20s);
    player.Pass(40s);
    // The fault only imitates this wait, so the practice platform won't end it. Request the seat again in the player's name.
    SendAs("ana", player, Message(BJ_U2G_ALLOCATE));
    player.AwaitTable();
    player.Until(BJ_BETTING);
}

TEST(BlackJackSeats, TheAutomaticSeatOffersCoinsOnlyToAPlayerWhoNeedsThem) {
    InLobby player({.user = "poor", .changes = R"({"games": [{"name": "BlackJack", "themes!": [
        {"name": "BlackJack_1", "serverType": 1, "own": {"kind": 11, "minMoney": 500, "maxMoney": 90000, "betMin": 20000, "betMax": 50000,
         "themeGroup": 1, "isJoinable": true}}]}]})"});
    player.Open(LOBBY_LAYER_BLACK_JACK);
    const auto chooseWith = [&](std::uint32_t money) {
        // The difference is negative when the amount has to fall, as from 90001 to 90000, so it is
        // computed with a signed type. The tap must wait until the app knows the new amount,
        // because the app chooses by it.
        player.platform.Pay("poor", std::int64_t{money} - player.Money());
        ASSERT_TRUE(player.Await([&] { return player.Money() == money; }));
        player.Run(1s);
        player.Tap("optionAuto");
    };
    // 600 is above the room's minimum of 500 but far below its smallest bet of 20000, so the
    // player is offered coins.
    chooseWith(600);
    EXPECT_TRUE(player.Await([&] { return player.Find("buyRecharge"); }));
    player.Back();
    // The maximum itself is still allowed: 90001 is refused with a message and no offer, while
    // 90000 joins the room.
    chooseWith(90001);
    EXPECT_EQ(player.AnswerBox(), SystemMessage::GetJoinResult(Pv2::USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM));
    chooseWith(90000);
    EXPECT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::Blackjack); }));
}

TEST(BlackJackSeats, TheOptimalThemeIsTheMostExpensiveAffordableRoom) {
    AtTable player(1, "poor");
    ICommandMgr& manager = *CrossGame::Instance()->GetCommandMgr(GameClient::Blackjack);
    // The player can't afford any room yet, so joining fails and the offer of coins opens.
    EXPECT_FALSE(manager.JoinOptimalTheme());
    player.UntilShown("closeRecharge");
    for (const auto& [gift, room] : {std::pair(500, "BlackJack_1"), std::pair(10000, "BlackJack_2")}) {
        // The choice is made from the amount that the app knows, so the test waits until the gift
        // has arrived. The second gift is large enough for the next room.
        const std::uint32_t money = player.Money() + gift;
        player.platform.Pay("poor", gift);
        player.Until("the player's new amount of money", [&] { return player.Money() == money; });
        Pv2::ThemeInfo chosen;
        // This only looks up the room and doesn't join it, so it can be asked again after the next
        // gift.
        EXPECT_TRUE(manager.GetOptimalTheme(chosen));
        EXPECT_EQ(chosen.themeName, room);
    }
}

TEST(BlackJackSeats, PlayerReadsThatThereIsNoRoomAndGetsBack) {
    InLobby player({.changes = R"({"games": [{"name": "BlackJack", "themes!": []}]})"});
    player.Open(LOBBY_LAYER_BLACK_JACK);
    player.Picture("blackjack no rooms");
    EXPECT_FALSE(player.Find("room0"));
    EXPECT_FALSE(CrossGame::Instance()->GetCommandMgr(GameClient::Blackjack)->JoinOptimalTheme());
    EXPECT_THAT(player.AnswerBox(), HasSubstr("21點目前維修中"));
    player.Run(std::chrono::seconds(1));
    player.Back();
    player.AnswerBox();
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(BlackJackSeats, AFailedDownloadIsReportedAndCanBeRepeated) {
    LUA_DYNAMIC_LOADING = 1;
    InLobby player({.allGames = false});
    // The refusal lasts until ClearFaults, so the download can't succeed in the first part of the
    // test.
    player.platform.Fault({.kind = practice::Fault::Refuse, .value = 404, .server = "web", .times = 0});
    player.Tap("cell20");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("下載資料發生錯誤"));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    player.platform.ClearFaults();
    player.Open(LOBBY_LAYER_BLACK_JACK);
    EXPECT_TRUE(player.Find("room0"));
}

TEST(BlackJackSeats, SenselessCommandsChangeNothing) {
    AtTable player;
    player.Enter();
    player.platform.Lay(AtTable::kRoom, "TC 7D  TH 9S");
    player.Press({"chip0", "deal"});
    // The commands are sent during the player's own turn, when a wrongly accepted one would do the
    // most harm to the hand.
    player.Until("the player's turn", [&] { return player.CanPress("stand"); });
    // These three differ only in whose action they claim to be: the dealer's, nobody's and the
    // player's own. The own one is used with contents that don't fit the hand.
    const ActionAckData dealers{kDealerSeat, true}, nobodys{kNoSeat, true}, own{2, true};
    for (const Message& command : {
             Message::Of(BJ_G2U_THEME_PLAYER_DATA_NOTIFY, ThemePlayerInfo{0, 0, 0}),
             Message::Of(BJ_G2U_BET_ACK, BetResult{5, 100}),
             Message::Of(BJ_G2U_STANDING_RESULT, StandingResult{9, StandingResult::kStoodUp}),
             Message::Of(BJ_G2U_PLAYER_CHANGE_NOTIFY, GamePlayerInfo{.accountId = 77, .seat = 9}),
             Message::Of(BJ_G2U_DEAL_CARD_NOTIFY, BeginningDealingData{{}, {0}}),
             Message::Of(BJ_G2U_DEALER_ACTION_NOTIFY, DealerRoundData{{}}),
             Message::Of(BJ_G2U_INSURANCE_NOTIFY, BuyInsuranceData{127, true}),
             Message::Of(BJ_G2U_ACTION_HIT_ACK, ActionHitData{own, 0}),
             Message::Of(BJ_G2U_ACTION_DOUBLE_ACK, ActionDoubleData{own, 3}),
             Message::Of(BJ_G2U_ACTION_DOUBLE_ACK, ActionDoubleData{dealers}),
             Message::Of(BJ_G2U_ACTION_SPLIT_ACK, ActionSplittedData{nobodys}),
             Message::Of(BJ_G2U_ACTION_SURRENDER_ACK, dealers),
             Message::Of(BJ_G2U_ACTION_DEMAND, nobodys),
             Message::Of(BJ_G2U_ROUND_RESULT_NOTIFY, RoundResultData{{{2, 0, BRT_WIN}}}),
             Message(200),
         })
        player.SendFromRoom(command);
    player.Pass(2s);
    player.Press({"stand"});
    player.Until(BJ_GAME_RESULT);
    // The player's 19 beats the dealer's 17 and wins 100. A command above that had changed the
    // cards, the bet or the money would show here.
    EXPECT_EQ(player.MoneyAt(2), 100100);

    // A hidden panel shows the same when it comes back, and hiding a seat's total doesn't hide the dealer's.
    PlayerInfo& seats = *player.All<PlayerInfo>().at(0);
    seats.HideInfo(2);
    EXPECT_EQ(player.MoneyAt(2), -1);
    seats.ShowInfo(2);
    EXPECT_EQ(player.MoneyAt(2), 100100);
    EXPECT_EQ(player.Says("CardNum_2_0"), "19");
    seats.HideCardNum(2);
    EXPECT_EQ(player.Says("CardNum_2_0") + "|" + player.Says("DealerCardNum"), "|17");

    // The dealer has one banner only.
    ResultActor& results = *player.All<ResultActor>().at(0);
    // A result for a second hand of the dealer is refused, which the return value tells.
    EXPECT_FALSE(results.ShowResult(CardResult{kDealerSeat, 2, BRT_WIN}));
    // Results count hands from 1 but banners from 0, so hand 2 of seat 0 is Banner_0_1. A result
    // for kNoSeat appears over the dealer, as Banner_5_0.
    results.ShowResult(std::vector<CardResult>{{0, 2, BRT_LOSE}, {kNoSeat, 1, BRT_DRAW}});
    EXPECT_TRUE(player.Find("Banner_0_1")->Find("Lose") && player.Find("Banner_5_0")->Find("Drew"));

    // Every banner can show over the dealer and over a second hand.
    for (const char* name : {"Over", "Bj21", "SinBj21", "777", "5", "Flush", "Win", "Lose", "Drew"}) {
        results.TestResult(name);
        for (const char* place : {"Banner_2_1", "Banner_5_0"}) EXPECT_TRUE(player.Find(place)->Find(name)) << name;
    }
}

}
}
