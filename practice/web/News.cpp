/*
 * Writes the news table as XML and serves the two articles that it links to. For each request,
 * s_news turns every row of kNews into one element that is named after the row's section, in the
 * order of the table. Rows whose data is a path lead back to this platform, to the pages s_welcome
 * and s_guide. So a new path in the table also needs a page.
 */
#include "core/text/Format.h"
#include "practice/Hub.h"
#include "practice/web/Page.h"

namespace practice::web {
namespace {

// The rows of kNews fill these members by position, so their order matters. A row may leave out
// the last two: then its button has no data, and its end date is the last day of 2999.
struct News {
    const char *section, *label, *icon;
    const char* picture;  // "Slot" means Slot.png and SlotSmall.png, in the same web folder as the XML file below
    int button;
    const char* data = "";  // what the button opens; a path means a page of this platform
    int lastYear = 2999;
};

// The lobby's news board shows the entries of the sections ZynPage and ZynPageV2: the first six that haven't ended.
// clang-format off
const News kNews[] = {
    {"ZynPage",    "已結束",   "Cup",    "Contest", 5,  "", 2016},
    {"ZynPage",    "歡迎",     "Web",    "Welcome", 4,  "/news/welcome"},
    {"ZynPage",    "儲值",     "Coin",   "Deposit", 1},
    {"ZynPage",    "拉霸",     "Slot",   "Slot",    2},
    {"ZynPageV2",  "小遊戲",   "Game",   "Arcade",  9},
    {"ZynPage",    "錦標賽",   "Cup",    "Contest", 8,  "23"},
    {"ZynPage",    "認證",     "Member", "Member",  11},
    {"ZynPage",    "指南",     "Web",    "Guide",   4,  "/news/guide"},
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
        // The port is looked up for each request, so the link fits the port that the server has
        // now. Empty data has a zero character in front and stays empty, and data such as "23" is
        // passed on unchanged.
        const std::string data =
            page.data[0] == '/' ? Velkor::Sprintf("http://127.0.0.1:%d%s", hub.FindServer("web").Port(), page.data) : page.data;
        // The arguments follow the order of the placeholders: the section opens and closes the
        // element, the label serves as title too, and the picture names both files. The texts go
        // in unescaped, so the table must not contain "<" or "&". Ended rows are written as well,
        // with their end date.
        pages += Velkor::Sprintf(
            "<%s><newsLabel>%s</newsLabel><title>%s</title><newsIcon>%s</newsIcon><fileName>%s.png</fileName><smallFileName>%sSmall.png</"
            "smallFileName>"
            "<startDate>2016-1-1-0-0</startDate><endDate>%d-12-31-0-0</endDate>"
            "<newsBtn><newsType>%d</newsType><newsData>%s</newsData></newsBtn></%s>\n",
            page.section, page.label, page.label, page.icon, page.picture, page.picture, page.lastYear, page.button, data, page.section);
    }
    return {200, "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<News>\n" + pages + "</News>\n", "text/xml; charset=utf-8"};
});

// Each line becomes a paragraph. Title and lines are inserted as HTML, without escaping.
Answer Article(const std::string& title, const std::vector<const char*>& lines) {
    std::string page = "<!DOCTYPE html><meta charset=\"utf-8\"><title>" + title + "</title><h1>" + title + "</h1>";
    for (const char* line : lines) page += std::string("<p>") + line + "</p>";
    return {200, page};
}

// The path must be the same as in the "歡迎" row of kNews.
const Page s_welcome("/news/welcome", [](Hub&, const Request&) {
    return Article("歡迎光臨", {
                                   "選一個遊戲、挑一間牌廳，就能入座。",
                                   "十三支：十三張牌排成三墩，和三家逐墩比大小。",
                                   "麻將：十六張牌，先湊成五組面子與一對將眼的人胡牌。",
                                   "大老二：出更大的同型牌，先出完手上十三張的人獲勝。",
                                   "接龍：從７開始依花色接牌，蓋牌點數最少的人獲勝。",
                                   "二十一點、妞妞、射龍門、五張撲克、骰寶和拉霸：隨時都能玩一局。",
                               });
});

// Linked from the "指南" row of kNews in the same way.
const Page s_guide("/news/guide", [](Hub&, const Request&) {
    return Article("三分鐘學會十三支", {
                                           "把十三張牌排成三墩：第一墩三張，第二墩和第三墩各五張。",
                                           "第三墩要比第二墩大，第二墩要比第一墩大，否則就是相公。",
                                           "牌型由小到大：烏龍、對子、兩對、三條、順子、同花、葫蘆、鐵支、同花順。",
                                           "三墩分別和另外三家比大小，贏一墩得一分；三墩全贏一家就是打槍，全贏三家就是全壘打。",
                                       });
});

}
}
