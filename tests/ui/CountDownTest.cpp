/*
 * Tests two countdowns, a bar that calls a slot when its time is up and a label that writes the
 * remaining time. Time passes only through app.Run and app.Step, so the tests can stop just before
 * and just after an end. The fixture counts the calls of the slot in a node, which also serves as
 * the slot's target.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/text/Label.h"
#include "support/Headless.h"
#include "support/HostAnswers.h"
#include "ui/effects/CountDownBar.h"
#include "ui/texts/CountDownLabel.h"

using namespace PvMobile;
using namespace std::chrono_literals;

namespace {

struct Counter : engine::Node {
    int calls = 0;
    void Count() { ++calls; }
};

// The order of the members matters: clock and table are added to app, and timeUp points to table.
struct CountDown : testing::Test {
    Headless app;
    CountDownBar& clock = app.Add(CountDownBar::Create());
    Counter& table = app.Add(engine::Make<Counter>());
    engine::Slot timeUp{&table, &Counter::Count};
};

// Taking the calls also removes them, so each count covers the time since the last one.
long Vibrations(HostAnswers& host) {
    const auto calls = host.TakeCalls();
    return std::count(calls.begin(), calls.end(), "UrlConnect.VibrateMobile");
}

}

TEST_F(CountDown, CountsPartsOfSecondsEvenly) {
    clock.Start(1, 7.5f, timeUp, false);
    EXPECT_EQ(clock.GetLeftTime(), 7);
    // 7.5 seconds start as 7, and with 0.1 left the number is still 1. It is 0 only when the time
    // is up.
    app.Run(7.4s);
    EXPECT_EQ(std::pair(clock.GetLeftTime(), table.calls), std::pair(1, 0));
    app.Run(1s);
    EXPECT_EQ(std::tuple(clock.GetLeftTime(), table.calls, clock.IsVisible()), std::tuple(0, 1, false));
}

TEST_F(CountDown, WarnsTheLocalPlayerOnceIfItIsLongEnough) {
    HostAnswers host;
    // Type 0 with 10 seconds warns; 5 seconds are too short, and type 1 never warns here.
    const struct {
        int type;
        float seconds;
        int warnings;
    } cases[] = {{0, 10, 1}, {0, 5, 0}, {1, 10, 0}};
    for (const auto& c : cases) {
        clock.Start(c.type, c.seconds, timeUp, true);
        // 65 % of the time passes without a warning. The next 40 % go beyond the end, so each case
        // also adds one call to the table.
        app.Run(c.seconds * 0.65s);
        EXPECT_EQ(Vibrations(host), 0);
        app.Run(c.seconds * 0.4s);
        EXPECT_EQ(Vibrations(host), c.warnings) << c.type << " " << c.seconds;
    }
    EXPECT_EQ(table.calls, 3);
}

TEST_F(CountDown, IsExtendedAndStopped) {
    clock.Start(1, 3, timeUp, false);
    app.Run(1.5s);
    clock.Extend(4);
    // The 1.5 seconds that are left count as 2, so the new time is 2 + 4 = 6 and not 5.5.
    EXPECT_EQ(clock.GetLeftTime(), 6);
    app.Run(5.9s);
    EXPECT_EQ(table.calls, 0);
    app.Run(0.2s);
    EXPECT_EQ(table.calls, 1);

    clock.Start(0, 1, timeUp, false);
    clock.Stop();
    clock.Start(1, timeUp);  // this countdown is invisible
    clock.Stop();
    app.Run(3s);
    EXPECT_EQ(table.calls, 1);
}

TEST_F(CountDown, CountsInvisiblyAndEndsInTheNextFrameIfItHasNoTime) {
    clock.Start(0.5f, timeUp);
    EXPECT_FALSE(clock.IsVisible());
    app.Run(0.6s);
    EXPECT_EQ(table.calls, 1);
    clock.Start(0, 0, timeUp, true);
    // Even without any time, Start itself doesn't call the slot. The caller can finish its own
    // work first.
    EXPECT_EQ(table.calls, 1);
    app.Step();
    EXPECT_EQ(table.calls, 2);
}

TEST_F(CountDown, CallbackMayStartTheNextCountDownAndItsTargetMayBeGone) {
    int rounds = 0;
    // The slot captures itself by reference, so it must live as long as a countdown may call it.
    engine::Slot again{&table, [&] {
                           if (++rounds < 3) clock.Start(1, 1, again, false);
                       }};
    clock.Start(1, 1, again, false);
    app.Run(2.5s);
    EXPECT_EQ(rounds, 2);
    // A third countdown is running now. Its slot is skipped since the target is gone, but the bar
    // still hides itself at the end.
    table.RemoveFromParent();
    app.Run(2s);
    EXPECT_EQ(rounds, 2);
    EXPECT_FALSE(clock.IsVisible());
}

TEST(CountDownLabel, ShowsTheRemainingTime) {
    Headless app;
    auto& label = app.Add(CountDownLabel::create("", 20));
    const auto text = [&] { return dynamic_cast<engine::Label&>(*label.Children().front()).Text(); };
    EXPECT_EQ(label.GetRemainTime(), 2147483s);
    EXPECT_EQ(text(), "");

    // 90061 seconds are 25 hours, 1 minute and 1 second. The format with four fields takes a day
    // out of the hours: 1 day and 1 hour.
    label.Start(90061s);
    EXPECT_EQ(text(), "25 : 01 : 01");
    label.SetFormat("%02d天%02d:%02d:%02d");
    label.Start(90061s);
    EXPECT_EQ(text(), "01天01:01:01");
    app.Run(1.1s);
    // 90059.9 seconds are left, and the label cuts off the fraction.
    EXPECT_EQ(text(), "01天01:00:59");

    label.Start(1500ms);
    app.Run(1.6s);
    EXPECT_TRUE(label.IsTimeUp());
    EXPECT_EQ(text(), "00天00:00:00");
}
