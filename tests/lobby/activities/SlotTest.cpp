/*
 * Plays the lobby's slot machine page against a practice platform: a test fixes the symbols, taps
 * buttons by name, and waits for the page to reach a state before it compares texts, coins and
 * letters. AtSlot holds the shared steps and treats the idle state as the sign that a spin can
 * begin. Symbols must be fixed before the tap on "spin", and a result may be read only after a
 * wait, because a tap returns before its effects end. Tests that watch the page open, or fail to
 * open, start from InLobby and send kPokerSlot themselves.
 */
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "lobby/slot/RewardLayer.h"
#include "lobby/slot/SlotLayer.h"
#include "lobby/slot/SlotMachine.h"
#include "lobby/slot/SlotRollSprite.h"
#include "models/PokerServiceManager.h"
#include "models/missions/PrizeActivityModel.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/services/Mail.h"
#include "practice/services/chance/Slot.h"
#include "tests/support/InLobby.h"
#include "tests/support/Memory.h"
#include "tests/support/Runs.h"
#include "tests/support/Script.h"

namespace {

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::ServiceFault;
using testing::HasSubstr;
using Symbols = std::vector<Pv2::SlotSymbol>;

// The stake of one spin when the page opens; "betBig" raises it to 5000.
constexpr std::int64_t kBet = 1000;

// The constructor enters the page, so a test body starts with an idle machine.
struct AtSlot : InLobby {
    explicit AtSlot(const std::string& user = "ana") : InLobby({.user = user}) { Enter(); }

