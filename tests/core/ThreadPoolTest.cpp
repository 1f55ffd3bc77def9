#include "core/threads/ThreadPool.h"

#include <gtest/gtest.h>

#include <thread>

#include "core/threads/Thread.h"
#include "core/threads/ThreadPoolBarriers.h"
#include "core/trace/Exception.h"
#include "core/trace/TraceListeners.h"

using namespace Velkor;
using namespace Velkor::ThreadPool;

namespace {

/// Provides a work that runs until `open` is set.
struct Gate {
    WaitableBool open;
    std::function<void()> Work() {
        return [this] { open.Wait(); };
    }
};

/// Records the order in which works have run.
struct Journal {
    Mutex mutex;
    std::string text;
    std::function<void()> Note(const std::string& entry) {
        return [this, entry] {
            Mutex::UniqueLock lock(mutex);
            text += entry;
        };
    }
};

template <class T, class... Args>
Barriers Behind(const Args&... args) {
    return {std::make_shared<T>(args...)};
}

/// Waits until `count` works have been completed in total. It doesn't wait for idle threads, because a thread that has just taken a work
/// still looks idle.
void WaitForWorks(std::uint64_t count) {
    for (int i = 0; i < 20'000 && GetNumCompleteWorks() < count; ++i) ThisThread::Sleep(1);
    ASSERT_EQ(GetNumCompleteWorks(), count);
    ASSERT_EQ(GetNumWaitingWorks(), 0u);
}

}

TEST(ThreadPool, WorksOfOneObjectRunOneByOneAndInTheOrderOfTheirBarriers) {
    Startup(4);
    Schedulable object, other;
    Gate gate;
    Journal journal;
    const WorkPtr first = SubmitWork("first", "test", gate.Work(), Behind<OrderBarrier>(object));
    EXPECT_FALSE(first->IsBlocked());
    const WorkPtr normal = SubmitWork("normal", "test", journal.Note("n"), Behind<OrderBarrier>(object));
    const WorkPtr both =
        SubmitWork("both", "test", journal.Note("b"), Behind<MultipleOrderBarrier>(std::vector<const Schedulable*>{&other, &object}));
    SubmitWork("cancelled", "test", journal.Note("x"), Behind<OrderBarrier>(object))->Cancel();
    SubmitWork("delayed", "test", journal.Note("d"), Behind<DelayedOrderBarrier>(object, 0u));
    SubmitWork("high", "test", journal.Note("h"), Behind<HighOrderBarrier>(object));
    EXPECT_TRUE(normal->IsBlocked());
    EXPECT_EQ(normal->MakeBarriersDescription(), "Order(first)");
    EXPECT_EQ(both->MakeBarriersDescription(), "MultipleOrder((me),(first))");
    EXPECT_THROW(SubmitWork("outsider", "test", [] {}, Behind<EngageBarrier>(object)), Exception);

    ThisThread::Sleep(50);  // the delay of 0 ms has passed, but "delayed" still waits for its turn
    gate.open = true;
    WaitForWorks(5);
    EXPECT_EQ(journal.text, "hnbd");
    EXPECT_EQ(object.GetNumTotalWorks(), 0u);
    Shutdown();
}

// The works "engaging" and "waiting" both need both objects. "engaging" comes first in the queue of `engaged`, so it must also come first
// in the queue of `high`. Otherwise, the two works would wait for each other.
TEST(ThreadPool, EngagingWorkRunsBeforeAWorkThatWaitsForBothObjects) {
    Startup(3);
    Schedulable engaged, high;
    Journal journal;
    Gate gate;
    SubmitWork(
        "running", "test",
        [&] {
            gate.open.Wait();
            SubmitWork("engaging", "test", journal.Note("e"), Behind<EngageAndHighOrderBarrier>(engaged, high));
        },
        Behind<OrderBarrier>(engaged));
    SubmitWork("waiting", "test", journal.Note("w"), Behind<MultipleOrderBarrier>(std::vector<const Schedulable*>{&high, &engaged}));
    gate.open = true;
    WaitForWorks(3);
    EXPECT_EQ(journal.text, "ew");
    Shutdown();
}

TEST(ThreadPool, ManyThreadsSubmitAndNothingIsLostOrRunsTogether) {
    Startup(4);
    Schedulable objects[3];
    int counts[3] = {};  // without a lock: the pool must never run two works of one object at the same time
    std::vector<std::thread> threads;
    for (int t = 0; t < 4; ++t) {
        threads.emplace_back([&] {
            for (int i = 0; i < 300; ++i) {
                const int index = i % 3, next = (i + 1) % 3;
                SubmitWork("one", "test", [&counts, index] { ++counts[index]; }, Behind<OrderBarrier>(objects[index]));
                SubmitWork(
                    "two", "test", [&counts, index, next] { ++counts[index], ++counts[next]; },
                    Behind<MultipleOrderBarrier>(std::vector<const Schedulable*>{&objects[index], &objects[next]}));
            }
        });
    }
    for (std::thread& thread : threads) thread.join();
    WaitForWorks(4 * 300 * 2);
    EXPECT_EQ(counts[0] + counts[1] + counts[2], 4 * 300 * 3);
    Shutdown();
}

TEST(ThreadPool, ObjectMayBeDestroyedInItsLastWorkButNotWhileAnotherRuns) {
    Startup(2);
    Trace::BufferQueueListener trace;
    Trace::AddListener(&trace, Trace::Warning);
    auto* object = new Schedulable;
    SubmitWork("last", "test", [object] { delete object; }, Behind<OrderBarrier>(*object))->WaitForComplete(5000);
    EXPECT_EQ(trace.ReadMessages().size(), 0u);

    Gate gate;
    WorkPtr running;
    {
        Schedulable busy;
        running = SubmitWork("running", "test", gate.Work(), Behind<OrderBarrier>(busy));
    }
    const auto messages = trace.ReadMessages();
    ASSERT_GE(messages.size(), 2u);
    EXPECT_EQ(messages[0], "FAIL: UnregisterScheduling -  The last work is not complete, unregister failed");
    gate.open = true;
    running->WaitForComplete(5000);
    Trace::RemoveListener(&trace);
    Shutdown();
}

TEST(ThreadPool, ATimerRunsUntilItsHandleGoesAndAShutdownCancelsTheRest) {
    Startup(1);
    std::atomic<int> fired{0};
    WaitableBool enough;
    {
        const Timer timer = CreateTimer(
            [&] {
                if (++fired == 3) enough = true;
            },
            2);
        EXPECT_TRUE(enough.TimedWait(5000));
    }
    const int last = fired;
    ThisThread::Sleep(20);
    EXPECT_EQ(fired, last);

    const WorkPtr late = SubmitWork("late", "test", [] {}, Behind<DelayBarrier>(1'000'000u));
    EXPECT_EQ(late->MakeBarriersDescription(), "Delay(1000000)");
    EXPECT_EQ(GetNumBlockedWorks(), 1u);
    Shutdown();
    EXPECT_TRUE(late->IsCanceled());
    EXPECT_FALSE(IsRunning());
}
