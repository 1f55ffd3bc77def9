/*
 * Plays the dragon gate game through its buttons against the practice platform and checks the
 * banners, the displayed money and the account. Gambler opens the table and fixes the cards, and
 * the tests follow the round through its states from the blind bet to the result, the win, the
 * clearing and the next blind bet. At the blind bet the screen has already set aside the stake and
 * an equal amount for hitting a post, while the account changes only with the round. Many checks
 * therefore compare the two at a given state, and reading them earlier or later would give other
 * numbers.
 */
#include <gmock/gmock.h>

#include "core/text/Format.h"
#include "games/dragon/stage/DragonShootLayer.h"
#include "lobby/notices/ActivityMessage.h"
#include "practice/Hub.h"
#include "practice/services/Mail.h"
#include "tests/support/AtMachine.h"
#include "tests/support/Runs.h"
#include "ui/effects/JackPotEffect.h"
#include "ui/effects/MoneyEffect.h"

namespace {

using namespace DragonShoot;
using namespace std::chrono_literals;
using practice::GameFault;
using testing::HasSubstr;

/// The player "ana" in the middle room. Its base stake is 100; free games need a stake of 200, and the jackpot needs 300.
struct Gambler : AtMachine<DragonShootLayer, PvMobile::LOBBY_LAYER_DRAGON_SHOOT> {
    // The own argument is a piece of settings for the room, such as the number of free games. Each
    // test starts at the blind bet with a stake of 0.
    explicit Gambler(const std::string& own = "") : AtMachine("DragonShoot", "DragonShoot_2", own) {
        Enter();
        Until(DS_BLIND_BET);
    }

    // Each tap adds one unit of 100, so three steps from 0 give 300. Without any tap, "deal" plays
    // for one unit.
    void Raise(int steps) {
        while (steps-- > 0) Tap("bet");
        Run(50ms);
    }
    // The cards must be laid before the tap, because the tap starts the deal. With a null choice
    // the round is left at the deal, for rounds that offer no choice or tests that want to act
    // first.
    void Deal(const std::string& cards, const char* choice) {
        Lay(cards);
        Tap("deal");
        if (choice) Choose(choice);
    }
    void Choose(const char* choice) {
        UntilShown(choice);
        Tap(choice);
    }
    // In each round the third card has the rank of one of the two gate cards, which is a post hit
    // and costs 200 at a stake of 100. One more hit opens the box.
    void HitFourPosts() {
        for (const char* cards : {"4C 9D 9H", "4C 9D 4H", "4C 9D 9S", "4C 9D 4S"}) {
            Deal(cards, "shoot");
            AwaitNextBet();
        }
    }
    /// Waits until the player can bet again. The screen must then show the account's money minus the stake and the equal post amount.
    void AwaitNextBet() {
        // The wait for DS_CLEAR comes first, so that the blind bet of the round before can't be
        // taken for the next one.
        Until(DS_CLEAR);
        Until(DS_BLIND_BET);
        EXPECT_EQ(Figure("money"), Account() - 2 * Figure("stake"));
    }
    void Spoil(GameFault::Kind kind, int command, std::uint32_t value = 0, std::uint32_t offset = 0) {
        platform.FaultGame({.kind = kind, .game = "DragonShoot", .command = command, .value = value, .offset = offset});
    }
};

TEST(DragonGatePlay, EachKindOfRoundShowsItsBannerAndPaysItsWin) {
    // The change is what the round does to the account at a stake of 100. A null banner marks a
    // plain loss, and a null choice a round that ends by itself. Doubling applies to the post
    // penalty as well: a hit costs 200, or 400 after "double".
    struct Round {
        const char *cards, *choice, *banner;
        std::int64_t change;
    };
    // clang-format off
    const Round rounds[] = {
        {"JD 3C 7H", "shoot",  "Shoot",        90},
        {"3C JD KH", "shoot",  nullptr,        -100},
        {"AC 9D 2H", "double", "Shoot",        180},
        {"3C 9D AH", "double", nullptr,        -200},
        {"3C 9D 9H", "double", "Crash",        -400},
        {"AC AD 2H", "big",    "Big",          60},
        {"8C 8D AH", "small",  "Small",        60},
        {"8C 8D 8H", "big",    "Crash",        -200},
        {"AC 2D",    nullptr,  "Skip",         0},
        {"5C 7D 6H", "shoot",  "Interval_One", 1000},
        {"5C 8D 6H", "shoot",  "Interval_Two", 450},
        {"5H 7H 6H", "shoot",  "Flush",        4900},
    };
    // clang-format on
    Gambler ana;
    ana.Picture("dragon-idle");
    for (int number = 10; const auto& [cards, choice, banner, change] : rounds) {
        SCOPED_TRACE(cards);
        const std::int64_t before = ana.Account();
        ana.Deal(cards, choice);
        ana.Until(DS_GAME_RESULT);
        EXPECT_EQ(ana.Find("resultEffect") != nullptr, banner != nullptr);
        if (banner) {
            EXPECT_TRUE(ana.Find(std::string("ResultEffect_") + banner + "_Str.png"));
            ana.PictureAfter(0.8f, "dragon-banner" + std::to_string(number++));
        }
        // The skipped round with its change of 0 goes through here too.
        if (banner && change >= 0) {  // the displayed money must grow by exactly the win
            ana.Until(DS_SHOW_WIN);
            // The sum is taken while the win is still displayed beside the money, before it is
            // added. Afterwards the money alone must show the same sum.
            const std::int64_t sum = ana.Figure("money") + ana.Figure("win");
            ana.Until(DS_SCORE_END);
            EXPECT_EQ(ana.Figure("money"), sum);
        }
        ana.AwaitNextBet();
        EXPECT_EQ(ana.Account() - before, change);
    }
}

TEST(DragonGatePlay, PlayerWhoLeavesAfterTheDealLosesAtMostTheStake) {
    Gambler ana;
    // The platform finishes the round without the player. A win still pays 90, but the two post
    // hits cost only the stake of 100 instead of 200.
    for (const auto& [cards, change] : {std::pair("3C JD 7H", 90), {"3C JD KH", -100}, {"3C JD JH", -100}, {"8C 8D 8H", -100}}) {
        SCOPED_TRACE(cards);
        const std::int64_t before = ana.Account();
        ana.Deal(cards, nullptr);
        // A pair offers "small" and "big" instead of "shoot". The player leaves only when the
        // choice is on the screen, so the cards have been dealt.
        ana.UntilShown(cards[0] == '3' ? "shoot" : "small");
        ana.Back();
        EXPECT_THAT(ana.AnswerBox(), HasSubstr("不退回"));
        ASSERT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_MAIN));
        EXPECT_EQ(ana.Account() - before, change);
        ana.Enter();
        ana.Until(DS_BLIND_BET);
    }
}

