/*
 * Checks timers that fire in threads of their own, timers that are polled by the caller, and the
 * calculation of alarm dates. Tests with real time wait on a flag that the handler sets, then
 * check that nothing else has fired. `TimePoller` runs on a clock moved by hand, so its counts are
 * exact. `Alarm` is tested purely as a function from one date to the next.
 */
#include <gtest/gtest.h>

#include <stdexcept>
#include <thread>

#include "core/threads/Mutex.h"
#include "core/threads/Thread.h"
#include "core/time/Alarm.h"
#include "core/time/DeadlineTimer.h"
#include "core/time/IoServiceManager.h"
#include "core/time/Proactor.h"
#include "core/time/TickClock.h"
#include "core/time/TimePoller.h"
#include "core/trace/Exception.h"
#include "core/trace/TraceListeners.h"

using namespace Velkor;

TEST(DeadlineTimer, FiresOnceAndNotAfterACancel) {
    Asio::DeadlineTimer timer, cancelled, dated, farAway;
    std::atomic<int> fired{0}, wrong{0};
    WaitableBool done, onDate;
    timer.Start([&] { ++wrong; }, 20);
    timer.Start([&] { ++fired, done = true; }, 20);  // replaces the first
    cancelled.Start([&] { ++wrong; }, 10);
    EXPECT_TRUE(cancelled.IsActive());
    cancelled.Cancel();
    EXPECT_FALSE(cancelled.IsActive());
    dated.Start([&] { onDate = true; }, DateTime::Now() + std::chrono::seconds(1));
    // The farthest date must not overflow into a time that has already passed, which would fire
    // the timer at once.
    farAway.Start([&] { ++wrong; }, DateTime::MaxValue());
    EXPECT_TRUE(done.TimedWait(5000));
    EXPECT_TRUE(onDate.TimedWait(5000));
    EXPECT_EQ(fired, 1);
    // Checked after the wait of about a second for `onDate`, so the replaced and the cancelled
    // handler would have had time to fire.
    EXPECT_EQ(wrong, 0);
}

TEST(DeadlineTimer, CancelWaitsForTheHandlerUnlessTheHandlerCallsIt) {
    Trace::BufferQueueListener trace;
    Trace::AddListener(&trace, Trace::Warning);
    Asio::DeadlineTimer slow, self;
    WaitableBool running, selfDone;
    std::atomic<bool> finished{false};
    slow.Start(
        [&] {
            running = true;
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            finished = true;
        },
        0);
    // Without this wait, `Cancel` could come before the handler begins, and `finished` would stay
    // false.
    running.Wait();
    slow.Cancel();
    // The handler sets this 50 ms after `running`, so it is true here only if `Cancel` has waited
    // for the handler to return.
    EXPECT_TRUE(finished);

    self.Start(
        [&] {
            // Waiting for the handler from inside it would never end. `Cancel` therefore writes a
            // warning and returns.
            self.Cancel();
            selfDone = true;
        },
        0);
    EXPECT_TRUE(selfDone.TimedWait(5000));
    const auto messages = trace.ReadMessages();
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(messages[0], "WARNING: Cancel - A timer can't destroy itself in call of handling");
    Trace::RemoveListener(&trace);
}

TEST(DeadlineTimer, EachThreadServes256Timers) {
    std::vector<std::unique_ptr<Asio::DeadlineTimer>> timers;
    // Adds timers that stay active, because the vector keeps them and their delay is long, and
    // returns the number of threads. The totals are 256, 257, 512 and 513, so a new thread appears
    // just after each full 256.
    const auto add = [&](int count) {
        for (int i = 0; i < count; ++i) {
            timers.push_back(std::make_unique<Asio::DeadlineTimer>());
            timers.back()->Start([] {}, 1'000'000);
        }
        return Asio::IoServiceManager::Instance()->GetNumThreads();
    };
    EXPECT_EQ(add(256), 1u);
    EXPECT_EQ(add(1), 2u);
    EXPECT_EQ(add(255), 2u);
    EXPECT_EQ(add(1), 3u);
}

TEST(PeriodicTimer, GoesOnAfterExceptionsUntilItIsCancelled) {
    Asio::PeriodicTimer timer;
    std::atomic<int> fired{0};
    WaitableBool enough;
    timer.Start(
        [&] {
            if (++fired == 5) enough = true;
            throw std::runtime_error("again");
        },
        2);
    EXPECT_TRUE(enough.TimedWait(5000));
    timer.Cancel();
    // No handler may run after `Cancel` has returned, so this number must be final.
    const int last = fired;
    ThisThread::Sleep(20);
    EXPECT_EQ(fired, last);
}

