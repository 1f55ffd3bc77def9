/*
 * Tests buying coins and diamonds through the store page, the limited offer and the quick
 * recharge, and at the end how store results and receipts are handled. A purchase needs a login
 * code from the platform first; then the client calls the host, and the test answers in the host's
 * place. The order sent to the platform brings the coins, while the result told to the client only
 * reports how the payment went. Tests vary the order, number and timing of these two, and then
 * compare the balance with the platform's order book.
 */
#include "app/AppHooks.h"
#include "app/settings/UserPreferences.h"
#include "app/store/StorePurchase.h"
#include "engine/system/Http.h"
#include "lobby/avatar/AvatarLoader.h"
#include "lobby/store/AppStoreProvider.h"
#include "lobby/store/CollapseView.h"
#include "lobby/store/DepositCell.h"
#include "lobby/store/DepositModelAndroid.h"
#include "models/missions/DepositFavorModel.h"
#include "net/link/LinkCommands.h"
#include "practice/services/store/Store.h"
#include "tests/support/InLobby.h"
#include "tests/support/TraceLines.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

namespace {

const std::string kOffer = "com.orvel.sorvanta.offer_150";
const std::string kProductsPage = "/common/receive/Product/GetProducts.aspx";
// `kBaseAndBonus` is what the offer brings: the 16000 coins that the store sells for the same price, and a bonus of 8000.
constexpr std::uint32_t kAnasMoney = 100000, kBaseAndBonus = 24000;

/// A player in the lobby. The test takes the part of the host's store.
struct Buyer : InLobby {
    using InLobby::InLobby;

    /// Returns the arguments of all calls of this host method so far.
    std::vector<std::string> Calls(const std::string& method) {
        // Taking the calls empties the host's list, so they are collected in `m_calls`. Otherwise
        // a question about one method would lose the calls of another.
        for (std::string& call : host.TakeCalls()) m_calls.push_back(std::move(call));
        std::vector<std::string> arguments;
        for (const std::string& call : m_calls) {
            // The space keeps a method from matching a longer name that begins with it. `method`
            // may include a first argument too, as in "GaManager.SendEvent AvatarChanger".
            if (call.starts_with(method + " ")) arguments.push_back(call.substr(method.size() + 1));
        }
        return arguments;
    }
    std::vector<std::string> Purchases() { return Calls("UrlConnect.sendRequestPurchase"); }
    // Returns at once if there was any earlier purchase. To wait for a further one, compare the
    // number of purchases before and after.
    bool AwaitPurchase() {
        return Await([&] { return !Purchases().empty(); });
    }

    // Tells the platform that the latest purchase was paid. A login code and a purchase must have
    // been recorded, because back() needs a non-empty list. The same number means the same order
    // again, so a second purchase needs another number.
    void SendOrder(const std::string& number = "1") {
        practice::web::Request order{.method = "POST", .path = "/store/order"};
        order.form = {{"lc", Calls("UrlConnect.setUserLC").back()}, {"product", Purchases().back()}, {"order", number}};
        platform.Run([&](practice::Hub& hub) { EXPECT_EQ(hub.AnswerPage(order).status, 200); });
    }
    // Tells the client how the latest purchase ended: 0 is success, and the tests use 1 for a
    // declined payment. It brings no coins by itself.
    void TellResult(int code = 0) { GetAppHooks().storeAnswered(code, "", {Purchases().back(), "", ""}); }

    // Lists the points of each order that the platform has booked, so a second booking shows up
    // even when the balance looks right.
    std::vector<std::uint32_t> PointsInTheBook() {
        std::vector<std::uint32_t> points;
        platform.Run([&](practice::Hub& hub) {
            for (const auto& [number, order] : hub.Find<practice::Store>()->Orders()) points.push_back(order.points);
        });
        return points;
    }

    // Confirms whatever box is open before each check, since a message box could otherwise keep
    // the awaited state from being reached.
    bool AwaitThroughBoxes(const std::function<bool()>& condition) {
        return Await([&] {
            if (Find("boxOk")) Tap("boxOk");
            return condition();
        });
    }