TEST(DragonGatePlay, FivePostHitsOpenTheBox) {
    Gambler ana;
    const std::int64_t before = ana.Account();
    ana.HitFourPosts();
    // Each hit puts 40 into the box, a fifth of the 200 that it costs, so four hits make 160.
    EXPECT_EQ(ana.TextOf("crashMoney"), "00160");
    ana.Deal("4C 9D 9C", nullptr);
    ana.UntilShown("shoot");
    ana.Picture("dragon-choice");
    ana.Tap("shoot");
    ana.UntilShown("award");
    EXPECT_EQ(std::tuple(ana.Figure("baseMoney"), ana.TextOf("multiple"), ana.Figure("awardMoney")), std::tuple(200, " X 5 倍", 1000));
    ana.PictureAfter(1, "dragon-box");
    ana.AwaitNextBet();
    // The fifth hit fills the box to 200, which is paid five times. The 1000 exactly cover the
    // five penalties.
    EXPECT_EQ(ana.Account() - before, 1000 - 5 * 200);
    EXPECT_FALSE(ana.Find("crashCard"));

    ana.Deal("4C 9D 9C", "shoot");
    ana.AwaitNextBet();
    // The box starts again from nothing after it has been opened, so it holds a single share of
    // 40.
    EXPECT_EQ(ana.TextOf("crashMoney"), "00040");
}

