/*
 * Drives the real bull-bull page by taps and compares what it shows with the platform's account.
 * Most tests lay the cards beforehand, so that the winner, the odds and thus the exact money are
 * known. They then wait for states or named nodes, since animations and countdowns set the pace.
 * Pictures are taken at notable moments along the way.
 */
#include "games/niuniu/wire/Codes.h"
#include "tests/games/niuniu/AtTable.h"
#include "tests/support/Footprint.h"
#include "tests/support/Runs.h"

// Plays rounds by touch at the practice platform's table. The preset cards go to the banker first, then to the local player and on around
// the table.
namespace NiuNiu {
namespace {

using testing::Contains, testing::HasSubstr;

constexpr char kRoom[] = "NiuNiu_2";

TEST(BullBullPlay, APlayerBetsSqueezesAndWinsATieByTheHighestCard) {
    AtTable ana;
    // The banker has 3 + 7 + 10 = 20 with 4 + 5 = 9 left over, and the player has 3 + 7 + K = 20
    // with 5 + 4 = 9. Both have a bull nine, and the king beats the ten.
    ana.platform.Lay(kRoom, "3D 7D TD 4D 5D  4S 3S 7S 5S KS  AS 2H 4C TH KH  JC QC KC JD QD  joker 2C 8C 6H 4H");
    ana.Open();
    ana.UntilShown("asPlayer");
    ana.Picture("a1 choice");
    ana.Tap("asPlayer");
    ana.Until(NIU_NIU_WAIT_START);
    ana.Picture("a2 matching");
    ana.Until(NIU_NIU_WAIT_BET);
    ana.Run(0.8s);
    ana.Picture("a3 opening");
    ana.Until(NIU_NIU_BETTING);
    // The smallest bet, 200, is taken off the shown money even before it is placed.
    EXPECT_EQ(ana.ShownMoney(), 99800);
    // The button starts at 200, goes up by 200, and returns to 200 after 1000. The last tap leaves
    // the bet at 400, on which the sums below rest.
    for (const int bet : {400, 600, 800, 1000, 200, 400}) {
        ana.Tap("bet");
        EXPECT_EQ(ana.ShownMoney(), 100000 - bet);
    }
    ana.Run(2s);
    ana.Picture("a4 betting");
    // Drops the earlier requests, so that the count below covers just the two taps on "deal", of
    // which only the first may send a bet.
    ana.TakeRequests();
    ana.Tap("deal");
    ana.Tap("deal");
    ana.UntilShown("hand0");
    EXPECT_EQ(std::ranges::count(ana.TakeRequests(), NIU_NIU_U2G_PLAYER_BET, &practice::Message::type), 1);
    EXPECT_FALSE(ana.Page()->FindOf<engine::MenuItem>("bet")->IsEnabled());
    ana.Tap("nextBet");
    EXPECT_EQ(ana.ShownBet(), "600");
    EXPECT_EQ(ana.ShownMoney(), 100000 - 400 - 20) << "during a round, the bet button must only choose the next round's bet";
    ana.Run(3s);
    // The fifth card, the king, stays face down until the player has squeezed it.
    EXPECT_EQ(ana.Hand(0), "s4 s3 s7 s5 cardback");
    ana.Picture("a5 dealt");
    ana.UntilShown("closeUp");
    ana.Run(1.6s);
    ana.Picture("a6 squeeze");
    ana.Run(2.7s);
    ana.Picture("a7 close-up");
    ana.UntilShown("bankerSqueeze");
    EXPECT_EQ(ana.Hand(0), "s3 s7 sK s5 s4") << "the card that decides a tie must not be marked before the banker's hand is open";
    EXPECT_EQ(ana.ShownMoney(), 99580);
    ana.Run(1.3s);
    ana.Picture("a8 banker");
    ana.UntilShown("settlement");
    ana.Picture("a9 result");
    EXPECT_EQ(ana.Hand(0), "s3 s7 sK* s5 s4");
    EXPECT_TRUE(ana.Page()->FindOf<Table::CardNode>("d10")->IsMarked());
    // The settlement shows the win of 3 * 400 together with the returned bet of 400. The money
    // grows by only 1200 less the fee, to 101180.
    EXPECT_THAT(ana.Texts(), Contains("+1600"));
    EXPECT_EQ(ana.ShownMoney(), 100000 + 3 * 400 - 20);
    EXPECT_EQ(ana.ShownMoney(), ana.platform.Money("ana"));

    // The player lets the countdowns for going on and for betting run out.
    ana.Until(NIU_NIU_WAIT_CONTINUE);
    ana.Run(0.5s);
    ana.Picture("a10 continue");
    EXPECT_TRUE(ana.All<Table::CardNode>().empty());
    // Only the first two hands are preset. The player's ace, 2, 4, ten and king make no bull, so
    // the banker's two jokers win at odds of 12.
    ana.platform.Lay(kRoom, "joker JOKER KS 9S AS  AH 2H 4C TD KH");
    ana.Until(NIU_NIU_GAME_RESULT);
    ana.UntilShown("bankerSqueeze");
    ana.Run(4.3s);
    ana.Picture("a11 two jokers");
    ana.UntilShown("bankerWinsAll");
    ana.Run(1s);
    ana.Picture("a12 wins all");
    // The bet is the 600 chosen with "nextBet" during the first round: 101180 - 7200 - 20 = 93960.
    EXPECT_EQ(ana.ShownMoney(), 101180 - 12 * 600 - 20);
    ana.Tap("leaveTable");
    ana.Until(NIU_NIU_INIT);
    ana.Tap("back");
    ASSERT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_MAIN));
    EXPECT_EQ(ana.Money(), 93960);
}

