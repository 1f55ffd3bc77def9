/*
 * Runs real threads and checks how they end: by finishing, failing, being aborted or being
 * interrupted. It also covers what is built on them, such as condition variables, workers and
 * groups. Flags and conditions with a time limit bring the threads into a known state before a
 * test goes on. Several tests wait until `GetNumThreads` is 0, because a thread can outlive its
 * handle and still use variables of the test.
 */
#include "core/threads/Thread.h"

#include <gtest/gtest.h>

#include <atomic>
#include <stdexcept>
#include <system_error>

#include "core/threads/Mutex.h"
#include "core/threads/ThreadGroup.h"
#include "core/threads/ThreadStatus.h"
#include "core/threads/WorkerThread.h"
#include "core/time/TickClock.h"
#include "support/TraceLines.h"

using namespace Velkor;

namespace {

// Sleeps up to 5000 times while the condition is false, then evaluates it once more, so the
// condition must be repeatable. A failed `ASSERT_TRUE` leaves just this function, and the calling
// test goes on.
void WaitFor(const auto& condition) {
    for (int i = 0; i < 5000 && !condition(); ++i) ThisThread::Sleep(1);
    ASSERT_TRUE(condition());
}

}

TEST(Thread, EndsWhenItsFunctionIsFinishedOrThrows) {
    TraceLines trace;
    int calls = 0;
    Thread thread;
    EXPECT_FALSE(thread.IsStarted());
    // The first two calls return `kAgain` and the third returns `kFinished`, so the count ends at
    // 3.
    thread.Start("counter", [&] { return ++calls == 3 ? Thread::kFinished : Thread::kAgain; }, 1);
    EXPECT_NE(thread.GetThreadId(), ThisThread::GetCurrentThreadId());
    thread.Join();
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(thread.GetRunStatus(), Thread::Ended);

    // After `Join`, the same object can be started again. An exception ends a thread of this kind,
    // whereas a loop goes on after one.
    thread.StartOnce("failing", [] { throw std::runtime_error("broken"); });
    thread.Join();
    EXPECT_EQ(thread.GetRunStatus(), Thread::Failed);
    EXPECT_EQ(trace.Count("WARNING: Run - Thread exits because an exception is thrown"), 1);
}

TEST(Thread, ALoopSurvivesExceptionsAndEndsWhenAborted) {
    std::atomic<int> calls{0};
    Thread thread;
    thread.StartLoop(
        "loop",
        [&] {
            ++calls;
            // An int isn't a `std::exception`, so the loop must catch anything to survive this.
            throw 1;
        },
        1);
    WaitFor([&] { return calls >= 3; });
    EXPECT_EQ(ThreadManaging::GetNumThreads(), 1u);
    // With this interval, the join below succeeds in time only if `Abort` also ends the pause
    // between two calls.
    thread.SetInterval(1'000'000);
    thread.Abort();
    EXPECT_TRUE(thread.TimedJoin(5000));
    EXPECT_EQ(thread.GetRunStatus(), Thread::Aborted);
    EXPECT_EQ(ThreadManaging::GetNumThreads(), 0u);
}

TEST(Thread, InterruptionEndsALoopThatCatchesEverything) {
    Thread thread;
    thread.StartLoop(
        "deaf",
        [] {
            // The function swallows whatever breaks its sleep and returns normally. The thread
            // must still end as `Interrupted` and not begin its long interval.
            try {
                ThisThread::Sleep(1'000'000);
            } catch (...) {}
        },
        1'000'000);
    thread.Interrupt();
    EXPECT_TRUE(thread.TimedJoin(5000));
    EXPECT_EQ(thread.GetRunStatus(), Thread::Interrupted);
}

TEST(Thread, CannotJoinItselfButMayDestroyItself) {
    std::atomic<bool> refused{false}, gone{false};
    auto* thread = new Thread;
    thread->StartOnce("self", [&, thread] {
        try {
            thread->Join();
        } catch (const std::system_error&) {
            refused = true;
        }
        // The function goes on after its `Thread` is gone, so its captures must outlive the
        // handle.
        delete thread;
        gone = true;
    });
    WaitFor([&] { return gone && ThreadManaging::GetNumThreads() == 0; });
    EXPECT_TRUE(refused);
}

