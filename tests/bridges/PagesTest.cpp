/*
 * Signs a player in to a practice platform, opens lobby pages by their layer numbers, taps nodes
 * by name or text and checks the texts, boxes and balances that follow. Answers arrive some frames
 * after a tap, so the tests use Await, AwaitText or AwaitPage for what must come, and Run where a
 * stretch of time must pass. Delays and faults are set just before the step they should disturb,
 * so that earlier traffic stays normal. RunLua and AskLua reach the script model behind a page
 * when no button leads to the wanted state.
 */
#include <gmock/gmock.h>

#include "bridges/LuaPlayerInfo.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/Texture.h"
#include "games/ruv2/rules/Names.h"
#include "lobby/hosted/CrossGame.h"
#include "models/StarAgent.h"
#include "models/player/GameRecord.h"
#include "models/wire/player/PokerPlayerData.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/services/mall/Mall.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"
#include "tests/support/Script.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::HasSubstr;

TEST(ScriptPages, FriendsOpenATableOrAskForOneByNumber) {
    InLobby player({.changes = R"({"games": [{"name": "LumoMJ", "themes": [{"name": "MJ_Friends", "own": {"firstBot": 12000}}]}]})"});
    // The fault is in place before the page opens, so the answer with the found themes is late for
    // the page from its first request on.
    player.platform.Fault({.kind = practice::Fault::Delay, .value = 3000, .command = Pv2::B2U_FOUND_THEMES});
    player.Open(LOBBY_LAYER_FRIEND_THEME);
    RunLua("engine.RunningScene():Find('tableNumber'):SetText('000001')");
    player.Tap("enterTable");
    // AnswerBox returns the text of the box it answers, so one call both checks the message and
    // closes it.
    EXPECT_THAT(player.AnswerBox(), HasSubstr("找不到這個桌號"));
    // The next table may be opened only after the failed attempt has ended completely. A box that
    // is still open would cover the button.
    ASSERT_TRUE(player.Await([&] { return player.user.IsLeft(GameClient::Mahjong) && !player.HasBox(); }));

    player.Tap("openTable");
    // The leave button alone doesn't prove that the table is ready: exactly two texts must equal
    // the waiting text as well.
    ASSERT_TRUE(player.Await([&] { return player.Find("leaveTable") && std::ranges::count(player.Texts(), "等待中…") == 2; }));
    player.Picture("friends-table");
    player.Tap("leaveTable");
    EXPECT_TRUE(player.Await([&] { return player.user.IsLeft(GameClient::Mahjong) && player.Find("openTable"); }));
}

TEST(ScriptPages, PagesAskThePlayerToWaitUntilThePlatformHasAnswered) {
    InLobby player;
    player.Run(2s);
    // The first two seconds run without lag, so only what the record page asks for is slow.
    practice::Lag::Set(1500, 1500);
    player.Open(LOBBY_LAYER_RECORD);
    EXPECT_TRUE(player.Shows("請稍候"));
    EXPECT_TRUE(player.AwaitText("自摸"));

    // The slot page must load fast, because only the answer to the ranking should be late. The lag
    // returns just before that tap.
    practice::Lag::Set(0, 0);
    player.Tap("close");
    player.Open(LOBBY_LAYER_SLOT);
    ASSERT_TRUE(player.Await([&] { return player.Find("slotRank"); }));
    player.Run(1s);
    practice::Lag::Set(1500, 1500);
    player.Tap("slotRank");
    EXPECT_TRUE(player.AwaitText("請稍候"));
    // An answer that is still missing must not look like an empty ranking.
    EXPECT_FALSE(player.Shows("沒有"));
    EXPECT_TRUE(player.AwaitText("第 1 名"));
}

TEST(ScriptPages, RecordPageStopsWaitingForALostCareer) {
    InLobby player;
    player.Run(2s);
    // The request is swallowed, so no answer ever ends the wait. The page has to give up by itself
    // and then shows the same text as for a player without games.
    player.platform.Fault({.kind = practice::Fault::Ignore, .command = Pv2::U2B_QUERY_CAREER_STATS});
    player.Open(LOBBY_LAYER_RECORD);
    EXPECT_TRUE(player.Shows("請稍候"));
    EXPECT_TRUE(player.AwaitText("還沒有麻將的戰績", 20s));
}

