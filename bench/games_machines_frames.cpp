/*
 * Runs one shared course for both games: it measures the idle page, lays cards for a jackpot,
 * plays until the effect starts, and measures until it ends. The two benchmarks supply the page,
 * the cards, the button and the two states.
 */
#include "bench/Frames.h"
#include "games/dragon/stage/DragonShootLayer.h"
#include "games/fpk/stage/FPKLayer.h"

// Compares the frames of video poker and dragon-gate during the effect of a jackpot with those of the idle game.
namespace {

using namespace PvMobile;

template <class Layer>
void Measure(benchmark::State& state, LOBBY_LAYER_TYPE type, const char* room, const char* cards, const char* choice, auto chooses,
             auto shows) {
    const bench::OwnFolder folder;
    for (auto _ : state) {
        InLobby player({.checksArt = false});
        player.Open(type);
        player.Run(std::chrono::seconds(2));
        // The cast to a reference throws if another page is open.
        const Layer& game = dynamic_cast<Layer&>(*player.Page());
        bench::MeasureFrames(state, "idle", player, 600);

        // The cards must be laid before "deal" is tapped, or the round wouldn't use them.
        player.platform.Lay(room, cards);
        for (const char* button : {"bet", "bet", "bet", "deal"}) player.Tap(button);
        if (!player.Await([&] { return game.State() == chooses; })) return state.SkipWithError("no deal");
        player.Tap(choice);
        if (!player.Await([&] { return game.State() == shows; })) return state.SkipWithError("no jackpot");
        // Await returns once the state is reached, so the measurement covers the effect from near
        // its start until the state changes.
        bench::MeasureFrames(state, "jackPot", player, [&] { return game.State() == shows; });
    }
}

void DragonGateJackPotBesideIdle(benchmark::State& state) {
    using namespace DragonShoot;
    Measure<DragonShootLayer>(state, LOBBY_LAYER_DRAGON_SHOOT, "DragonShoot_2", "JS KS QS", "shoot", DS_DEAL_HANDLE, DS_JP_REWARD);
}
BENCHMARK(DragonGateJackPotBesideIdle)->Iterations(1)->Unit(benchmark::kSecond);

void VideoPokerJackPotBesideIdle(benchmark::State& state) {
    using namespace FPK;
    Measure<FPKLayer>(state, LOBBY_LAYER_FPK, "FPK_2", "X1 X2 X3 X4 X5", "hold", FPK_WAIT_HOLD_CARD, FPK_SHOW_JP_RESULT);
}
BENCHMARK(VideoPokerJackPotBesideIdle)->Iterations(1)->Unit(benchmark::kSecond);

}
