#pragma once
#include <list>

#include "app/gateway/UserApplication.h"
#include "engine/motion/Scheduler.h"
#include "models/PokerServiceManager.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/LockStep.h"
#include "tests/support/PracticeWeb.h"
#include "tests/support/TraceLines.h"

struct SignedInOptions {
    std::string user = "ana";  // the account that signs in; if empty, nobody does
    std::string changes = {};  // changes to the practice platform's world, as JSON
    bool startsManager = true;
    // How many times faster than real time the clock runs. 0 means that it moves only with the frames.
    std::uint32_t faster = 5;
};

/// A player who is signed in at a practice platform of their own, without any screens. The manager of the services' models is started, and
/// handles commands in every frame.
///     SignedIn player({.changes = R"({"seed": 7})"});
///     player.Settle();
///     player.manager.GetPokerSlotModel()->PlayerBet(Pv2::PokerSlotMode::Big);
///     EXPECT_TRUE(player.Await([&] { return player.Money() < 100000; }));
/// There is no `GameApp` here. So a test that needs the notifications of `user` must take them itself, and one that needs the finance and
/// inventory clients uses a `Treasury`.
/// If the test fails, the trace is printed.
class SignedIn {
public:
    explicit SignedIn(const SignedInOptions& options = {});
    ~SignedIn();

    // Except for `StartManager`, these functions wait for the platform, and throw if it takes too long.
    void SignIn(const std::string& name);  // signs the previous player out first
    void SignOut();
    void StartManager();
    // Also creates the model of the contest rankings at the table.
    std::shared_ptr<Pv2::IGameClient> Join(const std::string& theme, PvMobile::GameClientId id = PvMobile::GameClientId{1});
    void Leave(PvMobile::GameClientId id = PvMobile::GameClientId{1});

    /// Runs frames until the condition is true. Returns false if it still isn't after `longest` of real time.
    bool Await(const std::function<bool()>& condition, std::chrono::milliseconds longest = std::chrono::seconds(20));
    /// Runs frames until the platform has answered all requests, the models have read the answers, and have sent no further requests.
    void Settle();
    /// Calls `step` in every frame, for objects that a screen would update, such as a table's models or the finance client.
    void EachFrame(std::function<void()> step) { m_steps.push_back(std::move(step)); }

    std::uint32_t Money() const { return user.GetMoney(); }

    HostAnswers host;
    Headless app;
    PracticeWeb web;
    practice::Platform& platform = web.platform;
    PvMobile::UserApplication& user = *PvMobile::UserApplication::sharedUserApplication();
    Pv2::PokerServiceManager& manager = *Pv2::PokerServiceManager::Instance();

private:
    void Require(const char* what, const std::function<bool()>& condition);
    std::uint64_t RoundTrip();

    TraceLines m_traced;
    LockStep m_lockStep{platform};
    const bool m_startsManager;
    std::list<std::function<void()>> m_steps;
    engine::Timers m_timers;
    Velkor::Alive m_alive;
};
