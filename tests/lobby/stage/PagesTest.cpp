// Tests of the lobby's pages, with their bars and scripts.
#include <gmock/gmock.h>

#include <fstream>

#include "app/names/LobbyEvents.h"
#include "app/settings/AppConstants.h"
#include "core/Random.h"
#include "engine/script/ScriptEngine.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/hosted/LuaPopoverLayer.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "models/PokerServiceManager.h"
#include "tests/support/InLobby.h"
#include "tests/support/Memory.h"
#include "tests/support/Runs.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SwitchLayer.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using engine::Events;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr LOBBY_LAYER_TYPE kMain = LOBBY_LAYER_MAIN, kSettings = LOBBY_LAYER_SYSTEM, kRooms = LOBBY_LAYER_POKER_13,
                           kMail = LOBBY_LAYER_COLLECT;

/// Replaces a packaged script, or adds one.
void Replace(const std::string& script, const std::string& text) {
    // The text goes to a separate directory beneath the working directory, so the packaged script
    // itself stays as it is, and a second call for the same script overwrites the first.
    const std::filesystem::path file = std::filesystem::absolute("replaced") / script;
    std::filesystem::create_directories(file.parent_path());
    // The stream is a temporary, so the text is flushed and the file closed at the end of this
    // statement, before the directory becomes a search path.
    std::ofstream(file) << text;
    engine::Files::AddSearchPath(std::filesystem::absolute("replaced").string(), true);
}

// Takes the type from the player once and holds the scene, the page, the user's record and the
// bars against it, so it fits whichever page is open at the time.
void ExpectOnePageAndItsBars(InLobby& player) {
    const LOBBY_LAYER_TYPE type = player.PageType();
    // A page left behind by an unfinished change would still hang on the same parent and make this
    // count 2.
    EXPECT_EQ(player.Page()->Parent()->ChildCount(), 1u);
    EXPECT_EQ(player.Page()->getSelfLayerType(), type);
    EXPECT_EQ(player.user.m_lobbyLayerType, type);
    // Both sides are truth values, so this fails for a bar that is missing and also for one that
    // an earlier page has left behind.
    EXPECT_EQ(player.Find("quickStart") != nullptr, type == kMain);
    EXPECT_EQ(player.Find("MoreBtn") != nullptr, type == kMain || type == kRooms || type == LOBBY_LAYER_FRIEND_THEME) << type;
}

}

// Each row takes a service away and brings it back, which must mark the model as old. Opening the
// page must then be enough to renew it.
TEST(LobbyPages, RequestNewDataAfterTheirServiceWasAway) {
    using Pv2::PokerServiceType, Pv2::ServiceType;
    // A page appears once for each model that it has to renew, which is why the mission page has
    // four rows for two services.
    constexpr struct {
        LOBBY_LAYER_TYPE page;
        ServiceType service;
        PokerServiceType model;
    } kRows[] = {
        {LOBBY_LAYER_MISSION, ServiceType::ZynMission, PokerServiceType::BoxMission},
        {LOBBY_LAYER_MISSION, ServiceType::ZynMission, PokerServiceType::PrizeActivity},
        {LOBBY_LAYER_MISSION, ServiceType::PokerOperation, PokerServiceType::DepositActivity},
        {LOBBY_LAYER_MISSION, ServiceType::PokerOperation, PokerServiceType::LimitedDeposit},
        {LOBBY_LAYER_FINANCE, ServiceType::PokerOperation, PokerServiceType::ShoppingCenter},
        {LOBBY_LAYER_BIG_2, ServiceType::ZynMission, PokerServiceType::BoxMission},
        {LOBBY_LAYER_SLOT, ServiceType::Poker, PokerServiceType::Slot},
    };
    InLobby player;
    player.Run(2s);
    for (const auto& [page, service, type] : kRows) {
        const auto model = Pv2::PokerServiceManager::Instance()->GetPokerServiceModel(type);
        player.platform.SwitchService(service, false);
        player.Run(0.5s);
        player.platform.SwitchService(service, true);
        player.Run(0.5s);
        // Without this check the next one would also pass if the outage had marked nothing as old.
        EXPECT_TRUE(model->IsOld()) << page;
        player.Open(page);
        EXPECT_FALSE(model->IsOld()) << page;
        // The loop ends here with the slot page still open, so this row has to stay the last one;
        // a row after it would not run.
        if (page == LOBBY_LAYER_SLOT) break;
        player.Back();
        player.AnswerBox();
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN)) << page;
    }
}

