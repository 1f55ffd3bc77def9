#pragma once
#include <cstdint>
#include <string>

/// A web page below a bar at the top of the screen. The host draws it over everything, so message boxes wait until it is closed.
namespace PvMobile::WebPage {

inline constexpr float kTabBarOverlap = 2;  // points by which a page below a tab bar is higher than the room that is left

void Open(const std::string& url, float barHeight, float overlap = 0);  // nothing without an address
void Close();                                                           // also when none is open
bool IsOpen();  // what the app has asked for: the host's view may show some frames later

/// What one screen has opened. Others may have closed it meanwhile, as the back key does, or opened the next one: it looks each time.
class Own {
public:
    ~Own() { Close(); }
    void Open(const std::string& url, float barHeight, float overlap = 0);
    bool Close();         // false: it was gone
    bool IsGone() const;  // somebody else has closed it

    void Await();  // until its address is known: the back key closes it already

    // The two steps of `Open`, for a page that needs a moment before it can be seen.
    void Load(const std::string& url);
    void Show(float barHeight, float overlap = 0);

private:
    std::uint32_t m_number = 0;  // 0: none
};

}