TEST(ScriptPages, OpenByTheirCellsWithoutAScriptError) {
    // Created before the player, so that warnings from signing in and loading the first page are
    // collected too.
    TraceLines warnings(Velkor::Trace::Warning);
    InLobby player;
    player.Run(1s);
    player.Picture("main");
    player.Tap("cell17");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_AMUSEMENT));
    player.Picture("side-games");
    player.Tap("close");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

    player.Open(LOBBY_LAYER_RECORD);
    EXPECT_TRUE(player.AwaitText("自摸")) << "the mahjong career is asked for";
    player.Run(500ms);
    player.Picture("player");
    // The payment arrives while the page is open. The page must go from 100,000 to 100,500 without
    // being opened again.
    player.platform.Pay("ana", 500);
    EXPECT_TRUE(player.AwaitText("100,500", 2s));
    for (const char* tab : {"tab2", "tab3"}) player.Tap(tab);
    EXPECT_TRUE(player.Shows("還沒有麻將牌局的紀錄"));
    player.Tap("close");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

    player.Tap("cell46");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_FRIEND_THEME));
    player.Picture("friends");
    // No number was typed, so the page asks for six digits. A complete number such as 000001 gets
    // past this check and fails only because there is no such table.
    player.Tap("enterTable");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("六位數"));
    // Only warnings that name a script file count, but all of them are printed to help find the
    // cause.
    EXPECT_FALSE(warnings.Has(".lua:")) << testing::PrintToString(warnings.All());
}

TEST(ScriptPages, BigTwoLevelHasTheSameNameAsAtTheTable) {
    InLobby player;
    player.Open(LOBBY_LAYER_RECORD);
    for (const int level : {1, 10, 11, 23, 24, 62}) {
        const auto career = std::make_shared<Pv2::PokerPlayerData>();
        career->level = level;
        // Each round stores a new record and taps the tab again, so that the page reads the level
        // anew. The expected name comes from the game's own function, which keeps page and table
        // in agreement.
        LuaPlayerInfo::GetInstance()->SetRuv2RecordData(career);
        player.Tap("tab2");
        EXPECT_TRUE(player.Shows(Ruv2::GetLevelName(level))) << level;
    }
}

TEST(ScriptPages, LatestGameIsListedFirst) {
    InLobby player;
    // The games are stored from oldest to newest before the page opens. Ten are needed because
    // 第10局 sorts before 第9局 as text, so an order by name would differ from the order by time.
    for (int game = 1; game <= 10; ++game) UpdateUserGameRecord(player.user.GetAccountId(), "第" + std::to_string(game) + "局", game);
    player.Open(LOBBY_LAYER_RECORD);
    player.Tap("tab3");
    player.Run(500ms);
    player.Picture("last-games");
    // World coordinates grow upwards, so the greater y is nearer to the top of the list.
    const auto height = [&](const char* text) { return player.FindText(text)->NodeToWorld({}).y; };
    EXPECT_GT(height("第10局"), height("第9局"));
}

TEST(ScriptPages, ThePackagedAppListsThreeGames) {
    InLobby player({.allGames = false});
    player.Picture("main-packaged");
    std::vector<std::string> cells;
    for (const engine::Node* node : player.Nodes()) {
        if (node->Name().starts_with("cell")) cells.push_back(node->Name());
    }
    // ElementsAre also fails if a cell is added or stands in another order.
    EXPECT_THAT(cells, testing::ElementsAre("cell23", "cell42", "cell46"));
}

