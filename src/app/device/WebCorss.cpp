#include "app/device/WebCorss.h"

#include "app/device/HostMethods.h"
#include "core/Singleton.h"

namespace PvMobile {
namespace {

constexpr std::int32_t kView = 1;  // the number of the web view; the second one, for `LoadWebFullScreen`, has none

}

WebCorss* WebCorss::Instance() { return Velkor::Singleton<WebCorss>::Instance(); }

void WebCorss::LoadWeb(const std::string& url, bool flag) const { CallHost("WebviewMgr.LoadWebWithJava", url, flag); }

void WebCorss::LoadUrlAndPostData(const std::string& url, const std::string& body) const {
    CallHost("WebviewMgr.LoadUrlAndPostDataWithJava", url, body);
}

void WebCorss::ShowWeb(std::int32_t x, std::int32_t y, std::int32_t width, std::int32_t height) const {
    CallHost("WebviewMgr.ShowWebViewWithJava", x, y, width, height);
}

void WebCorss::ShowWeb(const engine::Rect& rect) const {
    ShowWeb(static_cast<std::int32_t>(rect.origin.x), static_cast<std::int32_t>(rect.origin.y), static_cast<std::int32_t>(rect.size.width),
            static_cast<std::int32_t>(rect.size.height));
}

void WebCorss::HideWeb() const { CallHost("WebviewMgr.HideWebViewWithJava"); }
bool WebCorss::IsShowWeb() const { return CallHost<bool>("WebviewMgr.IsShowWebWithJava"); }
void WebCorss::LoadWebFullScreen(const std::string& url) const { CallHost("WebviewMgr.LoadWebWithJavaFullScreen", url); }
void WebCorss::LoadUrl(const std::string& url) const { CallHost("WebviewMgr.LoadUrlWithJava", kView, url); }
void WebCorss::OpenSclaeFit() const { CallHost("WebviewMgr.OpenSclaeFitWithJava", kView); }
void WebCorss::ClearCookie() const { CallHost("WebviewMgr.clearCookieWithJava"); }
void WebCorss::AddJavaScript(const std::string& script) const { CallHost("WebviewMgr.SetJavaScript", script); }

}
