/*
 * Checks where a web page is placed on screens of different shapes, and that an owner notices when
 * its page has been replaced or closed.
 */
#include "lobby/pages/WebPage.h"

#include <gmock/gmock.h>

#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"

using namespace PvMobile;

TEST(WebPage, StaysBelowTheTopBarOnScreensOfAnySize) {
    // The layout is 1136 wide. At 1600 the rest is split: (1600 - 1136) / 2 = 232. At 2272 by 1680
    // the scale is 2, so 200 above the layout plus twice the bar's 100 gives 400.
    const struct {
        engine::Size device;
        const char* place;
    } cases[] = {{{1136, 640}, "0 100 1136 540"}, {{1600, 640}, "232 100 1136 540"}, {{2272, 1680}, "0 400 2272 1080"}};
    HostAnswers host;
    Headless app;
    for (const auto& [device, place] : cases) {
        engine::Loop::StartHeadless(device);
        WebPage::Open("https://x/", 100);
        EXPECT_EQ(host.TakeCalls().back(), std::string("WebviewMgr.ShowWebViewWithJava ") + place);
    }
}

TEST(WebPage, OwnerCanOnlyCloseItsOwnWebPage) {
    HostAnswers host;
    Headless app;
    WebPage::Own first, second;
    first.Open("https://x/", 100);
    EXPECT_FALSE(first.IsGone());
    // There is one web page at a time, so the second owner takes it over. Close by the first
    // returns false and leaves the page alone.
    second.Open("https://y/", 100);
    EXPECT_TRUE(first.IsGone());
    EXPECT_FALSE(first.Close());
    EXPECT_FALSE(second.IsGone());

    WebPage::Close();  // as the back key does
    EXPECT_TRUE(second.IsGone());
    EXPECT_FALSE(second.Close());
}
