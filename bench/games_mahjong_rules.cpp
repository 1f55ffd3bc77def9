// What the table calculates at each draw of the player: for each of the 17 tiles that they can discard, the tiles that then win, with their
// tai. For comparison, the practice platform's search for the winning tiles of the same hands.
#include <benchmark/benchmark.h>

#include "games/mahjong/rules/Moves.h"
#include "games/mahjong/rules/tai/Tw16MjFanTypes.h"
#include "tests/games/mahjong/Hands.h"

namespace {

using namespace LumoMJ;

constexpr char kManyWaits[] = "1112345678999m 234p +5m";

void MahjongWaitsAndTai(benchmark::State& state) {
    const tagPLAYER_ori dealt = test::RecordOf(kManyWaits);
    Players players{dealt};
    Hand& hand = players[0].hand;
    const PLAYDATA play;
    Tw16MjFanTypes counter;
    int waits = 0;
    for (auto _ : state) {
        waits = 0;
        for (int slot = 0; slot <= kDrawnSlot; ++slot) {
            hand = dealt.hand;
            hand[slot] = hand[kDrawnSlot];
            for (const Tile wait : CanTin(hand, players[0], play, false)) {
                hand[kDrawnSlot] = wait;
                counter.CalculateResult(players, play, 0, 0);
                benchmark::DoNotOptimize(counter.GetTotalResultTai());
                ++waits;
            }
        }
    }
    state.counters["waits"] = waits;
}

void MahjongDealersWaits(benchmark::State& state) {
    const Hand hand = test::RecordOf(kManyWaits).hand;
    const Counts counts = CountTiles(hand);
    for (auto _ : state) {
        for (const Tile tile : hand) benchmark::DoNotOptimize(practice::mahjong::Waits(Without(counts, tile.Index(), 1)));
    }
}

BENCHMARK(MahjongWaitsAndTai)->Unit(benchmark::kMicrosecond);
BENCHMARK(MahjongDealersWaits)->Unit(benchmark::kMicrosecond);

}