    void OpenOffer() {
        Tap("DepositFavorBtn");
        ASSERT_TRUE(AwaitPage(LOBBY_LAYER_DEPOSITFAVOR));
    }
    // Spoils the platform's reply that carries the login code, so it must be set before the tap
    // that requests one. With Delay the value is in milliseconds; with Refuse the tests use 0 for
    // an empty code and 1 for a refusal.
    void FaultLoginCode(practice::Fault::Kind kind, std::uint32_t value) {
        platform.Fault({.kind = kind, .value = value, .command = Pv2::B2U_REPLY_LC_ENCODE});
    }
    /// Requests a login code for something else, and waits for the answer.
    void AskForALoginCode() {
        const std::uint8_t picture[] = {0x89, 'P', 'N', 'G'};
        // Uploading an avatar needs a login code as well. A purchase that was given up but is
        // still waiting would seize this code, and the extra 200 ms give it time to show.
        AvatarLoader::GetInstance()->UploadImage(picture);
        ASSERT_TRUE(Await([&] { return !Calls("GaManager.SendEvent AvatarChanger").empty(); }));
        Run(200ms);
    }
    // Show() returns false while it has nothing to offer, so it is repeated until it succeeds.
    bool AwaitRecharge(int missing) {
        return Await([&] { return CollapseView::GetInstance()->Show(missing, "", true); });
    }

private:
    std::vector<std::string> m_calls;
};

struct Case {
    const char* name;
    void (*play)(Buyer&);
};
// The name becomes part of the test's name, so it may hold only letters and digits and must be
// unique within its list.
std::string NameOf(const testing::TestParamInfo<Case>& info) { return info.param.name; }
void PrintTo(const Case& one, std::ostream* out) { *out << one.name; }

// Inserts the texts without escaping them, so a caller can pass CDATA as the name.
std::string Product(const char* currency, const char* amount, const char* name) {
    return Velkor::Sprintf("<Product><CurrencyID>%s</CurrencyID><Amount>%s</Amount><Point>1</Point><ShortName>%s</ShortName></Product>",
                           currency, amount, name);
}

}

TEST(Store, AProductIsPaidOnItsPageAndItsCoinsArriveOnce) {
    // Records even the most detailed lines, so that the check for the login code further down
    // covers them too.
    TraceLines trace(Velkor::Trace::Verbose);
    Buyer player({.user = "bob"});
    player.Tap("DepositBigBtn");
    ASSERT_TRUE(player.AwaitText("TWD$ 300"));
    player.Picture("store");
    EXPECT_FALSE(player.Shows("USD"));
    player.Tap("product2");
    player.Tap("product1");  // a hasty second tap
    ASSERT_TRUE(player.Await([&] { return !player.Calls("WebviewMgr.LoadWebWithJava").empty(); }));

    // Does what the host's web view would do.
    const std::string call = player.Calls("WebviewMgr.LoadWebWithJava").front(), url = call.substr(0, call.find(' '));
    // Amount 90 and 9300 coins belong to product2, which shows that the second tap didn't replace
    // the first.
    EXPECT_THAT(url, HasSubstr("%26q_dAmount%3d90.000000%26q_nPoint%3d9300%26"));
    EXPECT_THAT(engine::Http::Fetch(*engine::HttpRequest::Create(url)).body, HasSubstr("bob：9300ｉ幣"));
    const std::string code = player.Calls("UrlConnect.setUserLC").front();
    const auto pay = [&](const char* points) {
        practice::web::Request form{.method = "POST", .path = "/Games/Mobile/Brisk/android/Bank/ChoiceChannel.aspx"};
        form.form = {{"lc", code}, {"q_strCurrencyID", "TWD"}, {"q_dAmount", "90.000000"}, {"q_nPoint", points}, {"order", "7"}};
        player.platform.Run([&](practice::Hub& hub) { hub.AnswerPage(form); });
    };
    // All three payments carry order number 7. The first claims 930000 points for a price of 90
    // and must bring nothing; the third repeats the second. Only 9300 coins are added, which makes
    // 14300.
    for (const char* points : {"930000", "9300", "9300"}) pay(points);
    EXPECT_TRUE(player.Await([&] { return player.Money() == 5000 + 9300; }));
    EXPECT_THAT(player.PointsInTheBook(), ElementsAre(9300));
    EXPECT_EQ(player.platform.Money("bob", Pv2::CurrencyType::Diamond), 10u) << "the news promise these diamonds for the first order";
    EXPECT_FALSE(trace.Has(code));

    EXPECT_FALSE(player.AwaitText("恭喜您獲得", 5s)) << "the payment page would cover the message";
    player.Back();  // closes only the payment page
    EXPECT_TRUE(player.AwaitText("恭喜您獲得 9300", 300ms));
    EXPECT_EQ(player.PageType(), LOBBY_LAYER_DEPOSIT);
    player.Tap("BtnBack");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

    player.platform.SignInElsewhere("bob");
    ASSERT_TRUE(player.Await([&] { return !player.Stage(); }));
    EXPECT_TRUE(player.AwaitText("恭喜您獲得 10 顆鑽石")) << "the player hadn't read this message yet";
    player.SignOut();
    player.SignIn("bob");
    EXPECT_FALSE(player.AwaitText("恭喜您獲得", 5s)) << "this news must not appear again after the next login";
}

