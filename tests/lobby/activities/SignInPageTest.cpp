/*
 * Checks the sign-in calendar at two levels. The Attendance tests build a table by hand and ask
 * for month length, month and day states at given moments. The SignInPage tests drive the lobby
 * page through InLobby against a simulated platform, whose clock, service, lag and lost answers
 * they control, and compare what the page shows with the money and the model's table. Most wait
 * for the calendar through OpenCalendar, then set a fault or lag just before the step it is meant
 * to hit.
 */
#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "lobby/signin/Attendance.h"
#include "lobby/signin/SignInLayer.h"
#include "models/PokerServiceManager.h"
#include "practice/wire/Lag.h"
#include "tests/support/InLobby.h"
#include "ui/lists/BaseTableView.h"

namespace {

using namespace PvMobile;
using namespace std::chrono_literals;
using Velkor::DateTime;

constexpr practice::Address kCalendar{Pv2::ServiceType::ZynRefill, 71};
constexpr char kFebruary[] = R"({"start": "2031-02-03 07:00:00"})";  // the next day is in the same month

// The month's length is carried by the table itself: entries below days get reward type 1, the
// rest 0. TableOf(28) therefore stands for a 28-day month whatever the date is.
Pv2::ATTENDANCE_TABLE_INFO TableOf(std::size_t days, std::uint8_t signs = 0) {
    Pv2::ATTENDANCE_TABLE_INFO table;
    for (std::size_t day = 0; day < table.days.size(); ++day) table.days[day].rewardType = day < days ? 1 : 0;
    table.signedCount = signs;
    return table;
}

// The wait comes first so that the page opens with data already in the model. A failed ASSERT
// leaves only this helper, and the calling test goes on.
void OpenCalendar(InLobby& player) {
    ASSERT_TRUE(player.Await([] { return Pv2::PokerServiceManager::Instance()->GetSignInModel()->GetIsHaveSigninData(); }));
    player.Open(LOBBY_LAYER_SIGNIN);
}

TEST(Attendance, KnowsTheMonthsLength) {
    for (const int days : {28, 29, 30, 31}) EXPECT_EQ(Attendance(TableOf(days), DateTime::Now()).GetNumberOfDays(), days);
}

TEST(Attendance, DayChangesAtSixOnThePlatformsClockInEveryTimeZone) {
    // clang-format off
    constexpr struct {
        const char* time;
        int month, today;
    } kMoments[] = {
        {"2019-03-05 05:59:59", 3, 4},
        {"2019-03-05 06:00:00", 3, 5},
        {"2019-03-10 02:30:00", 3, 9},   // Los Angeles had no such hour
        {"2019-04-01 05:59:59", 3, 31},  // London's summer time had just begun
        {"2019-04-01 06:00:00", 4, 1},
        {"2020-03-01 05:59:59", 2, 29},
        {"2021-01-01 05:59:59", 12, 31},
    };
    // clang-format on
    for (const char* zone : {"Asia/Taipei", "Asia/Tokyo", "Pacific/Auckland", "Europe/London", "America/Los_Angeles"}) {
        // Changing the variable is not enough, as the C library may keep the old zone until tzset
        // reads it again.
        setenv("TZ", zone, 1);
        tzset();
        for (const auto& [time, month, today] : kMoments) {
            SCOPED_TRACE(std::string(zone) + ", " + time);
            // Signs the first days of the month and asks for the one after them. Indexes start at
            // 0, so with today = 4, three signs give index 3, the 4th, which is open, and four
            // signs give index 4, the 5th, which is not yet.
            const auto stateAfter = [&](int signs) {
                return Attendance(TableOf(31, static_cast<std::uint8_t>(signs)), DateTime::Parse(time)).GetRewardStateByIndex(signs);
            };
            EXPECT_EQ(Attendance(TableOf(31), DateTime::Parse(time)).Month(), month);
            EXPECT_EQ(stateAfter(today - 1), Attendance::DAY_OPEN);
            // After 31 signs there is no next day in the table to ask about.
            if (today < 31) EXPECT_EQ(stateAfter(today), Attendance::DAY_NOT_YET);
        }
    }
}

TEST(SignInPage, TodayIsSignedOnceAndPaid) {
    InLobby player({.changes = kFebruary});
    OpenCalendar(player);
    // Only the start of the touch is sent, so the reward's hint is checked while the finger is
    // still down.
    engine::Input::InjectTouch(engine::Input::Phase::Began, player.Find("day10")->NodeToWorld({60, 60}));
    player.Run(0.2s);
    EXPECT_TRUE(player.Shows("遊戲虛擬寶物"));
    player.Picture("signin");
    engine::Input::InjectTouch(engine::Input::Phase::Ended, player.Find("day10")->NodeToWorld({60, 60}));

    player.platform.FaultService({practice::ServiceFault::Refuse, kCalendar, Pv2::SIGN_IN_S2U_SPENT});
    // The player can try again without a new calendar.
    player.platform.FaultService({practice::ServiceFault::Lose, kCalendar, Pv2::SIGN_IN_S2U_TABLE});
    player.Tap("signToday");
    EXPECT_EQ(player.AnswerBox(), "獲得獎勵失敗，請稍後再試。");

    // Read after the refused attempt, so the sums below count only what successful signing pays.
    const std::uint32_t before = player.Money();
    player.Tap("signToday");
    EXPECT_TRUE(player.AwaitText("獲得 200 ｉ幣"));
    player.Tap("todaysTick");
    player.Run(0.5s);
    player.Picture("signin-signed");
    player.Tap("BtnMemo");
    EXPECT_TRUE(player.AwaitText("累計登入"));
    player.Picture("signin-rules");
    player.Tap("rules");
    EXPECT_FALSE(player.Shows("累計登入"));

    player.SignOut();
    player.SignIn("ana");
    OpenCalendar(player);
    // After a new login the signed state has to come from the platform's calendar, not from what
    // the page remembered.
    EXPECT_FALSE(player.Find("signToday"));
    EXPECT_EQ(player.Money(), before + 200);

    // On the next day, all answers are lost. The prize is still paid, and only once.
    player.platform.Forward(24h);
    ASSERT_TRUE(player.Await([&] { return player.Find("signToday"); }));
    player.platform.FaultService({.kind = practice::ServiceFault::Lose, .address = kCalendar, .times = 0});
    // With the answers lost the button stays, so the same day can be tapped twice. The second wait
    // may pass on the money from the first tap, which is why the platform's own balance is
    // compared after leaving the page: 200 for the first day and 300 for the second.
    for (int tap = 0; tap < 2; ++tap) {
        player.Tap("signToday");
        EXPECT_TRUE(player.Await([&] { return player.Money() == before + 200 + 300; }));
    }
    player.Tap("BtnBack");
    EXPECT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    EXPECT_EQ(player.platform.Money("ana"), before + 200 + 300);
    player.platform.ClearFaults();
    player.Open(LOBBY_LAYER_SIGNIN);
    EXPECT_TRUE(player.Await([&] { return !player.Find("signToday"); }, 2s)) << "the page requests the calendar when it opens again";
}

TEST(SignInPage, OpensAfterALoginDuringWhichItsServiceWasAway) {
    InLobby player({.user = ""});
    player.platform.SwitchService(kCalendar.service, false);
    player.SignIn("ana");
    player.Run(3s);  // the calendar that the platform sends by itself is lost
    player.platform.SwitchService(kCalendar.service, true);
    // The helper waits for the data before it opens the page, so the calendar must be fetched
    // without the page asking for it.
    OpenCalendar(player);
    EXPECT_TRUE(player.Find("signToday"));
}

TEST(SignInPage, NewDayCanBeSignedEvenIfItsAnnouncementWasLost) {
    InLobby player({.changes = kFebruary});
    OpenCalendar(player);
    player.Tap("signToday");
    ASSERT_TRUE(player.Await([&] { return player.Find("todaysTick"); }));
    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    player.platform.FaultService({.address = kCalendar, .times = 0});
    player.platform.Forward(24h);
    player.Run(3s);
    player.platform.ClearFaults();
    // The lag makes the calendar requested on opening arrive clearly later than the page itself,
    // which the touch below depends on.
    practice::Lag::Set(1000, 1000);
    player.Open(LOBBY_LAYER_SIGNIN);
    ASSERT_TRUE(player.Await([&] { return player.Find("signToday"); }, 2s));
    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));

    // The same calendar arrives again while a finger is on the button.
    player.Open(LOBBY_LAYER_SIGNIN);
    // The button is looked up without waiting, so it must come from the table already kept. The
    // position is taken once, because the release must count even if the arriving calendar has
    // rebuilt the button meanwhile.
    const engine::Vec2 place = player.Find("signToday")->NodeToWorld({60, 60});
    const std::uint32_t before = player.Money();
    engine::Input::InjectTouch(engine::Input::Phase::Began, place);
    player.Run(2s);
    engine::Input::InjectTouch(engine::Input::Phase::Ended, place);
    EXPECT_TRUE(player.Await([&] { return player.Money() > before; }, 3s));
}

