/*
 * Plays video poker through the app's own buttons against the practice platform, and compares the
 * screen with the player's account. A test lays the coming cards, taps, waits for a state of the
 * game and then checks figures, pictures or sent messages. Gambler holds the steps that the tests
 * share; its constructor ends in the betting state, and AwaitNextBet brings a finished round back
 * there. Waiting for the state before a tap matters, because a tap at the wrong moment does
 * nothing or hits another step. Faults, lag and changed settings are set up before the step that
 * they should affect.
 */
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "games/fpk/stage/FPKLayer.h"
#include "games/fpk/views/Assets.h"
#include "games/fpk/views/PlayMenu.h"
#include "games/fpk/views/WinInfo.h"
#include "practice/Hub.h"
#include "practice/wire/Lag.h"
#include "tests/support/AtMachine.h"
#include "tests/support/Runs.h"
#include "ui/layers/LoadingView.h"

namespace {

using namespace FPK;
using namespace std::chrono_literals;
using testing::HasSubstr;

/// The player "ana" at the more expensive machine. A tap on the bet button raises the bet by 100; after the highest possible bet, it starts
/// at 100 again. The jackpot needs a bet of 300. Free games need a bet of 200, unless `own` says otherwise.
struct Gambler : AtMachine<FPKLayer, PvMobile::LOBBY_LAYER_FPK> {
    explicit Gambler(const std::string& own = "") : AtMachine("FPK", "FPK_2", own) {
        Enter();
        Until(FPK_BETTING);
    }

    // The cards must be laid before the tap that deals them. The first five go to the hand, and
    // the following ones replace dropped cards from left to right.
    void Deal(const std::string& cards) {
        Lay(cards);
        Tap("deal");
        Until(FPK_WAIT_HOLD_CARD);
    }
    // Keeps exactly the cards that the game itself proposes to hold, since no card is tapped in
    // between.
    void Play(const std::string& cards) {
        Deal(cards);
        Tap("hold");
    }
    void Take() {
        Until(FPK_TAKE_MONEY);
        Tap("take");
    }
    // The deciding card is laid after the tap on "double" or "doubleAgain" and before the choice.
    // The last wait lets the result reach the screen, so that the caller can read the pool at
    // once.
    void Guess(const char* choice, const std::string& card) {
        Lay(card);
        Until(FPK_MULTIPLE);
        Run(300ms);
        Tap(choice);
        Run(1.2s);
    }
    /// Waits until the player can bet again. The screen must then show the account's money minus the bet.
    void AwaitNextBet() {
        Until(FPK_BETTING);
        // The screen takes the stake off as soon as it is chosen, but the account pays only when
        // the cards are dealt.
        EXPECT_EQ(Figure("money"), Account() - Figure("stake"));
        EXPECT_EQ(Win(), 0);
        // The old cards can outlast the change of state, and a test that went on too early would
        // find them instead of the new ones.
        Until([this] { return !Find("card0"); });
    }

