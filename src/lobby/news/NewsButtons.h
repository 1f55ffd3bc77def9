#pragma once
#include <functional>

#include "app/gateway/LoginCode.h"
#include "lobby/news/NewsPageEntry.h"
#include "ui/WebPicture.h"

namespace PvMobile {

inline constexpr ui::WebPictures kNewsPictures{"News", "", "News"};

/// The actions of a news button that depend on where it was touched: on the news board (`NewsLayer`), in a list (`NewsCell`) or in
/// a script.
struct NewsButtonHost {
    LoginCode& loginCode;  // keeps the request for a login code, which some web pages need
    std::function<void()> openContest;
    std::function<void(const std::string& layerType)> openLayer;
    std::function<void()> leaveForApp;  // signs out; the name of the app to launch has already been stored
    bool soundsBeforeWeb = true;
};

void FollowNewsButton(const NewsButton& button, const NewsButtonHost& host);  // does nothing for an unknown type
const char* NewsButtonLabel(std::int32_t kind);                               // name of the button's type in analytics; empty if unknown

}
