/*
 * Checks how singletons begin and end: one object despite many threads, another attempt after a
 * failed constructor, and an ordered destruction at exit. The exit test runs in a child process
 * and reads the order from what the destructors print to stderr.
 */
#include "core/Singleton.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <stdexcept>
#include <thread>

#include "core/trace/Trace.h"

using Velkor::Singleton;

namespace {

/// Prints its number when it is destroyed.
template <int N>
struct Named {
    ~Named() { std::fprintf(stderr, "%d ", N); }
};

template <int N, std::uint32_t L>
using Held = Singleton<Named<N>, L>;

/// When it is destroyed, uses a singleton that still exists and one that is already destroyed.
struct User {
    ~User() {
        std::fprintf(stderr, "%s %s ", Held<4, 2147483651>::Instance() ? "there" : "gone", Held<1, 0>::Instance() ? "there" : "gone");
        Velkor::Trace::WriteInfo("still possible");
    }
};

}

TEST(Singleton, SingletonsAreDestroyedByLongevityAndThenInReverseOrder) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto useAndExit = [] {
        // 2147483651 is 2^31 + 3. Compared as a signed number it would be negative, and this
        // object would go first instead of last.
        Held<4, 2147483651>::Instance();
        Singleton<User, 101>::Instance();
        Held<3, 100>::Instance();
        Held<1, 0>::Instance();
        Held<2, 0>::Instance();
        std::exit(0);
    };
    // Longevity 0 goes first, the newer 2 before 1, then 3 with 100 and User with 101, which still
    // finds 4 but gets null for 1.
    EXPECT_EXIT(useAndExit(), testing::ExitedWithCode(0), "^2 1 3 there gone 4 $");
}

TEST(Singleton, ManyThreadsCreateOnlyOneObject) {
    struct Counted {
        Counted() {
            // Keeps the constructor busy, so that other threads ask for the object while it is
            // being made.
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            ++Made();
        }
        // A function holds the counter because a local class can't have static data members.
        static std::atomic<int>& Made() {
            static std::atomic<int> made{0};
            return made;
        }
    };
    Counted* found[8] = {};
    std::vector<std::thread> threads;
    for (auto& place : found) threads.emplace_back([&place] { place = Singleton<Counted>::Instance(); });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(Counted::Made(), 1);
    for (Counted* object : found) EXPECT_EQ(object, found[0]);
}

TEST(Singleton, AFailedConstructorIsTriedAgain) {
    struct Shy {
        Shy() {
            static int tries = 0;
            if (tries++ == 0) throw std::runtime_error("not yet");
        }
    };
    EXPECT_THROW(Singleton<Shy>::Instance(), std::runtime_error);
    EXPECT_NE(Singleton<Shy>::Instance(), nullptr);
}
