#include <gtest/gtest.h>

#include "app/gateway/ServerTime.h"
#include "core/time/TickClock.h"

using namespace std::chrono_literals;
using Velkor::DateTime;

TEST(ServerTime, RunsOnWhateverTheFramesDo) {
    Velkor::TickClock::DriveByHand();
    PvMobile::ServerTime clock;
    const DateTime before = DateTime::Now();
    EXPECT_TRUE(clock.GetTime() >= before && clock.GetTime() <= DateTime::Now()) << "the device's own";

    const DateTime noon = DateTime::Parse("2016-01-31 12:00:00");
    clock.SetTime(noon);
    Velkor::TickClock::Advance(999);
    EXPECT_EQ(clock.GetTime(), noon);
    Velkor::TickClock::Advance(120001);
    EXPECT_EQ(clock.GetTime(), noon + 121s);
}

TEST(ServerTime, NeitherGoesBackNorLeapsForOneAnswer) {
    Velkor::TickClock::DriveByHand();
    PvMobile::ServerTime clock;
    const DateTime noon = DateTime::Parse("2016-01-31 12:00:00");
    const struct {
        DateTime told, shown;
    } answers[] = {
        {noon, noon},
        {noon - 5s, noon},  // long on its way
        {noon + 2s, noon + 2s},
        {DateTime(), noon + 2s},
        {DateTime::MinValue(), noon + 2s},
        {noon + 24h, noon + 2s},
        {noon - 24h, noon + 2s},
        {noon + 24h, noon + 2s},
        {noon + 24h, noon + 24h},  // the second one that says so
        {noon, noon + 24h},
        {noon + 1s, noon + 1s},
    };
    for (const auto& [told, shown] : answers) {
        clock.SetTime(told);
        EXPECT_EQ(clock.GetTime(), shown) << told.ToString();
    }
}
