/*
 * Runs the client's prize and item models against a practice platform, and checks money, depot and
 * notices on both sides. Prizes are given on the hub, the client claims or receives them, and a
 * test then lets things settle before it looks. Faults refuse, lose or shorten chosen answers to
 * show that the client asks again without being paid twice. Some tests hand commands to the
 * inventory directly, and the last one drives a claim's timing with a clock moved by hand.
 */
#include <gmock/gmock.h>

#include "models/items/ShoppingCenterModel.h"
#include "models/items/VitemManager.h"
#include "practice/Hub.h"
#include "practice/services/items/Inventory.h"
#include "tests/support/TraceLines.h"
#include "tests/support/Treasury.h"

using namespace Pv2;
using namespace PvMobile;
using namespace testing;
using practice::Prize;
using practice::ServiceFault;

namespace {

constexpr char kAutomatic[] = "自動領取";
using Attained = Treasury::Attained;

Prize Coins(std::uint32_t amount, const std::wstring& name = L"Coins") { return {.amount = amount, .name = name}; }
Prize Item(std::uint32_t id, std::uint32_t count) { return {PrizeCode::Vitem(id).ToString(), count}; }
int Held(std::uint32_t item) { return VitemManager::Instance()->GetVitemCount(item); }

/// The player "bob" owns no items, and has no prizes to claim.
struct Items : Test {
    Items() {
        treasury.Load();
        treasury.inventory->SetNotifyCallback([this](InventoryNotifyResultType type, int value) {
            // Depot notices are left out, so the list holds only the answers to orders.
            if (type != INVENTORY_NOTIFY_DEPOT) told.emplace_back(type, value);
        });
    }

    // A prize given at once goes straight to the player, while a waiting one must be claimed by
    // the client. The work runs on the hub, and the client then gets time to react.
    void Give(const std::vector<Prize>& prizes, Prize::Way way = Prize::AtOnce) {
        player.platform.Run([&](practice::Hub& hub) {
            for (const Prize& prize : prizes) hub.Give(hub.GetPlayer("bob"), prize, way);
        });
        player.Settle();
    }

    void Pass(std::chrono::milliseconds time) {
        const std::uint64_t end = Velkor::TickClock::Now() + time.count();
        // The client goes on working while the time passes, so its repeated requests can happen.
        player.Await([&] { return Velkor::TickClock::Now() > end; }, std::chrono::seconds(100));
        player.Settle();
    }

    /// Checks that the client's own calculations have led to the same stacks as on the platform.
    void ExpectDepotsAlike() {
        // Rows are compared as sets, because the two sides may list their stacks in a different
        // order. Slot and tag count too, so equal totals in different stacks aren't enough.
        const auto sorted = [](const std::vector<VitemData>& stacks) {
            std::set<std::array<std::uint32_t, 4>> rows;
            for (const VitemData& stack : stacks) rows.insert({stack.slot, stack.tag, stack.vitemId, stack.count});
            return rows;
        };
        practice::Depot depot;
        player.platform.Run([&](practice::Hub& hub) { depot = hub.Find<practice::Inventory>()->DepotOf(hub.GetPlayer("bob")); });
        EXPECT_EQ(sorted(treasury.Stacks()), sorted(depot.Sorted()));
    }

    std::vector<PrizeItemContent> Waiting() {
        std::vector<PrizeItemContent> list;
        treasury.finance->GetVItemList(list);
        return list;
    }

    SignedIn player{{.user = "bob", .changes = R"({"seed": 3})", .faster = 20}};
    // Must stay below the player, since members are initialised in the order of their declaration
    // and this one uses it.
    Treasury treasury{player};
    std::vector<std::pair<InventoryNotifyResultType, int>> told;
};

}

