/*
 * Checks what a player can get apart from the games: timed gifts, the prize for a rating, the
 * daily diamonds of a VIP and the bonus for a verified phone. Several tests claim more often than
 * may be paid and then look at the balance, which must show a single payment. After a sign-in the
 * models are fetched again from the manager, because offers depend on the player.
 */
#include <gmock/gmock.h>

#include "lobby/gifts/VerifyBonusLayer.h"
#include "models/offers/DiamondVIPModel.h"
#include "models/offers/GodsendModel.h"
#include "models/offers/RatingPrizeModel.h"
#include "models/offers/VerifyBonusModel.h"
#include "tests/support/Treasury.h"

using namespace Pv2;
using namespace testing;
using namespace std::chrono_literals;

namespace {

struct GiftMenu : GodsendModelCallbacks {
    void OnRecvGiftInfo() override { ++offers; }
    void OnGiftTimeUp() override { ++timeUps; }
    int offers = 0, timeUps = 0;
};

}

TEST(Gift, IsAnnouncedOnceAndPaidOnce) {
    SignedIn player({.user = "lucky", .changes = R"({"gift": {"seconds": 3600}})"});
    const auto model = player.manager.GetGodsendModel();
    GiftMenu menu;
    model->SetCallback(&menu);
    model->AskHaveGift();
    player.Settle();
    EXPECT_EQ(menu.offers, 1);
    EXPECT_TRUE(model->GetIsGiftTime());
    // Both claims leave before anything is settled. The balance of 100888 shows that the gift of
    // 888 was paid once.
    model->RequestRecvGift();
    model->RequestRecvGift();
    model->AskHaveGift();
    player.Settle();
    player.platform.OfferGift("lucky", {.amount = 1}, 29);  // too short to be shown
    player.Settle();
    EXPECT_FALSE(model->IsRecvGiftNotice());
    EXPECT_EQ(menu.offers, 1);
    EXPECT_EQ(model->GetResult(), GIFT_GIVEN);
    EXPECT_EQ(player.Money(), 100888u);
}

TEST(Gift, RunsOutOnceAndALateClaimIsRefused) {
    SignedIn player({.faster = 20});
    const auto model = player.manager.GetGodsendModel();
    GiftMenu menu;
    model->SetCallback(&menu);
    player.Settle();
    // Long enough to be shown, unlike the 29 seconds in the test above.
    player.platform.OfferGift("ana", {.amount = 500}, 31);
    ASSERT_TRUE(player.Await([&] { return menu.timeUps > 0; }, 100s));
    EXPECT_FALSE(model->GetIsGiftTime());
    // Goes further past the end, to show that the time-up isn't announced again and that the claim
    // comes too late.
    player.platform.Forward(2s);
    player.Settle();
    model->RequestRecvGift();
    player.Settle();
    EXPECT_EQ(menu.timeUps, 1);
    EXPECT_EQ(model->GetResult(), GIFT_EXPIRED);
    EXPECT_EQ(player.Money(), 100000u);
}

TEST(RatingPrize, IsPaidOnceForAnAccountAndOnceForADevice) {
    SignedIn player({.user = "", .changes = R"({"ratingPrize": {"users": ["*"], "prizes!": [{"amount": 7}]}})"});
    // The rows build on one another. Ana is paid on device 1, then refused on device 2 because of
    // her account, and bob is refused on device 1 because of the device. Bob is still paid on
    // device 2, so a refused claim uses up neither the account nor the device.
    const struct {
        const char* user;
        std::uint64_t device;
        std::uint32_t paid;
    } kRatings[] = {{"ana", 1, 7}, {"ana", 2, 0}, {"bob", 1, 0}, {"bob", 2, 7}};
    for (const auto& [user, device, paid] : kRatings) {
        SCOPED_TRACE(std::string(user) + " on " + std::to_string(device));
        player.SignIn(user);
        Treasury treasury(player);
        // Must be read after the sign-in, because ana and bob have separate balances.
        const std::uint32_t before = player.Money();
        const auto model = player.manager.GetRatingPrizeModel();
        model->Init(100, device, "");
        model->AskHasRatingPrize();
        model->RequestRatingPrize();
        player.Settle();
        EXPECT_EQ(model->prizeInfo.kind, paid ? RatingPrizeInfo::Both : RatingPrizeInfo::None);
        EXPECT_EQ(player.Money(), before + paid);
    }
}

TEST(DiamondVip, AMemberClaimsOnceADay) {
    SignedIn player({.user = "vip"});
    const auto model = player.manager.GetDiamondVIPModel();
    EXPECT_FALSE(model->IsHaveVIPActivity());
    // Asked for once, before the loop: on the second day the prize must become available without
    // another request.
    model->RequestDiamondVIPInfo();
    for (const std::uint32_t diamonds : {1005, 1010}) {
        player.Settle();
        EXPECT_TRUE(model->IsHavePrizeCanGet());
        model->RequestDiamondVIPPrize();
        model->RequestDiamondVIPPrize();
        player.Settle();
        EXPECT_FALSE(model->IsHavePrizeCanGet());
        // A day adds 5 diamonds to the first 1000, although two claims are sent.
        EXPECT_EQ(player.platform.Money("vip", CurrencyType::Diamond), diamonds);
        player.platform.Forward(24h);
    }
}

TEST(VerifyBonus, IsOfferedOnlyToUnverifiedPlayers) {
    SignedIn player({.changes = R"({"accounts": [{"name": "bob", "verified": false}]})"});
    player.manager.GetVerifyBonusModel()->RequestBonusInfo();
    // Nothing is settled before this check, so the state must be known as soon as the request
    // returns.
    EXPECT_EQ(player.manager.GetVerifyBonusModel()->GetState(), VerifyBonusModel::State::NothingToClaim);

    player.SignIn("bob");
    player.manager.GetVerifyBonusModel()->RequestBonusInfo();
    player.Settle();
    EXPECT_EQ(player.manager.GetVerifyBonusModel()->GetState(), VerifyBonusModel::State::Received);
    EXPECT_EQ(PvMobile::VerifyBonusLayer::ServiceOffer().bonusValue, 3000u);
}

TEST(VerifyBonus, IsPaidOnceForTheVerificationOfAPhone) {
    SignedIn player;
    Treasury treasury(player);
    // Opens the page twice with the player's login code. The balance is 103000 after both visits,
    // so the second one pays nothing.
    for (int time = 0; time < 2; ++time) {
        player.platform.Run([](practice::Hub& hub) {
            practice::web::Request check{.method = "GET", .path = "/Games/Mobile/Brisk/InGame/Verify/SMSBulk.aspx"};
            check.query = {{"lc", hub.GetPlayer("ana").LoginCode()}};
            EXPECT_EQ(hub.AnswerPage(check).status, 200);
        });
        player.Settle();
        EXPECT_EQ(player.Money(), 103000u);
    }
}