TEST(Proactor, RunsWhatIsPostedUntilItStops) {
    Asio::Proactor proactor;
    std::atomic<int> sum{0};
    proactor.Post([&] { ++sum; });
    // No thread has been started yet, so the posted function runs here, in the calling thread.
    // This makes `sum` 1 before the 1000 others are posted.
    proactor.PollOne();
    EXPECT_EQ(sum, 1);
    proactor.Startup("test", 3);
    EXPECT_THROW(proactor.Startup("test", 3), Exception);
    WaitableBool done;
    for (int i = 0; i < 1000; ++i) {
        proactor.Post([&] {
            // Each atomic increment gives a different value, so exactly one handler sees 1001, and
            // it is the last to count.
            if (++sum == 1001) done = true;
        });
    }
    EXPECT_TRUE(done.TimedWait(5000));
    proactor.Shutdown();
    EXPECT_FALSE(proactor.IsRunning());
}

TEST(TimePoller, CatchesUpCallByCallAndForgetsDroppedTimers) {
    TickClock::DriveByHand();
    TimePoller poller;
    int fired = 0, dropped = 0;
    Timer timer = poller.CreateTimer([&] { ++fired; }, 100);
    // The returned handle is dropped at once, so this timer must never fire.
    poller.CreateTimer([&] { ++dropped; }, 100);
    poller.Process();
    EXPECT_EQ(fired, 0);
    // At 450, the times 100, 200, 300 and 400 have passed. Each `Process` makes up for one of
    // them, so the count rises to 4 and the fifth and sixth call add nothing.
    TickClock::Advance(450);
    for (int i = 1; i <= 6; ++i) {
        poller.Process();
        EXPECT_EQ(fired, std::min(i, 4));
    }
    timer.Disable();
    // Moves the clock to 550, past the next due time of 500, so a timer that is still enabled
    // would fire.
    TickClock::Advance(100);
    poller.Process();
    EXPECT_EQ(fired, 4);
    EXPECT_EQ(dropped, 0);

    // The handler drops its own timer.
    Timer last;
    // The assignment drops the handle while its function is running, and `fired` is counted after
    // that. The poller must keep the function alive until it returns. Three periods have passed,
    // but it fires once.
    last = poller.CreateTimer([&] { last = Timer(), ++fired; }, 100);
    TickClock::Advance(300);
    poller.Process();
    poller.Process();
    EXPECT_EQ(fired, 5);
}

TEST(Alarm, FindsTheNextDay) {
    // Weekday 0 is Sunday. A day that a month doesn't have becomes its last day, so 31 gives 28
    // February. Day -1 is the day before the last one, and day 0 gives the next day. If the start
    // is exactly the alarm time, a daily alarm is due at once, but the monthly and yearly ones
    // move on to the next period.
    struct {
        Alarm alarm;
        const char* after;
        const char* due;
    } cases[] = {
        {DailyAlarm(8, 0), "2023-02-15 07:59:59", "2023-02-15 08:00:00"},
        {DailyAlarm("08:00"), "2023-02-15 08:00:00", "2023-02-15 08:00:00"},
        {DailyAlarm(8, 0), "2023-02-28 08:00:01", "2023-03-01 08:00:00"},
        {WeeklyAlarm(0, 8, 0), "2023-02-15 09:00:00", "2023-02-19 08:00:00"},
        {WeeklyAlarm(3, 8, 0), "2023-02-15 09:00:00", "2023-02-22 08:00:00"},  // the 15th is a Wednesday, but 8 o'clock has passed
        {MonthlyAlarm(31, 8, 0), "2023-02-15 12:00:00", "2023-02-28 08:00:00"},
        {MonthlyAlarm(31, 8, 0), "2023-02-28 09:00:00", "2023-03-31 08:00:00"},
        {MonthlyAlarm(5, 8, 0), "2023-12-05 08:00:00", "2024-01-05 08:00:00"},
        {MonthlyAlarm(-1, 8, 0), "2023-02-15 12:00:00", "2023-02-27 08:00:00"},
        {MonthlyAlarm(0, 8, 0), "2023-02-15 12:00:00", "2023-02-16 08:00:00"},
        {YearlyAlarm(2, 29, 8, 0), "2024-02-29 08:00:00", "2025-02-28 08:00:00"},
        {YearlyAlarm("March", 1, "08:00"), "2023-03-01 07:00:00", "2023-03-01 08:00:00"},
    };
    for (const auto& [alarm, after, due] : cases) EXPECT_EQ(alarm.NextDueTimeAfter(DateTime::Parse(after)).ToString(), due) << after;
    EXPECT_EQ(NeverAlarm().NextDueTime(), DateTime::MaxValue());
    EXPECT_THROW(YearlyAlarm(-2, 1, 8, 0).NextDueTime(), Exception);
}
