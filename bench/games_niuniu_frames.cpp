/*
 * Compares the frames of the idle NiuNiu table with those of two parts of a round, the wait for
 * bets and the result.
 */
#include "bench/Frames.h"
#include "games/niuniu/stage/NiuNiuLayer.h"

namespace {

using namespace NiuNiu;

void BullBullFramesBesideItsIdleTable(benchmark::State& state) {
    const bench::OwnFolder home;
    for (auto _ : state) {
        InLobby player({.changes = R"({"seed": 3})", .checksArt = false});
        player.Open(PvMobile::LOBBY_LAYER_NIU_NIU);
        player.Run(std::chrono::seconds(2));
        const auto& table = dynamic_cast<NiuNiuLayer&>(*player.Page());
        bench::MeasureFrames(state, "idle", player, 600);

        player.Tap("asPlayer");
        for (const auto& [name, part] : {std::pair("opening", NIU_NIU_WAIT_BET), std::pair("cards", NIU_NIU_GAME_RESULT)}) {
            // The same condition serves twice: Await runs until it becomes true, and MeasureFrames
            // as long as it stays true. If the state doesn't come, the benchmark is skipped.
            const auto isOn = [&table, wanted = part] { return table.State() == wanted; };
            if (!player.Await(isOn)) return state.SkipWithError("no round");
            bench::MeasureFrames(state, name, player, isOn);
        }
    }
}
BENCHMARK(BullBullFramesBesideItsIdleTable)->Iterations(1)->Unit(benchmark::kSecond);

}
