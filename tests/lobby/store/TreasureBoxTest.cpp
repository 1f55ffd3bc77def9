/*
 * Plays the lobby's treasure box page as a player would, by tapping named buttons and answering
 * message boxes, while a practice platform supplies the items, recipes and prizes. Most tests
 * start from Collector, which opens the page and offers the two steps that recur: confirming an
 * order, and comparing the screen with the platform's own records. Faults set on the platform
 * change answers that are still to come, so each test sets them before the step that sends the
 * request.
 */
#include "app/names/LobbyEvents.h"
#include "engine/widgets/MenuItem.h"
#include "lobby/finance/VitemCell.h"
#include "lobby/finance/VitemComposeCell.h"
#include "models/PokerServiceManager.h"
#include "models/wire/items/FinanceRecords.h"
#include "models/wire/items/ShopRecords.h"
#include "practice/Hub.h"
#include "practice/services/items/Inventory.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::ServiceFault;
using testing::Contains, testing::HasSubstr;

namespace {

constexpr practice::Address kInventory{Pv2::ServiceType::Inventory}, kFinance{Pv2::ServiceType::Finance};
constexpr practice::Address kShop{Pv2::ServiceType::PokerOperation, 61};

// A player whose treasure box page is open and already names an item, so that tests can tap at
// once. ASSERT macros don't work in a constructor, so a page that fails to load is only recorded
// as a failure and the test goes on.
struct Collector : InLobby {
    explicit Collector(const std::string& changes = {}) : InLobby({.changes = changes}) {
        Open(LOBBY_LAYER_FINANCE);
        EXPECT_TRUE(AwaitText("紅寶石"));
    }

    /// Taps the button, confirms, and returns the message that the player gets then.
    std::string Confirm(const std::string& button) {
        // The first box is the question, whose text is dropped; the second one holds the result. A
        // fault meant for the result has to be set before this call.
        Tap(button);
        AnswerBox();
        Run(100ms);
        return AnswerBox();
    }

    // Switches to the tab with the items, so a test that goes on in another tab must tap that tab
    // again afterwards.
    void ExpectThePlatformsCounts() {
        TapText("寶物");
        std::vector<std::string> held, shown = Texts();
        platform.Run([&](practice::Hub& hub) {
            // The lambda fills `held` by reference and the lines below read it, which relies on
            // Run() returning only after the lambda has ended.
            for (const Pv2::VitemData& stack : hub.Find<practice::Inventory>()->DepotOf(hub.GetPlayer("ana")).Sorted())
                held.push_back("X " + std::to_string(stack.count));
        });
        // Keeps the labels of counts alone, since Texts() returns the page's other texts as well.
        // The order doesn't matter, but repeated values do: two stacks of 3 need two labels "X 3".
        std::erase_if(shown, [](const std::string& text) { return !text.starts_with("X "); });
        EXPECT_THAT(shown, testing::UnorderedElementsAreArray(held));
        EXPECT_EQ(Money(), platform.Money("ana"));
    }
};

// Replaces all recipes with one that turns three of item 1 into one item 3 or, by chance, two of
// item 4. The rate is the percentage for the normal product: 0 always gives the alternative, 100
// never does.
std::string Recipe(int rate) {
    return R"({"inventory": {"recipes!": [{"id": 1, "name": "銀牌", "materials": [{"item": 1, "count": 3}],
        "product": {"item": 3, "count": 1}, "alternative": {"item": 4, "count": 2}, "rate": )" +
           std::to_string(rate) + "}]}}";
}

}

