/*
 * Passes requests for web pages, the store and other apps to the Java host by method name. In the
 * other direction, it turns the host's reports into app state, a change of stage or an event.
 */
#include "app/device/AppCross.h"

#include "app/AppHooks.h"
#include "app/device/HostMethods.h"
#include "app/gateway/EventManager.h"
#include "app/gateway/UserApplication.h"
#include "core/Singleton.h"

namespace PvMobile {

AppCross* AppCross::Instance() { return Velkor::Singleton<AppCross>::Instance(); }

void AppCross::OpenURL(const std::string& url) const { CallHost("UrlConnect.connectUrl", url); }
// Uses the same host method as OpenURL, so the address alone decides what opens.
void AppCross::QueryCommentApp(const std::string& url) const { CallHost("UrlConnect.connectUrl", url); }
void AppCross::OpenStore(const std::string& product) const { CallHost("UrlConnect.openStore", product); }

void AppCross::LaunchApp(const std::string& first, const std::string& second, const std::string& third) const {
    CallHost("UrlConnect.openGooglePlay", first, second, third);
}

bool AppCross::CheckAppIsInstalled(const std::string& name) const { return CallHost<bool>("UrlConnect.CheckAppIsInstalled", name); }

void AppCross::SetIsHaveNetwork(bool has) const { GetAppState().hasNetwork = has; }

void AppCross::ForceLogout() const {
    // The flag and the connection are dealt with before the app changes to the loading stage.
    SetAppCanPlayOpenSound(false);
    UserApplication::sharedUserApplication()->Disconnect();
    ChangeGameAppStage(GAME_STAGE::STAGE_LOADING);
}

// Only queues an event and changes nothing itself, which is why the calling thread doesn't matter.
void AppCross::ClickBackBtn() const { EventManager::Instance()->PushEvent({GameEvent::kBackKey, "", 0, 0}); }

}
