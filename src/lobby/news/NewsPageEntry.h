#pragma once
#include <cstdint>
#include <string>

#include "core/records/Fields.h"
#include "core/time/DateTime.h"

namespace PvMobile {

/// What a news page's button does.
struct NewsButton {
    enum Type : std::int32_t {
        None = 0,
        Deposit = 1,
        Slot = 2,
        RefillWheel = 3,
        Web = 4,
        Contest = 5,
        LaunchAppAndroid = 6,
        LaunchAppIos = 7,
        AmusementGame = 8,
        Amusement = 9,
        WebRegister = 10,
        WebVerify = 11,
    };

    std::int32_t newsType = None;
    std::string newsData;  // an address, a lobby page's number or an app

    void Fields(Velkor::FieldVisitor& v);
};

/// One page of news, as the platform publishes it.
struct NewsPageEntry {
    std::int32_t platform = 0;  // a page with 2 or more is for other devices, and isn't shown
    std::string newsLabel;      // text of the page's tab
    std::string title;
    std::string newsIcon;                                       // icon of the page's tab: the "%s" in "IMG_NEWS_ICON_%s.png"
    Velkor::DateTime startDate = Velkor::DateTime::MinValue();  // local time
    Velkor::DateTime endDate = Velkor::DateTime::MinValue();
    std::string fileName;       // file name of the large picture
    std::string smallFileName;  // file name of the picture for lists
    std::string desc;
    NewsButton newsButton;
    bool showInLoading = true;  // the picture may appear in the loading view
    bool expand = false;

    void Clear() { *this = {}; }
    void Fields(Velkor::FieldVisitor& v);
};

}