TEST(LobbyPages, TheLongestNamesAndLargestSumsStayInTheirPlace) {
    // The sums are the largest signed 32-bit number, and the nickname has 15 letters, many of them
    // wide. The stock of 11 and 3 covers the recipe, which takes one of each item.
    InLobby player({.changes = R"({
        "accounts": [{"name": "ana", "nickname": "WILLIAMHOWARDWW", "money": 2147483647, "balances": [{"type": 2, "amount": 2147483647}]}],
        "inventory": {"items!": [{"id": 1, "name": "限量珍藏版黃金招財貓公仔", "price": 2147483}, {"id": 2, "name": "限量珍藏版純銀招財貓公仔"}],
                      "recipes!": [{"id": 1, "name": "貓", "materials": [{"item": 1, "count": 1}, {"item": 2, "count": 1}], "product": {"item": 2, "count": 1}}],
                      "stocks!": [{"users": ["ana"], "items": [{"item": 1, "count": 11}, {"item": 2, "count": 3}]}]}})"});
    // Compares each visible text with those collected before it, so that each pair is checked
    // once. The second that runs first gives the page time to settle.
    const auto expectNoOverlap = [&] {
        player.Run(1s);
        std::vector<std::pair<std::string, engine::Rect>> texts;
        for (const auto* label : player.All<engine::Label>()) {
            const auto [width, height] = label->ContentSize();
            // For a label 100 wide and 40 high, this is a box that begins at 6 and is 28 high,
            // which leaves 6 free at either edge. Neighbouring lines may therefore touch without
            // counting as an overlap.
            const engine::Rect letters({0, 0.15f * height}, {width, 0.7f * height});  // the line is higher than its letters
            const engine::Rect place = label->ToWorld().Apply(letters);
            // Labels that are clipped at their centre, such as rows scrolled out of a list, cover
            // nothing that the player sees.
            if (label->Text().empty() || label->IsClippedAt(place.Centre())) continue;
            // Only the sides are limited here; a text that is too high or too low is noticed only
            // if it meets another one.
            EXPECT_TRUE(place.MinX() >= 0 && place.MaxX() <= 1136) << label->Text();
            for (const auto& [text, other] : texts) EXPECT_FALSE(place.Intersects(other)) << label->Text() << " covers " << text;
            texts.emplace_back(label->Text(), place);
        }
        // Guards against passing on a page that has shown few texts or none.
        EXPECT_GE(texts.size(), 5u);
    };
    for (const LOBBY_LAYER_TYPE type : {LOBBY_LAYER_RECORD, LOBBY_LAYER_STARAGENT, LOBBY_LAYER_FINANCE}) {
        player.Open(type);
        expectNoOverlap();
    }
    // The loop leaves the finance page open and this tap is made there, so that page has to stay
    // last in the list above.
    player.TapText("合成");
    expectNoOverlap();
    player.Picture("recipes");
}

TEST(LobbyPages, BackLeadsWhereThePlayerCameFrom) {
    InLobby player;
    player.Open(LOBBY_LAYER_MISSION);
    player.Open(LOBBY_LAYER_NEWS);
    // getLayerType gives the page to which the way back leads, while getSelfLayerType, used
    // further up, gives the page's own type.
    EXPECT_EQ(player.Page()->getLayerType(), LOBBY_LAYER_MISSION);
    player.Open(LOBBY_LAYER_MISSION);
    // If this counted as a step forward, the mission page would lead back to the news and the news
    // to the mission page, and the player would never reach the main page.
    EXPECT_EQ(player.Page()->getLayerType(), kMain) << "opening the previous page counts as going back";
    player.Back();
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(kMain));

    player.Tap("cell23");
    ASSERT_TRUE(player.AwaitPage(kRooms));
    EXPECT_EQ(player.user.m_gameId, 1503);
    player.Tap("MoreBtn");
    player.Run(500ms);
    // A box at this point would mean that the key had passed through the open menu to the room
    // list beneath.
    player.Back();
    player.Run(500ms);
    EXPECT_FALSE(player.HasBox()) << "the back key must first close the open menu";
    // The back key has closed the menu, so it must be opened again to reach its entry for the
    // settings.
    player.Tap("MoreBtn");
    player.Run(500ms);
    player.Tap("more2");
    ASSERT_TRUE(player.AwaitPage(kSettings));
    player.Back();
    ASSERT_TRUE(player.AwaitPage(kRooms));
    player.Run(500ms);
    // The room list was left for the settings and has come back, so its bars must be there again
    // and no second page may remain.
    ExpectOnePageAndItsBars(player);
    player.Tap("BackBtn");
    ASSERT_TRUE(player.AwaitPage(kMain));
    // The game chosen by the tap on the cell must be forgotten on the main page.
    EXPECT_EQ(player.user.m_gameId, 0);
}

