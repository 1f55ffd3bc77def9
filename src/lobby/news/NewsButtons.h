#pragma once
#include <functional>

#include "app/gateway/LoginCode.h"
#include "lobby/news/NewsPageEntry.h"
#include "ui/WebPicture.h"

namespace PvMobile {

inline constexpr ui::WebPictures kNewsPictures{"News", "", "News"};

/// Where a page's button was touched: what differs between the board, a cell and a script.
struct NewsButtonHost {
    LoginCode& loginCode;  // of the host, for the web pages that want one
    std::function<void()> openContest;
    std::function<void(const std::string& layerType)> openLayer;
    std::function<void()> leaveForApp;  // the app's name is stored by then
    bool soundsBeforeWeb = true;
};

void FollowNewsButton(const NewsButton& button, const NewsButtonHost& host);  // nothing for an unknown kind
const char* NewsButtonLabel(std::int32_t kind);                               // for the analytics; "" for an unknown kind

}