    std::int64_t Win() const { return All<WinInfo>().at(0)->GetWinMoney(); }
    /// Returns the names of the cards. Held cards have a star.
    std::string Cards() const {
        std::string cards;
        for (int i = 0; i < kHandSize; ++i) {
            engine::Node* place = Find("card" + std::to_string(i));
            cards += All<Table::CardNode>(place).at(0)->Name() + (place->Find("held")->IsVisible() ? "* " : " ");
        }
        return cards;
    }
};

TEST(VideoPokerPlay, CardsThatAreNotHeldAreReplaced) {
    Gambler ana;
    ana.Picture("fpk-idle");
    const std::int64_t before = ana.Account();
    ana.Deal("9C 9D 2H 5S KD X1 KH AS");
    // The pair of nines is proposed at the start. The taps then release the second nine, hold the
    // king, and hold and release the two.
    EXPECT_EQ(ana.Cards(), "c9* d9* h2 s5 dK ");
    for (const char* card : {"card1", "card4", "card2", "card2"}) ana.Tap(card);
    EXPECT_EQ(ana.Cards(), "c9* d9 h2 s5 dK* ");
    ana.PictureAfter(0.3f, "fpk-holds");
    ana.Tap("hold");
    ana.Until(FPK_TAKE_MONEY);
    // Places 1, 2 and 3 were not held and get X1, KH and AS in this order. The joker and two kings
    // make three of a kind, which pays 200 for a bet of 100.
    EXPECT_EQ(ana.Cards(), "c9 joker hK sA dK ");
    ana.PictureAfter(0.6f, "fpk-take");
    ana.Take();
    ana.AwaitNextBet();
    EXPECT_EQ(ana.Account() - before, 100);

    // Only the king is kept, and the four new cards don't help it. The lost 100 cancels the 100
    // won before.
    ana.Play("2C 5D 9H JS KD 3C 4D 8H TS");
    ana.AwaitNextBet();
    EXPECT_EQ(ana.Account(), before);
}

TEST(VideoPokerPlay, EachKindOfHandIsAnnouncedAndPaid) {
    // The last number is what the hand pays per unit bet. A sixth card is laid where one card
    // isn't worth keeping: two pairs give up the king and get 5C.
    const std::tuple<const char*, const char*, int> hands[] = {
        {"9C 9D 2H 2S KD 5C", "FPK_Effect_2.png", 1}, {"2H 5H 9H JH KH", "FPK_Effect_5.png", 4},
        {"4C 4D 4H 4S 8D 9C", "FPK_R4.png", 8},       {"AC AD AH X1 X2", "FPK_Effect_9.png", 40},
        {"5D 6D 7D 8D 9D", "FPK_flush_3.png", 25},    {"TS JS QS KS AS", "FPK_Effect_10.png", 100}};
    Gambler ana;
    for (const auto& [cards, picture, odds] : hands) {
        const std::int64_t before = ana.Account();
        ana.Play(cards);
        ana.UntilShown(picture);
        ana.PictureAfter(0.55f, "fpk-win" + std::to_string(odds));
        ana.Take();
        ana.AwaitNextBet();
        // The bet is gone from the account, so odds of 1 leave the money unchanged and odds of 4
        // add 300.
        EXPECT_EQ(ana.Account() - before, 100 * (odds - 1)) << cards;
    }
}

// The picture is chosen by a number in the server's answer, not by a fixed list. The test
// therefore sets that byte to 14 and supplies a picture with this number, although four aces alone
// would lead to FPK_R4.png.
TEST(VideoPokerPlay, AnyPictureInThePackageCanAnnounceAWin) {
    const std::string folder = GameFile("Effect/");
    Gambler ana;
    engine::Files::MakeFolder("other/" + folder);
    // The copy throws if the target is already there, so "other" has to be without this picture
    // when the test begins.
    std::filesystem::copy_file(engine::Files::FullPath(folder + "FPK_R1.png"), "other/" + folder + "FPK_R14.png");
    engine::Files::AddSearchPath("other");
    ana.platform.FaultGame({.kind = practice::GameFault::SetByte, .game = "FPK", .command = G2U_DEAL_TWO, .value = 14, .offset = 16});
    ana.Play("AC AD AH AS 8D");
    ana.UntilShown("FPK_R14.png");
}

TEST(VideoPokerPlay, ThePayTableFollowsTheBetAndFiveJokersWinTheJackPot) {
    Gambler ana;
    ana.Tap("showOdds");
    // Holding the button down keeps raising the bet until it stays at the highest one, 1000. The
    // table then shows 40 * 1000 for five of a kind.
    ana.app.Press(ana.Middle("bet"));
    ana.Run(2s);
    ana.app.Release(ana.Middle("bet"));
    EXPECT_EQ(ana.Figure("stake"), 1000);
    EXPECT_TRUE(ana.Shows("40000"));
    ana.Picture("fpk-odds");
    // Three taps lead from 1000 over 100 and 200 to 300, the smallest bet that can win the
    // jackpot. The line for a straight flush becomes 25 * 300 = 7500.
    for (int tap = 0; tap < 3; ++tap) ana.Tap("bet");
    EXPECT_EQ(std::pair(ana.Figure("stake"), ana.Figure("money")), std::pair(std::int64_t{300}, ana.Account() - 300));
    EXPECT_TRUE(ana.Shows("7500"));
    ana.Tap("hideOdds");
    ana.LookAtRanking("fpk-ranking");

    const std::int64_t before = ana.Account();
    ana.Play("X1 X2 X3 X4 X5");
    ana.Until(FPK_SHOW_JP_RESULT);
    ana.PictureAfter(2, "fpk-jackpot");
    // The result is on the screen, but the account has only paid the bet so far. The jackpot
    // arrives when the player takes it.
    EXPECT_EQ(ana.Account(), before - 300);
    ana.Take();
    ana.AwaitNextBet();
    EXPECT_EQ(ana.Account() - before, 1200000 - 300);
}

TEST(VideoPokerPlay, DoubleUpIsTakenLostOrStopped) {
    struct Guess {
        const char *choice, *card;
        // What the pool shows after the guess. A win is only added when the next guess is offered, or at the limit `doubleUpMax`.
        std::int64_t pool;
    };
    struct Run {
        std::vector<Guess> guesses;
        std::int64_t paid;
    };
    // A kept pair of nines brings the first 100. Colour and size double the pool and a suit makes
    // it four times as large: 100, 200, then 800. In the third run 100 becomes 400 and then 1600,
    // which the limit cuts to 1000.
    const Run runs[] = {{{{"big", "8C", 100}, {"heart", "2H", 200}}, 800},
                        {{{"black", "2S", 100}, {"small", "7D", 0}}, 0},
                        {{{"club", "AC", 100}, {"spade", "KS", 1000}}, 1000}};
    Gambler ana(R"("doubleUpMax": 1000)");
    for (const auto& [guesses, paid] : runs) {
        const std::int64_t before = ana.Account();
        ana.Play("9C 9D 2H 5S KD 3C 4D JH");
        ana.Until(FPK_TAKE_MONEY);
        // The first guess of a round starts from "double" and the later ones from "doubleAgain";
        // exchange hands out the first name once.
        for (const char* button = "double"; const auto& [choice, card, pool] : guesses) {
            ana.Tap(std::exchange(button, "doubleAgain"));
            ana.Guess(choice, card);
            EXPECT_EQ(ana.Figure("pool"), pool);
        }
        // The win is already complete here, even where the pool still shows the older amount: 800
        // against 200 in the first run.
        EXPECT_EQ(ana.Win(), paid);
        ana.Picture("fpk-double" + std::to_string(paid));
        if (paid == 1000) ana.Tap("doubleAgain");  // does nothing, because the limit is reached
        // After a lost guess there is nothing to take, and the game returns to betting by itself.
        if (paid > 0) ana.Tap("takePool");
        ana.AwaitNextBet();
        EXPECT_EQ(ana.Account() - before, paid - 100);
        EXPECT_THAT(ana.Music(), HasSubstr("MusicLogin"));
    }
}

TEST(VideoPokerPlay, DoubleUpSendsOneGuessAfterItsOfferHasArrived) {
    Gambler ana;
    // The answer to a guess has to stay away longer than the taps last, or the repeated taps
    // wouldn't be put to the test.
    practice::Lag::Set(1500, 1500);
    ana.Play("9C 9D 2H 5S KD 3C 4D JH");
    ana.Until(FPK_TAKE_MONEY);
    ana.Lay("8C");
    ana.Tap("double");
    ana.Until(FPK_MULTIPLE);
    // Throws away the requests sent so far, so that the count below covers the repeated taps
    // alone.
    ana.TakeRequests();
    for (int tap = 0; tap < 8; ++tap) {  // the player taps again and again, since nothing seems to happen
        ana.Tap("big");
        ana.Run(200ms);
    }
    ana.Run(2s);
    EXPECT_EQ(std::ranges::count(ana.TakeRequests(), U2G_DOUBLE_UP_CHOICE, &practice::Message::type), 1);
    EXPECT_FALSE(ana.HasBox());
    ana.Tap("takePool");
    ana.AwaitNextBet();
}

TEST(VideoPokerPlay, FreeGamesWonDuringFreeGamesCountEachWinOnce) {
    // Each flush brings one free game here. The first tap on "bet" raises the stake to 200, which
    // free games need.
    Gambler ana(R"("feverGames": 1)");
    ana.Tap("bet");
    const std::int64_t before = ana.Account();
    ana.Play("2H 5H 9H JH KH");
    // Both free hands are laid in advance and are used up in turn. The first is another flush and
    // wins one more free game; the second is a pair of nines with its three replacements.
    ana.Lay("2S 5S 9S JS KS");
    ana.Lay("9H 9S 2C 5D KD 3C 4D JH");
    ana.Until(FPK_FLUSH_FEVER_START);
    ana.PictureAfter(1.5f, "fpk-fever-start");
    ana.Until(FPK_FLUSH_FEVER_WAIT_HOLD_CARD);
    ana.Tap("feverHold");
    // The game is still in the waiting state of the first free game. Without this wait for the new
    // start, the next line would be satisfied at once.
    ana.Until(FPK_FLUSH_FEVER_START);
    ana.Until(FPK_FLUSH_FEVER_WAIT_HOLD_CARD);
    EXPECT_EQ(ana.Win(), 800 + 800);

    ana.Tap("feverHold");
    ana.Tap("card2");  // too late to hold it
    ana.UntilShown("cardBonus");
    EXPECT_EQ(ana.Cards(), "h9 s9 c3 d4 hJ ");
    ana.PictureAfter(0.6f, "fpk-fever-bonus");
    ana.Until(FPK_TAKE_MONEY);
    // Two flushes pay 4 * 200 each and the pair pays 200. The bonus adds three times the bet, so
    // 2400 in all.
    const std::int64_t won = 800 + 800 + 200 + 3 * 200;
    EXPECT_EQ(ana.Win(), won);
    EXPECT_EQ(ana.Account(), before - 200);
    ana.Take();
    ana.AwaitNextBet();
    EXPECT_EQ(ana.Account() - before, won - 200);
}

TEST(VideoPokerPlay, AutoPlayEndsWithTheMoneyAndGoesOnAfterARefill) {
    // With all odds at 0 every hand loses, whatever cards come up, so the course of the money is
    // certain.
    Gambler ana(R"("odds": [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0], "feverGames": 0)");
    // Brings the account to exactly 550. Two bets of 200 and, when these are too high, one of 100
    // leave 50, which is too little for any bet.
    ana.platform.Pay("ana", 550 - ana.Account());
    ana.Tap("bet");
    ana.Tap("auto");
    ana.Tap("deal");
    ana.UntilShown("closeRecharge");
    ana.PictureAfter(1, "fpk-broke");
    EXPECT_EQ(std::tuple(ana.Account(), ana.Figure("money"), ana.Figure("stake")), std::tuple(50, 50, 0));
    EXPECT_TRUE(ana.Find("auto"));

    ana.platform.Pay("ana", 1000);
    // Auto play resumes without a tap and with the lowest bet: 1050 - 100 = 950.
    ana.Until([&] { return ana.Figure("stake") == 100; });
    EXPECT_EQ(ana.Figure("money"), 950);

    Pv2::ThemeInfo highest;
    AtGame::ManagerOf<CommandMgr>(PvMobile::GameClient::VideoPoker).GetMaxTheme(highest);
    EXPECT_EQ(highest.themeName, "FPK_2") << "the highest room must be named even if the player can't afford it";

    ana.All<PlayMenu>().at(0)->OnAdClick();
    // Leaving has two possible ends on the screen, a message box or an empty stage. Both are
    // accepted once the player is no longer joined.
    ana.Until([&] { return !ana.user.IsJoined(PvMobile::GameClient::VideoPoker) && (ana.HasBox() || !ana.Stage()); });
}

TEST(VideoPokerPlay, ABroadcastTellsWhoHasWonHowMuch) {
    const std::string text = "恭喜<<安娜>>獲得彩金 120000ｉ幣";
    EXPECT_EQ(FPKLayer::FindMessageNickname(text), "安娜");
    EXPECT_EQ(FPKLayer::FindMessageICoinValue(text), "120000");
    // The markers in the wrong order give no name, and a number without the coin's unit gives no
    // value.
    EXPECT_EQ(FPKLayer::FindMessageNickname(">>安娜<<") + FPKLayer::FindMessageICoinValue("彩金 12"), "");
}

TEST(VideoPokerPlay, ARefusedBetAndAJoinRefusedForMoneyLeadOut) {
    Gambler ana;
    ana.platform.FaultGame({.kind = practice::GameFault::Refuse, .game = "FPK", .command = U2G_BET, .value = 7});
    ana.Tap("deal");
    EXPECT_EQ(ana.AnswerBox(), " errorType : 7");
    // The rest of the test starts from the lobby, so it makes no sense to go on if the app hasn't
    // got there.
    ASSERT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_MAIN));

    // The platform has to refuse the join by itself, since the app still believes in the old,
    // sufficient money.
    ana.platform.Run([](practice::Hub& hub) { hub.GetPlayer("ana").account.money = 5; });  // the app doesn't know yet
    engine::Events::Send(PvMobile::LobbyEvent::kCreateCrossGame, PvMobile::GameClient::VideoPoker);
    ana.UntilShown("closeRecharge");
    ana.PictureAfter(1, "fpk-refused");
    ana.AnswerBox();  // a message box of the lobby
    ana.Run(1s);
    ana.Tap("closeRecharge");
    EXPECT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_MAIN));
    ana.Until([&] { return !ana.Find("closeRecharge"); }, 5);
}