TEST(LobbyPages, WildTappingLeavesOnePageAndTheRightBars) {
    InLobby player;
    // The choice mixes pages that have the bars with pages that don't, so the bars have to come
    // and go.
    const LOBBY_LAYER_TYPE pages[] = {kMain, kSettings, kRooms, kMail, LOBBY_LAYER_RECORD, LOBBY_LAYER_FRIEND_THEME};
    // The fixed seed gives the same acts in each run, so that a failure can be repeated.
    Velkor::Random chance(7);
    for (int round = 0; round < test::Runs(4, 100); ++round) {
        for (int act = 0; act < 12; ++act) {
            const LOBBY_LAYER_TYPE type = pages[chance.NextUint(0, std::size(pages) - 1)];
            // The room list opens directly, without the checks that an event goes through, as after a game at a table.
            if (type == kRooms)
                player.Menu()->ChangeLayer(nullptr, type, CommonStageMenuV2::UI_GAME);
            else if (type == LOBBY_LAYER_FRIEND_THEME)
                Events::Send(LobbyEvent::kCreateCrossGame, GameClient::FriendTables);
            else
                Events::Send(LobbyEvent::kButton, type, 0);
            // The pause is a multiple of 20 ms and at most 400 ms. It may be zero, so a request
            // can arrive while the change before it is still under way.
            player.Run(chance.NextUint(0, 20) * 20ms);
        }
        // Which request wins depends on the timing, so the test waits for whatever page the player
        // has ended on instead of naming one.
        ASSERT_TRUE(player.AwaitPage(player.PageType()));
        player.Run(300ms);
        ExpectOnePageAndItsBars(player);
    }
}

TEST(LobbyPages, PageThatIsLeftBeforeItIsReadyClosesItsLoadingView) {
    InLobby player;
    Events::Send(LobbyEvent::kCreateCrossGame, GameClient::ThirteenCards);
    ASSERT_TRUE(player.Await([&] { return player.PageType() == kRooms && player.Page()->IsAtRest(); }));
    // This is the condition that the test is about: the page has come to rest but is still
    // loading. Without it, the test could leave a page that is already finished and prove nothing.
    ASSERT_TRUE(LoadingView::Instance()->getIsLoading());
    player.Menu()->ChangeLayer(nullptr, kMail, CommonStageMenuV2::UI_GAME);
    EXPECT_TRUE(player.AwaitPage(kMail));
}

TEST(LobbyPages, PlayerWhoIsRefusedOrRemovedUsuallyStaysInTheRoomList) {
    InLobby player;
    const struct {
        LOBBY_LAYER_TYPE page;
        const char* room;
        GameClientId game;
        // The defaults refer to the row's own page, so a row with three values expects the player
        // to stay there in both cases. The friends' page differs: a refusal keeps the player on
        // it, a removal leads to the main page.
        LOBBY_LAYER_TYPE afterRefusal = page, afterKick = page;
    } places[] = {
        {kRooms, "room0", GameClient::ThirteenCards},
        {LOBBY_LAYER_FAN_TAN, "room0", GameClient::Fantan, kMain, kMain},
        {LOBBY_LAYER_BIG_2, "room0", GameClient::BigTwo},
        {LOBBY_LAYER_LUMO_MJ_MAIN, "room1", GameClient::Mahjong},
        {LOBBY_LAYER_FRIEND_THEME, "openTable", GameClient::Mahjong, LOBBY_LAYER_FRIEND_THEME, kMain},
    };
    for (const auto& [page, room, game, afterRefusal, afterKick] : places) {
        SCOPED_TRACE(page);
        player.Open(page);
        player.Run(1s);
        // The fault is used up by the first tap, since the second tap on the same room has to
        // succeed without anything being reset.
        player.platform.Fault({.kind = practice::Fault::Refuse, .value = 81, .command = 18});
        player.Tap(room);
        player.AnswerBox();
        player.Run(1s);
        ASSERT_EQ(player.PageType(), afterRefusal);

        // A refusal may have led to the main page, where the room's button can't be tapped.
        if (afterRefusal != page) player.Open(page);
        player.Tap(room);
        // The capture with an initialiser copies the structured binding, which some compilers
        // don't let a lambda capture directly.
        ASSERT_TRUE(player.Await([&, game = game] { return player.user.IsJoined(game); }));
        player.platform.Kick("ana");
        // The text must mention the administrator, so that no other box is mistaken for the notice
        // of the removal.
        EXPECT_THAT(player.AnswerBox(), HasSubstr("管理員"));
        player.Run(1s);
        ASSERT_EQ(player.PageType(), afterKick);
    }
}