TEST(Mall, FigureIsBoughtChosenRememberedAndRunsOut) {
    InLobby player;
    const StarAgent& stars = *StarAgent::Instance();
    player.Open(LOBBY_LAYER_STARAGENT);
    player.TapText("唐伯虎");
    player.Tap("buy2");
    // The first box asks whether to buy, the second one reports the result.
    player.AnswerBox();
    player.Run(500ms);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("購買成功"));
    // The player starts with 50 diamonds and this offer costs 30, which leaves 20. That is too
    // little for the same offer again, as the second attempt below shows.
    EXPECT_EQ(player.user.GetUserClient()->GetDiamond(), 20);
    player.Run(500ms);
    player.Picture("mall");
    player.Tap("choose");
    ASSERT_TRUE(player.Await([&] { return stars.GetAvatarId() == 302; }));

    player.Tap("buy2");
    player.AnswerBox();
    player.Run(500ms);
    // Declined, because agreeing would lead away to the diamond store.
    EXPECT_THAT(player.AnswerBox(false), HasSubstr("鑽石不足"));
    player.Run(500ms);
    player.Tap("tab3");
    player.Picture("mall-props");

    player.SignOut();
    player.SignIn("bob");
    // The choice belongs to the account: bob has the default figure 301, and ana gets 302 back
    // when she returns.
    EXPECT_EQ(stars.GetAvatarId(), 301);
    player.SignOut();
    player.SignIn("ana");
    EXPECT_EQ(stars.GetAvatarId(), 302);
    player.Open(LOBBY_LAYER_POKER_13);
    ASSERT_TRUE(player.AwaitText("新手廳"));
    player.Picture("the chosen star on the automatic seat");
    const auto seated = [&] { return dynamic_cast<engine::Sprite&>(*player.Find("star")).GetTexture(); };
    // The strong reference keeps the old texture alive. Otherwise a new texture could get the same
    // address and the comparison at the end would mean nothing.
    const engine::Strong<engine::Texture> chosen = seated();

    player.platform.Forward(std::chrono::days(31));
    // The clock was moved on the platform, so the page has to ask again to learn that the figure
    // has run out.
    RunLua("MallModel:RequestStarUserInfo()");
    EXPECT_TRUE(player.AwaitText("唐伯虎已到期"));
    player.Run(500ms);
    player.Picture("run-out");
    EXPECT_EQ(stars.GetAvatarId(), 301);
    EXPECT_NE(seated(), chosen.Get());
}

TEST(Mall, PlayerWithoutDiamondsIsSentToTheDiamondStoreAndNextTimeSeesCoinsAgain) {
    InLobby player({.user = "bob"});
    player.Open(LOBBY_LAYER_STARAGENT);
    player.TapText("唐伯虎");
    player.Tap("buy1");
    player.AnswerBox();
    player.Run(500ms);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("鑽石不足"));
    EXPECT_TRUE(player.AwaitText("1200鑽石"));

    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_STARAGENT));
    player.Tap("close");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    // The detour from the mall opened the store at the diamonds. Opened from the main page, it
    // must start with the coins again.
    player.Tap("DepositBigBtn");
    EXPECT_TRUE(player.AwaitText("3000ｉ幣"));
}

TEST(Mall, LostAnswerIsReportedAndThenThatTheShownCountsAreRight) {
    constexpr practice::Address kMall{Pv2::ServiceType::ZynMechanics, 72};
    InLobby player;
    player.Open(LOBBY_LAYER_STARAGENT);
    player.TapText("唐伯虎");
    player.platform.FaultService({.address = kMall, .times = 0});
    player.Tap("buy1");
    player.AnswerBox();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("伺服器忙碌中"));
    // The mall is silent until the player has been told that the server is busy. Then it answers
    // again, so the page can fetch the real counts before it vouches for them.
    player.platform.ClearFaults();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("以現在顯示的數量為準"));
    EXPECT_TRUE(player.Shows("使用至"));
    // 50 - 10 = 40: the purchase took place and only its answer was lost.
    EXPECT_EQ(player.user.GetUserClient()->GetDiamond(), 40);
}

TEST(Mall, RefusesWhatThePlayerOwnsForeverAndAddsDaysToAPropWithPieces) {
    InLobby player({.user = "vip"});
    const std::uint32_t diamonds = player.platform.Money("vip", Pv2::CurrencyType::Diamond);
    player.Open(LOBBY_LAYER_STARAGENT);
    player.Tap("tab2");
    player.TapText("貓咪表情");
    player.Picture("mall-for-good");
    EXPECT_FALSE(player.Find("buy1"));
    // This is what the page does if it doesn't know yet that the player owns the emote for good.
    RunLua("for _, offer in ipairs(MallModel.offers) do if offer.serial == 4021 then MallModel:Buy(offer) end end");
    // The platform refuses as well and takes no diamonds, so the missing button isn't the only
    // protection.
    EXPECT_THAT(player.AnswerBox(), HasSubstr("永久擁有"));
    EXPECT_EQ(player.platform.Money("vip", Pv2::CurrencyType::Diamond), diamonds);

    player.Tap("tab3");
    player.TapText("財神錢袋");
    player.Tap("buy1");
    player.AnswerBox();
    player.Run(500ms);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("購買成功"));
    EXPECT_TRUE(player.Shows("還有 1 小時・使用至"));
    player.Run(500ms);
    player.Picture("mall-days-and-pieces");
    // The prop is used on the platform without the page's knowledge, so the page shows the outcome
    // only after the request below.
    player.platform.Run([](practice::Hub& hub) { EXPECT_EQ(hub.Find<practice::Mall>()->UseProp(hub.GetPlayer("vip"), false).id, 3); });
    RunLua("MallModel:RequestPropInfo()");
    player.Run(500ms);
    EXPECT_TRUE(player.Shows("還有 1 小時・使用至")) << "the player uses the days before the single pieces";
}

