/*
 * Checks the client's functions for wins, waits, chows and kongs. The first two tests hold
 * CheckWho34 and YesNoTin34 against the dealer's own IsWin and Waits, once over the complete set
 * of one-suit hands and once over random ones, since client and dealer must agree on who has won.
 * The others run small tables of written hands, or change one player step by step and look at how
 * the answer changes.
 */
#include "games/mahjong/rules/Moves.h"

#include <gtest/gtest.h>

#include "games/mahjong/rules/SpecialHands.h"
#include "tests/games/mahjong/Hands.h"
#include "tests/support/Runs.h"

namespace {

using namespace LumoMJ;
using test::ReadTiles;
using test::RecordOf;
using test::TileOf;
namespace house = practice::mahjong;

// Calls `visit` for every possible hand of `tiles` tiles in one suit.
void EachOfOneSuit(Counts& counts, int rank, int tiles, const std::function<void()>& visit) {
    // A branch ends early if the ranks that are left can't hold the tiles that are left: with rank
    // 8 to fill and 5 tiles to place, only 4 fit. At rank 9 the limit is 0, so `visit` runs just
    // when the tiles have been used up exactly.
    if (rank == 9 || tiles > 4 * (9 - rank)) return tiles == 0 ? visit() : void();
    // Counting down to 0 leaves this rank at 0 again when the loop ends, so the shared counts are
    // clean for the caller's next choice.
    for (int copies = std::min(tiles, 4); copies >= 0; --copies) {
        counts[rank] = static_cast<std::uint8_t>(copies);
        EachOfOneSuit(counts, rank + 1, tiles - copies, visit);
    }
}

TEST(MahjongWins, OneSuitHasTheKnownNumberOfWinningHands) {
    for (const auto& [tiles, hands, wins, gates] : {std::tuple(14, 118800, 13259, 1), std::tuple(17, 175725, 26414, 11)}) {
        Counts counts{};
        int seen = 0, won = 0, disputed = 0;
        std::map<Counts, int> waits;
        EachOfOneSuit(counts, 0, tiles, [&] {
            ++seen;
            const bool isWin = CheckWho34(counts);
            disputed += isWin != house::IsWin(counts);
            won += isWin;
            for (int rank = 0; isWin && rank < 9; ++rank) {
                // The key is a winning hand less one tile, and its value is the number of ranks
                // that complete it. A hand that holds four of a rank can't get to nine, because a
                // fifth copy is never visited.
                if (counts[rank] > 0) ++waits[Without(counts, rank, 1)];
            }
        });
        EXPECT_EQ(std::tuple(seen, won, disputed), std::tuple(hands, wins, 0));
        // What remains are the hands that wait for all nine ranks. With 14 tiles there is a single
        // one, 1112345678999.
        std::erase_if(waits, [](const auto& hand) { return hand.second < 9; });
        EXPECT_EQ(std::ssize(waits), gates);
        for (const auto& [hand, nine] : waits) EXPECT_TRUE(YesNoTin34(hand).size() == 9 && house::Waits(hand).size() == 9);
    }
}

// Tests winning hands in which up to two tiles were changed, so that some still win and many don't.
TEST(MahjongWins, ClientAndDealerAgreeOnWinningHands) {
    practice::Chance chance({1});
    const int runs = test::Runs(5000, 500000);
    int wins = 0;
    for (int run = 0; run < runs; ++run) {
        // Two copies of one kind make the pair; the loop then adds five sets to reach 17 tiles.
        std::vector<int> kinds(2, chance.Between(0, kKinds - 1));
        while (kinds.size() < 17) {
            // The step is 1 for a run and 0 for a triplet. Kinds that can't start a run always
            // give a triplet.
            const int first = chance.Between(0, kKinds - 1), step = StartsRun(first) && !chance.OneIn(3);
            kinds.insert(kinds.end(), {first, first + step, first + 2 * step});
        }
        for (int changes = run % 3; changes > 0; --changes) kinds[chance.Between(0, 16)] = chance.Between(0, kKinds - 1);
        Counts counts{};
        for (const int kind : kinds) ++counts[kind];
        ASSERT_EQ(CheckWho34(counts), house::IsWin(counts)) << test::TilesText(house::Sorted(counts));
        // Random sets may use a kind more than four times. Such a hand still has to be judged
        // alike by both sides, but it is left out of the comparison with Missing.
        if (std::ranges::max(counts) <= 4) ASSERT_EQ(CheckWho34(counts), house::Missing(counts, 5) == 0);
        wins += CheckWho34(counts);
    }
    // A third of the runs change nothing and so win by construction. The bounds make sure that
    // losing hands are well represented too.
    EXPECT_TRUE(wins > runs / 5 && wins < runs / 2) << wins;
}

TEST(MahjongMoves, AChowStaysInsideItsSuit) {
    // The result adds up the places that the tile can take in a run: 4 as the lowest, 2 as the
    // middle, 1 as the highest. With 1234m, 2m can start 234 or sit inside 123, hence 6. The row
    // "89m 2p" has neighbouring indexes across two suits and must give 0.
    const std::tuple<const char*, const char*, int> kCases[] = {{"1234m", "2m", 6},  {"3467p", "5p", 7}, {"78s", "9s", 1},
                                                                {"89m 2p", "1p", 0}, {"12z", "3z", 0},   {"2m +3m", "1m", 4}};
    for (const auto& [hand, tile, types] : kCases) EXPECT_EQ(YesNoEAT(RecordOf(hand).hand, TileOf(tile)), types) << hand;
}

TEST(MahjongMoves, OwnKongsRespectADeclarationAndAFreshPung) {
    tagPLAYER_ori player = RecordOf("(222p) (777z) 1111m 999s 2p 7z +9s");
    PLAYDATA play;
    EXPECT_EQ(YesNoOnGUN(player, play), ReadTiles("1m 9s 2p 7z"));
    // The player is changed in steps that build on each other. Once the pung of 2p is the last one
    // made, its fourth tile may not be added to it.
    player.lastPon = player.melds[0];
    player.lackSuit = Mj::Characters;
    EXPECT_EQ(YesNoOnGUN(player, play), ReadTiles("1m 9s 7z"));
    // The suit given up was set above but had no effect yet; in this kind of game it removes the
    // kong of 1m.
    play.kind = MJKIND_13;
    EXPECT_EQ(YesNoOnGUN(player, play), ReadTiles("9s 7z"));
    // After declaring ready, just the kong that uses the drawn 9s is left, and it goes too when
    // the drawn slot is emptied.
    player.declaredReady = true;
    EXPECT_EQ(YesNoOnGUN(player, play), ReadTiles("9s"));
    player.hand[kDrawnSlot] = {};
    EXPECT_EQ(YesNoOnGUN(player, play), Tiles());
}

TEST(MahjongMoves, WaitsDependOnTheKindOfGame) {
    const struct {
        const char* hand;
        MJKIND kind;
        bool checkLack;  // true if the player has given up a suit, which is dots here
        const char* waits;
    } kCases[] = {
        {"1111m 234p", MJKIND_16, false, ""},
        {"113355m 2244p 667z", MJKIND_16, false, ""},
        {"113355m 2244p 667z", MJKIND_13, false, "7z"},
        {"113355m 2244p 667z", MJKIND_13, true, ""},
        {"1133557799m 111z", MJKIND_13, true, "1z"},
        {"1133557799m 111z", MJKIND_13, false, ""},
        {"19m 19p 19s 1234567z", MJKIND_13, false, "19m 19p 19s 1234567z"},
        {"147m 258p 36s 12345z", MJKIND_13, false, "9s 67z"},
        {"147m 258p 369s 11z 23s", MJKIND_13, false, "14s"},
    };
    // In the first row the only tile that would fit is a fifth 1m, so there is no wait. The hand
    // 1133557799m 111z waits for 1z only with `checkLack`, where four equal tiles pass as two
    // pairs.
    for (const auto& [hand, kind, checkLack, waits] : kCases) {
        tagPLAYER_ori player = RecordOf(hand);
        player.lackSuit = Mj::Dots;
        PLAYDATA play;
        play.kind = kind;
        EXPECT_EQ(CanTin(player.hand, player, play, checkLack), ReadTiles(waits)) << hand;
    }
}

TEST(MahjongMoves, AWinIsOnlyFoundInAPlayersHandAndWithoutAMinimumOfTai) {
    const Hand hand = RecordOf("23m 11z").hand;
    Players players;
    PLAYDATA play;
    EXPECT_FALSE(YesNoWHO(hand, TileOf("1m"), players, play));
    // The same hand and tile failed while no seat held these tiles; putting them in one seat is
    // enough.
    players[2].hand = hand;
    EXPECT_TRUE(YesNoWHO(hand, TileOf("1m"), players, play));
    TileStock stock = kFullStock;
    // With no 1m left in the stock, YesNoTin3 drops it from the waits 14m.
    stock[Mj::Characters].left[0] = 0;
    EXPECT_EQ(YesNoTin3(hand, players, play, stock), ReadTiles("4m"));
    play.minimumTai = 1;
    EXPECT_EQ(YesNoTin2(hand, players, play), Tiles());
    EXPECT_EQ(YesNoTin(hand), ReadTiles("14m"));
}

TEST(MahjongMoves, ThePatternOfTerminalsNeedsOneInEverySet) {
    // The hand 111222333m has to be read as three runs of 123: as triplets, 222 and 333 would have
    // no terminal.
    for (const auto& [hand, wins] : {std::pair("123m 789p 999s 1p", true), {"111222333m 1p", true}, {"234m 1p", false}, {"222m 1p", false}})
        EXPECT_EQ(BloodYaoJiu(RecordOf(hand).hand, TileOf("1p")), wins) << hand;
}

}
