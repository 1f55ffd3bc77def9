// Measures how long it takes to enter the lobby, to open the mailbox, and to run one frame of the lobby. For comparison, it also measures a
// frame of the login stage. Nothing is drawn.
#include <benchmark/benchmark.h>

#include "lobby/mail/MailBox.h"
#include "lobby/stage/LobbyStage.h"
#include "practice/Hub.h"
#include "practice/services/Mail.h"
#include "tests/support/InLobby.h"

namespace {

using namespace PvMobile;

/// Returns the app. There is one for the whole process, because its singletons live that long. Its clock runs at real speed.
InLobby& App() {
    static InLobby* const app = [] {
        std::string folder = (std::filesystem::temp_directory_path() / "sorvanta-bench-XXXXXX").string();
        std::filesystem::current_path(mkdtemp(folder.data()));
        return new InLobby({.user = "", .changes = R"({"mail": {"capacity": 500}})", .checksArt = false, .faster = 1});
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

void OpenAMailBox(benchmark::State& state) {
    InLobby& app = App();
    if (app.Stage()) app.SignOut();
    const auto mails = static_cast<std::size_t>(state.range(0));
    app.SignIn("bob");
    const auto& heads = MailModel::Instance()->GetMailList();
    app.platform.Run([&, had = heads.size()](practice::Hub& hub) {
        for (std::size_t count = had; count < mails; ++count) hub.Find<practice::Mail>()->Deliver(hub.GetPlayer("bob"), {"安娜", "你好"});
    });
    app.Await([&] { return heads.size() == mails; });
    for (auto _ : state) {
        MailBox& box = app.app.Add(MailBox::Create(80));
        engine::Loop::Step();
        box.RemoveFromParent();
    }
}

}

BENCHMARK(LoginFrame)->Iterations(2000)->Unit(benchmark::kMicrosecond);
BENCHMARK(LobbyFrame)->Iterations(2000)->Unit(benchmark::kMicrosecond);
BENCHMARK(FromConnectedToTheMainPage)->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK(OpenAMailBox)->Arg(5)->Arg(500)->Iterations(100)->Unit(benchmark::kMicrosecond);
