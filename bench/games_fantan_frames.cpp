/*
 * Reports frame times of the idle lobby, then of a Fantan table during the deal and while the hand
 * is played automatically.
 */
#include "bench/Frames.h"
#include "games/fantan/stage/PlayStage.h"

namespace {

using namespace Fantan;

void FantanFramesBesideAnIdleLobby(benchmark::State& state) {
    const bench::OwnFolder home;
    for (auto _ : state) {
        InLobby player({.changes = R"({"seed": 25})", .checksArt = false});
        bench::MeasureFrames(state, "lobby", player, 600);

        player.Open(PvMobile::LOBBY_LAYER_FAN_TAN);
        player.Tap("room0");
        if (!player.Await([&] { return player.Find("doorBanner"); })) return state.SkipWithError("no deal");
        const PlayStage& stage = *player.All<PlayStage>().front();
        bench::MeasureFrames(state, "deal", player, 220);

        player.Tap("autoOn");
        // Ends with the first frame that leaves PS_PUT_CARD. If the state is already another one,
        // no frame runs and the counters are 0.
        bench::MeasureFrames(state, "hand", player, [&] { return stage.State() == PS_PUT_CARD; });
    }
}
BENCHMARK(FantanFramesBesideAnIdleLobby)->Iterations(1)->Unit(benchmark::kSecond);

}