TEST(Mall, PlayerIsNotChargedIfThePriceIsNoLongerTheShownOne) {
    InLobby player;
    player.Open(LOBBY_LAYER_STARAGENT);
    player.TapText("唐伯虎");
    // The page shows yesterday's prices.
    RunLua("for _, offer in ipairs(MallModel.offers) do offer.price = offer.price - 1 end MallModel:Tell('Offers')");
    player.Tap("buy1");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("要用 9 鑽石"));
    player.Run(500ms);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("價格已經變動"));
    // The page offered 9 while the platform asks 10, so nothing is taken from the 50 diamonds. The
    // refusal also brings the current price, which the next attempt shows.
    EXPECT_EQ(player.platform.Money("ana", Pv2::CurrencyType::Diamond), 50);
    player.Tap("buy1");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("要用 10 鑽石"));
}

TEST(Mall, ButtonUnderAFingerStaysWhenTheSameItemsArriveAgain) {
    InLobby player;
    player.Open(LOBBY_LAYER_STARAGENT);
    player.TapText("唐伯虎");
    const engine::Node& button = *player.Find("buy1");
    // The point is computed before the items arrive. If the page replaced its buttons then, the
    // release would hit a node that had never been pressed, and no box would open.
    const engine::Vec2 finger = button.NodeToWorld(button.ContentSize().At(0.5f, 0.5f));
    player.app.Press(finger);
    RunLua("MallModel:RequestStarUserInfo()");
    player.Run(500ms);
    player.app.Release(finger);
    EXPECT_TRUE(player.Await([&] { return player.HasBox(); }, 1s));
}

TEST(Mall, OffersMatchTheCatalogueAndPrizesAppearAsOwned) {
    InLobby player;
    player.platform.Give("ana", {practice::Prize::kStar, 303, L"", 7});
    player.platform.Give("ana", {practice::Prize::kProp, 1});
    player.platform.Give("ana", {practice::Prize::kProp, 1});
    RunLua("MallModel:RequestPropInfo()");
    ASSERT_TRUE(player.Await([] { return AskLua("MallModel:Owned(1, 303) ~= nil").ToBool(); }));
    // Two gifts of the same prop become one entry with a count of 2.
    RunLua("assert(MallModel:Owned(3, 1).count == 2)");

    StarAgent& stars = *StarAgent::Instance();
    const engine::ScriptValue offers = AskLua("MallModel.offers");
    // Without this check an empty list would pass, since the loop would do nothing.
    ASSERT_GT(offers.Length(), 10);
    // Script lists start at 1, so the last index equals the length.
    for (int i = 1; i <= offers.Length(); ++i) {
        const auto number = [&](const char* key) { return offers.Get(i).Get(key).ToInt(); };
        if (number("kind") == 2) EXPECT_THAT(stars.GetDiamondNoListOfEmotionIconPacket(), testing::Contains(number("serial")));
        if (number("kind") != 1) continue;
        const StarAgent::RolePacket packet = stars.getPacketByDiamondSN(number("serial"));
        // The catalogue has two durations for a figure, and both must equal the days in the offer.
        EXPECT_EQ(std::tuple(packet.packetNo, packet.ownDate1, packet.ownDate2), std::tuple(number("id"), number("days"), number("days")));
        EXPECT_TRUE(StarAgent::IsFileExist(stars.getPacketFileName(packet.packetNo, 1, 1, 0)));
    }
}
