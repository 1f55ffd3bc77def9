/*
 * Launches the complete app as a host would and follows it from the loading stage to the login
 * stage, under different states of network and web server. The fixture prepares host answers and
 * network state before the launch, since the app may use them at once. Tests about exact waiting
 * times drive the clock by frames, while those with real traffic let it run, four times faster.
 */
#include <gtest/gtest.h>

#include "app/AppHooks.h"
#include "app/gateway/UserApplication.h"
#include "app/settings/ConfigReader.h"
#include "client/Application.h"
#include "lobby/news/NewsController.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/Memory.h"
#include "tests/support/PracticeWeb.h"
#include "tests/support/Resources.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"

using namespace PvMobile;
using namespace std::chrono_literals;

namespace {

/// The whole app as the host starts it.
struct Started {
    explicit Started(bool online, Headless::Clock clock = Headless::Running) : screen(clock) {
        // A driven clock advances only with the frames, so it needs no speeding up.
        if (clock == Headless::Running) Velkor::TickClock::RunFaster(4);
        host["CacheFile.getImagePath"] = "1" + std::filesystem::current_path().string() + "/news.xml";
        GetAppState().hasNetwork = online;
        EXPECT_TRUE(app->OnLaunch());
    }
    bool ReachesLogin() {
        return screen.RunUntil([] { return IsCurrentStage(STAGE_LOGIN); });
    }

    HostAnswers host;
    Headless screen;
    Resources resources;
    // Declared last, so the app is built after what it uses and destroyed first. The pointer also
    // lets a test end the app early.
    std::unique_ptr<engine::Application> app = MakeApplication();
};

}

TEST(Start, LeadsToTheLoginStageWithTheConfiguration) {
    const PracticeWeb web({.world = R"({"site": {"appVersion": "9.0.0", "status": 1, "message": "明早維護"}})"});
    Started s(true);
    ASSERT_TRUE(s.screen.RunUntil([] { return MsgBoxMgr::GetInstance()->IsShowMsgBox(); }));
    // Two more seconds show that the open box, not a slow start, keeps the app at the loading
    // stage.
    s.screen.Run(2s);
    EXPECT_TRUE(IsCurrentStage(STAGE_LOADING)) << "the login stage must not begin before the player has closed the message box";
    MsgBoxMgr::GetInstance()->CloseTopBox();
    ASSERT_TRUE(s.ReachesLogin());
    EXPECT_EQ(ConfigReader::Instance()->GetConfigData("VersionUpToDate"), "0");
    EXPECT_TRUE(s.screen.RunUntil([] { return MsgBoxMgr::GetInstance()->IsShowMsgBox(); }))
        << "the login stage says that the platform is under maintenance";
}

TEST(Start, WithoutANetworkTheLoginStageComesSoon) {
    Started s(false, Headless::Driven);
    s.screen.Run(4s);
    EXPECT_TRUE(IsCurrentStage(STAGE_LOADING)) << "the app must wait a little, because the phone may report its network late";
    // Together the two checks place the change between 4 and 6 seconds after the launch.
    s.screen.Run(2s);
    EXPECT_TRUE(IsCurrentStage(STAGE_LOGIN));
}

TEST(Start, NetworkThatIsReportedLateCausesNoMessage) {
    const PracticeWeb web({.world = R"({"site": {"appVersion": "9.0.0"}})"});
    Started s(false);
    s.screen.Run(2s);
    // Two seconds is within the time the app waits for a network, so it continues with the
    // configuration as if it had been online from the start.
    GetAppState().hasNetwork = true;
    ASSERT_TRUE(s.ReachesLogin());
    EXPECT_EQ(ConfigReader::Instance()->GetConfigData("VersionUpToDate"), "0");
    s.screen.Run(1s);
    EXPECT_FALSE(MsgBoxMgr::GetInstance()->IsShowMsgBox());
}

TEST(Start, LoginStageOpensEvenIfTheWebServerNeverAnswers) {
    PracticeWeb web;
    // The fault is repeated often enough to swallow further attempts too, so the app can't go on
    // by asking again.
    web.platform.Fault({.kind = practice::Fault::Silence, .server = "web", .command = 0, .times = 99});
    Started s(true, Headless::Driven);
    s.screen.Run(19900ms);
    EXPECT_TRUE(IsCurrentStage(STAGE_LOADING));
    // The app gives up between 19.9 and 40.9 seconds after the launch.
    s.screen.Run(21s);
    EXPECT_TRUE(IsCurrentStage(STAGE_LOGIN));
}

TEST(Start, PausesInTheBackground) {
    const PracticeWeb web;
    Started s(true);
    s.app->OnBackground();
    // Time passes without progress, and the start continues only after the return to the
    // foreground.
    s.screen.Run(2s);
    EXPECT_TRUE(IsCurrentStage(STAGE_LOADING));
    s.app->OnForeground();
    EXPECT_TRUE(s.ReachesLogin());
}

TEST(Start, TheEndOfTheAppSignsThePlayerOut) {
    const PracticeWeb web;
    Started s(true);
    ASSERT_TRUE(s.ReachesLogin());
    UserApplication& user = *UserApplication::sharedUserApplication();
    Pv2::ConnectParameters parameters;
    parameters.userName = parameters.password = "ana";
    parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), web.platform.Port());
    user.SetConnectParams(parameters);
    user.Connect("Echo", {10, Pv2::UserClientType::Android, 0}, 3, 3000);
    const std::shared_ptr<Pv2::IUserClient> client = user.GetUserClient();  // held like this by the pages of some games
    ASSERT_TRUE(s.screen.RunUntil([&] { return client->IsConnected(); }));
    // No frame runs between this and the checks, so the connection must be closed by the time the
    // app is destroyed. The client itself survives through the pointer above.
    s.app.reset();
    EXPECT_TRUE(client->IsDisconnected());
    EXPECT_EQ(client->GetDisconnectReason(), Pv2::UserDisconnectReason::ClosedByApplication);
}

TEST(Start, StagesLeaveNoMemoryBehind) {
    PracticeWeb web;
    Started s(true);
    ASSERT_TRUE(s.ReachesLogin());
    const auto goAround = [&](int times) {
        for (int i = 0; i < times; ++i) {
            ChangeGameAppStage(STAGE_LOADING);
            s.screen.Run(100ms);
            EXPECT_TRUE(s.ReachesLogin());
            // Waiting until the loading view has gone lets each measurement start from the same
            // state.
            EXPECT_TRUE(s.screen.RunUntil([] { return !LoadingView::Instance()->getIsLoading(); }));
        }
        // The recorded calls and requests grow with every round and would look like a leak.
        s.host.TakeCalls();
        web.TakeAsked();
        return test::MemoryInUse();
    };
    // The first round fills caches and pools that stay for good. The second value follows four
    // more rounds, so the limit allows 4096 for each.
    const std::size_t two = goAround(1), ten = goAround(4);
    EXPECT_LT(ten, two + 16384);
}