TEST(DragonGatePlay, PlayerWhoLeavesBeforeTheBonusBoxOpensGetsALetterAboutIt) {
    Gambler ana;
    const auto letter = [&] {
        std::string text;
        ana.platform.Run([&](practice::Hub& hub) {
            if (const auto* latest = hub.Find<practice::Mail>()->LatestOf(hub.GetPlayer("ana"))) text = latest->text;
        });
        return text;
    };
    for (const bool hasSeenIt : {true, false}) {
        ana.HitFourPosts();
        ana.Deal("4C 9D 9C", "shoot");
        // The two ways differ only in the moment of leaving: after the award is on the screen, or
        // while the post hit is still being shown.
        hasSeenIt ? ana.UntilShown("award") : ana.Until(DS_SHOW_CRASH);
        ana.Back();
        ana.AnswerBox();
        ASSERT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_MAIN));
        // The letter states the whole round, the box of 1000 minus the penalty of 200. It must
        // come only if the player hasn't seen the award.
        EXPECT_EQ(letter().find("：+800 ｉ幣") != std::string::npos, !hasSeenIt) << letter();
        ana.Enter();
        ana.Until(DS_BLIND_BET);
    }
}

TEST(DragonGatePlay, FreeGamesCostNothingAndPayAtTheEnd) {
    Gambler ana(R"("feverRounds": 2, "feverExtraRounds": 2)");
    ana.Raise(2);
    // A stake of 200 needs twice that amount, 400, so nothing is left for a further bet while the
    // free games run.
    ana.platform.Pay("ana", 400 - ana.Account());  // just enough for this round: the free games must not need more
    ana.Deal("3H TH 7H", "shoot");
    ana.Until(DS_GAME_RESULT);
    EXPECT_TRUE(ana.Find("ResultEffect_Flush_Str.png"));
    ana.PictureAfter(0.6f, "dragon-banner-flush");
    // The two free games become four when the second one is a flush. Hearts pay a bonus at first
    // because the starting flush was of hearts; after the flush of spades, spades do. So 4H 5H
    // brings no bonus, but the 9S does.
    for (const char* cards : {"2H 9C KH", "2S 9S 5S", "4H 5H", "4C 9D 9S"}) ana.Lay(cards);
    ana.Until(DS_FLUSH_FEVER_START);
    ana.PictureAfter(1.5f, "dragon-fever-start");

    ana.Choose("shoot");
    EXPECT_FALSE(ana.Find("double"));
    ana.UntilShown("cardBonus");
    // There is one effect for each of the two hearts, the 2 and the king.
    EXPECT_EQ(ana.All<PvMobile::MoneyEffect>().size(), 2u);
    ana.PictureAfter(0.5f, "dragon-fever-bonus");
    ana.Choose("shoot");
    ana.Until(DS_FLUSH_FEVER_START);
    // The account still holds only what was left after the stake of 200. The wins so far are paid
    // when the free games end.
    EXPECT_EQ(ana.Account(), 200);
    // This is for the fourth free game. The third has adjacent cards and passes without a choice.
    ana.Choose("shoot");

    ana.Until(DS_FLUSH_FEVER_END);
    // Paid for the flush that starts the free games, two hearts, the flush that adds more free games, adjacent cards and one spade.
    const std::int64_t won = 380 + 2 * 100 + 380 + 200 + 100;
    EXPECT_EQ(ana.Figure("win"), won);
    ana.AwaitNextBet();
    // 380 + 200 + 380 + 200 + 100 = 1260, on top of the 200 that were left.
    EXPECT_EQ(ana.Account(), 200 + won);
    EXPECT_TRUE(ana.Find("normalTable"));
    // The last free game was a post hit, but during free games a hit must not add to the box.
    EXPECT_FALSE(ana.Find("crashCard"));
}

