/*
 * Keeps one registration page, whose existence is the same as `s_registerWeb` being set. Creating
 * the object loads and shows the page, and deleting it hides the page through the destructor.
 */
#include "app/web/RegisterWeb.h"

#include "app/AppHooks.h"
#include "app/device/DeviceCross.h"
#include "app/device/HostFunctions.h"
#include "app/device/WebCorss.h"
#include "app/settings/AppConstants.h"
#include "core/text/Format.h"
#include "engine/Loop.h"

namespace PvMobile {

RegisterWeb* RegisterWeb::s_registerWeb = nullptr;

void RegisterWeb::CreateRegisterWeb() {
    if (s_registerWeb) return;
    s_registerWeb = new RegisterWeb;
    s_registerWeb->ShowRegisterWeb();
}

bool RegisterWeb::IsRegisterWebShow() { return s_registerWeb != nullptr; }

// The pointer is cleared before the destructor runs, so `IsRegisterWebShow` is already false while
// the page is being hidden. Without a page, this deletes null and does nothing.
void RegisterWeb::RemoveRegisterWeb() { delete std::exchange(s_registerWeb, nullptr); }

void RegisterWeb::ShowRegisterWeb() {
    LoadingView_c::Loading();
    // A client type of 3 gives "3X1", which fills both places in the address.
    const std::string campaign = Velkor::Sprintf("%dX%d", DeviceCross::Instance()->GetUniversalClientType(), 1);
    constexpr char kPage[] =
        "common/ad.aspx?c=MEMBER_REGISTER&s=MEMBER_REGISTER_PV_20000101_%s_001&t=HIT&re=games/mobile/member/MobileRegister.aspx?mode=2"
        "&forreg=MEMBER_REGISTER_PV_20000101_%s_001_R";
    const WebCorss& web = *WebCorss::Instance();
    web.LoadWeb(REGISTER_WEB_DOMAIN + Velkor::Sprintf(kPage, campaign, campaign), true);
    web.ClearCookie();
    web.ShowWeb({{}, engine::Screen::FramePixels()});
}

void RegisterWeb::HideRegisterWeb() {
    WebCorss::Instance()->HideWeb();
    // The hook may be unset, and calling an empty function would throw.
    if (const auto& hideLoading = GetAppHooks().hideLoading) hideLoading(0.3f);
}

}