TEST(TreasureBox, SellsItemsAndDescribesAnItemWhileAFingerIsOnIt) {
    Collector player;
    player.Run(1s);
    EXPECT_FALSE(player.Find("sell11"));
    // The point is kept in world coordinates, so that the press and the release hit the same
    // place. The description shows only while the finger is down.
    const engine::Vec2 frame = player.Find("item5")->NodeToWorld({40, 40});
    player.app.Press(frame);
    player.Run(300ms);
    EXPECT_TRUE(player.Shows("火紅耀眼的寶石。"));
    player.Picture("treasure");
    player.app.Release(frame);
    EXPECT_FALSE(player.Find("bubble"));

    EXPECT_THAT(player.Confirm("sell5"), HasSubstr("販賣「紅寶石」成功\n獲得 150 ｉ幣"));
    // Refuses just the next answer to a sale; the orders further down go through again.
    player.platform.FaultService({ServiceFault::Refuse, kInventory, Pv2::INVENTORY_S2U_SOLD});
    EXPECT_THAT(player.Confirm("sell2"), HasSubstr("販賣「銅牌」失敗"));
    player.Tap("sell2");
    player.AnswerBox(false);
    // The player starts with 100000, and only the first sale adds its 150. The refused sale and
    // the declined question leave the money alone.
    EXPECT_EQ(player.Money(), 100150);

    // Two sales before the first answer: each message names its own item.
    player.platform.Fault({.kind = practice::Fault::Delay, .value = 2000});
    // The delay keeps the first result away long enough for the second AnswerBox() to meet the
    // question about sell2 rather than the result of sell5.
    for (const char* item : {"sell5", "sell2"}) {
        player.Tap(item);
        player.AnswerBox();
    }
    EXPECT_THAT(player.AnswerBox(), HasSubstr("販賣「紅寶石」成功"));
    EXPECT_THAT(player.AnswerBox(), HasSubstr("販賣「銅牌」成功"));
    player.ExpectThePlatformsCounts();
    player.Tap("BtnBack");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(TreasureBox, SellsBoxesUntilTheDiamondsRunOutAndThenOpensTheirStore) {
    Collector player(R"({"shop": {"price": 30}})");
    // Code 2 has a text of its own, while 9 gets the general text with the number in brackets.
    for (const auto& [code, text] : {std::pair(2u, "收納盒數量已達上限。"), std::pair(9u, "購買失敗(9)")}) {
        player.platform.FaultService({ServiceFault::Refuse, kShop, Pv2::SHOP_PURCHASE_DEPOT, code});
        EXPECT_THAT(player.Confirm("buyBox"), HasSubstr(text));
    }
    EXPECT_THAT(player.Confirm("buyBox"), HasSubstr("購買收納盒成功"));
    // A box adds 10 cells to the 19 that a player has without one. The new number comes with a
    // later answer, hence the wait.
    EXPECT_TRUE(player.AwaitText("使用格數：6/29"));
    // Confirm() doesn't fit here: the shortage is reported by the very first box, and confirming
    // that one opens the store. One purchase at 30 succeeds and the next doesn't, so the player
    // must start with 30 to 59 diamonds.
    player.Tap("buyBox");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("不足30"));
    EXPECT_TRUE(player.AwaitText("95鑽石"));
}

TEST(TreasureBox, CombinesItemsAndReportsEachKindOfRefusal) {
    Collector player;
    player.TapText("合成");
    player.Run(1s);
    player.Picture("compose");
    // The button of this recipe exists but is disabled. Casting to a reference throws
    // std::bad_cast if the node is of another type, so a wrong node can't pass unnoticed.
    EXPECT_FALSE(dynamic_cast<engine::MenuItem&>(*player.Find("compose3")).IsEnabled());
    // The last code, 77, stands for those without a text of their own; it gets the same general
    // text as 5.
    const std::pair<std::uint32_t, const char*> refusals[] = {
        {2, "空間不足"},       {3, "已超過合成期限"}, {4, "材料未齊全"}, {5, "合成失敗"}, {6, "合成失敗\n請稍後再試"},
        {255, "伺服器忙碌中"}, {77, "合成失敗"},
    };
    for (const auto& [code, text] : refusals) {
        player.platform.FaultService({ServiceFault::Refuse, kInventory, Pv2::INVENTORY_S2U_COMPOSED, code});
        EXPECT_THAT(player.Confirm("compose1"), HasSubstr(text));
    }
    EXPECT_THAT(player.Confirm("compose1"), HasSubstr("恭喜您獲得「銅牌」Ｘ1"));
    // The label shows the number held and the number needed. Had the refused attempts used up
    // materials too, fewer than 8 would be left.
    EXPECT_TRUE(player.Shows("8/3"));
    player.ExpectThePlatformsCounts();
}

// With a rate of 0, the chance of the alternative is 100 percent, so both the question and the
// result are certain and can be compared with fixed texts.
TEST(TreasureBox, MoreValuableAlternativeIsShownAsALuckyHit) {
    Collector player(Recipe(0));
    player.TapText("合成");
    player.Tap("compose1");
    player.Run(1s);
    player.Picture("compose-question");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("合成爆擊 100 ％\n「金牌」(1200 ｉ幣)"));
    EXPECT_THAT(player.AnswerBox(), HasSubstr("合成爆擊\n\n恭喜您獲得「金牌」Ｘ2"));
    player.ExpectThePlatformsCounts();
}