TEST(DragonGatePlay, PlayerWhoLeavesDuringFreeGamesKeepsTheJackPotAndOtherWins) {
    Gambler ana;
    ana.Raise(3);
    const std::int64_t before = ana.Account();

    // Another player wins the jackpot. It must not be shown as the local player's, even if the local player wins the next round.
    ana.platform.Run([](practice::Hub& hub) {
        hub.GetPlayer("bob").Pay(50000);
        // Bob needs money and a place in this room before he can win its jackpot.
        hub.GetPlayer("bob").Join(&hub.GetRoom("DragonShoot_2"), "DragonShoot_2");
    });
    ana.platform.WinJackPot("bob", "DragonShoot_2");
    ana.PictureAfter(4, "dragon-jackpot-of-another");
    ana.Deal("3C JD 7H", "shoot");
    // The local player's win must take the usual path. If bob's jackpot were taken for it, the
    // reward would be shown here.
    ana.Until(DS_SHOW_WIN);
    ana.AwaitNextBet();

    ana.Deal("JS KS QS", "shoot");
    // The first free game gets fixed cards that offer a choice, so the test can leave while the
    // player has to decide.
    ana.Lay("2H 9C KH");
    ana.Until(DS_JP_REWARD);
    ana.PictureAfter(1.5f, "dragon-jackpot");
    ana.UntilShown("shoot");
    EXPECT_THAT(ana.Music(), HasSubstr("FlushFever"));
    ana.Back();
    ana.AnswerBox();
    ASSERT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_MAIN));
    EXPECT_THAT(ana.Music(), HasSubstr("MusicLogin"));
    // The small win brings 270 and the flush 50 times the stake, 15000, minus the stake of 300.
    // The comparison is a lower bound because the free games played after leaving can add wins of
    // their own.
    EXPECT_GE(ana.Account() - before, 270 + 200012 + 15000 - 300)
        << "the player must keep the jackpot and all other wins, also those of the free games";
    EXPECT_EQ(ana.Money(), ana.Account());
    ana.Enter();
    EXPECT_TRUE(ana.Find("normalTable"));
}

TEST(DragonGatePlay, AJackPotThatIsReportedLateIsShownWithTheNextWin) {
    Gambler ana;
    ana.Raise(3);
    ana.Deal("3C JD KH", "shoot");  // the stake makes the jackpot grow
    ana.AwaitNextBet();
    const std::int64_t before = ana.Account();
    // Both win, so the app hears of two jackpots and must show the amount of the right one.
    for (const char* winner : {"ana", "bob"}) ana.platform.WinJackPot(winner, "DragonShoot_2");
    const std::int64_t won = ana.Account() - before;

    ana.Deal("3C JD KH", "shoot");
    // A lost round must not show the jackpot that is waiting, so it is kept for the next win.
    ana.Until(DS_SHOW_FAIL);
    ana.AwaitNextBet();
    ana.Deal("3C JD 7H", "shoot");
    ana.Until(DS_JP_REWARD);
    const auto shown = [&] { return ana.All<PvMobile::JackPotEffect>(); };
    ana.Until([&] { return !shown().empty(); });
    // The effect pads the amount with zeros to seven digits.
    EXPECT_THAT(ana.Texts(shown().at(0)), testing::Contains(Velkor::Sprintf("%07d", won)));
    ana.Until(DS_CLEAR);
    // At DS_CLEAR the screen has taken off one stake so far. AwaitNextBet below expects two at the
    // blind bet.
    EXPECT_EQ(ana.Figure("money"), ana.Account() - ana.Figure("stake"))
        << "the account already contains the jackpot, so the app must not add it again";
    ana.AwaitNextBet();
    ana.Deal("3C JD 7H", "shoot");
    ana.Until(DS_SHOW_WIN);
}

TEST(DragonGatePlay, AJackPotThatIsReportedDuringFreeGamesIsShownWithTheNextPaidWin) {
    Gambler ana(R"("feverRounds": 1, "feverExtraRounds": 0)");
    ana.Raise(3);
    ana.Deal("3H TH 7H", "shoot");
    // The single free game is laid in advance because it is dealt without a tap. The extra rounds
    // are set to 0, so its flush doesn't prolong the free games.
    ana.Lay("5H 7H 6H");
    ana.Until(DS_FLUSH_FEVER_START);
    ana.platform.WinJackPot("ana", "DragonShoot_2");
    ana.Choose("shoot");
    ana.Until(DS_FLUSH_FEVER_END);
    ana.AwaitNextBet();
    ana.Run(1s);
    EXPECT_EQ(ana.Game().State(), DS_BLIND_BET) << "the game must wait for the player's bet, not bet by itself";

    ana.Deal("3C JD 7H", "shoot");
    // The jackpot has waited through the free games, and the first win with a paid stake shows it.
    ana.Until(DS_JP_REWARD);
    ana.AwaitNextBet();
}