TEST(Store, ATapThatWasIgnoredBuysNothingLater) {
    Buyer player({.user = "bob"});
    player.Open(LOBBY_LAYER_DEPOSIT);
    player.FaultLoginCode(practice::Fault::Delay, 1000);
    player.Tap("product0");
    player.Run(100ms);
    player.Tap("product1");
    ASSERT_TRUE(player.Await([&] { return !player.Calls("WebviewMgr.LoadWebWithJava").empty(); }));
    player.Tap("BtnBack");
    // Touches the first cell near its left edge, in the cell's own coordinates. Neither this nor
    // the return to the page may start the purchase of product1, which was tapped while the code
    // for product0 was still on its way.
    player.app.Tap(player.All<DepositCell>().front()->NodeToWorld({5, 100}));
    player.Run(2s);
    EXPECT_EQ(player.Calls("WebviewMgr.LoadWebWithJava").size(), 1);
}

TEST(Store, AfterAnEmptyLoginCodeNothingIsSoldUntilThePageOpensAgain) {
    Buyer player({.user = "bob"});
    const auto buy = [&] {
        player.Tap("product0");
        player.Run(1s);
        return player.Calls("WebviewMgr.LoadWebWithJava").size();
    };
    player.Open(LOBBY_LAYER_DEPOSIT);
    player.FaultLoginCode(practice::Fault::Refuse, 0);
    // buy() returns the total so far, so a sum of 0 means that neither tap opened the payment
    // page. After the page has been opened again, the total of 1 comes from the last tap alone.
    EXPECT_EQ(buy() + buy(), 0);
    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    player.Open(LOBBY_LAYER_DEPOSIT);
    EXPECT_EQ(buy(), 1);
}

TEST(Store, PlayerWhoGetsNoLoginCodeCanBuyAgainAfterTheBackKey) {
    Buyer player({.user = "bob"});
    player.Open(LOBBY_LAYER_DEPOSIT);
    player.FaultLoginCode(practice::Fault::Refuse, 1);
    player.Tap("product0");
    player.Run(20s);
    player.Back();
    // Unlike after an empty login code, the page needn't be opened again: product1 is bought on
    // the very page where product0 got no answer.
    player.AnswerBox(false);  // the player stays on the page
    player.Tap("product1");
    EXPECT_TRUE(player.Await([&] { return !player.Calls("WebviewMgr.LoadWebWithJava").empty(); }));
}

TEST(Store, EmptyStoreSaysWhyAndOpensAgain) {
    Buyer player({.user = "bob"});
    constexpr char kNoAnswer[] = "商店沒有回應", kNothing[] = "目前沒有商品";
    // A failed request, an empty body, broken XML and a page that isn't a product list all count
    // as no answer. Only a well-formed empty list means that there are no products. The last list
    // has a name in CDATA and an amount that isn't a number, and shows just one price.
    const struct {
        practice::web::Answer answer;
        std::string text;
        std::size_t products = 0;
    } lists[] = {
        {{503, ""}, kNoAnswer},
        {{200, ""}, kNoAnswer},
        {{200, "<XML><Product>"}, kNoAnswer},
        {{200, "<html><body>請登入</body></html>"}, kNoAnswer},
        {{200, "<XML/>"}, kNothing},
        {{200, "<XML>" + Product("TWD", "30", " <![CDATA[3000 ｉ幣]]>") + Product("TWD", "x", "b") + Product("TWD", "90", "c") + "</XML>"},
         "3000",
         1},
    };
    for (const auto& [answer, text, products] : lists) {
        SCOPED_TRACE(answer.body);
        player.platform.Page(kProductsPage, [answer = answer](const auto&) { return answer; });
        player.Tap("DepositBigBtn");
        EXPECT_TRUE(player.AwaitText(text, 3s));
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_DEPOSIT));
        EXPECT_EQ(std::ranges::count_if(player.Texts(), [](const std::string& text) { return text.starts_with("TWD$"); }), products);
        player.Tap("BtnBack");
        ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
        player.Run(1s);
    }
}

