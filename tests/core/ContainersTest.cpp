/*
 * Checks the guarded containers, pointers and locks, first in one thread for exact results and
 * then under contention for what must hold however the threads interleave. The threaded tests
 * repeat their changes thousands of times and join their threads before the final comparison.
 * Snapshots taken earlier must keep their contents while the container goes on changing.
 */
#include <gtest/gtest.h>

#include <thread>

#include "core/guarded/AtomicScalar.h"
#include "core/guarded/ConcurrentDualQueue.h"
#include "core/guarded/ConcurrentMap.h"
#include "core/guarded/ConcurrentSequence.h"
#include "core/guarded/InterlockedPtr.h"

using namespace Velkor;

TEST(ConcurrentSequence, ReadersShareOneSnapshotUntilTheNextChange) {
    ConcurrentDeque<int> sequence;
    int out = 7;
    EXPECT_FALSE(sequence.TryPopFront(out));
    EXPECT_EQ(out, 7);

    sequence.PushBack(1);
    // Without a change in between, both snapshots point at the same storage. The next push must
    // therefore build new storage instead of altering the shared one, or `first` would grow to two
    // elements.
    const auto first = sequence.GetSnapshot(), second = sequence.GetSnapshot();
    EXPECT_EQ(first.begin(), second.begin());

    sequence.PushBack(2);
    const auto third = sequence.GetSnapshot();
    EXPECT_EQ(first.size(), 1u);
    ASSERT_EQ(third.size(), 2u);
    EXPECT_EQ(third[1], 2);

    EXPECT_TRUE(sequence.EraseFirst(1));
    EXPECT_FALSE(sequence.EraseFirst(1));
    EXPECT_TRUE(sequence.TryPopFront(out));
    EXPECT_EQ(out, 2);
    EXPECT_TRUE(sequence.IsEmpty());
}

// The sequence is never empty, so no reader may ever see an empty one.
TEST(ConcurrentSequence, NoSnapshotShowsContentsThatNeverWere) {
    ConcurrentDeque<int> sequence;
    sequence.PushBack(0);
    std::atomic<bool> done{false};
    std::atomic<int> wrong{0};
    const auto read = [&] {
        while (!done) {
            const auto snapshot = sequence.GetSnapshot();
            // The writer pushes before it pops, so the contents are one number or two neighbours
            // such as {5, 6}. The last number may be at most the first plus the size minus one,
            // here 5 + 2 - 1 = 6. The test for emptiness comes first because the indexing behind
            // it needs an element.
            if (snapshot.empty() || snapshot.size() > 2 || snapshot[0] + static_cast<int>(snapshot.size()) - 1 < snapshot.end()[-1])
                ++wrong;
        }
    };
    std::thread one(read), two(read);
    for (int i = 1; i < 20'000; ++i) {
        int old;
        sequence.PushBack(i);
        sequence.TryPopFront(old);
    }
    done = true;
    one.join();
    two.join();
    EXPECT_EQ(wrong, 0);
}

TEST(ConcurrentMap, InsertKeepsAndUpdateReplaces) {
    ConcurrentMap<int, std::string> map;
    EXPECT_TRUE(map.Insert(2, "two"));
    EXPECT_FALSE(map.Insert(2, "other"));
    EXPECT_TRUE(map.InsertOrUpdate(1, "one"));
    // Values are listed in the order of their keys, so index 1 belongs to key 2 although that key
    // was inserted first. The later update must not reach into this snapshot.
    const auto before = map.GetValuesSnapshot();
    EXPECT_FALSE(map.InsertOrUpdate(2, "deux"));
    EXPECT_EQ(before[1], "two");
    const auto pairs = map.GetPairsSnapshot();
    ASSERT_EQ(pairs.size(), 2u);
    EXPECT_EQ(pairs[0], std::pair(1, std::string("one")));
    EXPECT_EQ(pairs[1], std::pair(2, std::string("deux")));

    std::string out;
    EXPECT_TRUE(map.FindAndErase(2, out));
    EXPECT_EQ(out, "deux");
    EXPECT_FALSE(map.Find(2, out));
    EXPECT_EQ(map.Size(), 1u);
}

