/*
 * Plays mahjong hands whose tiles, dice and banker are laid down in advance as text, so that the
 * outcome of each step is known. A test lays a text, lets players make or refuse moves through the
 * table of Parlour, and then reads the last commands they heard and their money. Moves are only
 * queued when they are made, so the table must be settled or run before a result is read. The
 * tiles in "draws" are taken in turn order starting with the banker, while those in "tail" replace
 * flowers and the tile missing after a kong.
 */
#include <gtest/gtest.h>

#include "practice/Hub.h"
#include "practice/services/contests/Contests.h"
#include "tests/games/mahjong/Hands.h"
#include "tests/games/mahjong/dealer/Parlour.h"

namespace {

using namespace Mj;
using practice::Message;
using test::Parlour;
using test::ScreenlessPlayer;
using test::TileOf;

// Sixteen tiles: four runs, the pair 55z and the open run 23s, which either 1s or 4s completes.
const std::string kWaitsFor14s = "123m 456m 789m 123p 55z 23s";
// Begins with a semicolon because it is appended to other texts. Three different dice keep the
// payments from being doubled.
const std::string kIdle = "; idle: right across left; dice: 123";

Tw16::MjServerPlayWin Result(const ScreenlessPlayer& player) { return player.Last<Tw16::MjServerPlayWin>(ServerCode::Win); }
int Notice(const ScreenlessPlayer& player, std::uint8_t code) { return player.Last<PvMobile::tagRequest>(code).type; }

// Settles first so that a move just queued is delivered before the offers are looked at. One
// matching flag is enough, since other claims may be offered along with it. The assertion leaves
// only this helper, not the test that calls it.
void RunUntilOffered(Parlour& parlour, ScreenlessPlayer& player, ClaimFlags offer) {
    parlour.Settle();
    ASSERT_TRUE(parlour.RunUntil([&] { return player.offers & offer; })) << player.story;
}

// The draws go round from the right: right 1s, across 4s, left 9p, ana 4s, right 1s. Ana passes
// the first 1s, so the 4s in her own hand can't win either. Once she has thrown that 4s, the next
// 1s is offered to her again.
TEST(MahjongLaid, APassedWinPreventsWinsUntilTheNextDiscard) {
    Parlour parlour("MJ_303");
    ScreenlessPlayer& ana = parlour.Begin("banker: right; me: " + kWaitsFor14s + "; draws: 1s 4s 9p 4s 1s" + kIdle);
    ASSERT_EQ(ana.offers, Claim::Win);
    ana.Move(ClientCode::Pass);
    // Only ana's own draws are noted in her tally, so this stops at her 4s and not at the draws of
    // the others.
    parlour.RunUntil([&] { return ana.tally["draws"] == 1; });
    EXPECT_EQ(Notice(ana, ServerCode::Water), Water::MissedWin);

    ana.Move(ClientCode::Win);
    parlour.Settle();
    EXPECT_EQ(Notice(ana, ServerCode::RuleNotify), 2);
    ana.Move(ClientCode::Throw, TileOf("4s"));
    RunUntilOffered(parlour, ana, Claim::Win);
    EXPECT_EQ(Notice(ana, ServerCode::Water), Water::Lifted);

    // Ana doesn't answer this time. The table's timer decides for her, and that counts as a missed
    // win too.
    parlour.RunUntilHeard(ana, ServerCode::Water);
    EXPECT_EQ(Notice(ana, ServerCode::Water), Water::TimedOut);
}

// Ana holds 3m 4m 5m 5m, so the 5m of the left player can make a pon, or a run as its highest
// tile. After the run she keeps 55m, three runs, 23s and 1z, and only throwing 1z leaves her
// waiting for 1s and 4s.
TEST(MahjongLaid, AClaimedKindMayNotBeThrownAndADeclaredHandPlaysItself) {
    Parlour parlour("MJ_303");
    ScreenlessPlayer& ana = parlour.Begin("banker: left; me: 345m 5m 123p 456p 789p 1z 23s; draws: 5m 7z 7z 7z 1z 6z 6z 6z 4s" + kIdle);
    ASSERT_EQ(ana.offers, Claim::Chow | Claim::Pon);
    ana.Move(ClientCode::Eat, ChowWord(TileOf("5m"), ChowType::Lowest));  // the player has no 6 and 7
    ana.Move(ClientCode::Eat, ChowWord(TileOf("5m"), ChowType::Highest));
    ana.Move(ClientCode::Throw, TileOf("5m"));
    parlour.Settle();
    EXPECT_EQ(Notice(ana, ServerCode::RuleNotify), 17);

    ana.Move(ClientCode::Tin, TileOf("2s"));  // leaves no ready hand
    ana.Move(ClientCode::Tin, TileOf("1z"));
    // The three others draw 7z, ana draws 1z, the others draw 6z, and then ana draws the winning
    // 4s. She makes no move for the second 1z, so finding two of them in her sea shows that the
    // dealer threw it for her.
    RunUntilOffered(parlour, ana, Claim::SelfDraw);
    EXPECT_EQ(test::TilesText(ana.Own().sea), "東東");
    ana.send(Message::Of(ClientCode::AutoPlay, AutoPlay{true}));
    parlour.RunUntilHeard(ana, ServerCode::Win);
    EXPECT_TRUE(Result(ana).winner == ana.id && Result(ana).patterns[Tai::EarthReady]);
}

// Two players at a table. In the text that presets the tiles, "ana" is "me", and "bob" is "right", "across" or "left".
struct TwoPlayers {
    // Requests for seats are only queued here, so the tiles can still be laid after them, before
    // the table starts. Ana must ask before bob, as in the trial run, or the seats would differ.
    explicit TwoPlayers(const std::string& bobs, const std::string& rest) {
        ana.AskFor(parlour.server);
        bob.AskFor(parlour.server);
        // With the same seed, players get the same seats. So a trial run shows where "bob" will sit.
        const char* const kPlaces[] = {"me", "right", "across", "left"};
        parlour.platform.Lay("MJ_303", kPlaces[BobsPlace()] + (": " + bobs + "; " + rest + kIdle));
    }
    // Returns how many places bob sits after ana, from 1 to 3. Adding 4 keeps the remainder from
    // being negative: with bob at place 0 and ana at 3, (0 - 3 + 4) % 4 is 1, which is "right".
    // The run stops after the draw for seats, because places aren't known earlier.
    static int BobsPlace() {
        Parlour rehearsal("MJ_303");
        ScreenlessPlayer &ana = rehearsal.Enter("ana"), &bob = rehearsal.Enter("bob");
        ana.AskFor(rehearsal.server);
        bob.AskFor(rehearsal.server);
        rehearsal.RunUntilHeard(ana, ServerCode::Replacement);
        return (ana.PlaceOf(bob.id) - ana.PlaceOf(ana.id) + 4) % 4;
    }