TEST(Store, AChangedPriceShowsAfterTwoMinutes) {
    Buyer player({.user = "bob"});
    DepositModelAndroid model(player.user.GetUserClient());
    const auto firstPrice = [&] {
        model.RequestProductList(Pv2::PrizeKind::Diamond, false);
        std::vector<Pv2::ProductInfo> products;
        // The model takes in the answer only when Process() is called, so each check calls it
        // first. If no list arrives, the price is 0.
        player.Await([&] { return model.Process(), !model.IsNeedUpdateProductList(Pv2::PrizeKind::Diamond); });
        return model.GetProductList(Pv2::PrizeKind::Diamond, products, false) ? products.at(0).price : 0;
    };
    EXPECT_EQ(firstPrice(), 30);
    player.platform.Page(kProductsPage,
                         [](const auto&) { return practice::web::Answer{200, "<XML>" + Product("TWD", "33", "a") + "</XML>"}; });
    // After 119 s the old list still counts as fresh. One more second makes 120 s, and from then
    // on it must be requested again.
    Velkor::TickClock::Advance(119000);
    EXPECT_FALSE(model.IsNeedUpdateProductList(Pv2::PrizeKind::Diamond));
    Velkor::TickClock::Advance(1000);
    EXPECT_EQ(firstPrice(), 33);
}

TEST(Offer, OfferCountsDownAndGivesWayToTheStoreButtonWhenItIsBought) {
    Buyer player({.changes = R"({"store": {"offers!": [{"id": "x", "price": 150, "bonus": 8000, "seconds": 7390}]}})"});
    // 7390 s are 123 min 10 s, so this text appears after about 6 s, and the page's 123 min 1 s
    // about 3 s later. Seeing both proves that the button and the page count down.
    ASSERT_TRUE(player.AwaitText("123 : 04 "));
    EXPECT_FALSE(player.Find("DepositBigBtn"));
    player.Picture("offer-button");
    player.OpenOffer();
    ASSERT_TRUE(player.AwaitText("123分 01秒"));
    player.Picture("offer");
    for (const char* text : {"NT 150", "16000", "24000", "+50%"}) EXPECT_TRUE(player.Shows(text)) << text;

    player.Tap("buyOffer");
    ASSERT_TRUE(player.AwaitPurchase());
    // A declined payment must leave the offer open, so that the same purchase can still be
    // completed below.
    player.TellResult(1);
    player.Run(1s);
    EXPECT_EQ(player.PageType(), LOBBY_LAYER_DEPOSITFAVOR);  // the payment was declined

    player.SendOrder();
    player.TellResult();
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    // 100000 + 16000 + 8000 = 124000 coins.
    EXPECT_TRUE(player.Await([&] { return player.Money() == kAnasMoney + kBaseAndBonus && !player.Find("DepositFavorBtn"); }));
    EXPECT_TRUE(player.Find("DepositBigBtn"));
}

TEST(Offer, VipHasAnotherPageAndMustConfirmToLeaveIt) {
    Buyer player({.user = "vip"});
    player.OpenOffer();
    player.Run(1s);
    player.Picture("offer-vip");
    player.Tap("closeOffer");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("確定要離開嗎"));
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    EXPECT_THAT(player.Purchases(), IsEmpty());
}

