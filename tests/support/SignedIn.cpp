/*
 * Connects a test to its own practice platform as a real client, and gives it ways to wait for the
 * answers. Waiting means running frames: `Await` steps the app until a condition holds, and
 * `Require` turns its failure into an exception. `RoundTrip` uses an echo as a marker in the
 * stream of commands, and `Settle` repeats it until the models are quiet. The user application and
 * the manager are shared instances that outlive this object, so they are stopped and reset at the
 * end.
 */
#include "tests/support/SignedIn.h"

#include <gtest/gtest.h>

#include <iostream>

#include "app/settings/UserPreferences.h"
#include "models/ModelHooks.h"
#include "models/contests/RankingMultipleModel.h"
#include "net/IServiceClientForUser.h"
#include "net/settings/ReleaseVersion.h"
#include "practice/Hub.h"

using namespace std::chrono_literals;

SignedIn::SignedIn(const SignedInOptions& options)
    : app(options.faster ? Headless::Running : Headless::Driven),
      web({.changes = options.changes}),
      m_startsManager(options.startsManager) {
    if (options.faster) Velkor::TickClock::RunFaster(options.faster);
    if (!options.faster) app.afterFrame = [this] { m_lockStep.CatchUp(); };
    Pv2::FillModelHooks();
    m_timers.Every("step", 0, {m_alive, [this](float) {
                                   // The manager goes first, so that the steps see what this
                                   // frame's commands have changed.
                                   manager.ProcessCommand();
                                   for (const auto& step : m_steps) step();
                               }});
    // Comes last because signing in already runs frames, which need the timer and the lock step
    // set up above.
    if (!options.user.empty()) SignIn(options.user);
}

SignedIn::~SignedIn() {
    if (testing::Test::HasFailure()) {
        for (const std::string& line : m_traced.All()) std::cout << line << '\n';
    }
    manager.Stop();
    user.ResetUserClient();
}

void SignedIn::SignIn(const std::string& name) {
    SignOut();
    Pv2::ConnectParameters parameters;
    parameters.userName = name;
    // The password is used right after this call, so `Run` must have finished the function by
    // then.
    platform.Run([&](practice::Hub& hub) { parameters.password = hub.GetPlayer(name).account.password; });
    parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), platform.Port());
    user.SetConnectParams(parameters);
    user.Connect("Echo", {10, Pv2::UserClientType::Android, 0}, 3, 3000);
    const auto echo = user.GetUserClient()->CreateServiceClient(Pv2::ServiceType::Test);
    Require("signing in", [&] { return user.GetUserClient()->IsConnected() && Pv2::IsAvailable(echo); });
    RoundTrip();  // the states of all other services have arrived, too
    if (m_startsManager) StartManager();
}

// Also runs before the first sign-in. Without a connection there is nothing to wait for, but the
// manager and the client are still reset.
void SignedIn::SignOut() {
    if (const auto client = user.GetUserClient(); client->IsConnected()) {
        client->Disconnect();
        Require("signing out", [&] { return client->IsDisconnected(); });
    }
    manager.Stop();
    user.ResetUserClient();
}

// Binds the manager to the present client. `SignOut` stops it, so it must be started again after
// each new sign-in.
void SignedIn::StartManager() {
    manager.Init(user.GetUserClient());
    manager.Start();
}

std::shared_ptr<Pv2::IGameClient> SignedIn::Join(const std::string& theme, PvMobile::GameClientId id) {
    user.Join(id, theme, {1, 0, 0});
    Require("joining", [&] { return user.IsJoined(id); });
    const auto game = user.GetGameClient(id);
    PvMobile::UserPreferences::Instance()->ResetMultipleRankingModel(id, user.GetUserClient().get(), game.get());
    return game;
}

void SignedIn::Leave(PvMobile::GameClientId id) {
    user.Leave(id);
    Require("leaving", [&] { return user.IsLeft(id); });
    PvMobile::UserPreferences::Instance()->ResetMultipleRankingModel(id);
}

bool SignedIn::Await(const std::function<bool()>& condition, std::chrono::milliseconds longest) {
    // The limit is in real time, however fast the app's own clock runs. A condition that is
    // already true costs no frame.
    const auto end = std::chrono::steady_clock::now() + longest;
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        app.Step();
    }
    return true;
}

void SignedIn::Settle() {
    constexpr int kMostRounds = 500;
    std::uint64_t before = RoundTrip();
    for (int round = 0; round < kMostRounds; ++round) {
        for (int frame = 0; frame < 32; ++frame) app.Step();
        // The rankings' model handles one command per frame, and may have many: handle them all now, which is faster than running more
        // frames.
        for (const auto rankings = manager.GetPokerRankingModel(); rankings && !rankings->IsIdle();) rankings->ProcessRankingCommand();
        const std::uint64_t now = RoundTrip();
        // Each round trip adds one request of its own. If the count was 40 and is now 41, the
        // models sent nothing and the work is done; at 43 they sent two, so 43 becomes the new
        // base for another round.
        if (std::exchange(before, now) + 1 == now) return;  // there was no request except the echo
    }
    throw std::runtime_error("the models don't come to rest");
}

/// Sends an echo request and waits for the answer. Everything that was sent before it has then arrived. Returns how many requests the
/// platform has received so far.
std::uint64_t SignedIn::RoundTrip() {
    const auto echo = user.GetUserClient()->CreateServiceClient(Pv2::ServiceType::Test);
    // Shared with the handler, so that an answer arriving after `Require` has thrown still finds a
    // valid flag.
    const auto isBack = std::make_shared<std::atomic<bool>>(false);
    echo->AddCommandHandler("SignedIn", [isBack](const Pv2::Command&) { *isBack = true; });
    echo->SendCommand(Pv2::Command(0));
    Require("the echo", [&] { return isBack->load(); });
    echo->RemoveCommandHandler("SignedIn");
    std::uint64_t requests = 0;
    platform.Run([&](practice::Hub& hub) { requests = hub.exchange.NumRequests(); });
    return requests;
}

void SignedIn::Require(const char* what, const std::function<bool()>& condition) {
    if (!Await(condition)) throw std::runtime_error(std::string("waited in vain for ") + what);
}
