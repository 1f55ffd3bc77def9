/*
 * Runs the lobby's news against a simulated platform and checks where a tap on a news item takes
 * the player. Publish serves a news page with a single button and returns once NewsController has
 * finished waiting for its configuration, so a test calls it before opening the page that shows
 * the news. The outcome is read in one of two ways: as the lobby page on which the player lands,
 * or as an address among the calls that the host received. Other tests delay or refuse web
 * answers, or let the news cells take turns, and check that the button still belongs to the news
 * in view.
 */
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "lobby/news/NewsCell.h"
#include "lobby/news/NewsController.h"
#include "lobby/news/NewsLayer.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "tests/support/InLobby.h"

using namespace PvMobile;
using namespace std::chrono_literals;

namespace {

// Each poll takes the calls gathered since the last one, so calls that don't match are used up too
// and a later check can't find them.
bool HostOpens(InLobby& player, const std::string& address) {
    return player.Await([&] {
        return std::ranges::any_of(player.host.TakeCalls(), [&](const std::string& call) { return call.find(address) != call.npos; });
    });
}

/// Replaces the main lobby's news by one page with this button.
void Publish(InLobby& player, int type, const std::string& data) {
    const std::string button = "<newsBtn><newsType>" + std::to_string(type) + "</newsType><newsData>" + data + "</newsData></newsBtn>";
    // The button is captured by value because the answer is made when the app fetches the page, by
    // which time the local string may be gone.
    player.platform.Page("/told/Ruv2MobileNewsSetting.xml", [button](const auto&) -> practice::web::Answer {
        return {200, "<News><ZynPage><endDate>2999-1-1-0-0</endDate>" + button + "</ZynPage></News>"};
    });
    // The address is a pattern whose %s receives the file name. Both paths must begin alike, or
    // the request wouldn't reach the page registered above.
    NewsController::Instance()->Init(player.platform.Url("/told/%s"));
    ASSERT_TRUE(player.Await([] { return !NewsController::Instance()->GetIsWaitConfig(); }));
}

/// A page that can't always be opened.
constexpr LOBBY_LAYER_TYPE kFickle{99};
// Refers to the test's flag instead of copying it, so each call of CreateLayer sees the current
// value. A null layer is how the page says that it can't open.
struct FicklePage : LayerFacadeInterface {
    explicit FicklePage(const bool& isOpen) : isOpen(isOpen) {}
    SwitchLayer* CreateLayer() override { return isOpen ? MakePage<SwitchLayer>("FicklePage", kFickle) : nullptr; }