// When each of these functions is called, the host's store is open for the offer.
const Case kPaidOnce[] = {
    {"TheOfferRunsOutMeanwhile",
     [](Buyer& player) {
         // The offer lasts 10 s and its page closes by itself. The order comes 2 s after that and
         // must still bring the bonus.
         ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
         player.Run(2s);
         player.SendOrder();
         player.TellResult();
     }},
    {"HeGoesToATableAtOnce",
     [](Buyer& player) {
         player.Open(LOBBY_LAYER_POKER_13);
         player.Tap("room0");
         ASSERT_TRUE(player.Await([&] { return player.Find("playStage"); }));
         player.SendOrder();
         player.TellResult();
         player.platform.Kick("ana");
     }},
    {"TheLinkBreaksBeforeTheResult",
     [](Buyer& player) {
         player.platform.SignInElsewhere("ana");
         // The order reaches the platform while another client has taken over the account, so the
         // coins must be there after the next login.
         player.SendOrder();
         ASSERT_TRUE(player.AwaitThroughBoxes([&] { return !player.Stage(); }));
         // The login stage signs the player in again by itself.
         player.TellResult();
     }},
    {"TheOfferServiceIsAway",
     [](Buyer& player) {
         // The service is switched off before the order arrives, so the payout can't depend on it.
         player.platform.SwitchService(Pv2::ServiceType::PokerOperation, false);
         player.Run(500ms);
         player.SendOrder();
         player.TellResult();
     }},
    {"OrderAndResultComeTwice",
     [](Buyer& player) {
         for (int i = 0; i < 2; ++i) {
             // Both rounds use the default order number 1, so the platform gets the same order
             // twice.
             player.SendOrder();
             player.TellResult();
             player.Run(500ms);
         }
     }},
    {"BuyIsTappedTwice",
     [](Buyer& player) {
         player.Tap("buyOffer");
         // A real host would refuse the second request.
         player.Await([&] { return player.Purchases().size() == 2; });
         player.SendOrder();
         player.TellResult();
     }},
};

// Each case runs as a test of its own with a new Buyer, so no orders or coins carry over.
struct PaidOffer : testing::TestWithParam<Case> {};
INSTANTIATE_TEST_SUITE_P(, PaidOffer, testing::ValuesIn(kPaidOnce), NameOf);

TEST_P(PaidOffer, IsPaidOutOnceWithItsBonus) {
    Buyer player({.changes = R"({"store": {"offers!": [{"id": "x", "price": 150, "bonus": 8000, "seconds": 10}]}})"});
    player.OpenOffer();
    player.Tap("buyOffer");
    ASSERT_TRUE(player.AwaitPurchase());
    GetParam().play(player);
    // Waits for any gain rather than the exact sum. The 2 s that follow give a second payout time
    // to arrive, and only then are the balance and the single booking of 24000 compared.
    EXPECT_TRUE(player.AwaitThroughBoxes([&] { return player.Money() > kAnasMoney; }));
    player.Run(2s);
    EXPECT_EQ(player.Money(), kAnasMoney + kBaseAndBonus);
    EXPECT_THAT(player.PointsInTheBook(), ElementsAre(kBaseAndBonus));
}

TEST(Offer, NextOfferAppearsInTheNextLobbyButNeverTheOneJustBought) {
    Buyer player({.changes = R"({"store": {"offers!": [{"id": "x", "price": 150, "bonus": 8000, "seconds": 600}]}})"});
    const auto buy = [&] {
        const std::size_t before = player.Purchases().size();
        player.OpenOffer();
        player.Tap("buyOffer");
        ASSERT_TRUE(player.Await([&] { return player.Purchases().size() > before; }));
    };
    // Waits 3 s before looking, so that a button has time to appear or to vanish. Both answers are
    // then reliable.
    const auto isOffered = [&] { return player.Run(3s), player.Find("DepositFavorBtn") != nullptr; };

    buy();
    player.SignOut();
    player.SignIn("vip");
    ASSERT_TRUE(isOffered());
    // The latest purchase is Ana's, but "vip" is signed in now. The result mustn't take away this
    // player's offer.
    player.TellResult();
    EXPECT_TRUE(isOffered()) << "this player has bought nothing";
    player.SignOut();
    player.SignIn("ana");
    EXPECT_FALSE(isOffered()) << "the player has just bought this offer, but the platform hasn't got the order yet";

    player.SignOut();
    player.SendOrder();
    player.SignIn("ana");
    ASSERT_TRUE(isOffered()) << "the next offer must appear, although it sells the same product";
    player.Run(10s);
    buy();
    // The product is the same as before, so only the new number makes this a second order.
    player.SendOrder("2");
    player.TellResult();
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    EXPECT_FALSE(isOffered()) << "the third offer must not appear before the next lobby";
    player.SignOut();
    player.SignIn("ana");
    ASSERT_TRUE(isOffered());
    // Repeats the result of the purchase that is already finished. It names the same product as
    // the offer now shown, which must not be taken for sold.
    player.TellResult();
    EXPECT_TRUE(isOffered()) << "the offer must stay, although the store reports its result twice";
}