    // Works again after the page was left. It throws because an ASSERT would only return from this
    // function and let the test run on without the page.
    void Enter() {
        engine::Events::Send(LobbyEvent::kPokerSlot);
        if (!Await([this] { return IsIdle(); })) throw std::runtime_error("the slot doesn't open: " + testing::PrintToString(Texts()));
    }
    // Null while another page is shown; IsIdle counts that as not idle.
    SlotLayer* Slot() const { return dynamic_cast<SlotLayer*>(Page()); }
    bool IsIdle() const { return Slot() && Slot()->GetState() == SlotLayer::POKER_SLOT_IDLE; }
    // The slot page must stay on the screen during the wait, since the state is read through
    // Slot().
    bool AwaitState(SlotLayer::POKER_SLOT state) {
        return Await([&] { return Slot()->GetState() == state; }, 70s);
    }
    // Needs three symbols and an idle machine. It returns right after the tap, so callers wait for
    // the state they need.
    void Spin(const Symbols& stop) {
        platform.StopSlotAt(stop[0], stop[1], stop[2]);
        Tap("spin");
    }
    Symbols Reels() const {
        Symbols symbols;
        for (const SlotRollSprite* reel : All<SlotRollSprite>()) symbols.push_back(reel->GetSymbol());
        return symbols;
    }
    // The name must belong to an existing label, as the cast is unchecked.
    std::string TextOf(const std::string& name) const { return static_cast<engine::Label*>(Find(name))->Text(); }
    // Takes the host's recorded calls, so each count covers only the time since they were last
    // taken; calls other than bets are dropped with them.
    int TakeBets() {
        return static_cast<int>(
            std::ranges::count_if(host.TakeCalls(), [](const std::string& call) { return call.find("SLOT BET") != call.npos; }));
    }
};

TEST(AutoPlay, StepsGoRoundAndCountDown) {
    AutoPlay play;
    std::vector<int> up, down;
    // Eight steps and then back to 0, so the loop below starts at 0 and enters the ring from its
    // other end, at -1.
    for (int i = 0; i < 9; ++i) up.push_back((play.Add(), play.Rounds()));
    for (int i = 0; i < 3; ++i) down.push_back((play.Reduce(), play.Rounds()));
    EXPECT_THAT(up, testing::ElementsAre(10, 30, 50, 100, 200, 500, 999, -1, 0));
    EXPECT_THAT(down, testing::ElementsAre(-1, 999, 500));

    play = {};
    play.Add();
    // 10 - 3 = 7. Add must go on from the step chosen last, 10, and not from the next step above
    // 7, which would be 10 again.
    for (int i = 0; i < 3; ++i) play.TakeRound();
    play.Add();
    EXPECT_EQ(play.Rounds(), 30) << "with 7 rounds left, the next step is 30";
    int spins = 0;
    while (play.TakeRound()) ++spins;
    // The first false ends the series of 30. The call after it must return true again, or the
    // player couldn't spin by hand once automatic play is over.
    EXPECT_EQ(spins, 30);
    EXPECT_TRUE(play.TakeRound() && !play.IsPlaying()) << "without automatic play, the player can still start a single spin";
}

TEST(SlotMachine, ButtonsDoNotTouchEachOtherEvenWithoutAPictureBehindThem) {
    Headless app;
    SlotMachine& machine = app.Add(SlotMachine::Create(true));
    // Headless runs without the page's pictures, so a distance taken from a picture's size would
    // collapse and fail this check.
    EXPECT_GT(machine.Find("moreRounds")->Position().y, machine.Find("fewerRounds")->Position().y + 40);
}

TEST(SlotPage, ReelsStopOnThePlatformsSymbolsAndPayByTheAwardTable) {
    AtSlot player;
    player.Run(1s);
    player.Picture("slot");
    player.Tap("slotAwards");
    player.Run(0.6s);
    player.Picture("slot-awards");
    // The labels are named by symbol and count: award6x2 is the prize for two 6s, award2x3 for
    // three 2s. Reading them here ties the payouts below to what the table promises.
    const std::int64_t pair = std::stoi(player.TextOf("award6x2")), triple = std::stoi(player.TextOf("award2x3"));
    EXPECT_EQ(player.TextOf("award1x0"), "12000") << "the prize in the box";
    player.Tap("rewardClose");
    ASSERT_TRUE(player.Await([&] { return player.All<RewardLayer>().empty(); }));

    // A pair whose symbols aren't neighbours, a stop without a prize, and a triple.
    for (const auto& [stop, win] : {std::pair(Symbols{6, 4, 6}, pair), {{8, 3, 5}, 0}, {{2, 2, 2}, triple}}) {
        const std::int64_t before = player.Money();
        player.Spin(stop);
        ASSERT_TRUE(player.AwaitState(SlotLayer::POKER_SLOT_SHOW_RESULT));
        EXPECT_EQ(player.Reels(), stop);
        player.Run(1.9s);
        player.Picture("slot-win");
        // For the losing stop, `win` is 0 and both checks demand that the text is absent.
        EXPECT_EQ(player.Shows("贏得"), win > 0);
        EXPECT_EQ(player.Shows("贏得 " + std::to_string(win)), win > 0);
        // The label may lag behind the result, so it is awaited along with the idle state. With
        // 50000 coins before, a losing spin must end at 49000.
        EXPECT_TRUE(player.Await([&] { return player.IsIdle() && player.TextOf("coins") == std::to_string(before - kBet + win); }, 9s));
    }

    player.Tap("betBig");
    EXPECT_TRUE(player.Shows("5000"));
    player.Tap("slotAwards");
    // The table is opened anew after the bet changed: 5000 / 1000 = 5 times the prize.
    EXPECT_EQ(std::stoi(player.TextOf("award6x2")), 5 * pair);
}

TEST(SlotPage, ThreeDiamondsOpenTheBoxAndTheJackPotShowsWhatWasWon) {
    AtSlot player;
    const std::int64_t before = player.Money();
    // The first two triples of symbol 1 lead back to idle; the third opens the box.
    for (int diamonds = 1; diamonds <= 3; ++diamonds) {
        player.Spin({1, 1, 1});
        ASSERT_TRUE(player.AwaitState(SlotLayer::POKER_SLOT_GET_BOX));
        player.Run(1s);
        player.Picture("slot-diamond");
        ASSERT_TRUE(player.AwaitState(diamonds < 3 ? SlotLayer::POKER_SLOT_IDLE : SlotLayer::POKER_SLOT_OPEN_BOX));
    }
    player.Run(1s);
    player.Picture("slot-box");
    ASSERT_TRUE(player.AwaitState(SlotLayer::POKER_SLOT_IDLE));
    EXPECT_TRUE(player.Shows("贏得 12000"));
    // Three bets cost 3000, so the player ends 9000 above the start.
    EXPECT_EQ(player.Money(), before - 3 * kBet + 12000);

    const std::int64_t beforeJackPot = player.Money();
    player.Spin({0, 0, 0});
    const char* const finishedTask = "拉霸淨贏50000";
    bool isGivenAway = false;
    // The condition runs again and again during the wait, so it also catches a notice that appears
    // only briefly before the jackpot is shown.
    ASSERT_TRUE(player.Await([&] {
        isGivenAway |= player.Shows(finishedTask);
        return player.Find("jackPotWon");
    }));
    EXPECT_FALSE(isGivenAway);
    player.Picture("slot-jackpot");
    // The balance has already lost the bet: after = before - 1000 + win, hence win = after -
    // before + 1000.
    EXPECT_TRUE(player.Shows(std::to_string(player.Money() - beforeJackPot + kBet)));
    const auto pot = [&] { return std::stoi(player.Texts(player.Find("jackPot")).at(0)); };
    ASSERT_TRUE(player.Await([&] { return player.IsIdle() && pot() == 0; }));
    EXPECT_TRUE(player.AwaitText(finishedTask));
    EXPECT_TRUE(player.Await([&] { return pot() > 0; }, 5s)) << "the next jackpot must grow before the next spin";
}

TEST(SlotPage, NoticeDoesNotRevealTheBoxBeforeItOpens) {
    AtSlot player;
    player.Tap("betBig");
    for (int diamonds = 1; diamonds <= 3; ++diamonds) {
        // Waiting at the start of each pass leaves the third spin unawaited, so the notice is
        // watched for from the moment of that tap.
        ASSERT_TRUE(player.AwaitState(SlotLayer::POKER_SLOT_IDLE));
        player.Spin({1, 1, 1});
    }
    EXPECT_TRUE(player.AwaitText("拉霸淨贏50000"));
    // Checked as soon as the notice is there: the win, 5 * 12000, must be on the screen by then.
    EXPECT_TRUE(player.Shows("贏得 60000"));
}

TEST(SlotPage, AutomaticRoundsPlaceTheRightNumberOfBetsAndLeakNoMemory) {
    AtSlot player("vip");
    std::size_t memory = 0;
    // With fewer than ten tens, `memory` stays 0 and the comparison at the end is skipped.
    const int tens = test::Runs(1, 100);
    if (tens > 1) {  // so that each effect has loaded its pictures before the memory is measured
        // The jackpot, the three diamonds that open the box, and a plain triple, one stop for each
        // coming spin.
        for (const Pv2::SlotSymbol symbol : {0, 1, 1, 1, 2}) player.platform.StopSlotAt(symbol, symbol, symbol);
    }
    for (int ten = 1; ten <= tens; ++ten) {
        // One step up from 0 is 10 rounds. The count is back at 0 after each ten, so the same tap
        // works in every pass.
        player.Tap("moreRounds");
        player.app.Tap(engine::Vec2{960, 400});  // the machine's lever
        ASSERT_TRUE(player.Await([&] { return player.TextOf("roundCount") == "0" && player.IsIdle(); }, 200s));
        player.Run(2s);
        ASSERT_EQ(player.TakeBets(), 10);
        ASSERT_EQ(player.TextOf("coins"), std::to_string(player.platform.Money("vip")));
        // Empties the platform's record, which would otherwise grow with each ten and look like a
        // leak.
        player.platform.TakeHeard();
        if (ten == 10) memory = test::MemoryInUse();
    }
    // Measured from the 100th spin on. With 100 tens, the other 900 spins may add less than 1 MiB
    // together, so a leak of about 1.2 KB per spin is noticed.
    if (memory) EXPECT_LT(test::MemoryInUse(), memory + (1 << 20));
}

TEST(SlotPage, ButtonsOpenTheRankingAndTheTasksAndThePageCanBeOpenedAgain) {
    AtSlot player;
    player.Tap("slotActivity");
    EXPECT_TRUE(player.AwaitText("拉霸5次"));
    player.Run(0.6s);
    player.Tap("missionClose");
    player.Run(0.6s);
    // The page is left while the reels still turn.
    player.Spin({8, 7, 6});
    player.Tap("slotBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    // Opening the slot joins BigTwo, so leaving the page must end that membership too. It may end
    // later than the page changes.
    EXPECT_TRUE(player.Await([&] { return !player.user.IsJoined(GameClient::BigTwo); }));
    player.Run(200ms);  // until the page is gone
    RunLua("Connecter:OnLuaFunction('BroadcastView::OnNoSignInTimesUp', nil)");
    EXPECT_TRUE(player.AwaitText("今天你簽到了嗎")) << "scripts must reach the lobby's marquee again";

    player.Enter();
    player.Tap("betBig");
    EXPECT_TRUE(player.Await([&] { return player.Find("multiple1"); })) << "the large bet's points count double";
    player.Tap("slotRank");
    EXPECT_TRUE(player.AwaitText("拉霸賽"));
    player.Run(1s);
    player.Picture("slot-rank");
    player.platform.EndContests("slot");
    EXPECT_TRUE(player.AwaitText("這場競賽已經結束", 5s));
    player.platform.Kick("ana");
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    EXPECT_FALSE(player.Find("rankingTitle")) << "the ranking must close with its page";

    player.Enter();
    // The tasks end while the player is on the page.
    Pv2::PokerServiceManager::Instance()->GetPrizeActivityModel()->Clear();
    player.Run(1s);
    player.Tap("slotActivity");
    // The button outlives the tasks; the tap reports that there are none and must remove it.
    EXPECT_EQ(player.AnswerBox(), "目前尚無活動");
    EXPECT_FALSE(player.Find("slotActivity"));
}

TEST(SlotPage, PlayerWhoLeavesBeforeTheResultGetsALetter) {
    AtSlot player;
    // For each stop, the stays lie on both sides of the moment when the player has seen the
    // result: with 3, 8, 3, leaving after 5 seconds brings a letter, after 8 seconds none.
    const struct {
        Symbols stop;
        float seconds;  // how long the player stays after the tap
        bool isTold;
    } visits[] = {{{3, 8, 3}, 1, true},  {{3, 8, 3}, 5, true},  {{3, 8, 3}, 8, false}, {{0, 0, 0}, 6.3f, true},
                  {{0, 0, 0}, 9, false}, {{1, 1, 1}, 10, true}, {{1, 1, 1}, 15, false}};
    for (const auto& [stop, seconds, isTold] : visits) {
        SCOPED_TRACE(testing::PrintToString(stop) + " " + std::to_string(seconds));
        // Two triples come first, so that the spin measured below is the third and opens the box.
        // Other stops skip this loop.
        for (int diamonds = 1; stop[0] == 1 && diamonds < 3; ++diamonds) {
            player.Spin(stop);
            ASSERT_TRUE(player.AwaitState(SlotLayer::POKER_SLOT_GET_BOX) && player.AwaitState(SlotLayer::POKER_SLOT_IDLE));
        }
        std::size_t before = 0, after = 0;
        player.platform.Run([&](practice::Hub& hub) { before = hub.Find<practice::Mail>()->NumLetters(hub.GetPlayer("ana")); });
        player.Spin(stop);
        player.Run(AtSlot::Seconds(seconds));
        player.Tap("slotBack");
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
        player.Run(3s);
        player.Enter();  // the player comes back
        player.Run(5s);
        player.platform.Run([&](practice::Hub& hub) { after = hub.Find<practice::Mail>()->NumLetters(hub.GetPlayer("ana")); });
        // `isTold` counts as 1 or 0. As the letters are counted after the player's return, a
        // second letter for the same result would fail too.
        EXPECT_EQ(after - before, isTold);
    }
}

TEST(SlotPage, BigTwoCanBePlayedBeforeAndAfterTheSlotMachine) {
    AtSlot player;
    player.Run(5s);
    ASSERT_TRUE(player.IsIdle());
    player.Tap("slotBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

    player.Open(LOBBY_LAYER_BIG_2);
    player.Tap("room0");
    ASSERT_TRUE(player.Await([&] { return player.Find("autoOn"); }));
    player.platform.Kick("ana");
    player.AnswerBox();
    // The test doesn't fix which page follows the kick; it waits until whichever page is there has
    // settled.
    ASSERT_TRUE(player.Await([&] { return player.Menu() && player.Page() && player.AwaitPage(player.PageType()); }));

    player.Enter();
    player.Spin({6, 6, 3});
    EXPECT_TRUE(player.AwaitText("贏得"));
}

TEST(SlotPage, OpensEvenIfThePlayerWasInAnotherAppMeanwhile) {
    InLobby player;
    // The player goes away at an early and at a later moment of joining. The 25 seconds are longer
    // than the 22 that make an answer too late in another test, yet here no message may appear.
    for (const std::chrono::milliseconds since : {50ms, 600ms}) {
        engine::Events::Send(LobbyEvent::kPokerSlot);
        player.Run(since);
        player.GoAway(25s);
        ASSERT_TRUE(player.Await([&] { return player.Find("slotBack") && !player.HasBox() && player.AwaitPage(LOBBY_LAYER_SLOT); }, 10s));
        player.Run(1s);
        ASSERT_FALSE(player.HasBox());
        player.Tap("slotBack");
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    }
}

TEST(SlotPage, PlayerWhoIsRemovedRightAfterJoiningCanJoinAnotherGame) {
    InLobby player;
    // Kicks the player in the very frame in which the join is seen, and one or two frames later,
    // while the page is still being set up.
    for (const int framesAtTable : {0, 1, 2}) {
        SCOPED_TRACE(framesAtTable);
        engine::Events::Send(LobbyEvent::kPokerSlot);
        ASSERT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::BigTwo); }));
        for (int frame = 0; frame < framesAtTable; ++frame) player.app.Step(1.f / 30);
        player.platform.Kick("ana");
        player.AwaitPlatform();
        player.AnswerBox();
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

