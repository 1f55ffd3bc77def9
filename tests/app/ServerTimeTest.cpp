#include <gtest/gtest.h>

#include "app/gateway/ServerTime.h"
#include "tests/support/Headless.h"

using namespace std::chrono_literals;
using Velkor::DateTime;

TEST(ServerTime, RunsOnByItself) {
    Headless app;
    PvMobile::ServerTime clock;
    const auto run = [&](std::chrono::duration<double> time) {
        for (int i = 0; i < time.count() * 30; ++i) {
            app.Step(1.0f / 30);
            clock.Process();
        }
    };
    const DateTime start = DateTime::Now();
    run(2s);
    EXPECT_LE(clock.GetTime(), DateTime::Now());  // the device's own
    EXPECT_GE(clock.GetTime() + std::chrono::seconds(1), start);

    const DateTime noon = DateTime::Parse("2016-01-31 12:00:00");
    clock.SetTime(noon);
    run(0.9s);
    EXPECT_EQ(clock.GetTime(), noon);
    run(0.2s);
    EXPECT_EQ(clock.GetTime(), noon + std::chrono::seconds(1));
    clock.SetTime(noon, DateTime::MinValue());
    clock.SetTime(noon, DateTime());
    clock.SetTime(DateTime());
    EXPECT_EQ(clock.GetTime(), noon + std::chrono::seconds(1));

    clock.SetTime(noon + std::chrono::hours(5), noon);
    const auto ahead = clock.GetTime() - DateTime::Now();
    EXPECT_TRUE(ahead >= std::chrono::seconds(5 * 3600 - 2) && ahead <= std::chrono::hours(5)) << ahead.ToString();
}
