#include <gmock/gmock.h>

#include "app/device/DeviceCross.h"
#include "app/device/KeyboardCorss.h"
#include "app/device/KeyboardMgr.h"
#include "app/device/WebCorss.h"
#include "app/settings/SecretStore.h"
#include "app/settings/UserPreferences.h"
#include "app/social/AppsEventCross.h"
#include "app/social/FacebookCross.h"
#include "app/social/Yahoo.h"
#include "app/store/PayWeb.h"
#include "app/web/RegisterWeb.h"
#include "core/files/File.h"
#include "engine/widgets/Menu.h"
#include "support/Headless.h"
#include "support/HostAnswers.h"

using namespace PvMobile;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(DeviceCross, InstallationIdsLieInTwoFiles) {
    HostAnswers host;
    const DeviceCross& device = *DeviceCross::Instance();
    EXPECT_EQ(device.GetUUIDFromAppStorage(), "");
    EXPECT_EQ(device.GetDeviceIDByUUID(), "");

    device.SaveUUIDAppStorage("u1", "d1");
    device.SaveUUIDDeviceStorage("u2");
    EXPECT_EQ(device.GetUUIDFromAppStorage(), "{\"appStorageInstallationID\":\"u1\",\"deviceID\":\"d1\"}\n");
    EXPECT_EQ(device.GetDeviceIDByUUID(), "d1");
    EXPECT_EQ(device.GetUUIDFromDeviceStorage(), "{\"deviceStorageInstallationID\":\"u2\"}\n");

    ASSERT_TRUE(Velkor::ReplaceFile("app-DeviceUniqueID.json", "[1]"));
    EXPECT_EQ(device.GetDeviceIDByUUID(), "");
    host["UniqueIdManager.GetDevicePath"] = "";
    EXPECT_EQ(device.GetUUIDFromDeviceStorage(), "");
}

TEST(DeviceCross, CacheAnswersWithAFlagAndAPath) {
    HostAnswers host;
    const struct {
        const char* answer;
        bool exists;
        const char* path;
    } cases[] = {{"1/cache/x.png", true, "/cache/x.png"}, {"0", false, ""}, {"", false, ""}, {"0/cache/x.png", false, "/cache/x.png"}};
    for (const auto& [answer, exists, expected] : cases) {
        host["CacheFile.getImagePath"] = answer;
        std::string path = "old";
        EXPECT_EQ(DeviceCross::Instance()->CheckFileIsExist("x.png", path), exists) << answer;
        EXPECT_EQ(path, expected) << answer;
    }
}

TEST(DeviceCross, NewDevicesAndOneOldModelUseOpenSLES) {
    HostAnswers host;
    const struct {
        const char* model;
        int level;
        bool expected;
    } cases[] = {{"GT-I9100", 16, true}, {"other", 20, false}, {"other", 21, true}, {"", 21, true}};
    for (const auto& [model, level, expected] : cases) {
        host["Engine.getDeviceModel"] = model;
        host["UrlConnect.GetAndroidSDKVersionWithJava"] = level;
        EXPECT_EQ(GetIsOpenSLESModeFromJAVA(), expected) << model << level;
    }
}

TEST(HostBridge, AHostThatAnswersNothingGivesDefaults) {
    EXPECT_EQ(DeviceCross::Instance()->GetVersion(), "");
    EXPECT_EQ(DeviceCross::Instance()->GetDeviceID(), 0);
    EXPECT_EQ(GetLanguageWithJava(), -1);
    EXPECT_FALSE(WebCorss::Instance()->IsShowWeb());
}

TEST(HostBridge, WebViewTakesWholePixels) {
    HostAnswers host;
    WebCorss::Instance()->ShowWeb(engine::Rect(10.7f, 20.2f, 300.9f, 400.5f));
    EXPECT_THAT(host.TakeCalls(), ElementsAre("WebviewMgr.ShowWebViewWithJava 10 20 300 400"));
}

TEST(HostBridge, RegistrationPageShowsOnceAndNamesItsCampaign) {
    HostAnswers host;
    Headless app;
    RegisterWeb::CreateRegisterWeb();
    RegisterWeb::CreateRegisterWeb();
    EXPECT_TRUE(RegisterWeb::IsRegisterWebShow());
    const auto calls = host.TakeCalls();
    ASSERT_EQ(calls.size(), 4u);
    EXPECT_THAT(calls[1],
                testing::AllOf(testing::HasSubstr("REGISTER_PV_20000101_1057X1_001&t="), testing::EndsWith("_1057X1_001_R true")));
    EXPECT_EQ(calls[3], "WebviewMgr.ShowWebViewWithJava 0 0 1136 640");
    RegisterWeb::RemoveRegisterWeb();
    RegisterWeb::RemoveRegisterWeb();
    EXPECT_FALSE(RegisterWeb::IsRegisterWebShow());
    EXPECT_THAT(host.TakeCalls(), ElementsAre("WebviewMgr.HideWebViewWithJava"));
}