TEST(TreasureBox, LateAnswerStillNamesTheCombinedItem) {
    Collector player(Recipe(100));
    player.TapText("合成");
    player.Tap("compose1");
    // Set while the question is open, because the order is sent only when the player confirms it.
    player.platform.Fault({.kind = practice::Fault::Delay, .value = 13000});
    player.AnswerBox();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("恭喜您獲得「銀牌」"));
    // The late result must be the last message; no second one about a missing answer may follow
    // it.
    player.Run(1s);
    EXPECT_FALSE(player.HasBox());
    player.ExpectThePlatformsCounts();
}

TEST(TreasureBox, SilentServiceEndsTheWaitAndGetsNoFurtherOrders) {
    Collector player;
    player.TapText("合成");
    // Without a command the fault covers the whole service, and with `times` 0 it lasts until
    // ClearFaults(). So the order gets no answer, and neither does the request for the current
    // counts.
    player.platform.FaultService({.address = kInventory, .times = 0});
    player.Tap("compose1");
    player.AnswerBox();
    // Declining keeps the player on the page, which goes on trying to load the data. Confirming
    // the same message during an outage leads back to the main page, as other tests here show.
    EXPECT_THAT(player.AnswerBox(false), HasSubstr("未讀取到寶物與合成資訊"));
    EXPECT_FALSE(dynamic_cast<engine::MenuItem&>(*player.Find("compose1")).IsEnabled()) << "the player's items aren't known yet";
    player.platform.ClearFaults();
    // Only now can the app tell the player how the order ended, since that message refers to the
    // shown counts, which had to be loaded first.
    EXPECT_THAT(player.AnswerBox(), HasSubstr("以現在顯示的數量為準"));
    player.ExpectThePlatformsCounts();
}

namespace {

// One kind of order whose answer gets lost: where to tap, and which answer of which service is
// dropped. `name` becomes part of the test's name.
struct LostAnswer {
    const char* name;
    const char* tab;
    const char* button;
    practice::Address address;
    int command;
    // False for an order that is sent by the tap itself, without a question.
    bool asks = true;
};

struct TreasureBoxWithoutAnswer : testing::TestWithParam<LostAnswer> {};

void Spend(Collector& player, const LostAnswer& lost) {
    player.TapText(lost.tab);
    player.Tap(lost.button);
    // Without this check, AnswerBox() would take the result of a claim for the question, and the
    // caller would miss it.
    if (lost.asks) player.AnswerBox();
}

}

// The app can't know whether an order without an answer was carried out. It has to load the counts
// again before it points to them, so they must match the platform's.
TEST_P(TreasureBoxWithoutAnswer, SaysThatTheShownCountsAreRight) {
    const LostAnswer& lost = GetParam();
    Collector player;
    player.platform.FaultService({ServiceFault::Lose, lost.address, lost.command});
    Spend(player, lost);
    EXPECT_THAT(player.AnswerBox(), HasSubstr("伺服器沒有回應，請以現在顯示的數量為準。"));
    player.ExpectThePlatformsCounts();
}