    const bool& isOpen;
};

TEST(NewsBoard, BackNeverLeadsToAPageThatCannotOpen) {
    const struct {
        int button;
        const char* data;
        // Whether the tap raises a maintenance message, which must be answered before the back
        // button can be used.
        bool isAnswered = true;
        LOBBY_LAYER_TYPE back = kFickle;
    } news[] = {
        {NewsButton::Contest, ""},
        {NewsButton::AmusementGame, "2"},
        {NewsButton::AmusementGame, "6", false},  // the page of the news itself
        {NewsButton::AmusementGame, "99", true, LOBBY_LAYER_MISSION},
    };
    InLobby player;
    bool isOpen = true;
    player.Menu()->AddCustomLayer(std::make_unique<FicklePage>(isOpen), kFickle);
    for (const auto& [button, data, isAnswered, back] : news) {
        SCOPED_TRACE(data);
        Publish(player, button, data);
        // The order makes the history: the missions lie below the fickle page, and the news is on
        // top.
        for (const LOBBY_LAYER_TYPE page : {LOBBY_LAYER_MISSION, kFickle, LOBBY_LAYER_NEWS}) player.Open(page);
        // The flag changes only after the fickle page has been visited. In the last row the
        // expected page is the missions, so isOpen becomes false, CreateLayer returns null and the
        // back button has to pass over kFickle.
        isOpen = back == kFickle;
        player.Tap("NewsButton");
        if (isAnswered) EXPECT_THAT(player.AnswerBox(), testing::HasSubstr("維修中"));
        player.Tap("BtnBack");
        EXPECT_TRUE(player.AwaitPage(back));
        player.Open(LOBBY_LAYER_MAIN);
    }
}

TEST(NewsBoard, CellOnTheMainPageOnlyOpensGames) {
    InLobby player;
    const struct {
        int button;
        const char* data;
        LOBBY_LAYER_TYPE page = LOBBY_LAYER_MAIN;
    } news[] = {
        {NewsButton::Contest, ""},
        {NewsButton::AmusementGame, ""},
        {NewsButton::AmusementGame, "5"},  // the missions
        {NewsButton::AmusementGame, "23", LOBBY_LAYER_POKER_13},
    };
    for (const auto& [button, data, page] : news) {
        SCOPED_TRACE(data);
        Publish(player, button, data);
        // Leaving the main page and returning lets it show the page just published, whose one
        // button makes exactly one cell.
        player.Open(LOBBY_LAYER_SYSTEM);
        player.Open(LOBBY_LAYER_MAIN);
        ASSERT_TRUE(player.Await([&] { return player.All<NewsCell>().size() == 1; }));
        player.Run(500ms);
        player.Tap(*player.All<NewsCell>().back());
        // Three rows expect that nothing happens, and AwaitPage would accept the main page at
        // once. The extra second gives a wrong page or box time to appear.
        player.Run(1s);
        EXPECT_TRUE(player.AwaitPage(page) && !player.HasBox());
    }
}

TEST(NewsBoard, QuickTapsEndOnTheLastPageEvenWhenItsPictureFails) {
    InLobby player;
    // With web answers held back, all four taps are made while pictures are still outstanding. The
    // run of 4 s further down lets the late ones arrive, and none may replace the picture of the
    // last tab.
    player.platform.Fault({practice::Fault::Delay, 3000, "web", practice::Fault::kAnyCommand, "", 0});
    player.Open(LOBBY_LAYER_NEWS);
    EXPECT_FALSE(player.Find("NewsTab6"));
    for (const char* tab : {"NewsTab1", "NewsTab3", "NewsTab2", "NewsTab0"}) player.Tap(tab);
    auto& picture = static_cast<WebSprite&>(*player.Find("picture"));
    ASSERT_TRUE(player.Await([&] { return picture.GetTexture(); }));
    player.Run(4s);
    EXPECT_THAT(picture.getFileName(), testing::EndsWith("Welcome.png"));
    player.Picture("news");
    player.Tap("NewsButton");
    EXPECT_TRUE(HostOpens(player, "/news/welcome"));

    player.platform.ClearFaults();
    // Now the picture can't load at all, yet the button must already lead to the address of the
    // new tab and not to the previous one.
    player.platform.Fault({practice::Fault::Refuse, 500, "web", practice::Fault::kAnyCommand, "", 0});
    player.Tap("NewsTab5");
    player.Run(2s);
    player.Tap("NewsButton");
    EXPECT_TRUE(HostOpens(player, "SMSBulk.aspx"));
    player.Tap("NewsTab4");
    player.Tap("NewsButton");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_POKER_13));
}

TEST(NewsBoard, OpensAfterTheNextSignInWhenTheAppStartedWithoutNews) {
    InLobby player({.user = "", .changes = R"({"site": {"configuration": [{"key": "News", "value": "http://127.0.0.1:8085/late/%s"}]}})"});
    // Registered only after the app has started, so the first attempt to read the news found no
    // such page. Signing in has to trigger another attempt.
    player.platform.Page("/late/Ruv2MobileNewsSetting.xml", [](const auto&) -> practice::web::Answer {
        return {200, "<News><ZynPage><endDate>2999-1-1-0-0</endDate></ZynPage></News>"};
    });
    player.SignIn("ana");
    player.Run(1s);
    player.Open(LOBBY_LAYER_NEWS);
    EXPECT_TRUE(player.Find("NewsTab0"));
}

TEST(NewsBoard, CellsOnTheMainPageTakeTurnsAndOpenTheirPages) {
    InLobby player;
    const auto inView = [&] { return player.All<NewsCell>().back(); };
    // The spot is kept in world coordinates because the cells change places there: the second tap
    // hits the same point but a different cell.
    const engine::Vec2 board = inView()->NodeToWorld(inView()->ContentSize().At(0.5f, 0.5f));
    player.app.Tap(board);
    EXPECT_TRUE(HostOpens(player, "/news/welcome"));
    ASSERT_TRUE(player.Await([&] { return inView()->getIndex() == 3; }));
    player.Run(1s);
    player.Picture("news-cell");
    player.app.Tap(board);
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_AMUSEMENT));
}

}