TEST(HostBridge, PaymentPanelHandsTheLoginCodeOverAndGoesBack) {
    HostAnswers host;
    Headless app;
    struct Screen : PayWebCallbacks {
        void OnClickBack(engine::Object*) override { ++clicks; }
        int clicks = 0;
    } screen;
    PayWeb& panel = app.Add(PayWeb::CreatePayWeb({.callbacks = &screen, .amount = 7, .text = "i幣", .loginCode = "lc"}));
    EXPECT_THAT(host.TakeCalls(), ElementsAre("UrlConnect.setUserLC lc"));
    auto& menu = dynamic_cast<engine::Menu&>(*panel.Children().at(1));
    dynamic_cast<engine::MenuItem&>(*menu.Children().at(0)).Activate();
    EXPECT_EQ(screen.clicks, 1);
    panel.RemoveFromParent();
    app.Step();
    EXPECT_THAT(host.TakeCalls(), ElementsAre("WebviewMgr.HideWebViewWithJava"));
}

TEST(Purchases, AreReportedOnceForEachKindOfChannel) {
    HostAnswers host;
    const std::string currency = "AppsFlyerManager.SetCurrencyCode TWD";
    UserPreferences::Instance();  // calls the host, too, when it is created
    host.TakeCalls();
    AppsEventCross::SendPurchaseIcoins(250, "Google Play");
    EXPECT_THAT(host.TakeCalls(),
                ElementsAre(currency, "AppsFlyerManager.SendEvent Icoin 2", "FacebookAdapter.SendFBPurchaseEvent TWD Icoin  2.000000"));
    AppsEventCross::SendPurchaseIcoins(-150, "購買");
    EXPECT_THAT(host.TakeCalls(), testing::Contains("AppsFlyerManager.SendEvent Icoin -1"));
    AppsEventCross::SendPurchaseDiamond(250, "Android, IOS國際充值");
    EXPECT_THAT(host.TakeCalls(), testing::Contains("AppsFlyerManager.SendEvent Diamond 250").Times(2));
    AppsEventCross::SendPurchaseDiamond(250, "by mail");
    EXPECT_THAT(host.TakeCalls(), ElementsAre(currency));

    UserPreferences::Instance()->SetKeyAndValue("IsAppleTest", true);
    AppsEventCross::SendPurchaseDiamond(250, "Android, IOS國際充值");
    EXPECT_THAT(host.TakeCalls(), testing::Contains("AppsFlyerManager.SendEvent Diamond 250").Times(1));
}

TEST(SocialLogin, FriendsAreKeptOnceAndLoginNeedsANetwork) {
    HostAnswers host;
    FacebookCross& facebook = *FacebookCross::Instance();
    for (const char* id : {"b", "", "a", "b"}) facebook.AddFacebookFriend(id, 1, 2, "n", "", 3);
    ASSERT_EQ(facebook.GetFriends().size(), 2u);
    EXPECT_EQ(facebook.GetFriends()[1].id, "a");

    host["UrlConnect.isNetworkConnected"] = false;
    facebook.FacebookLogin();
    EXPECT_THAT(host.TakeCalls(), ElementsAre("UrlConnect.isNetworkConnected"));

    Yahoo::Instance()->LoginFinish("0123456789");
    EXPECT_EQ(Yahoo::Instance()->getConnectionState(), Yahoo::SignedIn);
    Yahoo::Instance()->LoginFinish("012345678");
    EXPECT_EQ(Yahoo::Instance()->getConnectionState(), Yahoo::Failed);
    EXPECT_EQ(Yahoo::Instance()->GetToken(), "0123456789");
}

TEST(NativeTextFields, HideUnderMessageBoxesAndComeBack) {
    HostAnswers host;
    Headless app;
    KeyboardMgr& manager = *KeyboardMgr::Instance();
    EXPECT_FALSE(manager.HideKeyboards());
    EXPECT_THAT(host.TakeCalls(), IsEmpty());

    struct Screen : KeyboardCorssCallbacks {
    } screen;
    KeyboardCorss& wanted = app.Add(KeyboardCorss::CreateKeyboard(&screen));
    KeyboardCorss& unwanted = app.Add(KeyboardCorss::CreateKeyboard(&screen));
    unwanted.setVisible(false, false);
    EXPECT_TRUE(manager.HideKeyboards());
    EXPECT_FALSE(wanted.IsVisible());
    EXPECT_TRUE(manager.ShowKeyboards());
    EXPECT_TRUE(wanted.IsVisible());
    EXPECT_FALSE(unwanted.IsVisible());

    host.TakeCalls();
    wanted.CreateText({10, 600, 100, 30.5f}, true);
    EXPECT_THAT(host.TakeCalls(), ElementsAre("KeyboardMgr.CreateJavaKeyboard 1 10 9 100 30 1"));
    wanted.SetPlaceHolder("name", {1, 2, 3});
    host["KeyboardMgr.GetTextWithJavaKeyboard"] = "name";
    EXPECT_EQ(wanted.GetText(), "");
    host["KeyboardMgr.GetTextWithJavaKeyboard"] = "me";
    EXPECT_EQ(wanted.GetText(), "me");
}

TEST(SecretStore, KeepsTextsByKey) {
    HostAnswers host;
    SecretStore::Save("AccountPassword", "密碼");
    EXPECT_EQ(SecretStore::Load("AccountPassword"), "密碼");
    SecretStore::Remove("AccountPassword");
    EXPECT_EQ(SecretStore::Load("AccountPassword"), "");
}