    Parlour parlour{"MJ_303"};
    // The players enter in the same order as in the trial run. Both only watch, so every move in
    // the game comes from the test or from the table's timers.
    ScreenlessPlayer& ana = parlour.Enter("ana", ScreenlessPlayer::Watches);
    ScreenlessPlayer& bob = parlour.Enter("bob", ScreenlessPlayer::Watches);
};

// The discard 1s completes bob's hand. In the first case ana can only make a pon with it, and the
// win is stronger. In the second case both can win, so the place after the one who threw decides.
TEST(MahjongLaid, TheStrongerClaimGetsTheTileAndOfTwoWinnersTheNextInTurn) {
    const struct {
        const char* hand;
        std::uint8_t claim;
        bool bobWins;
    } kCases[] = {{"11s 147m 258p 369p 12367z", ClientCode::Pon, true}, {"23s 123m 456p 789p 999s 66z", ClientCode::Win, false}};
    for (const auto& [hand, claim, bobWins] : kCases) {
        // The banker throws the 1s and must be neither ana nor bob. If bob sits left, the player
        // across throws and bob is next in turn; otherwise the left player throws and ana is next.
        const bool bobSitsLeft = TwoPlayers::BobsPlace() == 3;
        TwoPlayers two(kWaitsFor14s, std::string("me: ") + hand + "; draws: 1s; banker: " + (bobSitsLeft ? "across" : "left"));
        RunUntilOffered(two.parlour, two.bob, Claim::Win);
        // Ana's claim is delivered first, so a dealer that took the first answer would fail here.
        two.ana.Move(claim);
        two.bob.Move(ClientCode::Win);
        two.parlour.Settle();
        EXPECT_EQ(Result(two.ana).winner, bobWins || bobSitsLeft ? two.bob.id : two.ana.id);
    }
}

// Ana makes a pon of 1s and throws 1z. The three others draw 8s, then she draws the fourth 1s and
// adds it to the pon. Bob waits for 1s, so he may take it from the kong.
TEST(MahjongLaid, AnAddedKongCanBeRobbed) {
    for (const bool robs : {true, false}) {
        const bool bobSitsLeft = TwoPlayers::BobsPlace() == 3;
        TwoPlayers two(kWaitsFor14s, "me: 11s 147m 258p 369p 12367z; tail: 9s; " +
                                         std::string(bobSitsLeft ? "banker: across" : "banker: left") + "; draws: 1s 8s 8s 8s 1s");
        auto& [parlour, ana, bob] = two;
        RunUntilOffered(parlour, ana, Claim::Pon);
        // Bob could win with this first 1s, which would beat the pon. His pass bars him from
        // winning, but he throws a tile of his own before the kong, and that lifts the bar.
        bob.Move(ClientCode::Pass);
        ana.Move(ClientCode::Pon);
        parlour.Settle();
        ana.Move(ClientCode::Throw, TileOf("1z"));
        RunUntilOffered(parlour, ana, Claim::OwnKong);
        ana.Move(ClientCode::OnGon, TileOf("1s"));
        parlour.Settle();
        ASSERT_EQ(bob.offers, Claim::Win);
        if (robs) {
            bob.Move(ClientCode::Win);
            parlour.Settle();
            EXPECT_TRUE(Result(ana).shooter == ana.id && Result(ana).patterns[Tai::RobbedKong]);
        } else {
            // Bob lets his time run out. The pass carries no tile because nothing was thrown that
            // could go to the sea, and ana gets 9s from the tail as her replacement.
            parlour.RunUntilHeard(bob, ServerCode::Pass);
            EXPECT_FALSE(bob.Last<PlayPass>(ServerCode::Pass).tile);
            EXPECT_EQ(ana.Own().hand.back(), TileOf("9s"));
        }
    }
}

// Nine tai at 20 and the base of 100 make 280 for each payer. Eight flowers are paid by all three
// others, 840 in all; in the last case only the player who draws the eighth flower pays.
TEST(MahjongLaid, FlowersWinByThemselves) {
    const struct {
        std::string laid;
        Tai::Id pattern;
        int coins;
    } kCases[] = {
        {"me: 1234f; tail: 5678f 1234m", Tai::EightFlowers, 3 * (100 + 9 * 20)},  // in the deal; flowers are replaced with other flowers
        {"me: 123456f; tail: 123456m 8f; draws: 7f", Tai::EightFlowers, 3 * (100 + 9 * 20)},  // draws two flowers in a row
        {"me: 1234567f; tail: 1234567m; draws: 9s 8f", Tai::SevenRobOne, 100 + 9 * 20},
    };
    for (const auto& [laid, pattern, coins] : kCases) {
        Parlour parlour("MJ_303");
        ScreenlessPlayer& ana = parlour.Begin("banker: me; " + laid + kIdle);
        // Begin may already have played the hand to its end. Waiting for another win command would
        // then miss it, so the count of finished hands is used.
        ASSERT_TRUE(parlour.RunUntil([&] { return ana.tally["hands"] == 1; }));
        EXPECT_EQ(ana.Last<PvMobile::tagMjPlayNotify>(ServerCode::Notify).claims, Claim::AutoWin);
        EXPECT_EQ(Result(ana).patterns[pattern], 1);
        EXPECT_EQ(parlour.platform.Money("ana"), 100000u + coins) << laid;
    }
}

void GiveProp(Parlour& parlour, std::uint16_t id, std::uint32_t days) {
    parlour.platform.Run(
        [&](practice::Hub& hub) { hub.Find<practice::Mall>()->Grant(hub.GetPlayer("ana"), practice::Mall::Prop, id, days); });
}

// Each game is won at once by its banker, who draws 1s. The prop adds 2 points to the first game
// and is then used up, and neither a lost game nor one that ends after the contest gives points.
TEST(MahjongLaid, AContestCountsWhatTheResultShowsAndAPropForOneGameOnce) {
    Parlour parlour("MJ_Contest");
    GiveProp(parlour, 2, 0);
    ScreenlessPlayer& ana = parlour.Enter("ana");
    const struct {
        const char* what;
        const char* winner;
        bool contestEnds;
        int points, ofProp;
    } kGames[] = {{"with the prop", "me", false, 96, 2},
                  {"without", "me", false, 96, 0},
                  {"another wins", "right", false, 0, 0},
                  {"too late", "me", true, 0, 0}};
    for (const auto& game : kGames) {
        const std::string winner = game.winner;
        parlour.platform.Lay("MJ_Contest", "dice: 123; banker: " + winner + "; draws: 1s; " + winner + ": " + kWaitsFor14s);
        ana.AskFor(parlour.server);
        // Waits for the deal so that the contest in the last case ends while the game is running,
        // and not before it.
        parlour.RunUntilHeard(ana, ServerCode::PlayBase);
        if (game.contestEnds) parlour.platform.Run([](practice::Hub& hub) { hub.Find<practice::Contests>()->EndIn("MJ_Contest"); });
        parlour.RunUntilHeard(ana, ServerCode::Finish);
        const auto finish = ana.Last<GameFinish>(ServerCode::Finish);
        EXPECT_EQ(std::pair(finish.contestScore[ana.seat], finish.extraContestScore[ana.seat]), std::pair(game.points, game.ofProp))
            << game.what;
    }
    parlour.platform.Run([](practice::Hub& hub) {
        const auto& contests = hub.Find<practice::Contests>()->All();
        const auto contest = std::ranges::find(contests, "MJ_Contest", [](const auto& one) { return one.plan.theme; });
        // Only the first two games count: 98 with the prop and 96 without.
        EXPECT_EQ(contest->EntryOf(hub.GetPlayer("ana")).score, 96 + 2 + 96);
    });
}

// The clock stands still between the first two games, so both fall within the hour. It is moved on
// by a full hour before the third, which gets nothing extra.
TEST(MahjongLaid, ATimedPropLastsItsHourOverSeveralGames) {
    Parlour parlour("MJ_Contest");
    GiveProp(parlour, 1, 0);
    ScreenlessPlayer& ana = parlour.Enter("ana");
    for (const int points : {1, 1, 0}) {
        if (points == 0) parlour.platform.Forward(std::chrono::hours(1));
        parlour.platform.Lay("MJ_Contest", "dice: 123; banker: me; draws: 1s; me: " + kWaitsFor14s);
        ana.AskFor(parlour.server);
        parlour.RunUntilHeard(ana, ServerCode::Finish);
        EXPECT_EQ(ana.Last<GameFinish>(ServerCode::Finish).extraContestScore[ana.seat], points);
    }
}

// The concealed kong of 9p brings 4s from the tail, which completes 234s beside the pair 22s. The
// 30 tai make 100 + 30 * 20 = 700, equal dice double that to 1400, and three payers bring 4200.
TEST(MahjongLaid, EqualDicePropsAndKongsRaiseTheWin) {
    Parlour parlour("MJ_303");
    GiveProp(parlour, 3, 7);
    ScreenlessPlayer& ana = parlour.Begin("banker: me; dice: 444; me: 999p 123m 456m 789m 22s 23s; draws: 9p; tail: 4s");
    EXPECT_EQ(ana.Last<Tw16::TableItemStatus>(ServerCode::ItemStatus).items[ana.seat].itemNumber, 3u);
    // Both moves are queued together but delivered one by one, so the replacement has been drawn
    // when the win arrives.
    ana.Move(ClientCode::OnGon, TileOf("9p"));
    ana.Move(ClientCode::Win);
    parlour.Settle();
    const int tai = 1 + 3 + 1 + 24 + 1;  // dealer, concealed self-draw, win after a kong, win in the first turn, prop
    EXPECT_EQ(parlour.platform.Money("ana"), 100000u + 3 * 2 * (100 + tai * 20)) << ana.story;
}

// 64 tiles can be drawn: 144 less the 64 in the hands and 16 that stay in the wall. After 63
// arbitrary ones the flower is the last, and nothing is left to replace it.
TEST(MahjongLaid, ARoundHasNoWinnerIfTheLastTileIsAFlower) {
    Parlour parlour("MJ_303");
    ScreenlessPlayer& ana = parlour.Begin("banker: me; draws: ?63 1f" + kIdle);
    ASSERT_TRUE(parlour.RunUntilHeard(ana, ServerCode::Win));
    EXPECT_EQ(ana.heard.end()[-3].type, ServerCode::Flower);
    EXPECT_EQ(std::pair(Result(ana).winner, ana.play.cntGet), std::pair(0u, 0));
}

// A game of a whole wind round. It has no exchange, which would change the bots' preset hands.
const std::string kFullRound = R"({"games": [{"name": "LumoMJ", "themes": [{"name": "MJ_Gold", "own": {"servers!": [
    {"serverTitle": "x", "coinLimit": 1000, "dei": 1000, "tai": 10, "rounds": 1, "time": [8], "isJoinable": true}]}}]}]})";