        player.Open(LOBBY_LAYER_POKER_13);
        player.Tap("room0");
        ASSERT_TRUE(player.Await([&] { return player.user.IsJoined(GameClient::ThirteenCards); }));
        player.platform.Kick("ana");
        player.AnswerBox();
        // Both games must be left and no box open before the next pass, or its join would start
        // from a different state.
        ASSERT_TRUE(player.Await([&] { return player.user.IsLeft(GameClient::ThirteenCards) && !player.HasBox(); }));
        player.Open(LOBBY_LAYER_MAIN);
    }
}

TEST(SlotPage, FailuresAreReportedAndThePlayerCanContinue) {
    AtSlot player;
    player.platform.FaultService({ServiceFault::Lose, practice::Slot::kAddress, Pv2::SlotCode::Prize});
    player.Spin({2, 2, 3});
    ASSERT_TRUE(player.AwaitState(SlotLayer::POKER_SLOT_SHOW_RESULT));
    EXPECT_THAT(player.AnswerBox(), HasSubstr("沒有回應"));
    // Without a prize message the reels must come to rest on 8, 7, 6 instead of the symbols that
    // the platform chose.
    ASSERT_TRUE(player.Await([&] { return player.IsIdle() && player.Reels() == Symbols{8, 7, 6}; }));

    const std::int64_t money = player.Money();
    // The amount is negative if the player has more than 2999: with 10000 coins it is -7001.
    player.platform.Pay("ana", 2999 - money);
    ASSERT_TRUE(player.Await([&] { return player.Money() == 2999; }));
    // Drops the bets made so far, so that the count of 0 below covers only the next tap.
    player.TakeBets();
    player.Tap("spin");
    EXPECT_TRUE(player.AwaitText("3000"));
    EXPECT_EQ(player.TakeBets(), 0);
    player.Tap("closeRecharge");
    // Brings the player to exactly 3000, which is enough, so the next spin reaches the platform
    // and meets the refusal.
    player.platform.Pay("ana", 1);
    player.Run(1s);

    player.platform.FaultService({ServiceFault::Refuse, practice::Slot::kAddress, Pv2::SlotCode::BetResult, 7});
    player.Tap("spin");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("（7）"));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

    // The answer to the join comes too late: the app has stopped waiting for it.
    player.platform.Fault({.kind = practice::Fault::Delay, .value = 22000, .command = Pv2::B2U_PERMIT_JOIN_GAME});
    engine::Events::Send(LobbyEvent::kPokerSlot);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("沒有回應"));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    // This is a check as well: Enter throws if the late answer keeps the page from opening.
    player.Enter();
}