TEST(BullBullPlay, ABankerWhoLosesToAllGetsNoEarlierBetBackAndMayNotGoOnWithoutMoney) {
    AtTable ana;
    ana.Open();
    ana.Tap("asPlayer");
    ana.Until(NIU_NIU_BETTING);
    // Places a bet and abandons the round, so that there is an earlier bet which could wrongly be
    // added to the banker's money later.
    ana.Tap("deal");
    ana.Tap("leaveTable");
    ana.Until(NIU_NIU_INIT);
    // Leaves exactly the banker's minimum of 48000 plus the fee of 20. The difference is computed
    // in signed 64 bits because it may be negative, and Pay then takes money away.
    ana.platform.Pay("ana", 48020 - std::int64_t{ana.platform.Money("ana")});
    ASSERT_TRUE(ana.Await([&] { return ana.Money() == 48020; }));
    ana.Run(0.5s);  // otherwise the next tap would be part of a double tap

    // The banker's ace, 2, 4, ten and king make no bull. The others hold five small cards, five
    // court cards, a bull ten and a bull seven, so each of them beats the banker.
    ana.platform.Lay(kRoom, "AS 2H 4C TD KH  AC AD 2C 2D 3C  JC QC KC JD QD  TS TH 5S 5H KS  3S 7S TC 4S 3H");
    ana.Tap("asBanker");
    ASSERT_TRUE(ana.AwaitText("等待閒家押注"));
    EXPECT_FALSE(ana.Find("betAmount"));
    ana.Run(3s);
    ana.Picture("b1 banker waits");
    ana.UntilShown("bankerLosesAll");
    ana.Run(1.5s);
    ana.Picture("b2 loses all");
    // A mismatch here would reveal a bet of the abandoned round that was credited on screen only.
    EXPECT_EQ(ana.ShownMoney(), ana.platform.Money("ana"));

    EXPECT_EQ(ana.AnswerBox(false), "財產不足48020ｉ幣\n無法繼續當莊。\n按「確認」立即補充吧！");
    ana.Until(NIU_NIU_INIT);
    ana.Run(0.5s);
    ana.Picture("b3 too poor for the bank");
    ana.Tap("asBanker");
    ana.Run(1s);
    EXPECT_TRUE(ana.Shows("莊家財產需大於 48000 ｉ幣"));
}

TEST(BullBullPlay, ABetNeedsTwelveTimesItsMoneyAndABrokePlayerIsShownTheStore) {
    AtTable bob({.user = "bob"});
    bob.Open();
    // Takes 4520 from the 5000 that "bob" has, leaving 480, exactly twelve times a bet of 40.
    bob.platform.Pay("bob", 12 * 40 - 5000);
    bob.platform.Lay("NiuNiu_1", "joker JOKER KS 9S AS  AH 2H 4C TD KH");
    bob.Tap("asPlayer");
    bob.Until(NIU_NIU_BETTING);
    bob.Tap("bet");
    EXPECT_EQ(bob.ShownBet(), "40");
    EXPECT_FALSE(bob.Find("limit"));
    // A bet of 60 would need 720, so the button falls back to the smallest bet and shows the
    // notice.
    bob.Tap("bet");
    EXPECT_EQ(bob.ShownBet(), "20");
    EXPECT_TRUE(bob.Shows("財產需大於押注金額12倍!!"));
    bob.Picture("c1 limit");
    bob.Tap("bet");
    bob.Tap("deal");
    bob.UntilShown("bankerWinsAll");
    // He loses 12 * 40 = 480, all he has. The fee of 2 is no longer covered, and the money stops
    // at 0.
    EXPECT_EQ(bob.ShownMoney(), 0);
    // Another round would take at least the smallest bet of 20 and the fee of 2.
    EXPECT_THAT(bob.AnswerBox(), HasSubstr("財產不足22ｉ幣，\n無法繼續遊戲。"));
    EXPECT_TRUE(bob.AwaitPage(PvMobile::LOBBY_LAYER_DEPOSIT));
    EXPECT_FALSE(bob.user.IsJoined(PvMobile::GameClient::BullBull));
}