TEST(LobbyPages, OnlyTheStoreAndThePlayersRecordsOpenAtAFriendsTable) {
    InLobby player;
    // Only the first row spells out std::pair. The element type is deduced from it, and the other
    // rows are converted to that type.
    for (const auto& [button, page] : {std::pair("DepositSmallBtn", LOBBY_LAYER_DEPOSIT),
                                       {"DepositFavorBtn", LOBBY_LAYER_DEPOSITFAVOR},
                                       {"HeadBtn", LOBBY_LAYER_RECORD}}) {
        SCOPED_TRACE(button);
        player.Open(LOBBY_LAYER_FRIEND_THEME);
        player.Tap("openTable");
        // The node "number" serves as the sign that the player is at the table, here and in the
        // checks below.
        ASSERT_TRUE(player.Await([&] { return player.Find("number"); }));
        for (const char* ignored : {"BackBtn", "FriendRecordBtn", "MoreBtn", "ChangeStarBtn"}) {
            player.Run(500ms);
            player.Tap(ignored);
            EXPECT_TRUE(player.Find("number") && !player.HasBox()) << ignored;
        }
        player.Tap(button);
        EXPECT_TRUE(player.AwaitPage(page));
        EXPECT_TRUE(player.Await([&] { return player.user.IsLeft(GameClient::Mahjong); }, 5s))
            << "the app must leave the friends' table, which would wait for the player";
    }
}

TEST(LobbyPages, ARefusedPageChangesNothing) {
    InLobby player;
    player.Open(kSettings);
    // Each of these types must be answered with the maintenance text, and the page on show must
    // remain the settings.
    for (const int type : {2, 9, 27, 99}) {
        Events::Send(LobbyEvent::kButton, type, 0);
        EXPECT_THAT(player.AnswerBox(), HasSubstr("維修中")) << type;
    }
    // The key is pressed only after all the refusals: if one of them had been recorded as the
    // current page, the way back would start from a page that was never shown.
    player.Back();
    EXPECT_TRUE(player.AwaitPage(kMain)) << "the back key must still reach the visible page";
}

TEST(LobbyPages, StoreOpensOnlyAfterTheCurrentPageHasSlidIn) {
    InLobby player;
    player.Open(kSettings);
    TraceLines trace;
    Events::Send(LobbyEvent::kSwitchLayer, player.Page());
    Events::Send(LobbyEvent::kDeposit);
    // No time has run since the two events, and 4 is the store's type, so the request must still
    // be waiting.
    EXPECT_FALSE(trace.Has(", type:4,"));
    player.Run(2s);
    // Exactly one change is expected: the waiting request must be neither lost nor carried out
    // twice.
    EXPECT_EQ(trace.Count("m_currentType:0, type:4,"), 1);
}

TEST(LobbyPages, TheDaysFirstEntryBeginsWithTheNews) {
    InLobby player({.firstOfDay = true});
    EXPECT_EQ(player.PageType(), LOBBY_LAYER_NEWS);
    EXPECT_FALSE(player.Menu()->IsFree());
    player.Back();
    player.AnswerBox();
    ASSERT_TRUE(player.AwaitPage(kMain));
    EXPECT_TRUE(player.Await([&] { return player.Menu()->IsFree(); }));

    // The news has been seen, so a second entry on the same day must go straight to the main page.
    player.SignOut();
    player.SignIn("ana");
    EXPECT_EQ(player.PageType(), kMain);
}

