/*
 * Checks which buttons the lobby's menus show, in what order, and when they carry a mark. Some
 * tests build a single menu or reader on its own; the others sign a player in with InLobby, change
 * something on the practice platform or in a model, and look for nodes and texts by name. Such
 * changes reach the screen when the app's time goes on, so the tests wait or run a step before
 * they look. The steps within a test build on each other, because a mark depends on what the
 * player has opened before.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "app/settings/UserPreferences.h"
#include "core/time/DateTime.h"
#include "engine/widgets/LookItem.h"
#include "lobby/menus/AttentionMark.h"
#include "lobby/menus/CommonLobbyMenu.h"
#include "lobby/menus/MoreMenu.h"
#include "lobby/menus/ToolMenuList.h"
#include "lobby/notices/TimeOutItems.h"
#include "lobby/notices/TitleAssetsManager.h"
#include "models/PokerServiceManager.h"
#include "models/items/VitemManager.h"
#include "models/mail/MailModel.h"
#include "models/missions/BoxMissionModel.h"
#include "net/PlatformGames.h"
#include "tests/support/InLobby.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

AddItemImage Item(int type) {
    const std::string picture = "CommonResource/CommonUI/Button/IMG_COMMON_BTN_MAIL_NORMAL.png";
    return {TOP_BUTTON_TYPE{type}, {picture, picture}};
}

// With the types alone, one comparison covers both the order and what was left out.
std::vector<int> Types(const std::vector<AddItemImage>& items) {
    std::vector<int> types;
    for (const AddItemImage& item : items) types.push_back(item.type);
    return types;
}

}

TEST(ToolMenuList, SortsAndLeavesOutWhatCantShow) {
    const auto button = [](int type, int order, bool isMore, const char* picture = "a.png") {
        return ToolButtonObject{TOOL_NONE, TOP_BUTTON_TYPE{type}, "a.png", picture, {order, ITEM_IMAGE_STATE_NONE, isMore}};
    };
    // The third field decides the order, in opposite directions: the top list runs from 3 down to
    // 1, which gives types 2 and 4, and the other list from 2 up to 4, which gives types 3 and 1.
    // Type 5, with order 0, and types 6 and 255 are in neither list.
    const ToolMenuList list = GetAddToolMenuList({button(1, 4, true), button(2, 3, false), button(3, 2, true), button(4, 1, false),
                                                  button(5, 0, true), button(6, 5, true, ""), button(255, 6, true)});
    EXPECT_THAT(Types(list.top), ElementsAre(2, 4));
    EXPECT_THAT(Types(list.more), ElementsAre(3, 1));
}

TEST(MoreMenu, MailMarkDisappearsAfterALookUntilNewMailArrives) {
    Headless app;
    Resources resources;
    MoreMenu& menu = app.Add(MoreMenu::Create());
    menu.CreateMoreItem({}, {Item(TOP_BUTTON_MAIL)}, nullptr);
    const auto isMarked = [&] {
        // The mark is brought up to date in this call, so each question needs a step first.
        menu.MainProcess(0.1f);
        return menu.GetAddExtraStateVisible(TOP_BUTTON_MAIL, ITEM_IMAGE_STATE_DOT);
    };
    EXPECT_FALSE(isMarked());
    MailModel::Instance()->m_unreadCount = 2;
    EXPECT_TRUE(isMarked());
    // An update of the menu must not remove the mark as long as the mail hasn't been opened.
    menu.UpdateMoreMenu({Item(TOP_BUTTON_MAIL)});
    EXPECT_TRUE(isMarked());

    // Set by hand in place of a visit to the mail page. The unread count is still 2, so it is the
    // look and not the reading that takes the mark away.
    menu.mailOpened = true;
    menu.UpdateMoreMenu({Item(TOP_BUTTON_MAIL)});
    EXPECT_FALSE(isMarked());
    // The count stays at 2, so this flag alone has to bring the mark back.
    MailModel::Instance()->m_hasNewMail = true;
    EXPECT_TRUE(isMarked());
}

TEST(BottomBar, DotMarksEachButtonWhereSomethingWaits) {
    // The season lasts 60 minutes, which is why the jump of 61 minutes near the end of the test
    // finishes it.
    InLobby player({.changes = R"({"finance": {"waiting!": []}, "boxMissions": {"seasons": [{"name": "每日寶箱", "ends": 60}]}})"});
    ASSERT_TRUE(player.Await([&] { return player.Find("dot11"); })) << "there are unread letters";
    player.Picture("dots");
    EXPECT_FALSE(player.Find("dot19"));
    player.Tap("bottom11");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_COLLECT));
    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    player.Run(1s);
    // No letter was read, so opening the page was enough to remove the dot.
    EXPECT_FALSE(player.Find("dot11"));

    // The dot on the missions' button is for the boxes that can be claimed in the lobby, not for those of a game.
    const auto missions = Pv2::PokerServiceManager::Instance()->GetBoxMissionModel();
    // Five rounds fill a box that can be claimed in the lobby.
    for (int round = 0; round < 5; ++round) player.platform.ReportRound("ana", "P13Game_1", 10, -10);
    EXPECT_TRUE(player.Await([&] { return player.Find("dot5"); }, 5s));
    EXPECT_TRUE(player.All<MoreMenu>().at(0)->GetAddExtraStateVisible(TOP_BUTTON_FINANCE, ITEM_IMAGE_STATE_DOT));
    player.Picture("dots-mission");
    EXPECT_FALSE(player.Find("dot19"));
    // Request that game's missions, as the lobby does when the player leaves one of its tables.
    missions->ReCheckMission(Pv2::PlatformGame::ThirteenCards);
    // The same five rounds now fill a box of that game. The model reports a box to claim, and the
    // button must stay without a dot all the same.
    for (int round = 0; round < 5; ++round) player.platform.ReportRound("ana", "P13Game_1", 10, -10);
    player.Run(1s);
    EXPECT_TRUE(missions->GetIsHaveBoxToGet() && !player.Find("dot5"));
    // Coming back from a game's page has to put the lobby's own missions into the model again, or
    // the dot would stay away.
    for (const LOBBY_LAYER_TYPE page : {LOBBY_LAYER_BIG_2, LOBBY_LAYER_POKER_13}) {
        player.Open(page);
        player.Back();
        player.AnswerBox();
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
        EXPECT_TRUE(player.Await([&] { return player.Find("dot5"); }, 1s)) << "back from " << page;
    }
    player.platform.Forward(61min);
    EXPECT_TRUE(player.Await([&] { return !player.Find("dot5"); }, 1s)) << "the season of these missions has ended";

    // Button 19 had no dot while the missions had one; it depends on this flag.
    VitemManager::Instance()->m_hasUnclaimedPrize = true;
    EXPECT_TRUE(player.Await([&] { return player.Find("dot19"); }, 1s));
}

TEST(CommonLobbyMenu, ItemsComeGoAndMoveUp) {
    Headless app;
    Resources resources;
    CommonLobbyMenu menu(app.Scene(), CommonLobbyMenu::FULL_TOP_MENU);
    TOP_BUTTON_TYPE tapped = TOP_BUTTON_NONE;
    menu.CreateTopMenu([&](engine::Object* item) { tapped = menu.GetObjectType(item); }, {Item(1), Item(2)}, false, nullptr);
    // Taken before the update, because the first item no longer exists after it.
    const engine::Vec2 first = menu.GetItem(TOP_BUTTON_NEWS)->Position(), second = menu.GetItem(TOP_BUTTON_SYSTEM)->Position();

    menu.UpdateTopMenu({Item(2), Item(3)}, false);
    EXPECT_FALSE(menu.GetItem(TOP_BUTTON_NEWS));
    EXPECT_EQ(menu.GetItem(TOP_BUTTON_SYSTEM)->Position(), first);
    EXPECT_EQ(menu.GetItem(TOP_BUTTON_MAIL)->Position(), second);
    // This item came with the update, which was given no handler. It has to use the one passed
    // when the menu was created.
    app.Tap(*menu.GetItem(TOP_BUTTON_MAIL));
    EXPECT_EQ(tapped, TOP_BUTTON_MAIL);
}

TEST(TopBar, FollowsTheMoneyAndAnnouncesWhatHasRunOut) {
    InLobby player;
    // The player starts with 100,000, so the bar must show 1,234,567 after this payment.
    player.platform.Pay("ana", 1134567);
    EXPECT_TRUE(player.AwaitText("1,234,567"));
    SetTimeOutItem("唐伯虎已到期", 302, 1);
    EXPECT_TRUE(player.AwaitText("唐伯虎已到期"));
}

TEST(TopBar, TheQuestionnaireIsMarkedFromTheDayAfterItWasLookedAt) {
    InLobby player;
    UserPreferences& preferences = *UserPreferences::Instance();
    ASSERT_TRUE(player.Await([&] { return preferences.CheckShowQuestion() > 0; }));
    const int today = static_cast<int>(Velkor::DateTime::Now().Day());
    // On the 15th only day 1 brings the mark; day 15 itself, 31 and 32 don't. On the first of a
    // month none of the four does.
    for (const int daySeen : {1, today, 31, 32}) {
        preferences.SetKeyAndInteger("Questionnaire_" + UserPreferences::StoredAccountName(), daySeen);
        // Going to the news and back lets the lobby take up the changed setting.
        for (const LOBBY_LAYER_TYPE page : {LOBBY_LAYER_NEWS, LOBBY_LAYER_MAIN}) player.Open(page);
        EXPECT_EQ(AttentionMark::IsShown(player.Find("QuestionnaireBtn"), ITEM_IMAGE_STATE_DOT), daySeen < today) << daySeen;
    }
}

TEST(TopBar, VeryLargeAmountsDoNotCoverTheirIcons) {
    // This is the largest signed 32-bit number and so about the widest text the labels can get.
    InLobby player({.changes = R"({"accounts": [{"name": "ana", "money": 2147483647, "balances": [{"type": 2, "amount": 2147483647}]}]})"});
    const auto overlap = [&](const char* name) {
        const engine::Node& text = *player.Find(name);
        const auto& all = text.Parent()->Children();
        // The field behind the amount, with an icon at its left end that is about as wide as the field is high.
        const engine::Rect plate = (*std::prev(std::ranges::find(all, &text)))->BoundingBox();
        // The right edge of the icon minus the left edge of the text. With a field at 100 that is
        // 30 high, a text at 135 gives -5 and passes, and one at 120 gives 10 and covers the icon.
        return plate.origin.x + plate.size.height - text.BoundingBox().origin.x;
    };
    ASSERT_TRUE(player.AwaitText("2,147,483,647"));
    for (const char* name : {"MoneyLabel", "DimondLabel"}) EXPECT_LE(overlap(name), 0) << name;
    player.Open(LOBBY_LAYER_SYSTEM);
    for (const char* name : {"TextMoney", "TextDiamond"}) EXPECT_LE(overlap(name), 0) << name;
}

TEST(TopBar, HomeButtonCountsItsTapsAndMayTurnToGold) {
    InLobby player({.changes = R"({"site": {"configuration": [{"key": "LobbyGBtnRate", "value": "1"}]}})"});
    // Throws away the calls made while signing in, so that the list below holds those of the taps.
    player.host.TakeCalls();
    for (int touch = 0; touch < 10; ++touch) player.Tap("HomeBtn");
    player.Picture("golden house");
    const std::vector<std::string> calls = player.host.TakeCalls();
    const auto told = [&](const char* label) { return testing::Value(calls, testing::Contains(testing::HasSubstr(label))); };
    // The fifth and the tenth tap are reported by their number, but not the sixth: the count is
    // sent at certain taps, not at each one.
    EXPECT_TRUE(told("LOBBY_G_BTN_GOLD") && told("LOBBY_G_BTN_5") && told("LOBBY_G_BTN_10"));
    EXPECT_FALSE(told("LOBBY_G_BTN_6"));
}

TEST(TitleAssetsManager, ReadsItsMessagesWithOrWithoutXmlAroundThem) {
    const std::pair<const char*, std::string> cases[] = {
        {R"(<xml>{"TitleMessages": ["", "A", 7]}</xml>)", "A"}, {R"({"TitleMessages": ["B"]})", "B"}, {"<xml>{torn", ""}, {"[1]", ""}};
    // One reader serves all cases, so a document it can't use must also clear what came before:
    // after "B", the torn one must not give "B" again.
    TitleAssetsManager titles;
    for (const auto& [document, expected] : cases) {
        // The stream is a temporary that closes at the end of this statement, so the file is
        // complete when it is read. Each case overwrites the one before.
        std::ofstream("titles") << document;
        titles.ParseMessage(std::filesystem::absolute("titles").string());
        // Starts with a text of its own, so that a call which leaves its argument untouched is
        // noticed, even where it returns false.
        std::string message = "old";
        EXPECT_EQ(titles.GetTitleMsg(message), !expected.empty());
        EXPECT_EQ(message, expected);
    }
}
