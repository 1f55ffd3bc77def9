/*
 * Checks the choices that Planner makes for a player: which tile to throw, which claim to take and
 * when to make a kong of one's own. The small tables fix single decisions, while the last test
 * plays whole walls and compares the planner with random throws.
 */
#include "games/mahjong/rules/planner/Planner.h"

#include <gtest/gtest.h>

#include "games/mahjong/rules/Moves.h"
#include "tests/games/mahjong/Hands.h"
#include "tests/support/Runs.h"

namespace {

using namespace LumoMJ;
using test::RecordOf;
using test::TileOf;

// The other seats stay empty, so the choice rests on this one hand.
Planner PlanFor(const char* hand) { return Planner({RecordOf(hand)}, 0); }

TEST(MahjongPlanner, ThrowsTheTileThatIsWorthLeast) {
    const std::pair<const char*, const char*> kCases[] = {
        {"123m 55p 78s +2z", "2z"}, {"123m 55p 1z 7z +5s", "1z"}, {"123m 55p 1m 5s +9p", "9p"}, {"123m 55p 2z 3z +4z", "4z"}};
    // SearchDesertMJ returns a slot of the hand, so the tile in that slot is compared.
    for (const auto& [hand, tile] : kCases)
        EXPECT_EQ(RecordOf(hand).hand[PlanFor(hand).SearchDesertMJ()].Text(), TileOf(tile).Text()) << hand;
}

TEST(MahjongPlanner, ClaimsWhatAddsASet) {
    constexpr Mj::ClaimFlags kAll = Mj::Claim::Chow | Mj::Claim::Pon | Mj::Claim::Kong;
    // Several rows allow more than one claim. In 23467m, taking 5m with 67 keeps 234 whole, so the
    // lowest chow is expected. In 345m the set exists already and a claim adds none.
    const std::tuple<const char*, Mj::ClaimFlags, Planner::Claim> kCases[] = {
        {"34m 19p", kAll, Planner::ChowHighest},    {"46m 19p", kAll, Planner::ChowMiddle}, {"23467m 19p", kAll, Planner::ChowLowest},
        {"345m 1p", kAll, Planner::None},           {"3455m", kAll, Planner::Pon},          {"555m 1p", kAll, Planner::Kong},
        {"34m 19p", Mj::Claim::Pon, Planner::None},
    };
    for (const auto& [hand, offered, claim] : kCases) EXPECT_EQ(PlanFor(hand).CheckCanCheaPonGun(TileOf("5m"), offered), claim) << hand;

    EXPECT_TRUE(PlanFor("19m 19p").CheckListenCheaPonGun(Planner::Pon, TileOf("1m"))) << "the hand isn't ready, so a claim can't spoil it";
    // The hand waits for four 1p and four 4p. A pung uses up both 5m and forces out one of the
    // dots, and the other then waits for its three remaining copies.
    EXPECT_FALSE(PlanFor("55m 23p").CheckListenCheaPonGun(Planner::Pon, TileOf("5m")))
        << "the claim would leave three tiles that complete the hand, instead of eight";
    EXPECT_TRUE(PlanFor("555m 11z 23p").CheckListenCheaPonGun(Planner::Kong, TileOf("5m")));
    EXPECT_EQ(PlanFor("1111z 23p 55s").CheckSelfGun(), TileOf("1z"));
    EXPECT_EQ(PlanFor("(222p) 55s 78m +2p").CheckSelfGun(), TileOf("2p"));
    // Here the drawn 2p completes 234p and with it the hand, so it must not go to the kong.
    EXPECT_FALSE(PlanFor("(222p) 55s 34p +2p").CheckSelfGun());
}

// Returns how many tiles a player draws until the hand is ready, with the whole wall to themselves; 120 if that never happens.
int DrawsUntilReady(practice::Chance& chance, bool plans) {
    Tiles wall;
    for (int index = 0; index < kKinds; ++index) wall.insert(wall.end(), 4, AryToMj(index));
    chance.Shuffle(wall);
    Players players;
    Hand& hand = players[0].hand;
    std::copy_n(wall.begin(), kDrawnSlot, hand.begin());
    int draws = 0;
    // The hand is tested before each draw, while its drawn slot is empty, so a hand that is dealt
    // ready counts as 0 draws.
    for (; kDrawnSlot + draws < std::ssize(wall) && YesNoTin(hand).empty(); ++draws) {
        hand[kDrawnSlot] = wall[kDrawnSlot + draws];
        // The throw may come from any slot. Sorting must follow, because the next draw overwrites
        // the drawn slot and would destroy a tile that was kept there.
        PlayerAddSeaMJ(players[0], std::exchange(hand[plans ? Planner(players, 0).SearchDesertMJ() : chance.Between(0, kDrawnSlot)], {}));
        PlayerResortMJ(hand);
    }
    return draws;
}

TEST(MahjongPlanner, GetsAHandReadyFarSoonerThanChanceDoes) {
    const int hands = test::Runs(40, 2000);
    practice::Chance chance({2});
    double planned = 0, random = 0;
    for (int hand = 0; hand < hands; ++hand) {
        // Both ways of playing take their walls from the same generator in turn, so they see
        // different walls and just the averages are comparable.
        planned += DrawsUntilReady(chance, true);
        random += DrawsUntilReady(chance, false);
    }
    std::printf("draws until ready: %.1f planned, %.1f by chance\n", planned / hands, random / hands);
    EXPECT_LT(planned, random / 4);
}

}
