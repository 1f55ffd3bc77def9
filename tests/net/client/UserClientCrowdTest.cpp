/*
 * Runs many short sessions in parallel, with random faults and random ends, and checks that the
 * process holds no more resources afterwards than before. World supplies an account for each user,
 * Stay plays one session, and Held takes the snapshots that are compared. A first round fills
 * whatever is created once and kept, so the snapshot must be taken after it and before the main
 * round.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <random>

#include "core/records/SharedBufferChunk.h"
#include "core/threads/ThreadStatus.h"
#include "core/time/TickClock.h"
#include "net/Caller.h"
#include "net/client/UserClientImpl.h"

using namespace Pv2;
using namespace std::chrono_literals;
using practice::Fault;
using practice::Platform;

namespace {

constexpr int kUsers = 12;
constexpr int kStays = 25;

std::string World() {
    std::string accounts;
    for (int i = 0; i < kUsers; ++i) {
        const std::string name = "user" + std::to_string(i);
        // The parentheses make each concatenation start with a std::string operand. Two plain
        // literals could not be added.
        accounts += (i ? "," : "") + (R"({"name": ")" + name + R"(", "password": ")" + name + R"(", "nickname": "N", "id": )") +
                    std::to_string(i + 1) + R"(, "money": 1000})";
    }
    return R"({"accounts": [)" + accounts + R"(], "games": [{"name": "Echo", "id": 1, "room": "Echo",
               "themes": [{"name": "Echo1", "title": "1"}, {"name": "Echo2", "title": "2"}]}]})";
}

/// How many threads, file descriptors, buffers and user clients the process has.
std::array<std::size_t, 4> Held() {
    // Reading a folder opens a descriptor of its own, which adds the same one to each snapshot and
    // so cancels out.
    const auto count = [](const char* folder) {
        return static_cast<std::size_t>(std::distance(std::filesystem::directory_iterator(folder), {}));
    };
    return {count("/proc/self/task"), count("/proc/self/fd"), Velkor::SharedBufferChunk::GetInstanceCount(),
            UserClient::GetInstanceCount()};
}

/// A session with a random fault and a random end.
void Stay(Platform& platform, const std::string& user, std::mt19937& random) {
    // Returns 0 to count - 1. The draws share one generator, so an added or removed call changes
    // the choices that follow.
    const auto pick = [&](int count) { return static_cast<int>(random() % count); };
    if (pick(3)) {
        const auto kind = std::array{Fault::Refuse,      Fault::Delay,       Fault::Cut,    Fault::Reset,
                                     Fault::LyingLength, Fault::ShortRecord, Fault::Silence}[pick(7)];
        const bool atLogin = pick(3) == 0;
        const int command = atLogin ? std::array{1, 17, 20}[pick(3)] : std::array{1, 23, 18, 128, Fault::kAnyCommand}[pick(5)];
        // A refusal carries 5. For other kinds the number is below 60 in half of the cases and
        // below 5000 in the rest, so that both early and late points are hit.
        Fault fault{kind,
                    static_cast<std::uint32_t>(kind == Fault::Refuse ? 5
                                               : pick(2)             ? pick(60)
                                                                     : pick(5000)),
                    atLogin ? "login" : "base", command};
        // Twelve users share the platform at once, so the fault is tied to the user of this stay.
        fault.user = user;
        platform.Fault(fault);
    }
    Caller caller(platform, user);
    caller.parameters.maxRetries = pick(3);
    caller.parameters.reconnectDelay = 50;
    // Declared after the caller and therefore destroyed before it.
    GameCaller room(caller);
    caller.SignIn();
    if (pick(4)) {
        // Nothing waits for the sign-in, so joining and sending may also happen while the client
        // is still connecting or has already failed.
        room.game->Join(pick(2) ? "Echo1" : "Echo2", {});
        std::this_thread::sleep_for(std::chrono::milliseconds(pick(40)));
        for (int i = 0; i < 5; ++i) room.game->SendCommand(Command(1, std::string(pick(2000), 'x')));
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(pick(20)));
    if (pick(2)) caller.client->Disconnect();
    if (pick(2)) std::this_thread::sleep_for(std::chrono::milliseconds(pick(20)));
    const auto lines = caller.journal.Get();
    // A session ends at most once. Zero is fine too, as it may still be running and then ends when
    // the caller is destroyed.
    EXPECT_LE(std::ranges::count(lines, "denied") + std::ranges::count(lines, "disconnected"), 1);
}

}

TEST(UserClientCrowd, LeavesNoThreadsConnectionsOrMemoryBehind) {
    Velkor::TickClock::RunFaster(20);
    Platform platform({.world = World()});
    const auto crowd = [&](int stays) {
        std::vector<std::thread> users;
        for (int i = 0; i < kUsers; ++i) {
            users.emplace_back([&, i] {
                // A fixed seed per user repeats the same choices on each run, although the timing
                // between threads still varies.
                std::mt19937 random(i);
                for (int stay = 0; stay < stays; ++stay) Stay(platform, "user" + std::to_string(i), random);
            });
        }
        for (std::thread& user : users) user.join();
        // A stay may end before its fault strikes, and the leftover would hit a later one.
        // Recorded messages are dropped so that they don't count as held memory.
        platform.ClearFaults();
        platform.TakeHeard();
        return Becomes([] { return Velkor::ThreadManaging::GetNumThreads() == 0; });
    };
    ASSERT_TRUE(crowd(1));  // creates what is kept until the process ends
    // The platform may notice closed connections later than the clients end their threads.
    ASSERT_TRUE(Becomes([&] { return platform.NumConnections("login") + platform.NumConnections("base") == 0; }));
    std::this_thread::sleep_for(200ms);  // threads that have reported their end take a moment to go
    const auto before = Held();
    EXPECT_TRUE(crowd(kStays));
    // Compares number by number and accepts lower values: with 14 threads before, 13 pass and 15
    // don't.
    const auto isBack = [&] { return std::ranges::equal(Held(), before, std::less_equal()); };
    EXPECT_TRUE(Becomes(isBack)) << testing::PrintToString(Held()) << " after " << testing::PrintToString(before);
}
