#pragma once
#include <string>

/// What the player owned, and whose time has run out: a script tells it, and the top bar announces it. Main thread only.
namespace PvMobile {

struct ItemTimeOut {
    std::string itemMsg;
    int itemValue = 0;
    int itemKind = 0;  // 1: a star, 2: an emote
};

void SetTimeOutItem(const std::string& itemMsg, int itemValue, int itemKind);
bool GetTimeOutItemFlags();    // there may be one
ItemTimeOut GetTimeOutItem();  // takes the newest; when there is none, an empty one, and the flag is cleared

}
