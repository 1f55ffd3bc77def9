#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>

#include "games/zavir13/stage/PlayStage.h"
#include "tests/support/InLobby.h"

namespace {

using namespace Zavir13;
using Clock = std::chrono::steady_clock;

/// What the frames of the whole app take, without drawing, while the condition holds: the mean and the longest, in microseconds.
void Measure(benchmark::State& state, const std::string& name, InLobby& player, const std::function<bool()>& goesOn) {
    std::chrono::duration<double, std::micro> sum{0}, longest{0};
    int frames = 0;
    for (; goesOn(); ++frames) {
        const auto start = Clock::now();
        player.app.Step();
        sum += Clock::now() - start;
        longest = std::max<decltype(longest)>(longest, Clock::now() - start);
    }
    state.counters[name] = sum.count() / std::max(frames, 1);
    state.counters[name + "Longest"] = longest.count();
}

void ThirteenFramesBesideAnIdleLobby(benchmark::State& state) {
    // The app keeps the player's files where it runs.
    std::string home = (std::filesystem::temp_directory_path() / "sorvanta-bench-XXXXXX").string();
    if (!mkdtemp(home.data())) return state.SkipWithError("no folder");
    std::filesystem::current_path(home);
    for (auto _ : state) {
        InLobby player({.changes = R"({"seed": 13})", .checksArt = false});
        Measure(state, "lobby", player, [frames = 0]() mutable { return ++frames <= 600; });

        player.Open(PvMobile::LOBBY_LAYER_POKER_13);
        player.Tap("room0");
        if (!player.Await([&] { return player.Find("dealBanner"); })) return state.SkipWithError("no deal");
        const PlayStage& stage = *player.All<PlayStage>().front();
        Measure(state, "deal", player, [&] { return stage.State() <= PS_PLAY_CARD; });

        player.Tap("suggestion0");
        player.Tap("send");
        if (!player.Await([&] { return stage.State() == PS_SHOW_CARD_ING; })) return state.SkipWithError("no showdown");
        Measure(state, "showdown", player, [&] { return stage.State() == PS_SHOW_CARD_ING; });
    }
    std::filesystem::current_path(std::filesystem::temp_directory_path());
    std::filesystem::remove_all(home);
}
BENCHMARK(ThirteenFramesBesideAnIdleLobby)->Iterations(1)->Unit(benchmark::kSecond);

}
