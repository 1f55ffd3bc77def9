/*
 * Plays the whole app against the practice platform while commands are refused, delayed, lost or
 * sent at the wrong moment. A test usually sets a fault first, then taps through the table's
 * states, and checks which box, button or page the player ends up with. Some tests send commands
 * in the room's name or call the client's manager directly, to get an order of events that the
 * platform wouldn't produce by itself. The shown money is often compared with the platform's
 * account, which has the last word.
 */
#include "app/SoundController.h"
#include "app/settings/AppConstants.h"
#include "games/niuniu/room/Events.h"
#include "games/niuniu/wire/Codes.h"
#include "lobby/avatar/FramedAvatar.h"
#include "models/wire/table/EmotionRecords.h"
#include "practice/Hub.h"
#include "practice/Room.h"
#include "practice/games/table/TableRoom.h"
#include "tests/games/niuniu/AtTable.h"
#include "tests/support/Shown.h"
#include "tests/support/TraceLines.h"

// Trouble around a round, and a player who arrives in the middle of one. Lost and short commands, kicks and lost links are in
// tests/games/every.
namespace NiuNiu {
namespace {

using practice::GameFault, practice::Message;
using PvMobile::LOBBY_LAYER_MAIN;
using testing::HasSubstr;

TEST(BullBullTrouble, ThePlayersMoneyDecidesTheRoomOrAReasonIsShown) {
    AtTable ana({.changes = R"({"games": [{"name": "NiuNiu", "themes!": [
        {"name": "Torn",  "custom": "0102"},
        {"name": "Low",   "own": {"minGate": 500,  "maxGate": 2000, "minBet": 10, "commission": 1}},
        {"name": "High",  "own": {"minGate": 2000, "maxGate": 9000, "minBet": 50, "commission": 2}},
        {"name": "High2", "own": {"minGate": 2000, "maxGate": 9000, "minBet": 50, "commission": 3}}]}]})"});
    // Expects to start from the lobby, so a caller has to leave the game or close its box before
    // the next call.
    const auto openWith = [&](std::int64_t money) {
        ASSERT_TRUE(ana.AwaitPage(LOBBY_LAYER_MAIN));
        // Pay adds an amount, so the difference to the present balance is paid, which may be
        // negative.
        ana.platform.Pay("ana", money - ana.platform.Money("ana"));
        // The app must have heard of the new money before it asks for a room, or it would choose
        // by the old balance.
        ASSERT_TRUE(ana.Await([&] { return ana.Money() == money; }));
        ana.Ask();
    };
    // These amounts lie on the gates, which belong to the range. 2000 fits both Low and High, and
    // the fee of 2 shows that High is taken. High2 has the same gates as High but a fee of 3, so
    // the earlier of two equals wins.
    for (const auto& [money, fee] : {std::pair(500, "桌費 1 "), std::pair(2000, "桌費 2 "), std::pair(9000, "桌費 2 ")}) {
        openWith(money);
        EXPECT_TRUE(ana.AwaitText(fee)) << money;
        ana.Tap("back");
    }
    EXPECT_EQ(AtGame::ManagerOf<CommandMgr>(PvMobile::GameClient::BullBull).GetMaxGate(), 2000u);
    // One coin above the highest gate, no room is left to choose.
    openWith(9001);
    EXPECT_THAT(ana.AnswerBox(), HasSubstr("妞妞目前維修中"));

    // This time the money fits a room, and the refusal comes from the platform. Just the fact that
    // some reason appears is tested, not its wording.
    ana.platform.Fault({.kind = practice::Fault::Refuse, .value = Pv2::USER_JOIN_GAME_THEME_IS_FULL, .command = 18});
    openWith(2000);
    EXPECT_NE(ana.AnswerBox(), "");

    // One coin below the lowest gate, the app may either offer a purchase or say that entry is
    // impossible, and both answers are accepted.
    openWith(499);
    ASSERT_TRUE(ana.Await([&] { return ana.Find("buyRecharge") || ana.Shows("無法進入妞妞"); }));
    EXPECT_TRUE(ana.AwaitPage(LOBBY_LAYER_MAIN));
    ana.Picture("e1 too poor");
}

TEST(BullBullTrouble, AFailedDownloadIsReportedAndTheNextOneOpensTheGame) {
    PvMobile::LUA_DYNAMIC_LOADING = 1;
    AtTable ana({.allGames = false});
    ana.platform.Fault({.kind = practice::Fault::Refuse, .value = 404, .server = "web", .times = 0});
    ana.Ask();
    EXPECT_EQ(ana.AnswerBox(), "下載資料發生錯誤");
    ASSERT_TRUE(ana.AwaitPage(LOBBY_LAYER_MAIN));
    // Without this, the second attempt would meet the same refusal as the first.
    ana.platform.ClearFaults();
    ana.Open();
    ana.UntilShown("asPlayer");
}