TEST(SlotPage, AKickOrALostLinkInTheMiddleOfAnEffectLeadsToTheMainPage) {
    AtSlot player;
    player.Spin({1, 1, 1});
    ASSERT_TRUE(player.AwaitState(SlotLayer::POKER_SLOT_GET_BOX));
    player.platform.Kick("ana");
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

    player.Enter();
    player.Spin({0, 0, 0});
    ASSERT_TRUE(player.AwaitState(SlotLayer::POKER_SLOT_JACKPOT));
    player.platform.SignInElsewhere("ana");
    // The old stage must be gone first, so that the main page awaited next comes from the new
    // sign-in.
    ASSERT_TRUE(player.Await([&] { return !player.Stage(); }));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN)) << "the app signs the player in again";
}

TEST(SlotPage, PlayerTooPoorForAnyRoomIsOfferedCoins) {
    // AtSlot can't be used here: its constructor would throw, because the machine doesn't open for
    // this player.
    InLobby player({.user = "poor"});
    engine::Events::Send(LobbyEvent::kPokerSlot);
    EXPECT_TRUE(player.AwaitText("ｉ幣不足3000"));
    player.Picture("slot of a poor player");
    EXPECT_TRUE(player.Find("buyRecharge"));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(SlotPage, WithoutRoomsItClosesAndTakesTheLoadingViewDown) {
    InLobby player({.changes = R"({"games": [{"name": "Ruv2", "themes!": []}]})"});
    engine::Events::Send(LobbyEvent::kPokerSlot);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("維修中"));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

}
