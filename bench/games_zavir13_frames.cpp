/*
 * Measures frames of the idle lobby, then of a Zavir13 table from the deal until the player may
 * choose, and during the showdown after a suggestion is sent.
 */
#include "bench/Frames.h"
#include "games/zavir13/stage/PlayStage.h"

namespace {

using namespace Zavir13;

void ThirteenFramesBesideAnIdleLobby(benchmark::State& state) {
    const bench::OwnFolder home;
    for (auto _ : state) {
        InLobby player({.changes = R"({"seed": 13})", .checksArt = false});
        bench::MeasureFrames(state, "lobby", player, 600);

        player.Open(PvMobile::LOBBY_LAYER_POKER_13);
        player.Tap("room0");
        if (!player.Await([&] { return player.Find("dealBanner"); })) return state.SkipWithError("no deal");
        const PlayStage& stage = *player.All<PlayStage>().front();
        // Relies on the order of the states: all up to and including PS_PLAY_CARD count as the
        // deal.
        bench::MeasureFrames(state, "deal", player, [&] { return stage.State() <= PS_PLAY_CARD; });

        player.Tap("suggestion0");
        player.Tap("send");
        if (!player.Await([&] { return stage.State() == PS_SHOW_CARD_ING; })) return state.SkipWithError("no showdown");
        bench::MeasureFrames(state, "showdown", player, [&] { return stage.State() == PS_SHOW_CARD_ING; });
    }
}
BENCHMARK(ThirteenFramesBesideAnIdleLobby)->Iterations(1)->Unit(benchmark::kSecond);

}
