#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "app/settings/UserPreferences.h"
#include "lobby/news/NewsCell.h"
#include "lobby/news/NewsController.h"
#include "lobby/news/NewsLayer.h"
#include "tests/support/InLobby.h"

using namespace PvMobile;
using namespace std::chrono_literals;

namespace {

bool HostOpens(InLobby& player, const std::string& address) {
    return player.Await([&] {
        return std::ranges::any_of(player.host.TakeCalls(), [&](const std::string& call) { return call.find(address) != call.npos; });
    });
}

TEST(NewsBoard, QuickTapsEndOnTheLastPageEvenWhenItsPictureFails) {
    InLobby player;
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
    player.platform.Fault({practice::Fault::Refuse, 500, "web", practice::Fault::kAnyCommand, "", 0});
    player.Tap("NewsTab5");
    player.Run(2s);
    player.Tap("NewsButton");
    EXPECT_TRUE(HostOpens(player, "SMSBulk.aspx"));
    player.Tap("NewsTab4");
    player.Tap("NewsButton");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_POKER_13));
}

TEST(NewsBoard, TheFirstPageLeadsOnWithoutItsPicture) {
    InLobby player;
    UserPreferences::Instance()->SetKeyAndInteger("LOGIN_TIMES" + std::to_string(player.user.GetAccountId()), 1);  // no random page
    player.platform.Fault({practice::Fault::Refuse, 500, "web", practice::Fault::kAnyCommand, "", 0});
    player.Open(LOBBY_LAYER_NEWS);
    player.Tap("NewsButton");
    EXPECT_TRUE(HostOpens(player, "/news/welcome"));
}

TEST(NewsBoard, OpensAfterTheNextSignInWhenTheAppStartedWithoutNews) {
    InLobby player({.user = "", .changes = R"({"site": {"configuration": [{"key": "News", "value": "http://127.0.0.1:8085/late/%s"}]}})"});
    player.platform.Page("/late/Ruv2MobileNewsSetting.xml", [](const auto&) -> practice::web::Answer {
        return {200, "<News><ZynPage><endDate>2999-1-1-0-0</endDate></ZynPage></News>"};
    });
    player.SignIn("ana");
    player.Run(1s);
    player.Open(LOBBY_LAYER_NEWS);
    EXPECT_TRUE(player.Find("NewsTab0"));
}

TEST(NewsBoard, TheMainPagesBoardTurnsAndItsCellsLeadOn) {
    InLobby player;
    const auto inView = [&] { return player.All<NewsCell>().back(); };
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
