/*
 * Checks how the news controller turns a downloaded XML list into pages for each lobby, loading
 * pictures and button actions. A test creates a News fixture, publishes an answer on the practice
 * web server, and lets Fetch request it and run the app until the controller stops waiting. It
 * then reads the result through Files or GetAdFile, or clicks buttons and looks at the events and
 * host calls that follow. Publishing has to come before Fetch, because Init starts the request.
 */
#include <gmock/gmock.h>

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserPreferences.h"
#include "app/settings/Whitelisting.h"
#include "engine/Events.h"
#include "lobby/news/NewsController.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/PracticeWeb.h"
#include "ui/WebPicture.h"

using namespace PvMobile;
using testing::ElementsAre;

namespace {

// The address "/news/%s" that Fetch passes to Init becomes this path when the file name takes the
// place of %s.
constexpr char kPath[] = "/news/Ruv2MobileNewsSetting.xml";

/// `fields` replace the usual ones of the same names: they come first, and the app reads only the first field of each name.
std::string Page(const std::string& element, const std::string& name, const std::string& fields = "") {
    // Dates read year-month-day-hour-minute. The usual range lasts from May 2016 to 2999, so a
    // page is current unless `fields` brings other dates.
    return "<" + element + ">\n  " + fields + "<fileName>" + name +
           "</fileName>\n  <startDate>2016-05-20-10-30</startDate>\n  <endDate>2999-1-1-0-0</endDate>\n</" + element + ">\n";
}

// Members are destroyed in reverse order, so the controller goes before the server and the app
// that it works with.
struct News {
    News() {
        Velkor::TickClock::RunFaster(10);
        host["CacheFile.getImagePath"] = "1" + std::filesystem::current_path().string() + "/news.xml";
        Whitelisting::SetDepositValue(0);
        Whitelisting::SetLoginCount(1);
    }

    void Publish(const std::string& pages, const char* path = kPath) {
        // The handler keeps its own copy of the pages, because it answers requests after Publish
        // has returned.
        web.platform.Page(path, [pages](const auto&) { return practice::web::Answer{200, "<News>\n" + pages + "</News>", "text/xml"}; });
    }
    void Fetch() {
        news.Init(web.platform.Url("/news/%s"));
        // The limit is generous because a bad answer may cost nine requests before the controller
        // gives up.
        EXPECT_TRUE(app.RunUntil([&] { return !news.GetIsWaitConfig(); }, std::chrono::seconds(300)));
    }
    std::vector<std::string> Files(LOBBY_LAYER_TYPE lobby = LOBBY_LAYER_MAIN) {
        std::vector<NewsPageEntry> pages;
        news.GetNewsPageEntry(pages, lobby);
        std::vector<std::string> files;
        for (const NewsPageEntry& page : pages) files.push_back(page.fileName);
        return files;
    }

    Headless app{Headless::Running};
    HostAnswers host;
    PracticeWeb web;
    NewsController news;
};

}

TEST(News, ShowsTodaysPagesOfEachLobby) {
    News news;
    std::string many;
    // Seven pages are one more than this lobby's list takes: the check below ends at "6".
    for (int i = 1; i <= 7; ++i) many += Page("Ruv2Page", std::to_string(i));
    news.Publish(many + Page("ZynPage", "a", "<showInLoading>0</showInLoading>") + Page("ZynPageV2", "sub/b") +
                 Page("ZynPage", "other device", "<platform>2</platform>") + Page("ZynPage", "over", "<endDate>2016-6-1-0-0</endDate>") +
                 Page("ZynPage", "never", "<endDate>soon</endDate>") + Page("ZynPage", "c", "<startDate>2016-13-1-0-0</startDate>") +
                 Page("ZynPage", "../../secret"));
    news.Fetch();
    // The start month 13 doesn't hide "c", but the unreadable end "soon" does hide "never". The
    // page named "../../secret" stays in the list, while its name, which would lead out of the
    // folder, is emptied.
    EXPECT_THAT(news.Files(), ElementsAre("a", "sub/b", "c", ""));
    EXPECT_THAT(news.Files(LOBBY_LAYER_BIG_2), ElementsAre("1", "2", "3", "4", "5", "6"));
    EXPECT_TRUE(news.Files(LOBBY_LAYER_LUMO_MJ_MAIN).empty());
    // Calls take turns through the loading pictures and begin again after the last. Left out are
    // "a", because of its showInLoading of 0, and the page whose name was emptied.
    EXPECT_EQ(news.news.GetAdFile(), "sub/b");
    EXPECT_EQ(news.news.GetAdFile(), "c");
    EXPECT_EQ(news.news.GetAdFile(), "sub/b");

    Whitelisting::SetLoginCount(Whitelisting::kUnknown);
    EXPECT_THAT(news.Files(LOBBY_LAYER_SYSTEM), ElementsAre("DefaultAD.jpg"));
}