// The destructor of a `Thread` gives up waiting if the thread is stuck. The thread continues later, and its data must still exist then.
TEST(Thread, MayOutlastItsHandle) {
    TickClock::RunFaster(20);
    TraceLines trace;
    // Declared outside the block because the stuck thread still waits for it after its handle is
    // destroyed.
    WaitableBool release;
    {
        Thread thread;
        thread.StartLoop("stuck", [&] { release.Wait(); }, 1);
    }
    EXPECT_EQ(trace.Count("WARNING: ~ThreadImpl - Destroy a thread before it exited"), 1);
    release = true;
    WaitFor([] { return ThreadManaging::GetNumThreads() == 0; });
}

TEST(ConditionVariable, WaitsForANotificationOrTheTimeout) {
    Mutex mutex;
    ConditionVariable condition;
    // The lock is held from here on. The notifier can't get the mutex until `TimedWait` releases
    // it, so its notification can't come too early and be lost.
    Mutex::UniqueLock lock(mutex);
    EXPECT_FALSE(condition.TimedWait(lock, 20));
    Thread thread;
    thread.StartOnce("notifier", [&] {
        const Mutex::UniqueLock waits(mutex);
        condition.NotifyAll();
    });
    EXPECT_TRUE(condition.TimedWait(lock, 60'000));
    thread.Join();
}

TEST(WorkerThread, RunsWorkInOrderWithoutWaitingForItsInterval) {
    WorkerThread worker;
    worker.Start("worker", 1'000'000);
    std::vector<int> order;
    WaitableBool done;
    // Runs in the worker's own thread, so adding work from there must not block. The exception
    // comes after both additions, and "second" and "third" must run anyway. As the interval is
    // 1'000'000, they finish in time only if new work wakes the worker.
    const auto first = [&] {
        order.push_back(1);
        worker.AddWork([&] { order.push_back(2); }, "second");
        worker.AddWork([&] { order.push_back(3), done = true; }, "third");
        throw std::runtime_error("must not stop the others");
    };
    worker.AddWork(first, "first");
    EXPECT_TRUE(done.TimedWait(5000));
    EXPECT_EQ(order, (std::vector{1, 2, 3}));
}

TEST(ThreadGroup, StopsItsThreadsInTimeAndInterruptsTheRest) {
    TickClock::RunFaster(10);
    TraceLines trace;
    std::atomic<int> steps{0};
    {
        ThreadGroup group("test");
        for (int i = 0; i < 4; ++i) group.AddLoopThread("loop", [&] { ++steps; }, 1);
        group.AddOnceThread("short", [] {});  // leaves the group by itself
        ThisThread::Sleep(200);
        const std::uint64_t start = TickClock::Now();
        group.Shutdown(10'000);
        // `Shutdown` may take up to 10'000 but must return once the threads have ended, not use up
        // the whole time.
        EXPECT_LT(TickClock::Now() - start, 5000u);
        EXPECT_GE(steps, 4);
    }
    {
        ThreadGroup group("test");
        WaitableBool asleep;
        const auto sleep = [&] {
            asleep = true;
            ThisThread::Sleep(1'000'000);
        };
        group.AddLoopThread("sleeper", sleep, 1);
        // Makes sure that the thread is inside its function. Otherwise it could end before the
        // sleep, and no interruption would be needed or reported.
        asleep.Wait();
        group.Shutdown(100);
    }
    WaitFor([] { return ThreadManaging::GetNumThreads() == 0; });
    EXPECT_EQ(trace.Count("  interrupt thread: sleeper"), 1);
}

TEST(ThreadStatus, TheOutermostBusyRegionCounts) {
    // Time now moves only through `Advance`, so the durations are exact.
    TickClock::DriveByHand();
    ThreadStatusImpl* impl = new ThreadStatusImpl;
    const ThreadStatus status{IntrusivePtr(impl)};
    std::uint64_t elapsed = 0;
    EXPECT_FALSE(status.TakeBusyElapsed(elapsed));
    impl->BeginBusyRegion("outer");
    TickClock::Advance(5);
    impl->BeginBusyRegion("inner");
    TickClock::Advance(5);
    // Ends the inner region while the outer one goes on. The elapsed time counts from the start of
    // the outer region, 5 + 5 = 10, and both regions together count as one busy period.
    impl->EndBusyRegion("outer");
    EXPECT_TRUE(status.TakeBusyElapsed(elapsed));
    EXPECT_EQ(elapsed, 10u);
    impl->EndBusyRegion("");
    EXPECT_FALSE(status.IsBusy());
    EXPECT_EQ(status.TotalBusyCount(), 1u);
    EXPECT_EQ(status.MaxBusyDuration(), 10u);
}