TEST(LobbyPages, PopoversShowOneAfterAnother) {
    InLobby player;
    Replace("Lua/Broken.lua", "error('broken')");
    // Four layers are added but only three are expected to show, because the script of the second
    // raises an error. It must not hold up those behind it.
    const std::vector<engine::Strong<PopoverLayer>> layers = {
        PopoverLayer::create(LOBBY_LAYER_GOD_SEND), LuaPopoverLayer::create({LOBBY_LAYER_GOLDEN_PIG, "Broken", "Lua/Broken.lua"}),
        PopoverLayer::create(LOBBY_LAYER_VERIFY_BONUS), PopoverLayer::create(LOBBY_LAYER_RATING_PRIZE)};
    for (const auto& layer : layers) Events::Send(LobbyEvent::kAddPopover, layer.Get());

    std::vector<int> order;
    for (int i = 0; i < 3; ++i) {
        player.Run(500ms);
        const auto shown = player.All<PopoverLayer>();
        // Exactly one layer may be visible at a time; hiding it below makes room for the next.
        ASSERT_EQ(shown.size(), 1u);
        order.push_back(shown[0]->getLayerType());
        shown[0]->Hide();
    }
    EXPECT_THAT(order, ElementsAre(29, 21, 26));

    player.Open(LOBBY_LAYER_FRIEND_THEME);
    // The records are opened twice, to be closed first with their button and then with the back
    // key.
    for (const bool byKey : {false, true}) {
        player.Tap("FriendRecordBtn");
        ASSERT_EQ(player.All<LuaPopoverLayer>().size(), 1u);
        player.Run(500ms);
        player.Picture("friends' records");
        byKey ? player.Back() : player.Tap("close");
        EXPECT_TRUE(player.Await([&] { return player.All<LuaPopoverLayer>().empty(); }));
    }
}

TEST(LobbyPages, FailingScriptIsReportedAndItsPageCloses) {
    InLobby player;
    const struct {
        LOBBY_LAYER_TYPE type;
        // The two scripts fail in different ways: the first raises an error when it runs, while
        // the second is an incomplete statement that Lua can't even compile.
        const char *script, *text, *message;
    } cases[] = {
        {LOBBY_LAYER_STARAGENT, "Lua/Mall/StarLayer.lua", "error('broken')", "此項目目前維修中"},
        {LOBBY_LAYER_FRIEND_THEME, "Lua/FriendTheme/FriendThemeLayer.lua", "if torn", "好友廳目前維修中"},
    };
    for (const auto& [type, script, text, message] : cases) {
        Replace(script, text);
        player.Open(type);
        EXPECT_THAT(player.AnswerBox(), HasSubstr(message));
        ASSERT_TRUE(player.AwaitPage(kMain));
    }

    // This replacement has to come last, because each row above ends by waiting for the main page.
    // It takes effect when the back key creates that page again.
    Replace("Lua/LobbyMain/LobbyMainLayer.lua", "error('broken')");
    player.Open(kSettings);
    player.Back();
    EXPECT_EQ(player.AnswerBox(), "啟動大廳失敗。");
    // The bar must still work without the main page, or the player would be stuck.
    player.Tap("bottom13");
    EXPECT_TRUE(player.AwaitPage(kSettings));
}

TEST(LobbyPages, RepeatedPageChangesLeakNoMemory) {
    InLobby player;
    const auto change = [&](int times) {
        // The round has five pages and ends with the main page. The numbers of changes used below
        // are multiples of five, so memory is measured on the same page both times.
        const LOBBY_LAYER_TYPE round[] = {kSettings, LOBBY_LAYER_STARAGENT, kRooms, LOBBY_LAYER_RECORD, kMain};
        for (int i = 0; i < times; ++i) player.Open(round[i % std::size(round)]);
        player.Run(1s);
        player.Forget();
        return test::MemoryInUse();
    };
    // The first series also fills whatever is kept after first use, so only the growth during the
    // second series is judged.
    const std::size_t few = change(test::Runs(10, 20)), many = change(test::Runs(20, 200));
    // The allowance is 65536 bytes. In a series of 200 changes, a leak of 328 bytes in each would
    // already exceed it.
    EXPECT_LT(many, few + 64 * 1024);
}