// Expects the box that appears when no usable login code arrives in time. The purchase must be
// over from then on.
void TapBuyAndBeToldOfNoAnswer(Buyer& player) {
    player.OpenOffer();
    player.Tap("buyOffer");
    EXPECT_THAT(player.AnswerBox(), HasSubstr("購買服務無回應"));
}

// Each case taps a buy button and then loses the purchase before a usable login code arrives.
// Nothing may remain waiting that the next code could set off.
const Case kNothingBought[] = {
    {"TheLoginCodeIsRefused",
     [](Buyer& player) {
         player.FaultLoginCode(practice::Fault::Refuse, 1);
         TapBuyAndBeToldOfNoAnswer(player);
     }},
    {"TheLoginCodeIsEmpty",
     [](Buyer& player) {
         player.FaultLoginCode(practice::Fault::Refuse, 0);
         TapBuyAndBeToldOfNoAnswer(player);
     }},
    {"TheLoginCodeIsLate",
     [](Buyer& player) {
         // The code comes after 11 s, when the client must already have given up.
         player.FaultLoginCode(practice::Fault::Delay, 11000);
         TapBuyAndBeToldOfNoAnswer(player);
     }},
    {"ThePlayerLeavesBeforeTheLoginCodeArrives",
     [](Buyer& player) {
         player.OpenOffer();
         player.FaultLoginCode(practice::Fault::Delay, 2000);
         player.Tap("buyOffer");
         player.Back();
         player.AnswerBox();
         ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
         // Gives the delayed code time to arrive while the lobby's main page is open.
         player.Run(2s);
     }},
    {"AnotherAccountSignsInBeforeTheLoginCodeArrives",
     [](Buyer& player) {
         ASSERT_TRUE(player.AwaitRecharge(100));
         player.FaultLoginCode(practice::Fault::Refuse, 1);
         player.Tap("buyRecharge");
         player.SignOut();
         player.SignIn("vip");
     }},
};

struct Purchase : testing::TestWithParam<Case> {};
INSTANTIATE_TEST_SUITE_P(, Purchase, testing::ValuesIn(kNothingBought), NameOf);

// The upload brings a working login code after the lost purchase. Any purchase recorded now would
// have been started by that code.
TEST_P(Purchase, DoesNotStartWithTheNextLoginCode) {
    Buyer player;
    GetParam().play(player);
    player.AskForALoginCode();
    EXPECT_THAT(player.Purchases(), IsEmpty());
}

TEST(QuickRecharge, UnansweredPurchaseDoesNotReplaceALaterOne) {
    Buyer player;
    ASSERT_TRUE(player.AwaitRecharge(100));
    player.FaultLoginCode(practice::Fault::Refuse, 1);
    player.Tap("buyRecharge");
    player.OpenOffer();
    player.Tap("buyOffer");
    ASSERT_TRUE(player.AwaitPurchase());
    // The exact list matters: the recharge got no login code, so it may appear neither instead of
    // the offer nor beside it.
    EXPECT_THAT(player.Purchases(), ElementsAre(kOffer));
}