TEST(SignInPage, SignedDayIsNotOfferedAgainBeforeTheNextCalendarArrives) {
    InLobby player({.changes = kFebruary});
    OpenCalendar(player);
    player.platform.FaultService({.address = kCalendar, .command = Pv2::SIGN_IN_S2U_NEW_TABLE});
    player.Tap("signToday");
    ASSERT_TRUE(player.Await([&] { return player.Find("todaysTick"); }));
    player.Tap("BtnBack");
    ASSERT_TRUE(player.AwaitPage(LOBBY_LAYER_MAIN));
    practice::Lag::Set(3000, 3000);
    player.Open(LOBBY_LAYER_SIGNIN);
    // No waiting here: under this lag the requested calendar is still on its way, so the tick must
    // come from what the client kept from the answer.
    EXPECT_TRUE(player.Find("todaysTick") && !player.Find("signToday"));
}

TEST(SignInPage, RepeatedTapsOverASlowConnectionSignOnce) {
    InLobby player({.changes = kFebruary});
    player.Run(2s);
    practice::Lag::Set(1500, 1500);
    OpenCalendar(player);
    // Taps follow faster than answers come back, so several fall into one wait. The loop ends only
    // when the button disappears.
    for (; player.Find("signToday"); player.Run(0.3s)) player.Tap("signToday");
    // Leaves time for a late refusal, which would open a box.
    player.Run(3s);
    EXPECT_FALSE(player.HasBox()) << "the page has signed the day twice, and the platform has refused the second time";
    EXPECT_TRUE(player.Find("todaysTick"));
}

