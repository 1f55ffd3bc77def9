#pragma once
#include <cstdint>
#include <string>

/// A web page below a bar at the top of the screen. The host draws it over everything, so message boxes wait until it is closed.
namespace PvMobile::WebPage {

inline constexpr float kTabBarOverlap = 2;  // points by which a web page below a tab bar reaches beyond the app's lower edge

void Open(const std::string& url, float barHeight, float overlap = 0);  // does nothing if `url` is empty
void Close();
bool IsOpen();  // true from `Open`, `Load` or `Await` on, even before the host shows the page

/// The web page that one screen has opened. The screen has this object as a member, whose destructor closes the page. If another screen has
/// opened the next page by then, that one stays open.
class Own {
public:
    ~Own() { Close(); }
    void Open(const std::string& url, float barHeight, float overlap = 0);
    bool Close();         // returns false if the page was already closed
    bool IsGone() const;  // true if the page was closed by something else, such as the back key

    void Await();  // call this while the address isn't known yet, so that the back key can already cancel the page

    // `Load` and `Show` are the two steps of `Open`, for a page that should load for a moment before it is shown.
    void Load(const std::string& url);
    void Show(float barHeight, float overlap = 0);

private:
    std::uint32_t m_number = 0;  // 0 if this screen has opened no web page
};

}
