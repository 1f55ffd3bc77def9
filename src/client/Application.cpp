#include "client/Application.h"

#include <thread>

#include "app/AppHooks.h"
#include "app/device/DeviceCross.h"
#include "app/gateway/UserApplication.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserDefault.h"
#include "app/settings/UserPreferences.h"
#include "app/text/MultiLanguage.h"
#include "client/GameApp.h"
#include "client/Hooks.h"
#include "client/StepTimes.h"
#include "core/Singleton.h"
#include "engine/system/Audio.h"
#include "engine/system/FrameMeter.h"
#include "engine/text/SystemFont.h"
#include "ui/layout/RenderTextureMgr.h"

using engine::Loop;
using engine::Screen;

namespace PvMobile {
namespace {

void ReadSettings() {
    const bool chinese = MultiLanguage::IsChineseLanguage();
    ConfigReader::Instance()->initWithUserClientInfo(chinese ? BANNER_AD_IDENTIFIER : BANNER_AD_IDENTIFIER_EN,
                                                     chinese ? BANNER_AD_NEWS_IDENTIFIER : BANNER_AD_NEWS_IDENTIFIER_EN);
    UserPreferences& preferences = *UserPreferences::Instance();
    preferences.showAccountAndPassword = false;  // true would keep the login stage from signing in by itself
    if (!preferences.transferLogin) preferences.SetTransCheckKey("");
    preferences.SetAppVersion(DeviceCross::Instance()->GetVersion());
}

/// Disconnects the player from the platform. A phone may keep the process alive after the app has ended. Without this, the connection would
/// stay open, and the player would keep their seat at a table.
void EndPlayersStay() {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::seconds kPatience(2);  // how long to wait for a platform that doesn't respond
    UserApplication& user = *UserApplication::sharedUserApplication();
    const std::shared_ptr<Pv2::IUserClient> client = user.GetUserClient();
    user.ResetUserClient();
    const auto until = Clock::now() + kPatience;
    while ((client->IsConnected() || client->IsDisconnecting()) && Clock::now() < until)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
}

class Delegate : public engine::Application {
public:
    ~Delegate() override {
        EndPlayersStay();
        UserDefault::Instance()->SaveUnsaved();
    }

    bool OnLaunch() override {
        StepTimes times;
        if (!Screen::HasView() && !Screen::MakeView(kAppTitle)) return false;
        Screen::SetDesignSize({1136, 640});
        times.Done("window");
        engine::SystemFont::Advance(' ');  // opens the font now, since that would make a later frame slow
        times.Done("font");
        engine::Audio::OpenDevice();
        times.Done("sound");
        FillHooks();
        ReadSettings();
        times.Done("settings");
        m_app.Initialize();
        GetGameAppConfig();
        times.Done("scripts and loading stage");
        // The first function runs in the first frame, the second one when that has been shown.
        Loop::Post([times] {
            Loop::Post([times = times]() mutable {
                times.Done("first frame").Write("Start");
                engine::FrameMeter::MarkWhenShown("first frame");
            });
        });
        return true;
    }

    void OnBackground() override {
        Loop::Pause();
        Loop::StopFrames();
        m_app.OnAppStatusChanged(APP_ENTER_BACKGROUND);
        UserDefault::Instance()->SaveUnsaved();
    }

    void OnForeground() override {
        Loop::Resume();
        Velkor::Singleton<RenderTextureMgr>::Instance()->UpdateRenderTexture();
        m_app.OnAppStatusChanged(APP_ENTER_FOREGROUND);
        Loop::StartFrames();
    }

private:
    GameApp m_app;
};

}
}

std::unique_ptr<engine::Application> MakeApplication() { return std::make_unique<PvMobile::Delegate>(); }