TEST(SignInPage, SignDuringAnOutageDoesNotDelayTheNextOne) {
    InLobby player({.changes = kFebruary});
    OpenCalendar(player);
    player.platform.SwitchService(kCalendar.service, false);
    player.Run(0.5s);
    player.Tap("signToday");
    EXPECT_THAT(player.AnswerBox(), testing::HasSubstr("伺服器忙碌中"));
    player.platform.SwitchService(kCalendar.service, true);
    player.Run(0.5s);
    const std::uint32_t before = player.Money();
    player.Tap("signToday");
    // The short limit is the point: a page still waiting for the failed attempt would miss it.
    EXPECT_TRUE(player.Await([&] { return player.Money() > before; }, 2s));
}

TEST(SignInPage, ShowsASignedDayEvenIfAllAnswersAreLost) {
    InLobby player({.changes = kFebruary});
    OpenCalendar(player);
    player.platform.FaultService({.address = kCalendar, .times = 0});
    player.Tap("signToday");
    player.Run(2s);
    player.platform.ClearFaults();
    // Nobody taps or reopens the page after the faults end, so the signed state must arrive
    // without the player's help.
    EXPECT_TRUE(player.Await([&] { return !player.Find("signToday"); }, 15s));
}

TEST(SignInPage, NewCalendarMayArriveBeforeTheAnswer) {
    InLobby player;
    OpenCalendar(player);
    const auto model = Pv2::PokerServiceManager::Instance()->GetSignInModel();
    player.platform.FaultService({practice::ServiceFault::Lose, kCalendar, Pv2::SIGN_IN_S2U_SPENT});
    player.Tap("signToday");
    ASSERT_TRUE(player.Await([&] { return model->GetTable().signedToday; }));
    const auto count = player.Texts(player.Find("count"));
    // The lost answer is handed to the model by hand once the calendar already includes the sign,
    // which fixes the order. It must not add the same day to the count again.
    model->OnCommand(Pv2::Command(Pv2::SIGN_IN_S2U_SPENT, Pv2::tagMjServerCoinSpendDetail{.spendType = Pv2::kSpendTypeSignIn}));
    player.Run(100ms);
    EXPECT_EQ(player.Texts(player.Find("count")), count);
}