TEST_P(TreasureBoxWithoutAnswer, SoonReportsAnOutageAndLetsThePlayerLeave) {
    const LostAnswer& lost = GetParam();
    Collector player;
    player.platform.FaultService({ServiceFault::Lose, lost.address, lost.command});
    Spend(player, lost);
    // Switched off after the order is sent, so that the order itself goes out normally but the app
    // can't load the counts again. The shop stays on.
    for (const auto& service : {kInventory, kFinance}) player.platform.SwitchService(service.service, false);
    const bool isClaim = lost.address.service == kFinance.service;
    // Expects the message for every order except the claim. In that case the wait runs for its
    // full 15 seconds, because the text must not appear.
    EXPECT_NE(player.AwaitText("未讀取到寶物與合成資訊", 15s), isClaim)
        << "the tab with the prizes doesn't need the data that this message is about";
    // Confirming the message leaves the page by itself; without a message the player uses the back
    // button. The cast to void gives both branches the same type.
    isClaim ? player.Tap("BtnBack") : void(player.AnswerBox());
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

// Runs both tests above for each of the four orders, which makes eight. GoogleTest accepts only
// letters, digits and underscores in the names, and they must differ.
INSTANTIATE_TEST_SUITE_P(All, TreasureBoxWithoutAnswer,
                         testing::Values(LostAnswer{"Compose", "合成", "compose1", kInventory, Pv2::INVENTORY_S2U_COMPOSED},
                                         LostAnswer{"Sell", "寶物", "sell5", kInventory, Pv2::INVENTORY_S2U_SOLD},
                                         LostAnswer{"BuyBox", "寶物", "buyBox", kShop, Pv2::SHOP_PURCHASE_DEPOT},
                                         LostAnswer{"Claim", "領取專區", "claim", kFinance, Pv2::FINANCE_S2U_GET_RESULTS, false}),
                         [](const auto& info) { return info.param.name; });

TEST(TreasureBox, ClaimsPrizesAndReportsEachKindOfRefusal) {
    Collector player;
    EXPECT_TRUE(player.Find("newPrize"));
    player.TapText("領取專區");
    ASSERT_TRUE(player.AwaitText("無期限"));
    player.Run(1s);
    player.Picture("claim");
    const std::pair<std::uint32_t, const char*> refusals[] = {{1, "收納空間不足"}, {3, "已超過領取期限"}, {6, "已領取"}, {4, "系統忙碌中"}};
    for (const auto& [code, text] : refusals) {
        player.platform.FaultService({ServiceFault::Refuse, kFinance, Pv2::FINANCE_S2U_GET_RESULTS, code});
        player.Tap("claim");
        EXPECT_THAT(player.AnswerBox(), HasSubstr(text));
    }
    player.Tap("claim");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("寶石」2顆 成功"));
    player.ExpectThePlatformsCounts();
    // The comparison above has switched to the tab with the items.
    player.TapText("領取專區");
    player.Tap("claim");
    player.AnswerBox();
    // The second claim takes the last prize, so both its button and the mark for new prizes must
    // be gone.
    EXPECT_FALSE(player.Find("claim"));
    EXPECT_FALSE(player.Find("newPrize"));

    // As after a restart, the app knows no items. The list of claimed prizes opens before the items' names arrive, and adds them later.
    player.SignOut();
    // The manager is a singleton that survives signing out, so its entries are removed one by one,
    // here the numbers 1 to 19.
    for (std::uint32_t item = 1; item < 20; ++item) VitemManager::Instance()->RemoveVitemInfo(item);
    // Loses one answer with the items' descriptions, so that the list opens while the names are
    // still missing. It must be set before the player signs in, as the app may ask for them from
    // then on.
    player.platform.FaultService({ServiceFault::Lose, kInventory, Pv2::INVENTORY_S2U_ATTRIBUTES});
    player.SignIn("ana");
    player.Open(LOBBY_LAYER_COLLECT);
    player.TapText("領取紀錄");
    EXPECT_TRUE(player.AwaitText("2顆"));
}

// Uses InLobby directly, because the page must stay closed until the prize has arrived. The
// platform starts with no waiting prizes, so the one that is found can only be the new one.
TEST(TreasureBox, ShowsAPrizeThatArrivedDuringAnOutage) {
    InLobby player({.changes = R"({"finance": {"waiting!": []}})"});
    player.Run(2s);
    player.platform.SwitchService(kFinance.service, false);
    // The service is off at this moment, so the app can't hear of the prize now and has to learn
    // of it once the service is back.
    player.platform.Give("ana", {.code = "01010006", .amount = 1, .name = L"祖母綠"}, practice::Prize::Waiting);
    player.Run(1s);
    player.platform.SwitchService(kFinance.service, true);
    player.Run(1s);
    player.Open(LOBBY_LAYER_FINANCE);
    player.TapText("領取專區");
    EXPECT_TRUE(player.AwaitText("祖母綠", 3s));
}

TEST(TreasureBox, QuestionsAndRequestsEndWithThePage) {
    Collector player;
    player.Tap("sell5");
    player.Open(LOBBY_LAYER_SYSTEM);
    // The question may close with its page or stay open; in either case it must no longer sell
    // anything. A sale would raise the money to 100150.
    if (player.HasBox()) player.AnswerBox();
    player.Run(1s);
    EXPECT_EQ(player.platform.Money("ana"), 100000);

    player.Open(LOBBY_LAYER_FINANCE);
    player.TapText("合成");
    player.Tap("compose1");
    player.platform.Fault({.kind = practice::Fault::Delay, .value = 3000});
    player.AnswerBox();
    // Changes the page by an event instead of a tap, while the answer to the order is still on its
    // way.
    engine::Events::Send(LobbyEvent::kButton, LOBBY_LAYER_SYSTEM, 0);
    EXPECT_TRUE(player.Await([&] { return player.PageType() == LOBBY_LAYER_SYSTEM; }));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_SYSTEM));  // also waits until the loading view has closed
    // Runs well past the delay of 3 seconds, so the late answer has come by then and must not open
    // a box on the new page.
    player.Run(11s);
    EXPECT_FALSE(player.HasBox());
}

TEST(TreasureBox, ShowsNoItemBeforeItsName) {
    InLobby player;
    // Slows the traffic before the page opens, so that a depot shown too early would be seen
    // without names. The last check doesn't wait: the name must be there together with the number
    // of cells.
    practice::Lag::Set(300, 300);
    player.Open(LOBBY_LAYER_FINANCE);
    ASSERT_TRUE(player.AwaitText("使用格數"));
    EXPECT_TRUE(player.Shows("幸運草"));
}

