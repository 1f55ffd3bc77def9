#include "core/text/Format.h"
#include "practice/Hub.h"
#include "practice/web/Page.h"

namespace practice::web {
namespace {

struct News {
    const char *section, *label, *icon;
    const char* picture;  // NAME.png and NAMESmall.png, in the folder of the settings
    int button;
    const char* data = "";  // a path: a page of this platform
    int lastYear = 2999;
};

// Of the main lobby's pages the client shows the first six that aren't over.
// clang-format off
const News kNews[] = {
    {"ZynPage",    "已結束",   "Cup",    "Contest", 5,  "", 2016},
    {"ZynPage",    "歡迎",     "Web",    "Welcome", 4,  "/news/welcome"},
    {"ZynPage",    "儲值",     "Coin",   "Deposit", 1},
    {"ZynPage",    "拉霸",     "Slot",   "Slot",    2},
    {"ZynPageV2",  "小遊戲",   "Game",   "Arcade",  9},
    {"ZynPage",    "錦標賽",   "Cup",    "Contest", 8,  "23"},
    {"ZynPage",    "認證",     "Member", "Member",  11},
    {"ZynPage",    "指南",     "Web",    "Guide",   4,  "/news/welcome"},
    {"LumoMJPage", "轉盤",     "Gift",   "Deposit", 3},
    {"LumoMJPage", "競賽",     "Cup",    "Contest", 5},
    {"LumoMJPage", "加入會員", "Member", "Member",  10},
    {"Ruv2Page",   "更多遊戲", "Game",   "Arcade",  6,  "com.example.other"},
    {"Ruv2Page",   "更多遊戲", "Game",   "Guide",   7},
};
// clang-format on

const Page s_news("/rd2/Apple/com.orvel.PokerService/News/Ruv2MobileNewsSetting.xml", [](Hub& hub, const Request&) -> Answer {
    std::string pages;
    for (const News& page : kNews) {
        const std::string data =
            page.data[0] == '/' ? Velkor::Sprintf("http://127.0.0.1:%d%s", hub.FindServer("web").Port(), page.data) : page.data;
        pages += Velkor::Sprintf(
            "<%s><newsLabel>%s</newsLabel><title>%s</title><newsIcon>%s</newsIcon><fileName>%s.png</fileName><smallFileName>%sSmall.png</"
            "smallFileName>"
            "<startDate>2016-1-1-0-0</startDate><endDate>%d-12-31-0-0</endDate>"
            "<newsBtn><newsType>%d</newsType><newsData>%s</newsData></newsBtn></%s>\n",
            page.section, page.label, page.label, page.icon, page.picture, page.picture, page.lastYear, page.button, data, page.section);
    }
    return {200, "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<News>\n" + pages + "</News>\n", "text/xml; charset=utf-8"};
});

const Page s_welcome("/news/welcome", [](Hub&, const Request&) -> Answer {
    return {200, "<!DOCTYPE html><title>歡迎光臨</title><h1>歡迎光臨</h1><p>選一個遊戲、挑一間牌廳，就能入座。</p>"};
});

}
}