TEST(News, FolderInAPicturesNameStaysAFolderInItsAddress) {
    // Only the slash is kept as it is. The UTF-8 bytes of 五 become %E4%BA%94, and the space
    // becomes %20.
    EXPECT_EQ((ui::WebPictures{"", "http://127.0.0.1/%s"}).Address("五月/a b.png"), "http://127.0.0.1/%E4%BA%94%E6%9C%88/a%20b.png");
}

TEST(News, GivesUpAfterThreeRequestsAndAsksAgainLater) {
    const std::pair<practice::web::Answer, int> answers[] = {
        {{404, ""}, 9},  // three requests with three attempts each
        {{200, "<html><body>請登入</body></html>"}, 9},
        {{200, "<News><ZynPage><fileName>torn"}, 3},
    };
    for (const auto& [answer, times] : answers) {
        SCOPED_TRACE(answer.body);
        News news;
        news.web.platform.Page(kPath, [answer = answer](const auto&) { return answer; });
        news.Fetch();
        EXPECT_EQ(news.web.TakeAsked()[kPath], times);
        EXPECT_EQ(news.news.GetAdFile(), "");
        // The configuration has arrived in the meantime, with the real address.
        ConfigReader::Instance()->initWithUserClientInfo("", "");
        news.Publish(Page("ZynPage", "late"), "/rd2/Apple/com.orvel.PokerService/News/Ruv2MobileNewsSetting.xml");
        // Giving up isn't final: this call asks again, now at the address from the configuration,
        // which is why the page was published under another path.
        news.news.CheckData();
        EXPECT_TRUE(news.app.RunUntil([&] { return !news.news.GetIsWaitConfig(); }));
        EXPECT_THAT(news.Files(), ElementsAre("late"));
    }
}

TEST(News, ButtonsDoWhatTheirPageSays) {
    News news;
    news.host["UrlConnect.getPackageName"] = "com.orvel.sorvanta";
    const auto button = [](int type, const std::string& data) {
        return "<newsBtn><newsType>" + std::to_string(type) + "</newsType><newsData>" + data + "</newsData></newsBtn>";
    };
    news.Publish(Page("ZynPage", "web", button(NewsButton::Web, "http://127.0.0.1/?a=1&amp;b=2")) +
                 Page("ZynPage", "page", button(NewsButton::AmusementGame, "15")) +
                 Page("ZynPage", "this app", button(NewsButton::LaunchAppAndroid, "com.orvel.sorvanta")) +
                 Page("ZynPage", "other app", button(NewsButton::LaunchAppAndroid, "com.orvel.other")));
    news.Fetch();

    std::vector<NewsPageEntry> pages;
    ASSERT_TRUE(news.news.GetNewsPageEntry(pages, LOBBY_LAYER_MAIN));
    int layer = 0, logouts = 0;
    const auto change = engine::Events::Listen(LobbyEvent::kChangeLayer, [&](int type) { layer = type; });
    const auto logout = engine::Events::Listen(LobbyEvent::kLogout, [&] { ++logouts; });
    // Drops the earlier calls, so that the check below sees only what the clicks cause.
    news.host.TakeCalls();
    for (const NewsPageEntry& page : pages) news.news.HandleNewsButtonClick(page.newsButton);
    EXPECT_THAT(news.host.TakeCalls(), testing::Contains(testing::HasSubstr("http://127.0.0.1/?a=1&b=2")));
    EXPECT_EQ(layer, 15);
    // The two launch buttons together cause one logout, and the package kept for the transfer is
    // the other app's, not that of the running one.
    EXPECT_EQ(logouts, 1);
    EXPECT_EQ(UserPreferences::Instance()->transferData, "com.orvel.other");
}

TEST(News, AWebPageOpensWithTheLoginCode) {
    News news;
    ConfigReader::Instance()->initWithUserClientInfo("", "");
    news.news.HandleNewsButtonClick({NewsButton::WebVerify, ""});
    // The page waits for the login code. Calls made before the code arrives are dropped, so the
    // one call left must carry the code as `lc` and the percent-encoded target as `re`.
    news.host.TakeCalls();
    LoginCode::Answer("c0de");
    const auto calls = news.host.TakeCalls();
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_THAT(calls[0],
                testing::HasSubstr("common/al.aspx?lc=c0de&re=http%3A%2F%2F127.0.0.1%3A8085%2FGames%2FMobile%2FBrisk%2FInGame%2FVerify%2F"
                                   "SMSBulk.aspx%3Fsmode%3D2"));
}