TEST(BullBullTrouble, RefusalsAreShownAndSenselessCommandsChangeNothing) {
    AtTable ana;
    ana.Open();
    ana.platform.FaultGame({.kind = GameFault::Refuse, .game = "NiuNiu", .command = NIU_NIU_U2G_REQUEST_ALLOCATED, .value = 3});
    ana.Tap("asPlayer");
    EXPECT_EQ(ana.AnswerBox(), "沒錢失敗!!");
    ana.Run(1s);
    // After this refusal the choice of roles doesn't come back, so the player has to leave and
    // open the game again.
    EXPECT_FALSE(ana.Find("asPlayer"));
    ana.Tap("back");
    ASSERT_TRUE(ana.AwaitPage(LOBBY_LAYER_MAIN));

    ana.Open();
    // The value 2 is the byte of AllocatedResult::Waiting, so this answer makes the client wait
    // for a table instead of showing a reason.
    ana.platform.FaultGame({.kind = GameFault::Refuse, .game = "NiuNiu", .command = NIU_NIU_U2G_REQUEST_ALLOCATED, .value = 2});
    ana.Tap("asPlayer");
    ana.Until(NIU_NIU_WAIT_ALLOCATED);
    ana.Tap("cancelWait");

    // The trace must be listening before the unknown command below is sent, since its line is
    // looked up there.
    TraceLines trace;
    ana.Tap("asPlayer");
    ana.Until(NIU_NIU_BETTING);
    // Cancelling makes no sense once the betting has begun. The client answers with a box that
    // names its state, and the round goes on to its result.
    engine::Events::Send(RoomEvent::kCancel);
    EXPECT_THAT(ana.AnswerBox(), HasSubstr("m_state.Current() 8"));
    ana.AnswerBox(false);
    ana.Until(NIU_NIU_WAIT_RESULT);

    // One entry for each seat, none of them marked as the banker.
    GameResult withoutBanker;
    for (std::uint8_t seat = 0; seat < kSeats; ++seat) withoutBanker.seats.push_back({.seat = SeatIndex{seat}});
    ana.SendFromRoom(Message::Of(NIU_NIU_G2U_GAME_RESULT, withoutBanker));
    ana.SendFromRoom(Message::Of(NIU_NIU_G2U_ROOM_INFO, RoomInfo{}));
    ana.SendFromRoom(Message::Of(NIU_NIU_G2U_END_GAME_ROUND, EndGameRound{}));
    // This type is unknown to the client and leaves a line in the trace. As it is sent last,
    // waiting for that line also gives the three commands before it time to arrive.
    ana.SendFromRoom(Message(17));
    ASSERT_TRUE(ana.Await([&] { return trace.Has("Not Used NiuNiu Commnad Type: 17"); }));
    ana.Until(NIU_NIU_WAIT_CONTINUE);
    EXPECT_EQ(ana.ShownMoney(), ana.platform.Money("ana"));

    // If the end of a round comes early, the animations stop, and the money is updated when the player goes on.
    ana.platform.Lay("NiuNiu_2", "AS 2H 4C TD KH  JC QC KC JD QD");
    ana.Until(NIU_NIU_GAME_RESULT);
    // The close-up shows that the animations are running, so the early end really interrupts
    // something.
    ana.UntilShown("closeUp");
    ana.SendFromRoom(Message::Of(NIU_NIU_G2U_END_GAME_ROUND, EndGameRound{}));
    ana.Tap("continue");
    // Long enough for leftovers of the interrupted animations to show up, and for the table to
    // remove the player, which the box below reports.
    ana.Run(15s);
    EXPECT_FALSE(ana.Find("closeUp") || ana.Find("resultValue") || ana.Find("hand0"));
    EXPECT_EQ(ana.ShownMoney(), ana.platform.Money("ana"));
    EXPECT_THAT(ana.AnswerBox(), HasSubstr("被強制離桌"));
    EXPECT_TRUE(ana.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(BullBullTrouble, ABankerWhoseLinkHasStalledSeesTheRoundsEndAndGoesOn) {
    AtTable ana;
    ana.Open();
    // The room's information is held back so long that the client gets the round's result without
    // having followed the betting.
    ana.platform.FaultGame({.kind = GameFault::Delay, .game = "NiuNiu", .command = NIU_NIU_G2U_ROOM_INFO, .value = 12000});
    ana.Tap("asBanker");
    ana.Until(NIU_NIU_GAME_RESULT);
    ana.UntilShown("hand0");
    ana.Picture("g0 a late round");
    ana.Tap("continue");
    // Reaching this state proves that the late start hasn't spoiled the next round for the banker.
    ana.Until(NIU_NIU_WAIT_BET);
}

TEST(BullBullTrouble, PlayerWhoCancelsAsAnotherRoundIsGrantedLeavesTheTable) {
    AtTable ana;
    ana.Open();
    ana.Tap("asPlayer");
    ana.Until(NIU_NIU_WAIT_CONTINUE);
    // The table's answer is lost, which keeps the client in NIU_NIU_CONTINUED until the test
    // delivers the same answer itself at a moment of its choice.
    ana.platform.FaultGame({.kind = GameFault::Lose, .game = "NiuNiu", .command = NIU_NIU_G2U_PLAYER_CONTINUE});
    ana.Tap("continue");
    ana.Until(NIU_NIU_CONTINUED);
    PlayerContinue answer;
    ana.platform.Run([&](practice::Hub& hub) {
        for (const practice::Chair& chair : practice::TableRoom::Of(hub, "NiuNiu_2").Dealers().at(0)->AllChairs()) {
            // A chair that has a seat is taken by a signed-in player, here ana. Her chair number
            // is needed because the forged answer must name her own place.
            if (chair.seat) answer.seat = SeatIndex{static_cast<std::uint8_t>(chair.index)};
        }
    });
    // The answer goes straight to the client's manager, past the platform. No time passes before
    // the cancel below, so the two meet as closely as possible.
    AtGame::ManagerOf<CommandMgr>(PvMobile::GameClient::BullBull).OnCommand(Pv2::Command(NIU_NIU_G2U_PLAYER_CONTINUE, answer));
    engine::Events::Send(RoomEvent::kCancel);
    ana.Pass(1s);
    EXPECT_EQ(ana.State(), NIU_NIU_INIT);
    EXPECT_TRUE(ana.Find("asPlayer"));
}

TEST(BullBullTrouble, PlayerWhoCancelsAsATableIsFoundLeavesIt) {
    AtTable ana;
    ana.Open();
    ana.platform.FaultGame({.kind = GameFault::Refuse, .game = "NiuNiu", .command = NIU_NIU_U2G_REQUEST_ALLOCATED, .value = 2});
    ana.Tap("asPlayer");
    ana.Until(NIU_NIU_WAIT_ALLOCATED);
    ana.Tap("cancelWait");
    ana.Pass(1s);
    // The table is granted after the player has already cancelled, and the confirmation of the
    // cancel follows it. The client must end up outside in spite of the first command.
    ana.SendFromRoom(Message::Of(NIU_NIU_G2U_ALLOCATED_ACK, AllocatedResult{AllocatedResult::Seated}));
    ana.SendFromRoom(Message::Of(NIU_NIU_G2U_CANCEL_ALLOCATED_ACK, CancelResult{1}));
    ana.Pass(1s);
    EXPECT_EQ(ana.State(), NIU_NIU_INIT);
    EXPECT_TRUE(ana.Find("asPlayer"));
}

TEST(BullBullTrouble, ACancelThatArrivesAsTheRoundBeginsLeavesNoButtonsOverIt) {
    // The player chooses a role again either before the late start of the round arrives or after
    // it.
    for (const bool choosesAtOnce : {false, true}) {
        AtTable ana;
        ana.Open();
        ana.Tap("asPlayer");
        ana.Until(NIU_NIU_WAIT_START);
        // The delay outlasts the four seconds below, so the table has begun the round while the
        // client still offers to cancel.
        ana.platform.FaultGame({.kind = GameFault::Delay, .game = "NiuNiu", .command = NIU_NIU_G2U_PLAYER_STATE, .value = 5000});
        ana.Run(4s);
        ana.Tap("cancelWait");
        ana.UntilShown("asPlayer");
        if (choosesAtOnce) ana.Tap("asPlayer");
        // The delayed start has now reached the client, and the role buttons must be gone even if
        // the player hasn't touched them.
        ana.Until(NIU_NIU_WAIT_ROOM_INFO);
        EXPECT_FALSE(ana.Find("asPlayer"));
        if (!choosesAtOnce) ana.Tap("asPlayer");  // the table has accepted the cancel, so the player needs another table
        ana.Until(NIU_NIU_WAIT_START);
        EXPECT_FALSE(ana.Find("asPlayer"));
        ana.Until(NIU_NIU_BETTING);
    }
}

TEST(BullBullTrouble, PlayerWhoWasRemovedWhileInAnotherAppIsToldAndLeaves) {
    AtTable ana;
    ana.Open();
    ana.Tap("asPlayer");
    ana.Until(NIU_NIU_WAIT_START);
    // This opens the question whether to leave, which is still open when the app goes into the
    // background.
    ana.Back();
    ana.GoAway(15s);
    EXPECT_TRUE(ana.AwaitText("被強制離桌"));  // instead of the question whether to leave
    ana.AnswerBox();
    EXPECT_TRUE(ana.AwaitPage(LOBBY_LAYER_MAIN)) << testing::PrintToString(ana.Texts());
}

TEST(BullBullTrouble, PlayerWhoArrivesMidRoundWaitsAndPlaysTheNextOne) {
    AtTable ana({.changes = R"({"seed": 3, "avatars": {"wearers": [{"name": "bob", "avatar": 127, "socialId": "100200300"}]},
                                "contests": {"list": [{"name": "妞妞賽", "theme": "NiuNiu_2"}]}})"});
    ana.Open();
    // The test plays for "bob" without an app: it answers at once, and lets the table make the bets.
    ana.platform.Run([](practice::Hub& hub) {
        practice::Player& bob = hub.GetPlayer("bob");
        bob.Pay(90000);
        practice::Room& room = hub.GetRoom("NiuNiu_2");
        bob.Join(&room, "NiuNiu_2");
        practice::Seat& seat = *bob.FindSeat(room);
        // The seat and the hub are captured by reference, which works because the room keeps the
        // seat after this function returns.
        seat.listener = [&hub, &seat](const Message& heard) {
            const std::map<int, std::uint8_t> answers = {{NIU_NIU_G2U_PLAYER_STATE, NIU_NIU_U2G_READY_OK},
                                                         {NIU_NIU_G2U_GAME_RESULT, NIU_NIU_U2G_END_GAME_ROUND_OK},
                                                         {NIU_NIU_G2U_END_GAME_ROUND, NIU_NIU_U2G_CONTINUE}};
            if (!answers.contains(heard.type)) return;
            // The answer is put on the loop rather than given at once, so the room isn't called
            // again while it is still sending. The type is copied because the map is gone by then.
            hub.loop.After(0, [&seat, type = answers.at(heard.type)] { seat.room.OnCommand(seat, Message(type)); });
        };
        room.OnCommand(seat, Message::Of(NIU_NIU_U2G_REQUEST_ALLOCATED, RequestAllocated{}));
    });
    // Gives Bob's round time to start, so that ana arrives in the middle of it.
    ana.Run(8s);
    ana.Tap("asBanker");
    ana.Until(NIU_NIU_MIDWAY_JOINED);
    EXPECT_TRUE(ana.Shows("配 桌 中"));
    ana.Until(NIU_NIU_WAIT_RESULT);
    // Ana now takes part as the banker, so she waits for Bob to bet.
    EXPECT_TRUE(ana.Shows("小博") && ana.Shows("等待閒家押注"));
    EXPECT_EQ(ana.Money(), 100000);

    ana.Run(1s);
    ana.Picture("f0 social picture");

    // Bob's emote appears at Bob's seat, and the ranking is shown while its icon is pressed.
    ana.platform.Run([](practice::Hub& hub) {
        constexpr std::uint8_t kEmotions = 13;
        // The emote is packed in two layers: the emotion's own message is the content of the outer
        // one, and it carries Bob's account id so that the client can find his seat.
        const Pv2::EmotionInfo face{hub.GetPlayer("bob").account.id, 1, 1};
        hub.GetPlayer("ana").Seats().at(0)->SendPass(Message::Of(kEmotions, Message::Of(Pv2::EmotionCode::ToAll, face)));
    });
    ana.UntilShown("sticker");
    // Compares the horizontal positions alone, since the sticker may float above or below the
    // name.
    EXPECT_NEAR(test::Middle(*ana.Find("sticker")).x, test::Middle(*ana.FindText("小博")).x, 40);
    ana.Run(0.5s);
    ana.Picture("f1 another's sticker");
    ana.UntilShown("RankingIcon");
    const engine::Vec2 icon = test::Middle(*ana.Find("RankingIcon"));
    ana.app.Press(icon);
    ana.UntilShown("rank1");
    ana.Run(1s);
    ana.Picture("f2 standings");
    ana.app.Release(icon);

    // The back key in mid-round
    ana.UntilShown("hand0");
    ana.Back();
    ana.AnswerBox();
    ASSERT_TRUE(ana.AwaitPage(LOBBY_LAYER_MAIN));
    // Leaving in mid-round must also give the lobby its own music back.
    EXPECT_THAT(SoundController::Instance()->GetBackGroundMusic(), HasSubstr("MusicLogin"));
    EXPECT_EQ(ana.Money(), ana.platform.Money("ana"));
}

}
}
