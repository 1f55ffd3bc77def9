/*
 * Plays rounds of blackjack from the first chip to the payment and compares totals, banners and
 * money on the screen with what the laid cards must give and what the platform holds. Cards are
 * laid before the bet; then buttons are pressed by name and the test waits for the next state of
 * the stage. What has to be caught in between is done by the `onTick` hook during these waits.
 * Other tests cover missing answers, automatic bets and many rounds at a table with five players.
 */
#include <gmock/gmock.h>

#include "games/blackjack/views/CardResultEffect.h"
#include "practice/games/table/TableRoom.h"
#include "tests/games/blackjack/AtTable.h"
#include "tests/support/Footprint.h"
#include "tests/support/Runs.h"

// Plays rounds by touch against the practice platform's dealer. The preset cards are the dealer's hole card and up card, the player's two
// cards, and the cards that are drawn.
namespace BlackJack {
namespace {

using enum PlayStage::GameState;
using testing::ElementsAre, testing::IsEmpty;

// One round: the buttons to press, in order, and what must come of them. The dealer's total is the
// one on the screen; in "bust" it stays at 16, as the dealer draws no more once the player is out.
struct LaidRound {
    const char* name;
    const char* cards;
    std::vector<std::string> moves;
    int balance;  // what a bet of 200 wins or loses
    std::set<std::string> banners;
    const char* dealerTotal;
};

void Play(const std::vector<LaidRound>& rounds) {
    AtTable player;
    player.Enter();
    for (const LaidRound& round : rounds) {
        SCOPED_TRACE(round.name);
        const std::int64_t before = player.platform.Money("ana");
        player.platform.Lay(AtTable::kRoom, round.cards);
        player.Press({"chip1", "deal"});
        std::set<std::string> banners;
        // Banners can appear while `Press` and `Until` are still running, so they are collected on
        // the way. The hook refers to variables of this pass and must be removed before the pass
        // ends.
        player.onTick = [&] {
            for (const auto* banner : player.All<CardResultEffect>(player.Find("playStage"))) {
                const std::string name = banner->Children().at(0)->Name();
                // The seat is tested first, so banners of other seats aren't stored. `insert` then
                // tells whether the name is new, which limits the check of the dealer's total to
                // its first appearance.
                const bool isNew = banner->Name().starts_with("Banner_2") && banners.insert(name).second;
                const bool isResult = name == "Win" || name == "Lose" || name == "Drew";
                if (isNew && isResult)
                    EXPECT_EQ(player.Says("DealerCardNum"), round.dealerTotal)
                        << "the dealer's last card must lie on the table before a result appears";
            }
        };
        player.Press(round.moves);
        player.Until(BJ_SHOW_DEALER_CARD);
        // The stake has already left the panel, so the later difference is the whole payout: 400
        // for a won bet of 200, and 0 for a lost one, for which no amount is checked.
        const std::int64_t beforeResult = player.MoneyAt(2);
        player.Pass(0.4s);
        player.Picture(std::string("blackjack ") + round.name);
        player.Until(BJ_GAME_RESULT);
        player.Pass(0.8s);
        player.Picture(std::string("blackjack ") + round.name + " result");
        player.onTick = {};
        EXPECT_EQ(banners, round.banners);
        EXPECT_EQ(player.platform.Money("ana"), before + round.balance);
        EXPECT_EQ(player.MoneyAt(2), before + round.balance);
        if (const std::int64_t paid = player.MoneyAt(2) - beforeResult)
            EXPECT_EQ(player.Find("PlayerInfo_2")->FindOf<engine::BitmapText>("Amount")->Text(), "+" + std::to_string(paid));
    }
}

// clang-format off
TEST(BlackJackPlay, EachActionPaysAsTheRulesSay) {
    // In "split, one beaten", the eights become 8+3 and 8+9. The first hand is doubled, draws a
    // ten and wins 400 with 21; the second loses 200 with 17 against 18, which leaves 200. In
    // "split, 21 at once", ace and king need no move, so both hits go to the second hand: 1+5+10+9
    // = 25.
    Play({
        {"win",               "TC 7D  5H 4S  KH",          {"hit", "stand"},           200,  {"Win"},         "17"},
        {"bust",              "TC 6D  TH 6S  KH",          {"hit"},                    -200, {"Over"},        "16"},
        {"draw",              "TC 8D  TH 8S",              {"stand"},                  0,    {"Drew"},        "18"},
        {"double",            "TC 7D  5H 6S  9H",          {"double"},                 400,  {"Win"},         "17"},
        {"surrender",         "TC TD  TH 6S",              {"surrender"},              -100, {"Lose"},        "20"},
        {"split, one beaten", "TC 8D  8H 8S  3C 9C  TH",   {"yes", "double", "stand"}, 200,  {"Win", "Lose"}, "18"},
        {"split, one each",   "TC 8D  8H 8S  3C AC",       {"yes", "stand", "stand"},  0,    {"Win", "Lose"}, "18"},
        {"split, lost more",  "TC 8D  8H 8S  3C AC  2H",   {"yes", "double", "stand"}, -200, {"Win", "Lose"}, "18"},
        {"split, 21 at once", "TC 7D  AH AS  KC 5C TH 9H", {"yes", "hit", "hit"},      0,    {"Win", "Over"}, "17"},
        {"dealer's five",     "2C 3D  TH 9S  2D 4H 7S",    {"stand"},                  200,  {"Win"},         "18"},
    });
}

TEST(BlackJackPlay, InsuranceAndSpecialHandsPayAsTheRulesSay) {
    // Insurance costs half the bet and pays double: if the dealer has blackjack, it makes up for
    // the lost 200; if not, 100 of the 200 won are gone. In "five cards", 2+3+2+4+5 = 16 wins
    // against 20. In "sevens", "no" declines to split the pair.
    Play({
        {"insured, blackjack",  "KC AD  TH 9S",           {"yes"},               0,    {},                 "21"},
        {"declined, blackjack", "KC AD  TH 9S",           {"no"},                -200, {"Lose"},           "21"},
        {"insured in vain",     "7C AD  TH 9S",           {"yes", "stand"},      100,  {"Win"},            "18"},
        {"declined",            "7C AD  TH 9S",           {"no", "stand"},       200,  {"Win"},            "18"},
        {"blackjack",           "KC AD  AH KS",           {},                    300,  {"Bj21", "Win"},    "21"},
        {"royal",               "TC 7D  JS AS",           {},                    800,  {"SinBj21", "Win"}, "17"},
        {"sevens",              "TC 7D  7H 7S  7C",       {"no", "hit"},         1000, {"777", "Win"},     "17"},
        {"flush",               "TC 7D  6H 8H  7H",       {"hit"},               600,  {"Flush", "Win"},   "17"},
        {"five cards",          "TC TD  2H 3S  2C 4D 5H", {"hit", "hit", "hit"}, 400,  {"5", "Win"},       "20"},
    });
}
// clang-format on

TEST(BlackJackPlay, EachTimeoutSendsOneAnswer) {
    AtTable player;
    player.Enter();
    player.platform.Lay(AtTable::kRoom, "9C AD  AH 6S");
    // Without `deal`, the end of the betting time has to send the chips laid so far, as one bet of
    // 400.
    player.Press({"chip0", "chip2"});
    EXPECT_FALSE(player.CanPress("chip1")) << "this chip would exceed the room's highest bet";
    player.Pass(1s);
    player.Picture("blackjack chips");
    player.UntilShown("insuranceQuestion");
    player.Pass(1s);
    player.Picture("blackjack insurance");
    player.Until("the player's turn", [&] { return player.CanPress("stand"); });
    // Ace and six count as 7 or 17; once the player stands, only 17 is left.
    EXPECT_EQ(player.Says("CardNum_2_0"), "7/17");
    player.Picture("blackjack soft");
    player.Until(BJ_GAME_RESULT);
    EXPECT_EQ(player.Says("CardNum_2_0"), "17");
    EXPECT_THAT(player.Sent(BJ_U2G_BET), ElementsAre(400));
    EXPECT_THAT(player.Sent(BJ_U2G_INSURANCE), ElementsAre(0));
    EXPECT_THAT(player.Sent(BJ_U2G_ACTION), ElementsAre(PA_STAND));

    // A double tap repeats the last bet, but only once. The question whether to split closes when the time for the answer is over.
    player.ForgetSent();
    player.platform.Lay(AtTable::kRoom, "TC 9D  8H 8S");
    player.Until(BJ_BETTING);
    EXPECT_EQ(player.Says("hint"), "400");
    player.Picture("blackjack repeat");
    const engine::Node& deal = *player.Find("deal");
    using enum engine::Input::Phase;
    // Both taps fall into one frame, so the second arrives before the table can have changed. The
    // bet must still be sent once.
    for (const auto phase : {Began, Ended, Began, Ended}) engine::Input::InjectTouch(phase, deal.NodeToWorld({20, 20}), 0);
    player.UntilShown("splitQuestion");
    player.Pass(1s);
    player.Picture("blackjack split question");
    player.Until(BJ_SHOW_DEALER_CARD);
    EXPECT_FALSE(player.Find("splitQuestion"));
    EXPECT_THAT(player.Sent(BJ_U2G_BET), ElementsAre(400));
    EXPECT_THAT(player.Sent(BJ_U2G_ACTION), ElementsAre(PA_STAND));

    // A player who bets no chips passes when the time is over. After three passes, the app asks whether they want to play on, and gives
    // them a seat again.
    player.ForgetSent();
    player.Until(BJ_LEFT);
    EXPECT_THAT(player.Sent(BJ_U2G_BET), ElementsAre(0, 0, 0));
    EXPECT_THAT(player.Sent(BJ_U2G_ACTION), IsEmpty());
    EXPECT_EQ(player.AnswerBox(), "您三次均未押注，是否繼續進行遊戲？");
    player.Press({"chip0", "deal"});
    player.Until(BJ_DEAL_CARD);
    EXPECT_EQ(player.MoneyAt(2), player.platform.Money("ana"));
}

TEST(BlackJackPlay, AutoBetBetsOnceARoundUntilTheMoneyEnds) {
    AtTable player(1, "bob");
    // Brings bob to exactly 1600, whatever he has; the difference is signed and may be negative.
    player.platform.Pay("bob", 1600 - std::int64_t{player.Money()});
    player.Pass(1s);
    player.Enter();
    // 17 against 20 loses each time: three bets of 500 leave 100, which the fourth round takes.
    for (int round = 0; round < 4; ++round) player.platform.Lay(AtTable::kRoom, "TC TD  TH 7S");
    player.Press({"chip3", "deal", "autoBet", "stand", "stand", "stand"});
    player.Until("the chips", [&] { return player.CanPress("chip0"); });
    EXPECT_THAT(player.Sent(BJ_U2G_BET), ElementsAre(500, 500, 500));
    // With 100 left, the bet of 500 can't be repeated, so neither the hint nor `deal` is offered
    // until a chip is laid.
    EXPECT_FALSE(player.CanPress("deal") || player.CanPress("chip1") || player.Find("hint"));

    player.Press({"chip0", "deal"});
    player.Until("the player's turn", [&] { return player.CanPress("stand"); });
    // The last 100 are on the table, so nothing is left to double with.
    EXPECT_FALSE(player.CanPress("double"));
    player.Until(BJ_LEFT);
    EXPECT_EQ(player.AnswerBox(), "玩家財產未達廳館門檻下限，是否進行儲值？");
    EXPECT_TRUE(player.AwaitPage(PvMobile::LOBBY_LAYER_DEPOSIT));
    EXPECT_FALSE(player.IsJoined());
}

TEST(BlackJackPlay, EverySeatShowsThePlatformsAmountAndNothingLeaks) {
    AtTable player(5);
    player.Enter();
    // Each of the eleven banners keeps the last animation that it has shown, and new bots bring other avatars.
    constexpr test::Footprint kSlack{.nodes = 25, .textures = 10, .bytes = 512 << 10};
    test::ExpectNothingPilesUp(player, test::Runs(3, 10), test::Runs(6, 500), kSlack, [&](int round) {
        // In every third round, the dealer shows an ace, or every seat gets a pair.
        if (round % 3 == 2) player.platform.Lay(AtTable::kRoom, round % 2 ? "? AD" : "? 6D  8C 8D  9C 9D  5C 5D  AC AH  3C 3D");
        player.Press({"chip1", "deal"});
        player.onTick = [&] {
            // Presses at most one button a tick: first the answer to a question, then the move of
            // this round, and `stand` only if neither can be pressed.
            for (const char* move : {"yes", round % 2 ? "double" : "hit", "stand"}) {
                if (player.CanPress(move)) return player.Tap(move);
            }
        };
        player.Until(BJ_SHOW_DEALER_CARD);
        player.onTick = {};
        if (round <= 3) player.Picture("blackjack full " + std::to_string(round));
        player.Until(BJ_TAKE_MONEY);
        std::vector<std::int64_t> shown, real;
        player.platform.Run([&](practice::Hub& hub) {
            // An empty chair gives -1, as it does in `MoneyAt`, so the two lists can be compared
            // seat by seat.
            for (const practice::Chair& chair : practice::TableRoom::Of(hub, AtTable::kRoom).Dealers().at(0)->AllChairs())
                real.push_back(chair.IsTaken() ? std::int64_t{chair.Money()} : -1);
        });
        for (int seat = 0; seat < kSeats; ++seat) shown.push_back(player.MoneyAt(seat));
        ASSERT_EQ(shown, real) << "round " << round;

        player.Until(BJ_WAIT_BET);
    });
}

}
}