TEST(Finance, WaitingPrizesArePaidOnlyAtTheFirstLogin) {
    SignedIn player({.user = "lucky"});
    Treasury treasury(player);
    player.Settle();
    EXPECT_THAT(treasury.attained, ElementsAre(Attained{0, 5000, kAutomatic}, Attained{1, 20, kAutomatic}));
    // Only the first prize is money: 100000 + 5000. The 20 of the other kind don't change it.
    EXPECT_EQ(player.Money(), 105000u);
    EXPECT_EQ(treasury.finance->GetMoneyBeforeAttain(), 100000);
    EXPECT_TRUE(VitemManager::Instance()->m_hasUnclaimedPrize);

    player.SignIn("lucky");
    treasury.Open();
    player.Settle();
    // The second login of the same player brings no new payment, but the claimed prizes are still
    // listed.
    EXPECT_THAT(treasury.attained, SizeIs(2));
    EXPECT_EQ(player.Money(), 105000u);
    std::vector<PrizeItemContent> claimed;
    treasury.finance->GetAlreadyGotVitemList(claimed);
    EXPECT_THAT(claimed, SizeIs(2));

    player.SignIn("bob");
    treasury.Open();
    player.Settle();
    // The list still holds two prizes of the other player, so the call must empty it as well.
    treasury.finance->GetAlreadyGotVitemList(claimed);
    EXPECT_THAT(claimed, IsEmpty());
    EXPECT_FALSE(VitemManager::Instance()->m_hasUnclaimedPrize);
}

TEST(Finance, PrizesArePaidWhenALateServiceBecomesAvailable) {
    SignedIn player({.user = "lucky"});
    player.platform.SwitchService(ServiceType::Finance, false);
    player.Settle();
    Treasury treasury(player);
    player.Settle();
    EXPECT_EQ(player.Money(), 100000u);
    player.platform.SwitchService(ServiceType::Finance, true);
    // Nobody opens the finance model again. The claim must start because the service has appeared.
    EXPECT_TRUE(player.Await([&] { return player.Money() == 105000; }));
}

TEST_F(Items, PrizesAreClaimedUpToSevenAtATimeAndASinglePrizeKeepsItsName) {
    Give(std::vector(9, Coins(100)), Prize::Waiting);
    Give({Coins(1, L"Bonus")}, Prize::Waiting);
    // Nine prizes of 100 make one claim of seven and one of two. Prizes claimed together are
    // reported under the general name, and one claimed alone under its own. The money is 5000 +
    // 700 + 200 + 1.
    EXPECT_THAT(treasury.attained, ElementsAre(Attained{0, 700, kAutomatic}, Attained{0, 200, kAutomatic}, Attained{0, 1, "Bonus"}));
    EXPECT_EQ(player.Money(), 5901u);
}

TEST_F(Items, RefusedPrizesAreClaimedAgainAfterTheOthers) {
    player.platform.FaultService({ServiceFault::Refuse, {ServiceType::Finance}, FINANCE_S2U_GET_RESULTS, GET_PRIZE_ITEM_BILL_DB_FAILED});
    Give(std::vector(9, Coins(100)), Prize::Waiting);
    ASSERT_THAT(treasury.attained, Not(IsEmpty()));
    // The first claim, of seven, is refused, so the two others are paid first. The seven follow
    // later, which makes 5000 + 900.
    EXPECT_EQ(treasury.attained[0].amount, 200);
    Pass(std::chrono::seconds(30));
    EXPECT_EQ(player.Money(), 5900u);
}

TEST_F(Items, ClaimWithALostAnswerIsPaidOnceAndDoesNotBlockOthers) {
    TraceLines lines;
    // The platform has paid the first claim, but the client doesn't learn of it. Its repeated
    // claim is answered as already paid, once, and the money is 5000 + 100 + 20.
    player.platform.FaultService({ServiceFault::Lose, {ServiceType::Finance}, FINANCE_S2U_GET_RESULTS});
    Give({Coins(100)}, Prize::Waiting);
    Give({Coins(20)}, Prize::Waiting);
    Pass(std::chrono::seconds(30));
    EXPECT_EQ(player.Money(), 5120u);
    EXPECT_EQ(lines.Count("GetVitemFailed: GET_PRIZE_ITEM_ALREADY_GOTTEN"), 1);
}

