/*
 * Checks the models that belong to the player: the sign-in calendar, avatars and titles. Small
 * listeners record the callbacks, so that a test can compare their order and number with what it
 * expects. `Signer` wraps a sign-in as a call that waits for its outcome, and the calendar tests
 * move the platform's clock across days and into the next month. The last test keeps models beyond
 * the sign-out and expects their requests to be stopped.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "models/offers/VerifyBonusModel.h"
#include "models/player/AvatarChangerModel.h"
#include "models/player/SignInModel.h"
#include "models/player/TitleSystemModel.h"
#include "tests/support/SignedIn.h"
#include "tests/support/TraceLines.h"

using namespace Pv2;
using namespace testing;
using namespace std::chrono_literals;

namespace {

/// A world that starts at this hour on a day of February 2031.
std::string February(int day, int hour) {
    const Velkor::DateTime start = Velkor::DateTime::FromDate(2031, 2, static_cast<unsigned>(day)) + std::chrono::hours(hour);
    // A day pays 1. Of the five extras, the first pays 100 and the fifth 5000. Those between are
    // empty, so the later weeks of the month have nothing to give.
    return R"({"signIn": {"days!": [{"amount": 1}], "extras!": [{"amount": 100}, {}, {}, {}, {"amount": 5000}]}, "start": ")" +
           start.ToString() + "\"}";
}

struct Signer : SignInModelCallbacks {
    explicit Signer(SignedIn& player) : player(player), model(player.manager.GetSignInModel()) {
        EXPECT_TRUE(player.Await([&] { return model->GetIsHaveSigninData(); })) << "the platform must send the calendar without a request";
        model->SetCallback(this);
    }

    /// Returns true if the prize was paid.
    bool Sign(std::uint32_t kind) {
        // Without this, the words of an earlier attempt would end the wait at once.
        heard.clear();
        model->RequestDoSign({.signKind = kind});
        player.Await([&] { return heard == "failed" || heard.ends_with("table"); });
        // `heard` joins the callbacks in the order of their arrival. A paid sign-in must report
        // the spending, the prize and the new table in this order, and a refused one must stop at
        // the first.
        EXPECT_THAT(heard, AnyOf("failed", "spent prize table"));
        return heard != "failed";
    }

    void OnRecvMessageData(tagMjServerCoinSpendDetail detail) override { heard += detail.result == 1 ? "failed" : "spent"; }
    void OnRecvSignInResult(MJ_EXTRA_MESSAGE) override { heard += " prize"; }
    void OnRecvUpdateSigninData(ATTENDANCE_TABLE_INFO) override { heard += " table"; }

    SignedIn& player;
    const std::shared_ptr<SignInModel> model;
    std::string heard;
};

struct AvatarView : AvatarChangerModelCallbacks {
    void OnRecvMultiPlayerAvatar(const std::vector<PlayerAvatar>& players) override { batches.push_back(players.size()); }
    void OnRecvOwnAvatarInfo(OwnAvatarInfo info) override { time = info.time; }
    void OnRecvPurchaseAvatarResult(const bool& bought) override { purchases.push_back(bought); }

    std::vector<std::size_t> batches;
    std::vector<bool> purchases;
    Velkor::DateTime time;
};

}

TEST(SignIn, IsPossibleOnceADayAndEachDayBeginsAtSix) {
    // Five in the morning of the 4th still belongs to the 3rd, because the day changes at six.
    SignedIn player({.changes = February(4, 5)});
    Signer signer(player);
    // Makes the first attempt fail, to show that a refusal doesn't mark the day as signed: the
    // next attempt succeeds.
    player.platform.FaultService({practice::ServiceFault::Refuse, {ServiceType::ZynRefill, 71}, SIGN_IN_S2U_SPENT, 1});
    EXPECT_FALSE(signer.Sign(SIGN_KIND_TODAY));
    EXPECT_FALSE(signer.model->GetIsTodaySignIn());
    EXPECT_TRUE(signer.Sign(SIGN_KIND_TODAY));
    EXPECT_FALSE(signer.Sign(SIGN_KIND_TODAY));
    EXPECT_TRUE(signer.model->GetIsTodaySignIn());

    // The player has missed the 1st and the 2nd of February, and makes up for them with diamonds. The request names no price: the platform
    // knows it.
    for (const bool isPaid : {true, true, false}) EXPECT_EQ(signer.Sign(SIGN_KIND_MAKE_UP), isPaid);
    // The first missed day costs 1 diamond and the second 2. The third attempt finds no day left
    // and costs nothing.
    EXPECT_EQ(player.platform.Money("ana", CurrencyType::Diamond), 50u - 1 - 2);

    AvatarView view;
    player.manager.GetAvatarChangerModel()->SetCallback(&view);
    // Taken before the clock moves, so that the time the client receives must have advanced by at
    // least the hour.
    const Velkor::DateTime later = player.platform.Now() + 1h;
    player.platform.Forward(1h);
    player.Settle();
    EXPECT_GE(view.time, later) << "the client must know the platform's new time";
    EXPECT_FALSE(signer.model->GetIsTodaySignIn());
    EXPECT_TRUE(signer.Sign(SIGN_KIND_TODAY));
    // The four are the 3rd, the two days made up for, and the 4th.
    EXPECT_EQ(signer.model->GetTable().signedCount, 4);
}

TEST(SignIn, WeeksAndTheMonthPayOnceAndANewMonthHasANewTable) {
    SignedIn player({.changes = February(1, 12)});
    Signer signer(player);
    // The index begins at 0, so 28 is the 29th, a day that February 2031 doesn't have.
    EXPECT_EQ(signer.model->GetTable().days[28].rewardType, 0);
    for (int day = 1; day <= 28; ++day) {
        SCOPED_TRACE(day);
        if (day > 1) player.platform.Forward(24h);
        EXPECT_TRUE(signer.Sign(SIGN_KIND_TODAY));
        // Both extras are claimed on each day, so claims that come too early or a second time are
        // covered as well.
        EXPECT_EQ(signer.Sign(SIGN_KIND_WEEK), day == 7);
        EXPECT_EQ(signer.Sign(SIGN_KIND_MONTH), day == 28);
    }
    // Bit 0 stands for the first week and bit 4 for the month, the same places that 100 and 5000
    // have among the extras.
    EXPECT_EQ(signer.model->GetTable().extraRewardMask, 0b10001);
    EXPECT_EQ(player.Money(), 100000u + 28 + 100 + 5000);

    player.platform.Forward(24h);
    player.Settle();
    EXPECT_EQ(signer.model->GetTable().signedCount, 0);
    // Index 30 is the 31st, which exists again in March.
    EXPECT_EQ(signer.model->GetTable().days[30].rewardType, 1);
}

TEST(Avatars, AvatarsOfOthersAreRequestedInTensAndOnlyOnce) {
    SignedIn player;
    const auto model = player.manager.GetAvatarChangerModel();
    AvatarView view;
    model->SetCallback(&view);
    std::vector<std::uint32_t> accounts(25);
    std::iota(accounts.begin(), accounts.end(), 9001);
    for (const bool useCache : {true, true, false}) {
        model->RequestPlayersAvatarId(accounts, useCache);
        player.Settle();
    }
    // The first pass gets 25 accounts in parts of 10, 10 and 5. The second finds them in the cache
    // and reports nothing, and the third goes round the cache and gets all 25 in one batch.
    EXPECT_THAT(view.batches, ElementsAre(10, 10, 5, 25));
    std::uint32_t avatar = 0;
    EXPECT_TRUE(model->GetRankAvatarId(9001, avatar));
    EXPECT_NE(avatar, 0u);
}

TEST(Avatars, BoughtAvatarIsOwnedForItsDays) {
    SignedIn player;
    const auto model = player.manager.GetAvatarChangerModel();
    AvatarView view;
    model->SetCallback(&view);
    model->RequestAvatarSellSetitng();
    model->RequestPurchaseAvatar(3, CurrencyType::Coin);
    model->RequestPurchaseAvatar(3, CurrencyType::Diamond);
    model->RequestPurchaseAvatar(3, CurrencyType::Diamond);  // the player can't afford another one
    player.Settle();
    // The avatar can't be had for coins. The first purchase with diamonds succeeds and leaves too
    // few for the second.
    EXPECT_THAT(view.purchases, ElementsAre(false, true, false));
    AvatarSellSetting setting;
    EXPECT_TRUE(model->GetAvatarSellSetting(3, setting));
    EXPECT_FALSE(model->GetAvatarSellSetting(12, setting)) << "this avatar is listed, but has no price";
    OwnAvatar own;
    EXPECT_TRUE(model->GetOwnAvatar(3, own));
    // After 31 days, the time for which the avatar was bought has run out.
    player.platform.Forward(31 * 24h);
    player.Settle();
    EXPECT_FALSE(model->GetOwnAvatar(3, own));
}

TEST(Titles, NewLevelIsAnnouncedThroughTheGame) {
    SignedIn player({.changes = R"({"titles": {"roundsPerLevel": 2, "toldIn": "Echo"}})"});
    const auto model = player.manager.GetTitleSystemModel();
    model->SetPassCommandHandler(player.Join("Echo1").get());
    // At two rounds for a level, three rounds bring one new level, with a round left over.
    for (int round = 0; round < 3; ++round) player.platform.ReportRound("ana", "Echo1", 100, 0);
    model->RequestTitleList({1002, 2002});
    player.Settle();
    EXPECT_EQ(model->GetLevelAwardInfo().level, 12);
    EXPECT_EQ(model->GetTitle().titleId, 12u);
    EXPECT_THAT(model->GetTitleList(), ElementsAre(Field(&TitleInfo::titleId, 11), Field(&TitleInfo::titleId, TitleInfo::kVip)));
}

TEST(Titles, HaveThePictureOfTheirLevel) {
    // The cases lie on the edges. Titles 11 to 23 share a picture, which makes 13 for a picture,
    // and the fourth ends at 11 + 4 × 13 − 1 = 62. Titles outside this range have an empty name.
    const std::pair<int, const char*> kCases[] = {
        {10, ""}, {11, "Title_Id_1.png"}, {23, "Title_Id_1.png"}, {24, "Title_Id_2.png"}, {62, "Title_Id_4.png"}, {63, ""}};
    for (const auto& [title, picture] : kCases) EXPECT_EQ(TitleSystemModel::GetTitleName(title), picture);
}

TEST(PlayerModels, SendNothingAfterTheSignOut) {
    SignedIn player;
    // The models are fetched before the sign-out, so that the calls below reach those of the
    // player who has left.
    const auto avatars = player.manager.GetAvatarChangerModel();
    const auto signIn = player.manager.GetSignInModel();
    const auto titles = player.manager.GetTitleSystemModel();
    const auto bonus = player.manager.GetVerifyBonusModel();
    player.SignOut();
    // Starts after the sign-out, so that the three lines counted come from the three requests and
    // not from the sign-out itself.
    TraceLines lines;
    signIn->RequestAttendanceData();
    titles->RequestTitle();
    bonus->RequestBonusInfo();
    EXPECT_EQ(lines.Count("not Running"), 3);
    // Adding the three values checks in one line that the account, the diamonds and the gender are
    // all back to 0.
    EXPECT_EQ(avatars->GetAccountId() + avatars->GetDiamond() + avatars->GetGender(), 0u);
}
