#pragma once
#include <string>

/// A web page below a bar at the top of the screen. The host draws it over everything, so message boxes wait until it is closed.
namespace PvMobile::WebPage {

inline constexpr float kTabBarOverlap = 2;  // points by which a page below a tab bar is higher than the room that is left

void Open(const std::string& url, float barHeight, float overlap = 0);
void Close();  // also when none is open

// The two steps of `Open`, for a page that needs a moment before it can be seen.
void Load(const std::string& url);
void Show(float barHeight, float overlap = 0);

}