TEST_F(Items, PrizeWaitsUntilABoughtBoxMakesRoomInTheDepot) {
    std::vector<int> results;
    treasury.finance->SetGetItemCallback([&](std::uint8_t result, std::uint32_t) { results.push_back(result); });
    const auto claim = [&](std::uint32_t id) {
        treasury.finance->GetPrizeItem({{id}});
        player.Settle();
    };
    // A stack holds nine, so the first prize fills 19 stacks. That leaves no room, and both prizes
    // of item 5 have to wait.
    Give({Item(1, 19 * 9), Item(5, 2), Item(5, 3)});
    const auto waiting = Waiting();
    ASSERT_THAT(waiting, SizeIs(2));
    claim(waiting[0].id);

    struct : ShoppingCenterModelCallbacks {
        void OnRecvTransactionResult(const TransactionResult& result) override { reasons.push_back(result.reason); }
        std::vector<std::uint32_t> reasons;
    } buyer;
    const auto shop = player.manager.GetShoppingCenterModel();
    shop->SetCallback(&buyer);
    // Gives exactly the price of one box, so the second purchase must fail.
    Give({{PrizeCode::Diamand().ToString(), shop->GetDepotOffer().price}});
    shop->ReqPurchaseDepot();
    shop->ReqPurchaseDepot();
    player.Settle();
    EXPECT_THAT(buyer.reasons, ElementsAre(TransactionResult::Bought, TransactionResult::TooPoor));

    claim(waiting[0].id);  // needs a new stack
    claim(waiting[1].id);  // is added to that stack
    claim(waiting[1].id);
    // Four claims give three results: the repeated one is neither reported nor paid. The item
    // count is 2 + 3.
    EXPECT_THAT(results, ElementsAre(GET_PRIZE_ITEM_CHEST_IS_FULL, GET_PRIZE_ITEM_SUCCESS, GET_PRIZE_ITEM_SUCCESS));
    EXPECT_EQ(Held(5), 5);
    EXPECT_FALSE(VitemManager::Instance()->m_hasUnclaimedPrize);
    ExpectDepotsAlike();
}

TEST_F(Items, PrizesClaimedDuringASilenceArriveInTheDepot) {
    Give({Item(1, 1), Item(5, 1)}, Prize::Waiting);
    const auto waiting = Waiting();
    ASSERT_THAT(waiting, SizeIs(2));
    // This fault lasts until it is cleared, so it covers both claims.
    player.platform.FaultService({.address = {ServiceType::Finance}, .times = 0});
    treasury.finance->GetPrizeItem({{waiting[0].id}});
    Pass(std::chrono::seconds(11));  // the client requests the depot between the two claims
    treasury.finance->GetPrizeItem({{waiting[1].id}});
    Pass(std::chrono::seconds(6));
    player.platform.ClearFaults();
    EXPECT_TRUE(player.Await([] { return Held(1) == 1 && Held(5) == 1; }));
}

