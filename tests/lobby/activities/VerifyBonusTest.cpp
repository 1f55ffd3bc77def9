/*
 * Takes an unverified account through the whole verification: it signs in through UserApplication,
 * shows VerifyBonusLayer, requests a login code with the "Verify" button, and fetches the web page
 * that the code leads to. The platform must then hold the account as verified, and the layer must
 * have closed itself and announced that through kHidePopover. Recorded messages and host calls are
 * emptied just before each step that counts them.
 */
#include <gmock/gmock.h>

#include "app/gateway/NetNotify.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "engine/Events.h"
#include "engine/widgets/BitmapTextWidget.h"
#include "lobby/gifts/VerifyBonusLayer.h"
#include "net/records/PrizeCode.h"
#include "practice/Hub.h"
#include "tests/login/LoginWorld.h"
#include "tests/support/Resources.h"

using namespace PvMobile;
using namespace std::chrono_literals;

TEST(VerifyBonusLayer, OpensThePageThatVerifiesTheAccount) {
    LoginWorld world({.world = R"({"accounts": [{"name": "ana", "password": "ana", "verified": false}]})"});
    Resources resources;
    UserApplication& gate = *UserApplication::sharedUserApplication();
    Pv2::ConnectParameters parameters;
    parameters.userName = parameters.password = "ana";
    parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), world.platform.Port());
    gate.SetConnectParams(parameters);
    gate.Connect("Echo", {10, Pv2::UserClientType::Android, 0}, 3, 3000);
    std::shared_ptr<NetNotify> notice;
    // Processes notifications until one of the wanted type arrives. Earlier ones of other types
    // are used up, so the calls must follow the order of events.
    const auto hears = [&](NetNotifyType type) {
        return world.app.RunUntil([&] { return gate.NetNotifyProcess(notice) && notice->type == type; });
    };
    ASSERT_TRUE(hears(NET_NOTIFY_CONNECTED));

    auto& layer = world.app.Add(VerifyBonusLayer::Create(
        [] { return Pv2::PokerOperation::VerifyBonus{.bonusText = Pv2::PrizeCode::Diamand().ToString(), .bonusValue = 80}; }));
    std::vector<PopoverLayer*> hidden;
    const auto subscription = engine::Events::Listen(LobbyEvent::kHidePopover,
                                                     [&](engine::Node* layer) { hidden.push_back(dynamic_cast<PopoverLayer*>(layer)); });
    EXPECT_FALSE(layer.IsVisible());
    layer.RunShow();
    layer.RunHide();  // ignored while the panel is moving
    world.app.Run(2s);
    EXPECT_TRUE(layer.IsVisible());
    EXPECT_EQ(dynamic_cast<engine::BitmapTextWidget&>(*layer.Find(10)).Text(), "80");

    world.platform.TakeHeard();
    // Two quick taps must send a single request, as the count of heard messages shows below.
    for (int i = 0; i < 2; ++i) world.app.Tap(*layer.Find("Verify"));
    ASSERT_TRUE(hears(NET_NOTIFY_LC_ENCODE));
    Pv2::LcEncodeResult code;
    gate.GetLcEncodeResult(code);
    world.host.TakeCalls();
    // The same answer given twice must open the web page only once.
    for (int i = 0; i < 2; ++i) LoginCode::Answer(code.text);
    const auto calls = world.host.TakeCalls();
    EXPECT_THAT(world.platform.TakeHeard(), testing::SizeIs(2));  // one request and its answer
    ASSERT_THAT(calls, testing::ElementsAre(testing::StartsWith("WebviewMgr.LoadWebWithJavaFullScreen http")));
    EXPECT_THAT(calls.front(), testing::EndsWith("%2fGames%2fMobile%2fBrisk%2fInGame%2fVerify%2fSMSBulk.aspx%3fsmode%3d2"));

    engine::HttpRequest page;
    // The recorded call is the method's name, a space and the address, so the address starts at
    // "http".
    page.url = calls.front().substr(calls.front().find("http"));
    EXPECT_TRUE(engine::Http::Fetch(page).succeeded);
    // The account is read inside the hub's own loop, where the platform's state is handled.
    world.platform.GetHub().loop.Run([&] { EXPECT_TRUE(world.platform.GetHub().GetPlayer("ana").account.verified); });

    world.app.Run(1s);
    EXPECT_FALSE(layer.IsVisible());
    EXPECT_THAT(hidden, testing::ElementsAre(&layer));

    // A tap beside the panel closes it too.
    layer.RunShow();
    world.app.Run(1s);
    // A point outside the panel.
    world.app.Tap({20, 20});
    world.app.Run(1s);
    EXPECT_FALSE(layer.IsVisible());
}
