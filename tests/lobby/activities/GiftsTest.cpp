/*
 * Plays two offers of coins in a running lobby: a gift with a time limit, and the prize for rating
 * the app. The first test builds the gift layer, its menu and its timer on a node of its own, and
 * then lets one gift after another be paid, refused, left unanswered or expire. The second shows
 * the rating layer, repeats its answer and taps the button. Both compare the player's money before
 * and after.
 */
#include <gmock/gmock.h>

#include "app/settings/UserPreferences.h"
#include "engine/widgets/MenuItem.h"
#include "lobby/gifts/GodsendLayer.h"
#include "lobby/gifts/GodsendMenu.h"
#include "lobby/gifts/RatingPrizeLayer.h"
#include "lobby/stage/LobbyStage.h"
#include "models/PokerServiceManager.h"
#include "tests/support/InLobby.h"
#include "ui/layers/MsgBoxMgr.h"

namespace {

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::ServiceFault;

constexpr practice::Address kGifts{Pv2::ServiceType::PokerOperation, 62};

TEST(GiftLayer, AGiftIsPaidRefusedUnansweredOrRunsOut) {
    InLobby player;
    // This node stands in for the gift's usual owner: a tap on the icon reaches RunShow through
    // the menu, and a timer calls MainProcess ten times a second.
    engine::Node* host = engine::Node::Create();
    player.Stage()->AddChild(host, 100);
    GodsendLayer* layer = GodsendLayer::create(*host);
    GodsendMenu* menu = GodsendMenu::create({layer, &GodsendLayer::RunShow});
    host->AddChild(menu);
    host->Every("gift", 0.1f, {layer, &GodsendLayer::MainProcess});
    menu->SetGodsendMenu(true);
    const auto open = [&](std::uint32_t seconds) {
        player.platform.OfferGift("ana", {.amount = 888, .name = L"ｉ幣"}, seconds);
        player.Run(0.5s);
        player.Tap("giftIcon");
        // The claim button may be there before it is enabled, and a tap at that moment would come
        // too early.
        ASSERT_TRUE(player.Await(
            [&] { return player.Find("claimGift") && static_cast<engine::MenuItem*>(player.Find("claimGift"))->IsEnabled(); }));
    };
    const auto closes = [&](auto within) { return player.Await([&] { return !layer->IsVisible(); }, within); };

    const std::uint32_t before = player.Money();
    open(60);
    player.Picture("gift");
    // A tap on the card claims the gift too. The later cases use the button.
    player.Tap("giftCard");
    EXPECT_TRUE(closes(10s));
    EXPECT_EQ(player.Money(), before + 888);

    open(60);
    player.platform.FaultService({ServiceFault::Refuse, kGifts, Pv2::GODSEND_CLAIM, Pv2::GIFT_EXPIRED});
    player.Tap("claimGift");
    EXPECT_EQ(player.AnswerBox(), "禮物已過期。");
    EXPECT_TRUE(closes(1s));

    open(60);
    // No answer will come, so the layer has to close by itself.
    player.platform.FaultService({ServiceFault::Lose, kGifts, Pv2::GODSEND_CLAIM});
    player.Tap("claimGift");
    EXPECT_TRUE(closes(4s));

    // Nobody claims this gift. Half a second or more of its 30 seconds has passed when `open`
    // returns, so waiting 30 seconds covers the rest.
    open(30);
    EXPECT_TRUE(closes(30s));

    // The gift holds message boxes back while it is visible, but not after the connection is lost.
    const std::uint32_t money = player.platform.Money("ana");
    open(60);
    player.Tap("claimGift");
    // The sum starts from the platform's amount, because the claim whose answer was lost may have
    // been paid without the app's knowledge.
    ASSERT_TRUE(player.Await([&] { return player.Money() == money + 888; }));
    ASSERT_TRUE(layer->IsVisible());
    player.platform.SignInElsewhere("ana");
    ASSERT_TRUE(player.Await([&] { return !player.Stage(); }));
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN)) << "the app signs the player in again";
    // A hold on message boxes that outlived the layer would keep this box from showing.
    MsgBoxMgr::GetInstance()->RequestMsgBox(1, "還在");
    EXPECT_EQ(player.AnswerBox(), "還在");
    EXPECT_EQ(player.Money(), money + 888);
}

TEST(RatingInvitation, ShowsTwoRewardsOnceAndPaysForTheRating) {
    InLobby player({.changes = R"({"ratingPrize": {"users": ["ana"]}})"});
    const auto model = Pv2::PokerServiceManager::Instance()->GetRatingPrizeModel();
    const engine::Strong<RatingPrizeLayer> layer = RatingPrizeLayer::Create();
    model->AskHasRatingPrize();
    ASSERT_TRUE(player.AwaitText("好評人氣活動獎勵立即送"));
    player.Run(1s);
    player.Picture("rating");

    // Delivers the result to the layer once more. The rewards must not be listed twice, hence
    // Times(1) below.
    layer->OnRecvRatingPeizeInfo(true, true);
    EXPECT_FALSE(player.Shows("好評人氣活動"));
    EXPECT_THAT(player.Texts(layer), testing::AllOf(testing::Contains("2000 ｉ幣").Times(1), testing::Contains("5 鑽石")));
    EXPECT_FALSE(player.Shows("幸運草"));

    const std::uint32_t before = player.Money();
    player.host.TakeCalls();
    player.Tap("rate");
    // The prize is paid and the button disappears, so the same rating can't be claimed again from
    // this layer.
    EXPECT_TRUE(player.Await([&] { return player.Money() == before + 2000 && !player.Find("rate"); }));
    EXPECT_THAT(player.host.TakeCalls(), testing::Contains(testing::HasSubstr("market://details")));
    EXPECT_TRUE(UserPreferences::Instance()->HasCommentedApp() && UserPreferences::Instance()->HasRejectCommentedApp());
}

}