TEST_F(Items, ClientAndPlatformAgreeAfterCombiningAndSelling) {
    constexpr std::uint32_t kShard = 1, kCopper = 2, kSilver = 3, kClover = 9, kSure = 1, kRisky = 2;
    // A round uses nine shards: three sure combinations turn three shards each into a copper, and
    // the risky one uses the three coppers. Seven rounds leave one shard of 64.
    Give({Item(kShard, 9 * 7 + 1)});
    for (int round = 0; round < 7; ++round) {
        for (const std::uint32_t recipe : {kSure, kSure, kSure, kRisky}) {
            treasury.inventory->RequestCompose(recipe);
            const std::size_t answers = told.size() + 1;
            // Each combination needs what the one before it made, so its answer must have come
            // first.
            ASSERT_TRUE(player.Await([&] { return told.size() == answers; }));
        }
    }
    player.Settle();
    EXPECT_THAT(told, Contains(Pair(INVENTORY_NOTIFY_COMPOSE_OK_1, 2)));
    EXPECT_EQ(Held(kShard), 1);
    EXPECT_EQ(Held(kCopper), 0);
    // The risky recipe gives either one silver or two clovers, so each of the seven rounds counts
    // as one whichever way it went.
    EXPECT_EQ(Held(kSilver) + Held(kClover) / 2, 7);
    ExpectDepotsAlike();

    treasury.Sell(kShard);
    treasury.Sell(kShard);  // not sent, because the first sale hasn't been answered
    player.Settle();
    EXPECT_EQ(told.back().first, INVENTORY_NOTIFY_SELL_OK);
    EXPECT_EQ(player.Money(), 5020u);
    ExpectDepotsAlike();
}

TEST_F(Items, ASaleTakesFromTheStackThatIsSold) {
    constexpr std::uint32_t kRuby = 5;
    // Eleven rubies make stacks of nine and two. The sale names the slot and tag of the smaller
    // one, so 9 and 1 must remain. Taking from the first stack would leave 8 and 2.
    Give({Item(kRuby, 11)});
    const VitemData smaller = treasury.Stacks().back();
    treasury.inventory->SellPlayerVitem(static_cast<int>(smaller.slot), kRuby, static_cast<int>(smaller.tag));
    player.Settle();
    EXPECT_THAT(treasury.Stacks(), ElementsAre(Field(&VitemData::count, 9), Field(&VitemData::count, 1)));
    ExpectDepotsAlike();
}

TEST_F(Items, ImpossibleOrdersAreRefusedAndChangeNothing) {
    constexpr std::uint32_t kMedal = 11;
    Give({Item(1, 2), Item(3, 3), Item(kMedal, 1)});
    std::vector<SynthesisItemData> recipes;
    treasury.inventory->GetSynthesisItemData(recipes);
    EXPECT_THAT(recipes, AllOf(SizeIs(5), Not(Contains(Field(&SynthesisItemData::recipeId, 6)))))
        << "a recipe whose time is over isn't offered";
    // Recipe 1 needs three shards and there are two. Recipe 6 is over, and 99 doesn't exist. Each
    // refusal has its own number.
    for (const std::uint32_t recipe : {1, 5, 6, 99}) {
        treasury.inventory->RequestCompose(recipe);
        player.Settle();
    }
    treasury.Sell(kMedal);
    player.Settle();
    EXPECT_THAT(told, ElementsAre(Pair(INVENTORY_NOTIFY_COMPOSE_FAIL, 4), Pair(INVENTORY_NOTIFY_COMPOSE_FAIL, 6),
                                  Pair(INVENTORY_NOTIFY_COMPOSE_FAIL, 3), Pair(INVENTORY_NOTIFY_COMPOSE_FAIL, 5),
                                  Pair(INVENTORY_NOTIFY_SELL_FAIL, kMedal)));
    EXPECT_THAT(treasury.Stacks(), SizeIs(3));
    ExpectDepotsAlike();
}

TEST_F(Items, RefusalWithoutAnItemAnswersTheFirstOpenSale) {
    constexpr std::uint32_t kShard = 1, kCopper = 2, kRuby = 5;
    Give({Item(kCopper, 1), Item(kRuby, 1)});
    player.platform.FaultService({.address = {ServiceType::Inventory}, .command = INVENTORY_S2U_SOLD, .times = 0});
    for (const std::uint32_t item : {kRuby, kCopper}) treasury.Sell(item);
    // Both 0 and kNoVitem name no item, so each closes the oldest sale still open: first the ruby,
    // then the copper. The shard belongs to no open sale, so it is reported but mustn't close the
    // copper's.
    for (const std::uint32_t named : {0u, kShard, kNoVitem})  // `kShard` is a late answer to an earlier sale
        treasury.inventory->OnCommand(Command(INVENTORY_S2U_SOLD, VitemSellResult{.vitemId = named}));
    treasury.inventory->Process();
    EXPECT_THAT(told, ElementsAre(Pair(INVENTORY_NOTIFY_SELL_FAIL, kRuby), Pair(INVENTORY_NOTIFY_SELL_FAIL, kShard),
                                  Pair(INVENTORY_NOTIFY_SELL_FAIL, kCopper)));
    // A sale left open would block further trade in its item.
    for (const std::uint32_t item : {kRuby, kCopper}) EXPECT_TRUE(treasury.inventory->CanTrade({ItemTrade::Sell, item}));
}

