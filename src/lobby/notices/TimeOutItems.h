#pragma once
#include <string>

/// The player's items that have expired. A script reports them, and the top bar announces them. Main thread only.
namespace PvMobile {

struct ItemTimeOut {
    std::string itemMsg;
    int itemValue = 0;
    int itemKind = 0;  // 1 for a figure, 2 for an emote
};

void SetTimeOutItem(const std::string& itemMsg, int itemValue, int itemKind);
bool GetTimeOutItemFlags();    // true if there may be an item to announce
ItemTimeOut GetTimeOutItem();  // takes the newest item; if there is none, returns an empty one, and `GetTimeOutItemFlags` becomes false

}