TEST(BullBullPlay, OddsHelpMissionsAndEmotesAreAtHandAndLeavingAsksFirst) {
    AtTable ana;
    ana.Open();
    ana.Tap("odds");
    EXPECT_THAT(ana.Texts(ana.Find("oddsBar")), testing::ElementsAre("妞六以下", "1"));
    ana.Picture("d1 odds");
    // Opening the rules must also close the board with the odds.
    ana.Tap("oddsRules");
    EXPECT_FALSE(ana.Find("oddsBoard"));
    for (int page = 0; page < 5; ++page) {
        ana.Run(1s);
        ana.Picture("d2 help " + std::to_string(page));
        // Swipes to the left to turn the page.
        ana.app.Drag({900, 320}, {200, 320});
    }
    EXPECT_TRUE(ana.Shows("所有牌加總無法湊出10的倍數為無妞"));
    ana.Tap("helpClose");

    ana.Tap("asPlayer");
    // Cancelling the wait leads back to the choice of a role, from which the player can join
    // again.
    ana.Tap("cancelWait");
    ana.Until(NIU_NIU_INIT);
    ana.Tap("asPlayer");
    ana.Tap("emoticonIcon");
    ana.Run(0.5s);
    ana.Picture("d3 stickers");
    ana.Tap("tabSmiley");
    ana.Tap("Smiley_Happy.png");
    ana.UntilShown("sticker");
    ana.Run(0.5s);
    ana.Picture("d4 sticker");
    ana.Tap("activityButton");
    ana.Run(1s);
    ana.Picture("d5 missions");
    ana.Tap("missionClose");
    ana.Run(1s);

    ana.Tap("back");
    EXPECT_THAT(ana.AnswerBox(), HasSubstr("不退回已發牌的押注金"));
    ASSERT_TRUE(ana.AwaitPage(PvMobile::LOBBY_LAYER_MAIN));
    ana.Run(1s);  // the table plays the abandoned round to its end
    EXPECT_EQ(ana.platform.Money("ana"), 100000u) << "no card was dealt, so leaving must cost nothing";
}

TEST(BullBullPlay, TheMoneyOnScreenStaysTheAccountsAndNothingPilesUp) {
    AtTable ana;
    ana.Open();
    constexpr test::Footprint kSlack{.nodes = 20, .textures = 10, .bytes = 512 << 10};  // a notice, and other avatars at the table
    test::ExpectNothingPilesUp(ana, test::Runs(2, 10), test::Runs(4, 100), kSlack, [&](int round) {
        // Even rounds go on at the same table and odd ones leave it first, so both paths are
        // checked for leftovers.
        if (round > 1) ana.Tap(round % 2 ? "leaveTable" : "continue");
        // The player always has enough money for any role, and is the banker in every other pair of rounds.
        ana.Run(0.5s);  // otherwise the next tap would be part of a double tap
        // The choice appears only when the player isn't at a table. Round 3 picks the banker, and
        // round 4 continues in that role.
        if (ana.Find("asPlayer")) ana.Tap(round % 4 == 3 ? "asBanker" : "asPlayer");
        ana.Until(NIU_NIU_BETTING);
        for (int press = 0; press < round % 3; ++press) ana.Tap("bet");
        ana.Until(NIU_NIU_WAIT_CONTINUE);
        // A failure ends only this round's function, not the rounds that follow.
        ASSERT_EQ(ana.ShownMoney(), ana.platform.Money("ana")) << "round " << round;
        // Brings the money back to 100000 after each round, so that wins and losses don't add up.
        // After a win the amount is negative.
        ana.platform.Pay("ana", 100000 - ana.ShownMoney());
    });
}

}
}