TEST(SignInPage, AWholeMonthBringsFourWeeksAndFullAttendance) {
    InLobby player;
    // Moves to an absolute time, so the seconds spent waiting between claims do not add up over
    // the month.
    const auto turnTo = [&](const DateTime& time) { player.platform.Forward(time - player.platform.Now()); };
    // This must land on the 1st and after six, since the loop adds up to days - 1 whole days and
    // has to stay within that month.
    const DateTime first = player.platform.Now().EndOfMonth() + 36h;
    const int days = static_cast<int>(first.EndOfMonth().Day());
    OpenCalendar(player);
    turnTo(first);
    ASSERT_TRUE(player.Await([&] { return player.Texts(player.Find("monthTitle")).at(0) == std::to_string(first.Month()); }));
    BaseTableView& table = *player.All<BaseTableView>().back();
    const auto claim = [&](const std::string& name, int week) {
        table.ScrollToIndex(static_cast<std::size_t>(week), false);
        // A reference, so that it follows the model's table as answers arrive, while before holds
        // copied values to compare with. Waiting for the change keeps one claim from running into
        // the next.
        const Pv2::ATTENDANCE_TABLE_INFO& kept = Pv2::PokerServiceManager::Instance()->GetSignInModel()->GetTable();
        ASSERT_TRUE(player.Await([&] { return player.Find(name); }));
        const auto before = std::pair(kept.signedCount, kept.extraRewardMask);
        player.Tap(name);
        ASSERT_TRUE(player.Await([&] { return std::pair(kept.signedCount, kept.extraRewardMask) != before; })) << name;
    };
    for (int day = 0; day < days; ++day) {
        if (day > 0) turnTo(first + day * 24h);
        claim("signToday", day / 7);
        if (day == 13) player.Picture("signin-week");
        // Rows are weeks, counted from 0: day 6 claims week1 in row 0 and day 27 claims week4 in
        // row 3. Days 29 to 31 complete no further week.
        if (day % 7 == 6) claim("week" + std::to_string(day / 7 + 1), day / 7);
    }
    const int diamonds = player.user.GetUserClient()->GetDiamond();
    claim("wholeMonth", 4);
    EXPECT_TRUE(player.Await([&] { return player.user.GetUserClient()->GetDiamond() == diamonds + 30; }));
    EXPECT_THAT(player.Texts(), testing::Contains("已領取"));
    player.Picture("signin-month");
    // Five bits for five extra rewards: four weeks and the whole month.
    EXPECT_EQ(Pv2::PokerServiceManager::Instance()->GetSignInModel()->GetTable().extraRewardMask, 0b11111);
}

}
