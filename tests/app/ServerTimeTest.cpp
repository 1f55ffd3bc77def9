#include <gtest/gtest.h>

#include "app/gateway/ServerTime.h"
#include "core/time/TickClock.h"

using namespace std::chrono_literals;
using Velkor::DateTime;

TEST(ServerTime, KeepsRunningWithoutFrames) {
    Velkor::TickClock::DriveByHand();
    PvMobile::ServerTime clock;
    const DateTime noon = DateTime::Parse("2016-01-31 12:00:00");
    clock.SetTime(noon);
    Velkor::TickClock::Advance(999);
    EXPECT_EQ(clock.GetTime(), noon);
    Velkor::TickClock::Advance(120001);
    EXPECT_EQ(clock.GetTime(), noon + 121s);
}

TEST(ServerTime, GoesByTheDevicesClockUntilItKnowsTheDifference) {
    Velkor::TickClock::DriveByHand();
    PvMobile::ServerTime clock;
    const DateTime start = DateTime::Now(), noon = DateTime::Parse("2016-01-31 12:00:00");
    const auto isAheadBy = [&](std::chrono::seconds lead) {
        const DateTime shown = clock.GetTime() - lead;
        return shown >= start && shown <= DateTime::Now();
    };
    EXPECT_TRUE(isAheadBy(0s));
    clock.SetTime(noon + 10s, noon);
    EXPECT_TRUE(isAheadBy(10s));
    clock.SetTime(noon, DateTime::MinValue());
    EXPECT_TRUE(isAheadBy(10s));
}

TEST(ServerTime, FollowsTheAnswerThatWasLeastLateSinceTheSignIn) {
    Velkor::TickClock::DriveByHand();
    PvMobile::ServerTime clock;
    const DateTime noon = DateTime::Parse("2016-01-31 12:00:00");
    const struct {
        std::uint64_t after;  // ms
        DateTime told, shown;
    } answers[] = {
        {0, noon - 30s, noon - 30s},
        {0, noon, noon},
        {0, DateTime(), noon},
        {0, DateTime::MinValue(), noon},
        {0, DateTime::MaxValue(), noon},
        {900, noon + 100ms, noon},  // arrives 0.8 s late
        {100, noon + 1s, noon + 1s},
        {3'600'000, noon + 5min, noon + 1h + 1s},  // this answer and the next were read long after they had arrived
        {0, noon + 10min, noon + 1h + 1s},
        {0, noon + 24h, noon + 24h},
    };
    for (const auto& [after, told, shown] : answers) {
        Velkor::TickClock::Advance(after);
        clock.SetTime(told);
        EXPECT_EQ(clock.GetTime(), shown) << told.ToString();
    }
    clock.Renew();
    clock.SetTime(noon);
    EXPECT_EQ(clock.GetTime(), noon) << "after `Renew`, the clock accepts the time of another platform";
}
