/*
 * Drives the tick clock in two ways, sped up against real time and by hand, and checks the timed
 * flag and the state holder against it. After DriveByHand a test moves time with Advance, so it
 * can expect exact tick counts.
 */
#include <gtest/gtest.h>

#include <thread>

#include "core/FiniteState.h"
#include "core/threads/Thread.h"
#include "core/time/TickClock.h"
#include "core/time/TimedBool.h"

using namespace Velkor;

TEST(TickClock, StartsAtZeroAndRunsAtTheChosenSpeed) {
    EXPECT_EQ(TickClock::Now(), 0u);
    TickClock::RunFaster(50);
    const auto start = std::chrono::steady_clock::now();
    const std::uint64_t ticks = TickClock::Now();
    // The sleep has to cover 2000 ticks and still end within one real second, so Sleep must follow
    // the sped-up clock as well.
    ThisThread::Sleep(2000);
    EXPECT_GE(TickClock::Now() - ticks, 2000u);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));
}

TEST(TimedBool, IsTrueOncePerInterval) {
    TickClock::DriveByHand();
    TimedBool flag;
    TickClock::Advance(1'000'000);
    EXPECT_FALSE(flag.TakeAndRestart());  // never started

    flag.Start(100);
    EXPECT_FALSE(flag.TakeAndRestart());
    // 250 ticks span two intervals of 100 but yield one true. The next interval counts from that
    // take, so 99 more ticks are too few and 100 suffice.
    TickClock::Advance(250);
    EXPECT_TRUE(flag.TakeAndRestart());
    EXPECT_FALSE(flag.TakeAndRestart());
    TickClock::Advance(99);
    EXPECT_FALSE(flag.TakeAndRestart());
    TickClock::Advance(1);
    EXPECT_TRUE(flag.TakeAndRestart());
}

TEST(FiniteState, EntersOnlyTheLastRequestAndOnce) {
    enum class Step { A, B, C };
    TickClock::DriveByHand();
    FiniteState<Step> state;
    EXPECT_EQ(state.Tick(), Step::A);
    EXPECT_TRUE(state.IsEntered());
    EXPECT_EQ(state.Tick(), Step::A);
    EXPECT_FALSE(state.IsEntered());

    state = Step::B;
    state = Step::C;
    EXPECT_EQ(state.Current(), Step::A);
    EXPECT_EQ(state.Latest(), Step::C);
    EXPECT_EQ(state.Tick(), Step::C);
    EXPECT_TRUE(state.IsEntered());
    TickClock::Advance(40);
    state.Tick();
    EXPECT_EQ(state.Elapsed(), 40u);

    state = Step::C;  // enters the same state again
    state.Tick();
    EXPECT_TRUE(state.IsEntered());
    EXPECT_EQ(state.Elapsed(), 0u);
}
