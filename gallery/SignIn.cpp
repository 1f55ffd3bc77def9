/*
 * Runs a practice platform inside the gallery and connects the app's own user and services to it
 * through the loopback address. `SignIn` builds everything up in order: host answers, platform,
 * model hooks, connection, services. From then on the models advance only through `Step`, called
 * first by the waiting loops and later by a timer of the page. `SignOut` takes it down again, and
 * `SignIn` calls it first, so that two pages in a row don't share a platform.
 */
#include "gallery/SignIn.h"

#include <optional>
#include <thread>

#include "app/AppHooks.h"
#include "app/gateway/UserApplication.h"
#include "app/settings/ConfigReader.h"
#include "engine/tree/Node.h"
#include "models/ModelHooks.h"
#include "models/PokerServiceManager.h"
#include "practice/Hub.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/PracticeWeb.h"
#include "tests/support/Resources.h"

namespace gallery {

using namespace std::chrono_literals;

namespace {

using PvMobile::User;

std::optional<HostAnswers> s_host;
// Has a value exactly while a platform runs. `SignOut` uses this to tell whether there is anything
// to take down.
std::optional<PracticeWeb> s_web;

Pv2::PokerServiceManager& Services() { return *Pv2::PokerServiceManager::Instance(); }

/// Updates the services' models. With `--shots`, frames run as fast as possible: the pause gives the platform time to answer.
void Step() {
    Services().ProcessCommand();
    std::this_thread::sleep_for(2ms);
}

}

void SignIn(engine::Node& page, const std::string& user) {
    constexpr int kFirstAnswers = 200;  // number of steps in which the services' first answers usually arrive
    SignOut();
    s_host.emplace().KeepCache(Resources::Build() / "gallery/cache");
    practice::Platform& platform = s_web.emplace().platform;
    Pv2::FillModelHooks();
    PvMobile::ConfigReader::Instance()->initWithUserClientInfo("", "");

    Pv2::ConnectParameters parameters;
    parameters.userName = user;
    // The password comes from the platform's own account, so any player that it knows can sign in
    // by name alone.
    platform.Run([&](practice::Hub& hub) { parameters.password = hub.GetPlayer(user).account.password; });
    parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), platform.Port());
    User().SetConnectParams(parameters);
    User().Connect("Echo", {10, Pv2::UserClientType::Android, 0}, 3, 3000);
    // The services get the user client in the next lines, so the connection has to stand before.
    Await([] { return User().GetUserClient()->IsConnected(); });

    Services().Init(User().GetUserClient());
    Services().Start();
    for (int step = 0; step < kFirstAnswers; ++step) Step();
    page.Every("services", 0, [](float) { Step(); });
}

practice::Platform& Platform() { return s_web->platform; }

// Tests the condition before the first step, so one that is already true costs no time. Gives up
// after 10,000 steps, which is at least 20 seconds with the pause of 2 ms in each.
void Await(const std::function<bool()>& condition) {
    for (int steps = 10000; !condition(); --steps) {
        if (steps == 0) throw std::runtime_error("the practice platform doesn't answer");
        Step();
    }
}

// Does nothing if nobody is signed in, so it may be called twice. The services stop and the client
// is reset while the platform still exists; the platform and the host's answers go last.
void SignOut() {
    if (!s_web) return;
    Services().Stop();
    User().ResetUserClient();
    s_web.reset();
    s_host.reset();
}

}