TEST_F(Items, EmptyStacksAreRemoved) {
    Command list(INVENTORY_S2U_ITEMS, SequenceCommandHeader{1000, true, 2});
    for (const VitemData& stack : {VitemData{1, 1, 0, 2}, VitemData{2, 1, 1, 1}}) list.WriteContent(stack);
    treasury.inventory->RequestCompose(1);
    treasury.inventory->OnCommand(list);
    // The result uses up the stacks of the list before it, so only the new item may remain,
    // without stacks of zero.
    treasury.inventory->OnCommand(Command(INVENTORY_S2U_COMPOSED, ComposeVitemResult{0, {3, 2, 2, 1}, 1}));
    treasury.inventory->Process();
    EXPECT_THAT(treasury.Stacks(), ElementsAre(Field(&VitemData::vitemId, 2)));
}

TEST_F(Items, LostAndTruncatedAnswersAreSoonRequestedAgain) {
    constexpr std::uint32_t kShard = 1;
    Give({Item(kShard, 1)});
    // Forgetting the item makes the client ask for its attributes, so that their loss matters.
    VitemManager::Instance()->RemoveVitemInfo(kShard);
    for (const int answer : {INVENTORY_S2U_ITEMS, INVENTORY_S2U_ATTRIBUTES})
        player.platform.FaultService({ServiceFault::Lose, {ServiceType::Inventory}, answer});
    player.platform.FaultService({ServiceFault::CutShort, {ServiceType::Inventory}, INVENTORY_S2U_DEPOT, 2});
    treasury.Load();
    // Load isn't called again. The client must notice on its own that answers are absent or too
    // short.
    EXPECT_TRUE(player.Await([&] { return treasury.inventory->IsDepotReady() && treasury.inventory->IsDataReady(); }));
    EXPECT_TRUE(player.Await([] { return VitemManager::Instance()->IsVitemInfoExisted(kShard); }));
}

TEST(OpenClaim, PausesBetweenQuestionsGrowToAMinuteAndDiffer) {
    // With this clock an hour passes at once and gives the same times in each run, apart from the
    // random part of the pauses.
    Velkor::TickClock::DriveByHand();
    OpenClaim claim;
    claim.Sent();
    std::vector<int> times;
    for (int second = 1; second <= 3600; ++second) {
        Velkor::TickClock::Advance(1000);
        // A yes also starts the next pause, so each entry is one question.
        if (claim.IsOverdue()) times.push_back(second);
    }
    EXPECT_EQ(times.at(0), 10);
    // Pauses of about a minute make about 60 questions an hour, and the shorter ones at the start
    // add some.
    EXPECT_THAT(times.size(), AllOf(Ge(60u), Le(85u)));
    std::set<int> pauses;
    // Starts at the tenth pause, when the growth is over, so the differences come from chance
    // alone.
    for (std::size_t i = 10; i < times.size(); ++i) pauses.insert(times[i] - times[i - 1]);
    EXPECT_GT(pauses.size(), 3u);

    // Once the answer is there, no amount of time makes the claim overdue.
    claim.TableCame();
    Velkor::TickClock::Advance(3'600'000);
    EXPECT_FALSE(claim.IsOverdue());
}
