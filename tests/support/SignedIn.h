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
    std::string user = "ana";  // empty: nobody yet
    std::string changes = {};  // to the shipped world, as JSON
    bool startsManager = true;
    std::uint32_t faster = 5;  // than real time; 0: the clock moves only with the frames
};

/// A player who is signed in at a practice platform of his own. The service manager is started, and every frame steps it.
///     SignedIn player({.changes = R"({"seed": 7})"});
///     player.manager.GetPokerSlotModel()->PlayerBet(Pv2::PokerSlotMode::Big);
///     EXPECT_TRUE(player.Await([&] { return player.Money() < 100000; }));
/// No application object runs: the gateway's notices wait in its queue, and there are no finance and inventory clients.
/// When the test has failed, it prints what was traced.
class SignedIn {
public:
    explicit SignedIn(const SignedInOptions& options = {});
    ~SignedIn();

    // These throw when it doesn't come about.
    void SignIn(const std::string& name);  // after signing out, as the login stage does it
    void SignOut();
    void StartManager();
    std::shared_ptr<Pv2::IGameClient> Join(const std::string& theme,
                                           PvMobile::GameClientId id = PvMobile::GameClientId{1});  // makes its ranking model too
    void Leave(PvMobile::GameClientId id = PvMobile::GameClientId{1});

    /// Frames until the condition holds. False: it doesn't after that much real time, however busy the machine is.
    bool Await(const std::function<bool()>& condition, std::chrono::milliseconds longest = std::chrono::seconds(20));
    /// Frames until the platform has answered all that was sent, the models have read it, and that has led to no further request.
    void Settle();
    /// For what a screen would step: a table's models, the finance client.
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