// Ana wins eleven hands in a row with her first draw. The bank stays with her ten times after the
// first hand, then passes to the next player although she has won again.
TEST(MahjongLaid, TheDealerStaysDealerUpToALimit) {
    Parlour parlour("MJ_Gold", 1, kFullRound);
    std::vector<std::string> waiting;
    parlour.platform.Run([&](practice::Hub& hub) {
        hub.putOnWaitingList = [&](practice::Player&, const practice::Prize& prize) { waiting.push_back(prize.code); };
    });
    // One text is laid for each hand. Only the first names the banker; in the others the bank must
    // follow from the result before.
    for (int hand = 0; hand <= 10; ++hand)
        parlour.platform.Lay("MJ_Gold", (hand ? "me: " : "banker: me; me: ") + kWaitsFor14s + "; draws: 1s");
    ScreenlessPlayer& ana = parlour.Enter("ana");
    ana.AskFor(parlour.server);
    parlour.RunUntil([&] { return ana.tally["hands"] == 11; });
    EXPECT_EQ(Result(ana).patterns[Tai::Banker], 11);
    EXPECT_TRUE(ana.Last<BounceGain>(ServerCode::BounceGain).gained);
    EXPECT_TRUE(std::ranges::count(waiting, "01010006")) << "the prize must wait in the treasure box until the player claims it";
    // This is already the twelfth deal. The table delivers everything that is waiting, including
    // the deal after ana's answer, before it checks the count of hands.
    const auto deal = ana.Last<Tw16::MjServerPlayBase>(ServerCode::PlayBase);
    EXPECT_EQ(deal.dealer, ana.IdBehind(1));
    EXPECT_EQ(deal.handWind, 1);
}