TEST(DragonGatePlay, TheBetButtonRepeatsAndTheHelpHasFourPages) {
    Gambler ana(R"("betCountLimit": 5)");
    const engine::Vec2 button = ana.Middle("bet"), outside{560, 300};
    ana.app.Press(button);
    ana.Run(1.5s);
    ana.app.Release(button);
    // Holding the button repeats the step but stops at the limit of 5 units. Only a new tap goes
    // on from there, back to 0.
    EXPECT_EQ(ana.Figure("stake"), 500);
    ana.Raise(1);
    EXPECT_EQ(ana.Figure("stake"), 0);

    ana.app.Press(button);
    ana.Run(450ms);
    // The finger leaves the button before it is lifted. The repeating must stop all the same, and
    // neither a further unit nor a bet may follow.
    ana.app.Release(outside);
    ana.Run(1s);
    EXPECT_EQ(ana.Figure("stake"), 100);
    EXPECT_EQ(ana.Game().State(), DS_BLIND_BET);

    Pv2::ThemeInfo highest;
    AtGame::ManagerOf<DSCommandMgr>(PvMobile::GameClient::DragonGate).GetMaxTheme(highest);
    // The highest room is looked up among all rooms, not taken from the one that the player is in.
    EXPECT_EQ(highest.themeName, "DragonShoot_3");

    ana.LookAtRanking("dragon-ranking");
    ana.Tap("help");
    for (const char* line : {"即為射龍門", "巨額JP彩金", "免費贈獎遊戲", "龍柱寶盒"}) {
        EXPECT_TRUE(ana.Shows(line)) << line;
        ana.Picture(std::string("dragon-help-") + line);
        ana.app.Drag({850, 300}, {250, 300});
        ana.Run(1s);
    }
}

TEST(DragonGatePlay, PlayerWhoBetsAndLeavesInOneLongFrameIsAskedFirst) {
    Gambler ana;
    // The touches are injected directly, without running the app in between. So "back" arrives
    // before the app has had a frame to react to "deal".
    for (const char* button : {"deal", "back"}) {
        for (const auto phase : {engine::Input::Phase::Began, engine::Input::Phase::Ended})
            engine::Input::InjectTouch(phase, ana.Middle(button));
    }
    EXPECT_THAT(ana.AnswerBox(), testing::HasSubstr("不退回"));
}

TEST(DragonGatePlay, TheGameGoesOnAfterRefusalsAndSenselessAnswers) {
    Gambler ana;
    const std::int64_t before = ana.Account();
    // A refused bet or deal ends the round without costing anything, which the comparison with the
    // first amount shows below.
    for (const int request : {Code::Bet, Code::Deal}) {
        ana.Spoil(GameFault::Refuse, request);
        ana.Tap("deal");
        ana.AwaitNextBet();
    }
    ana.Spoil(GameFault::Refuse, Code::LastCard);
    ana.Deal("3C JD 7H", "double");
    ana.UntilShown("shoot");
    // The refused "double" must leave the stake at 100, with 200 set aside on the screen as
    // before. The choice is offered again.
    EXPECT_EQ(std::pair(ana.Figure("stake"), ana.Figure("money")), std::pair(std::int64_t{100}, before - 200));
    ana.Tap("shoot");
    ana.AwaitNextBet();
    EXPECT_EQ(ana.Account(), before + 90);

    ana.Spoil(GameFault::Delay, Code::LastCard, 3000);  // the previous win must not be shown again
    ana.Deal("4C 5D", nullptr);
    ana.Until(DS_GAME_RESULT);
    EXPECT_TRUE(ana.Find("ResultEffect_Skip_Str.png"));
    ana.AwaitNextBet();

    constexpr std::uint32_t kResult = 0, kSuit = 9, kFlushType = 11;
    // Each pass overwrites one byte of the answer with 99, a value that fits none of these fields.
    // The round must still reach the next blind bet.
    for (const std::uint32_t offset : {kResult, kSuit, kFlushType}) {
        ana.Spoil(GameFault::SetByte, Code::LastCard, 99, offset);
        ana.Deal("3C JD 7H", "shoot");
        ana.AwaitNextBet();
    }
    // The round is a post hit, but the message about the box is lost. The game must go on without
    // showing a card for it.
    ana.Spoil(GameFault::Lose, Code::CrashCards);
    ana.Deal("3C JD JH", "shoot");
    ana.AwaitNextBet();
    EXPECT_FALSE(ana.Find("crashCard"));
}