TEST(VideoPokerPlay, PlayerWhoLeavesRightAfterBettingIsAskedFirst) {
    Gambler ana;
    ana.Play("2C 5D 9H JS KD 3C 4D 8H TS");
    ana.Until(FPK_BETTING);
    // No state is awaited after this tap, so the player goes back while the bet has just been
    // placed. The question warns that it isn't refunded.
    ana.Tap("deal");
    ana.Back();
    EXPECT_THAT(ana.AnswerBox(), HasSubstr("不退回"));
}

TEST(VideoPokerPlay, TheMoneyStaysCorrectInALongSessionAndThePlayerCanLeaveWithoutAnAnswer) {
    Gambler ana(R"("feverMinBet": 100, "feverGames": 2)");
    ana.Tap("auto");
    ana.Tap("deal");
    ana.PlayLong(test::Runs(12, 1000), [&] {
        // Waiting for a taken win first makes sure that a new round is examined each time. Lost
        // rounds and free games may come before it, hence the long limit.
        ana.Until([&] { return ana.Game().State() == FPK_WAIT_TAKE_ACK; }, 600);
        ana.Until(FPK_WAIT_HOLD_CARD);
        EXPECT_EQ(ana.Figure("money"), ana.Account());  // the account has paid the bet by now
    });

    // The answer to leaving never arrives. The app must show that it waits, and still reach the
    // lobby in the end.
    ana.platform.FaultGame({.kind = practice::GameFault::Lose, .game = "FPK", .command = G2U_RESERVE_ACK});
    ana.Tap("back");
    EXPECT_THAT(ana.AnswerBox(), HasSubstr("不退回"));
    // Auto play has sent many bets by now. They are dropped, so that a bet found later must have
    // been sent after the confirmation.
    ana.TakeRequests();
    ana.Run(1s);  // the app still waits for the answer, and shows the loading view
    EXPECT_TRUE(ana.user.IsJoined(PvMobile::GameClient::VideoPoker) && PvMobile::LoadingView::Instance()->getIsLoading());
    EXPECT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_MAIN));
    EXPECT_EQ(std::ranges::count(ana.TakeRequests(), U2G_BET, &practice::Message::type), 0)
        << "the app must not bet again after the player has confirmed that they leave";
}

}
