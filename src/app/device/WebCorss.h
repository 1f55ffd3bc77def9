#pragma once
#include <cstdint>
#include <string>

#include "engine/Geometry.h"

namespace PvMobile {

/// The host's web view, which floats above everything that the program draws. The host has a second one, which only `LoadWebFullScreen`
/// uses. Main thread only.
class WebCorss {
public:
    static WebCorss* Instance();

    void LoadWeb(const std::string& url, bool flag) const;
    void LoadUrlAndPostData(const std::string& url, const std::string& body) const;
    /// Shows the view at a place in device pixels, counted from the top left. `DisplayFix::FixWebViewRect` converts points to them.
    void ShowWeb(std::int32_t x, std::int32_t y, std::int32_t width, std::int32_t height) const;
    void ShowWeb(const engine::Rect& rect) const;
    void HideWeb() const;
    bool IsShowWeb() const;                                // false if the host lacks this method; `WebPage` knows what the app has open
    void LoadWebFullScreen(const std::string& url) const;  // opens the page in the host's second web view

    void LoadUrl(const std::string& url) const;
    void OpenSclaeFit() const;  // scales pages to fit
    void ClearCookie() const;
    void AddJavaScript(const std::string& script) const;

    // No-ops on Android
    void RemoveWeb() const {}
    void SetTrasParent(bool) const {}
    std::string UrlChineseEncode(const std::string& url) const { return url; }
};

}