TEST(DragonGatePlay, PlayerWhoCannotCoverTheStakeIsLedToTheStore) {
    Gambler ana;
    ana.platform.Pay("ana", 150 - ana.Account());
    ana.Until([&] { return ana.Money() == 150; });
    ana.Raise(1);
    // One unit needs 200, the stake and the post amount. With 150 the step is taken back
    // completely, so the money is whole again.
    EXPECT_EQ(std::pair(ana.Figure("stake"), ana.Figure("money")), std::pair(std::int64_t{0}, std::int64_t{150}));
    EXPECT_THAT(ana.AnswerBox(), HasSubstr("ｉ幣不足"));
    EXPECT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_DEPOSIT));
    EXPECT_FALSE(ana.HasBox());
    EXPECT_FALSE(ana.user.IsJoined(PvMobile::GameClient::DragonGate));
}

TEST(DragonGatePlay, PlayerWhoCannotRepeatTheStakeSeesThePrizesOfTheLowestOne) {
    Gambler ana;
    const auto prizes = [&] { return ana.Texts(ana.Find("rateChart")); };
    const std::vector<std::string> ofOneUnit = prizes();
    ana.Raise(3);
    EXPECT_NE(prizes(), ofOneUnit);
    // The lost round leaves 400, but a stake of 300 needs 600. The stake drops to 0, and the chart
    // must return to the prizes of one unit.
    ana.platform.Pay("ana", 700 - ana.Account());
    ana.Deal("3C JD KH", "shoot");
    ana.AwaitNextBet();
    ana.Run(100ms);
    EXPECT_EQ(ana.Figure("stake"), 0);
    EXPECT_EQ(prizes(), ofOneUnit);
    ana.PictureAfter(0.5f, "dragon-too-little");
}

TEST(DragonGatePlay, AFingerBesideTheAutomaticButtonDoesNotStartIt) {
    Gambler ana;
    ana.Deal("3C JD 7H", nullptr);
    ana.UntilShown("shoot");
    ana.app.Tap({800, 243});  // the second card, near its edge
    EXPECT_FALSE(ana.Shows("自動玩"));
    // A touch that begins on one button and ends on the other isn't a tap on either.
    ana.app.Drag(ana.Middle("autoMore"), ana.Middle("auto"));
    EXPECT_FALSE(ana.Shows("自動玩"));
    ana.Tap("auto");
    EXPECT_TRUE(ana.Shows("自動玩"));
}

TEST(DragonGatePlay, TenAutomaticRoundsStopByThemselves) {
    Gambler ana(R"("feverRounds": 0)");
    int notices = 0;
    // The old value is exchanged for the new one first, and then the new one is read. So the count
    // rises only in the tick in which the notice appears, not while it stays.
    ana.onTick = [&, isShown = false]() mutable { notices += !std::exchange(isShown, ana.Shows("once")) && isShown; };
    PvMobile::ActivityMessage::Instance()->AddMessage({PvMobile::MESSAGE_TYPE_BOX_MISSION, "once"});
    // This chooses the limited number of rounds, and "deal" then starts them. Free games are
    // switched off so that exactly ten rounds follow.
    ana.Tap("autoMore");
    ana.Tap("deal");
    for (int round = 1; round <= 10; ++round) {
        ana.Until(DS_CLEAR);
        ana.Until(DS_BLIND_BET);
    }
    ana.Run(1s);
    // A second after the tenth round the game must still be waiting, with the hint for the player
    // on the screen.
    EXPECT_EQ(ana.Game().State(), DS_BLIND_BET);
    EXPECT_TRUE(ana.Find("hint"));
    EXPECT_EQ(notices, 1) << "the notice must appear exactly once, although each round delays notices";
}

TEST(DragonGatePlay, TheMoneyStaysCorrectAndNothingLeaksInALongSession) {
    Gambler ana(R"("rareShare": 20)");
    ana.Raise(3);
    ana.Tap("auto");
    ana.Tap("deal");
    ana.PlayLong(test::Runs(15, 1000), [&] {
        // The normal table is required too, because rounds in free games don't take the stake. The
        // account read here is the basis for the next blind bet.
        ana.Until([&] { return ana.Game().State() == DS_CLEAR && ana.Find("normalTable"); }, 600);
        const std::int64_t account = ana.Account();
        ana.Until(DS_BLIND_BET);
        // The stake is 300 and the post amount is the same, so 600 are set aside.
        EXPECT_EQ(ana.Figure("money"), account - 600);
    });
}

}