TEST(TreasureBox, MissingListOfItemsIsReported) {
    // Starts without a user, because the service has to be off before the app first asks for the
    // items.
    InLobby player({.user = ""});
    player.platform.SwitchService(Pv2::ServiceType::Inventory, false);
    player.SignIn("ana");
    player.Open(LOBBY_LAYER_FINANCE);
    EXPECT_TRUE(player.Find("awaited") && !player.Shows("使用格數")) << "the player's items aren't known yet";
    EXPECT_THAT(player.AnswerBox(), HasSubstr("未讀取到寶物與合成資訊"));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
}

TEST(TreasureBox, EmptyDepotShowsWithoutRecipesWhichAreRequestedAgain) {
    // The exclamation mark after a key replaces the platform's list instead of adding to it, so
    // the depot is really empty.
    InLobby player({.changes = R"({"inventory": {"stocks!": []}})"});
    player.platform.FaultService({.address = kInventory, .command = Pv2::INVENTORY_S2U_RECIPES, .times = 0});
    player.Open(LOBBY_LAYER_FINANCE);
    EXPECT_TRUE(player.AwaitText("使用格數：0/19", 2s));
    // The tab with the items needs no recipes, so it must not wait for them; only the other tab
    // shows that it is waiting.
    EXPECT_TRUE(player.Find("buyBox") && !player.Find("awaited"));
    player.TapText("合成");
    EXPECT_TRUE(player.Find("awaited"));
    player.AnswerBox(false);
    player.platform.ClearFaults();
    // Leaving the tab and coming back makes the app ask again. The fault must be gone by then.
    player.TapText("寶物");
    player.TapText("合成");
    EXPECT_TRUE(player.AwaitText("銅牌", 2s));
}

TEST(TreasureBox, ItemWithoutADescriptionDoesNotStopTheOthers) {
    // Without an exclamation mark the entry is added to the existing stocks, so the player still
    // has the items used below.
    Collector player(R"({"inventory": {"stocks": [{"users": ["ana"], "items": [{"item": 99, "count": 1}]}]}})");
    EXPECT_THAT(player.Confirm("sell5"), HasSubstr("成功"));
    EXPECT_FALSE(player.Find("sell99")) << "without a description, the item has no price";
    player.Picture("unknown item");
    player.TapText("合成");
    EXPECT_THAT(player.Confirm("compose1"), HasSubstr("成功"));
}

TEST(TreasureBox, BoughtBoxShowsEvenIfAnAnswerIsLost) {
    Collector player;
    // The page has already loaded the depot, so the lost answer is the one that would show the new
    // box. The app has to ask again without bothering the player.
    player.platform.FaultService({ServiceFault::Lose, kInventory, Pv2::INVENTORY_S2U_DEPOT});
    EXPECT_THAT(player.Confirm("buyBox"), HasSubstr("成功"));
    EXPECT_TRUE(player.AwaitText("使用格數：6/29", 5s));
    EXPECT_FALSE(player.HasBox());
    EXPECT_THAT(player.Confirm("sell5"), HasSubstr("成功"));
}

TEST(TreasureBox, OutageDuringACombinationIsReportedAndThePlayerCanContinueAfterIt) {
    Collector player;
    player.TapText("合成");
    player.Tap("compose1");
    // Goes off between the question and its confirmation, so the order can't be delivered and
    // fails at once.
    player.platform.SwitchService(Pv2::ServiceType::Inventory, false);
    player.AnswerBox();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("伺服器忙碌中"));

    player.platform.SwitchService(Pv2::ServiceType::Inventory, true);
    player.platform.FaultService({ServiceFault::Lose, kInventory, Pv2::INVENTORY_S2U_COMPOSED});
    player.Tap("compose1");
    player.AnswerBox();
    // This time the order is already out and its answer lost, so the app is waiting when the
    // service goes away.
    player.platform.SwitchService(Pv2::ServiceType::Inventory, false);
    EXPECT_TRUE(player.AwaitText("未讀取到寶物與合成資訊", 15s));
    player.platform.SwitchService(Pv2::ServiceType::Inventory, true);
    player.Run(1s);
    // The data is back before the player answers, so confirming the old message doesn't leave the
    // page, and the message about the lost answer can follow.
    player.AnswerBox();
    EXPECT_THAT(player.AnswerBox(), HasSubstr("以現在顯示的數量為準"));
    player.ExpectThePlatformsCounts();
}