// The dealer's win in the first turn has 28 tai, so each payer owes 1000 + 28 * 10 = 1280. With
// 1100 ana pays what she has and is bankrupt. With 2000 she keeps 720, which is below the limit of
// 1000, so the round isn't played on.
TEST(MahjongLaid, NobodyPaysMoreThanTheyHaveAndTheGameEndsEarly) {
    const std::tuple<int, int, int> kCases[] = {{1100, 0, EndKind::Bankrupt}, {2000, 2000 - 1280, EndKind::ShortOfMoney}};
    for (const auto& [money, left, endKind] : kCases) {
        Parlour parlour("MJ_Gold", 1, kFullRound);
        // The account starts with 100000, so this takes away all but the amount of the case.
        parlour.platform.Pay("ana", money - 100000);
        ScreenlessPlayer& ana = parlour.Begin("banker: right; dice: 123; right: " + kWaitsFor14s + "; draws: 1s");
        EXPECT_EQ(ana.Last<GameFinish>(ServerCode::Finish).endKind, endKind);
        EXPECT_EQ(parlour.platform.Money("ana"), left + 0u) << ana.story;
    }
}

// Each payer owes 100 + 20 * 53 = 1160, and ana gets 3480 even though bob has gone. Bob himself
// loses only the charge for leaving, five base stakes of 100, whether he quits or his connection
// is lost.
TEST(MahjongLaid, PlayerWhoLeavesDoesNotReduceAnybodysWin) {
    for (const bool byWish : {false, true}) {
        TwoPlayers two("", "banker: me; me: 111z 222z 333z 444z 55z 67m; draws: 8m");
        auto& [parlour, ana, bob] = two;
        RunUntilOffered(parlour, ana, Claim::SelfDraw);
        byWish ? bob.send(Message::Of(ClientCode::GameQuit, MjGameQuitReq())) : parlour.Leave(bob);
        parlour.Settle();
        ana.Move(ClientCode::Win);
        parlour.RunUntilHeard(ana, ServerCode::Finish);
        EXPECT_EQ(parlour.platform.Money("ana"), 100000u + 3 * (100 + 20 * 53));
        EXPECT_EQ(parlour.platform.Money("bob"), 5000u - 5 * 100);
    }
}

}