TEST(ConcurrentDualQueue, KeepsTheOrderAcrossFlips) {
    ConcurrentDualQueue<int> queue;
    int out = 0;
    queue.Push(1);
    queue.Push(2);
    EXPECT_FALSE(queue.TryPop(out, true));
    EXPECT_TRUE(queue.TryPop(out));
    EXPECT_EQ(out, 1);
    // At this point 2 is still waiting from the first pushes. The 3 must queue up behind it, and
    // the size has to count both.
    queue.Push(3);
    EXPECT_EQ(queue.UnsafeSize(), 2u);
    EXPECT_TRUE(queue.TryPop(out));
    EXPECT_EQ(out, 2);
    EXPECT_TRUE(queue.TryPop(out));
    EXPECT_EQ(out, 3);
    EXPECT_FALSE(queue.TryPop(out));
}

TEST(ConcurrentDualQueue, EveryElementArrivesOnceAndInItsProducersOrder) {
    constexpr int kEach = 20'000;
    ConcurrentDualQueue<std::pair<int, int>> queue;
    std::vector<std::thread> threads;
    for (int producer = 0; producer < 3; ++producer) {
        threads.emplace_back([&, producer] {
            for (int i = 0; i < kEach; ++i) queue.Push({producer, i});
        });
    }
    // Holds the number expected next from each producer. Producers may interleave freely, but a
    // lost, repeated or overtaken element makes this comparison fail for its producer. A pop that
    // finds nothing is simply tried again, so the loop ends after exactly 60,000 elements.
    int next[3] = {};
    for (int taken = 0; taken < 3 * kEach;) {
        std::pair<int, int> out;
        if (!queue.TryPop(out)) continue;
        ASSERT_EQ(out.second, next[out.first]++);
        ++taken;
    }
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(queue.UnsafeSize(), 0u);
}

TEST(InterlockedPtr, TheObjectOutlivesACallThatIsUnderWay) {
    struct Object {
        std::atomic<int> value{1};
        // Zeroes the value, so that a call which reaches a destroyed object can be noticed by its
        // reading 0. The holder must keep the old object alive until Read returns, even if the
        // writer has replaced it meanwhile.
        ~Object() { value = 0; }
        int Read() { return value; }
    };
    InterlockedSharedPtr<Object> holder(std::make_shared<Object>());
    std::atomic<bool> done{false};
    std::thread writer([&] {
        for (int i = 0; i < 20'000; ++i) holder = std::make_shared<Object>();
        done = true;
    });
    int gone = 0;
    while (!done) gone += holder->Read() == 0;
    writer.join();
    EXPECT_EQ(gone, 0);
}

TEST(ScopedUint32Ref, ChangesItsNumberOnlyOnce) {
    InterlockedUint32 number{5};
    {
        ScopedUint32Ref increment(number, ScopedUint32Ref::Increment);
        // Apply turns 5 into 6, and the end of the scope must not count again. The reset below
        // gets no Apply, yet its number is 0 once its scope has ended.
        increment.Apply();
        EXPECT_EQ(number, 6u);
    }
    EXPECT_EQ(number, 6u);
    { ScopedUint32Ref reset(number, ScopedUint32Ref::Set, 0); }
    EXPECT_EQ(number, 0u);
}

TEST(LockableMutualLock, OverlappingSetsCannotDeadlock) {
    struct Object : Lockable<> {
        int value = 0;
    } a, b;
    const auto change = [&](std::vector<const Lockable<>*> set) {
        for (int i = 0; i < 5'000; ++i) {
            const LockableMutualLock<> lock(set);
            ++a.value;
            ++b.value;
        }
    };
    // The threads name the same two objects in opposite order, which would deadlock if the locks
    // were taken in the order given. The integers are plain, so the sum of 2 threads * 5,000
    // rounds * 2 objects = 20,000 also depends on the lock keeping the threads apart.
    std::thread one(change, std::vector<const Lockable<>*>{&a, &b}), two(change, std::vector<const Lockable<>*>{&b, &a});
    one.join();
    two.join();
    EXPECT_EQ(a.value + b.value, 20'000);
}