TEST(QuickRecharge, OffersTheNextLargerProductThanTheOneThatSuffices) {
    Buyer player({.user = "poor"});
    // The limits are tested from both sides: 6000 missing coins lead to 16000, and 6001 already to
    // 68000, although 16000 would cover them. Likewise 59000 leads to 120000, not 68000.
    const std::pair<int, const char*> cases[] = {{1, "16000"}, {6000, "16000"}, {6001, "68000"}, {59000, "120000"}, {500000, "800000"}};
    for (const auto& [missing, coins] : cases) {
        ASSERT_TRUE(player.AwaitRecharge(missing));  // each offer replaces the one before
        EXPECT_EQ(std::ranges::count(player.Texts(), coins), 1) << missing;
    }
    player.Picture("recharge");
    player.Tap("closeRecharge");
    EXPECT_FALSE(player.Find("quickRecharge"));

    ASSERT_TRUE(player.Await([] { return CollapseView::GetInstance()->ShowWithDiamond(9000, true); }));
    EXPECT_TRUE(player.Shows("90"));
    player.Tap("buyRecharge");
    ASSERT_TRUE(player.AwaitPurchase());
    EXPECT_THAT(player.Purchases(), ElementsAre("com.orvel.RORoz2diamond_90"));
    CollapseView::GetInstance()->ShowWithDiamond(1, true);
    player.Tap("moreRecharge");
    EXPECT_TRUE(player.AwaitText("1200鑽石"));
    player.Picture("store-diamonds");
    // Must come last, because no recharge is offered once this preference is set.
    UserPreferences::Instance()->SetKeyAndValue("IsAppleTest", true);
    EXPECT_FALSE(CollapseView::GetInstance()->Show(1, "", true));
}

TEST(QuickRecharge, TheNextAccountIsOfferedItsOwnProducts) {
    Buyer player({.user = "poor"});
    ASSERT_TRUE(player.AwaitRecharge(1));
    player.SignOut();  // with the offer open

    // From now on, the only product is named after the account that requests the list.
    player.platform.Page(kProductsPage, [](const practice::web::Request& request) {
        const std::string product =
            "<Product><CurrencyID>TWD</CurrencyID><Amount>77</Amount><Point>1</Point><ShortName>7700ｉ幣</ShortName>"
            "<ProductID>for.hide_" +
            request.Field("q_nMemberNo") + "</ProductID></Product>";
        return practice::web::Answer{200, "<XML>" + product + "</XML>"};
    });
    player.SignIn("bob");
    EXPECT_FALSE(player.Find("quickRecharge"));
    // The product's name contains the account id from the request. A list kept from the account
    // before would therefore give another name in the final check.
    ASSERT_TRUE(player.AwaitRecharge(1));
    EXPECT_TRUE(player.Shows("7700"));
    player.Tap("buyRecharge");
    ASSERT_TRUE(player.AwaitPurchase());
    EXPECT_THAT(player.Purchases(), ElementsAre("for.hide_" + std::to_string(player.user.GetAccountId())));
}

TEST(AppStoreProvider, ReportsPurchasesToTheStorePageOnlyWhileItIsOpen) {
    InLobby player;
    const TraceLines lines;
    player.Open(LOBBY_LAYER_DEPOSIT);
    AppStoreProvider::PurchaseResponds();
    player.Open(LOBBY_LAYER_MAIN);
    player.Run(1s);
    // The store page has been left by now, so this second report must not reach it, and the count
    // stays at 1.
    AppStoreProvider::PurchaseResponds();
    EXPECT_EQ(lines.Count("DepositView::PurchaseResponds()"), 1);
}

TEST(AppStoreProvider, KeepsOneValidReceiptForEachProductOfThisAccount) {
    AppStoreProvider::s_purchaseName = "ana";
    // A key is the account's name, a comma and the product. "b" repeats a product, "c" belongs to
    // another account, "d" is one character over the 7000 allowed, and the key of "e" has 4 + 252
    // = 256 characters, which is too long. "f" has exactly 7000 and is kept, so the refused "d"
    // hasn't taken the place for gems.
    const std::pair<std::string, std::string> receipts[] = {
        {"ana,coins", "a"},
        {"ana,coins", "b"},
        {"bob,gems", "c"},
        {"ana,gems", std::string(7001, 'd')},
        {"ana," + std::string(252, 'e'), "e"},
        {"ana,gems", std::string(7000, 'f')},
    };
    for (const auto& [key, receipt] : receipts)
        AppStoreProvider::PrepareReceipt(key.data(), receipt.data(), static_cast<int>(key.size()), static_cast<int>(receipt.size()));
    std::string kept;
    // Joins the first letter of each kept receipt. The table is static and is read as a whole, so
    // it must be empty when this test starts.
    for (const AppStoreRequestEntry& entry : AppStoreProvider::s_receiptTable) kept += entry.receipt[0];
    EXPECT_EQ(kept, "af");
}
