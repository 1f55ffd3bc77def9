// The way into the lobby, and what a frame costs there beside one of the login stage. Nothing is drawn.
#include <benchmark/benchmark.h>

#include "lobby/stage/LobbyStage.h"
#include "tests/support/InLobby.h"

namespace {

using namespace PvMobile;

/// One app for all: its singletons live as long as the process. Its clock is the real one.
InLobby& App() {
    static InLobby* const app = [] {
        std::string folder = (std::filesystem::temp_directory_path() / "sorvanta-bench-XXXXXX").string();
        std::filesystem::current_path(mkdtemp(folder.data()));
        return new InLobby({.user = "", .checksArt = false, .faster = 1});
    }();
    return *app;
}

void Frames(benchmark::State& state) {
    App().Run(std::chrono::seconds(2));
    for (auto _ : state) engine::Loop::Step();
}

void LoginFrame(benchmark::State& state) {
    if (App().Stage()) App().SignOut();
    Frames(state);
}

void LobbyFrame(benchmark::State& state) {
    if (!App().Stage()) App().SignIn("ana");
    Frames(state);
}

void FromConnectedToTheMainPage(benchmark::State& state) {
    InLobby& app = App();
    for (auto _ : state) {
        if (app.Stage()) app.SignOut();
        app.TypeLogin("ana");
        app.Await([&] { return app.user.GetUserClient()->IsConnected(); });
        const auto start = std::chrono::steady_clock::now();
        if (!app.AwaitPage(LOBBY_LAYER_MAIN)) return state.SkipWithError("no main page");
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
}

}

BENCHMARK(LoginFrame)->Iterations(2000)->Unit(benchmark::kMicrosecond);
BENCHMARK(LobbyFrame)->Iterations(2000)->Unit(benchmark::kMicrosecond);
BENCHMARK(FromConnectedToTheMainPage)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);
