/*
 * Releases the client at many moments of its life and checks that it stops quickly, leaves no
 * threads or connections and makes no further callbacks. One group of cases releases it from the
 * test's thread once the platform has reached a given command, the other from within a callback.
 * Two single tests cover a connection attempt that hangs and a client that is still held when the
 * process exits. Faults are set before signing in, because they decide where the session gets
 * stuck.
 */
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include "core/Singleton.h"
#include "core/threads/ThreadStatus.h"
#include "core/time/TickClock.h"
#include "net/Caller.h"
#include "net/client/UserClientMgr.h"

using namespace Pv2;
using namespace std::chrono_literals;
using practice::Fault;
using practice::Heard;
using practice::Platform;

namespace {

// Polls both conditions, since threads and the platform's side of the connections may end slightly
// after the release returns. The thread count covers the whole process, so no other client may be
// alive.
void ExpectNothingLeft(const Platform& platform) {
    EXPECT_TRUE(Becomes([] { return Velkor::ThreadManaging::GetNumThreads() == 0; }));
    EXPECT_TRUE(Becomes([&] { return platform.NumConnections("login") + platform.NumConnections("base") == 0; }));
}

/// The moment at which a user client is released: after the platform has sent `command`, or a fault has stopped it from doing so, and after
/// `then`.
struct Place {
    const char* name;
    std::vector<Fault> faults;
    const char* server;
    int command;  // sent by the platform
    std::function<void(Caller&)> then = {};
};

// Without this, the test framework would print the raw bytes of the struct in its messages.
void PrintTo(const Place& place, std::ostream* out) { *out << place.name; }

// Silence holds the client in a state because the awaited answer never comes. A cut sends it into
// the pause before the next attempt. Where the command alone doesn't pin down the state, `then`
// waits for the journal line that does, as with "denied" after an unanswered transfer.
const Place kPlaces[] = {
    {"LoginConnecting", {{Fault::Silence, 0, "login", 1}}, "login", 1},
    {"LoginWaiting", {{Fault::Cut, 0, "login", 1}}, "login", 1, [](Caller& ana) { ana.journal.Wait("tries again"); }},
    {"LoginConnected", {{Fault::Silence, 0, "login", 17}}, "login", 17},
    {"LoginDisconnecting", {{Fault::Silence, 0, "login", 17}}, "login", 17, [](Caller& ana) { ana.journal.Wait("denied"); }},
    {"BaseConnecting", {{Fault::Silence, 0, "base", 1}}, "base", 1},
    {"BaseWaiting", {{Fault::Cut, 0, "base", 1}}, "base", 1, [](Caller& ana) { ana.journal.Wait("tries again"); }},
    {"Registering", {{Fault::Silence, 0, "base", 23}}, "base", 23},
    {"Connected", {}, "base", 23, [](Caller& ana) { ana.journal.Wait("connected"); }},
    {"Disconnecting", {}, "base", 23, [](Caller& ana) { ana.journal.Wait("connected"), ana.client->Disconnect(); }},
    {"Disconnected",
     {},
     "base",
     23,
     [](Caller& ana) { ana.journal.Wait("connected"), ana.client->Disconnect(), ana.journal.Wait("disconnected"); }},
};

}

class UserClientReleaseFrom : public testing::TestWithParam<Place> {};

TEST_P(UserClientReleaseFrom, StopsTheClientInAnyState) {
    Velkor::TickClock::RunFaster(10);
    Platform platform;
    Caller ana(platform);
    ana.parameters.maxRetries = 5;
    // Far longer than the time allowed for the release, so a client that slept through the pause
    // would fail the test.
    ana.parameters.reconnectDelay = 60000;
    for (const Fault& fault : GetParam().faults) platform.Fault(fault);
    ana.SignIn();
    std::vector<Heard> heard;
    // The platform also records a message that a fault holds back, so this works for the silent
    // cases as well.
    ASSERT_TRUE(Becomes([&] {
        std::ranges::move(platform.TakeHeard(), std::back_inserter(heard));
        return std::ranges::any_of(heard, [&](const Heard& one) {
            return one.way == Heard::Sent && one.server == GetParam().server && one.message.type == GetParam().command;
        });
    }));
    if (GetParam().then) GetParam().then(ana);

    const auto start = std::chrono::steady_clock::now();
    // Destroys the client while its threads may be connecting, waiting or reporting.
    ana.client.reset();
    // Taken right after the release and compared again once the threads are gone: a callback that
    // came later would make the two differ.
    const auto told = ana.journal.Get();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 1s);
    ExpectNothingLeft(platform);
    EXPECT_EQ(ana.journal.Get(), told);
}

INSTANTIATE_TEST_SUITE_P(, UserClientReleaseFrom, testing::ValuesIn(kPlaces), [](const auto& info) { return info.param.name; });

// If a server doesn't answer, a connection attempt takes long. Releasing the client must not wait for it.
TEST(UserClientRelease, DoesntWaitForAConnectionAttempt) {
    Velkor::TickClock::RunFaster(10);
    const int full = socket(AF_INET, SOCK_STREAM, 0);
    // Port 0 lets the system choose a free port, which getsockname reads back below.
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    ASSERT_EQ(bind(full, reinterpret_cast<sockaddr*>(&address), size), 0);
    // The queue of this socket is never emptied, as nothing accepts. Once it is full, Linux drops
    // further requests and a connecting client gets neither a success nor an error.
    ASSERT_EQ(listen(full, 0), 0);
    getsockname(full, reinterpret_cast<sockaddr*>(&address), &size);
    const int waiting = socket(AF_INET, SOCK_STREAM, 0);  // takes the only place in the queue
    ASSERT_EQ(connect(waiting, reinterpret_cast<sockaddr*>(&address), size), 0);

    Platform platform;
    Caller ana(platform);
    ana.parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), ntohs(address.sin_port));
    ana.SignIn();
    ASSERT_TRUE(Becomes([&] { return ana.client->IsConnecting(); }));
    // IsConnecting may become true before the system call begins. The pause gives the thread time
    // to get stuck in it.
    std::this_thread::sleep_for(20ms);
    const auto start = std::chrono::steady_clock::now();
    ana.client.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 500ms);
    ExpectNothingLeft(platform);
    // An attempt that is abandoned by the release is not reported as failed or denied.
    EXPECT_TRUE(ana.journal.Get().empty());
    close(waiting);
    close(full);
}

// A thread that continued would use objects that are destroyed at the end of the process.
TEST(UserClientReleaseDeathTest, TheEndOfTheProcessStopsAClientThatIsStillHeld) {
    struct Last {
        ~Last() { std::fprintf(stderr, "[%d threads]", static_cast<int>(Velkor::ThreadManaging::GetNumThreads())); }
    };
    const auto holdAndExit = [] {
        // Allocated and never deleted, so no destructor of the caller releases the client at exit.
        static Caller& ana = *new Caller(Platform());  // this platform no longer exists when ana connects
        ana.parameters.maxRetries = 5;
        // Keeps the client in its pause between attempts, with its threads alive, while the
        // process exits.
        ana.parameters.reconnectDelay = 60000;
        ana.SignIn();
        // The higher longevity has Last destroyed after the client manager, so it prints how many
        // threads the manager has left.
        Velkor::Singleton<Last, UserClientManager::kLongevity + 1>::Instance();
        std::exit(ana.journal.Wait("tries again") ? 0 : 1);
    };
    // This style runs the test in a freshly started process. A plain fork would copy only the
    // calling thread of a process that may have several.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(holdAndExit(), testing::ExitedWithCode(0), "\\[0 threads\\]");
}

namespace {

/// A callback in which the application releases all clients.
struct Inside {
    // `line` is the journal line whose callback releases the clients, and `ofGame` selects the
    // game's journal instead of the user's.
    const char* name;
    const char* line;
    bool ofGame = false;
    std::vector<Fault> faults = {};
    std::function<void(Platform&, Caller&, GameCaller&)> then = {};  // once the game is joined
};

void PrintTo(const Inside& inside, std::ostream* out) { *out << inside.name; }

// Entries without `then` are released by something that happens on the way in, possibly before the
// game is joined. The others need an event afterwards. A second login ends both journals, so it
// serves "disconnected" for the user as well as "left" for the game.
const Inside kInside[] = {
    {.name = "ConnectFailed", .line = "tries again", .faults = {{Fault::Cut, 0, "base", 1}}},
    {.name = "AccessDenied", .line = "denied", .faults = {{Fault::Refuse, 5, "login", 1}}},
    {.name = "Connected", .line = "connected"},
    {.name = "FoundThemes", .line = "Echo: 5 themes"},
    {.name = "MoneyChange", .line = "money", .then = [](Platform& platform, Caller&, GameCaller&) { platform.Pay("ana", 1); }},
    {.name = "Disconnected",
     .line = "disconnected",
     .then = [](Platform& platform, Caller&, GameCaller&) { platform.SignInElsewhere("ana"); }},
    {.name = "Joined", .line = "joined", .ofGame = true},
    {.name = "GameCommand",
     .line = "command",
     .ofGame = true,
     .then = [](Platform&, Caller&, GameCaller& room) { room.game->SendCommand(Command(1)); }},
    {.name = "LeftByKick", .line = "left", .ofGame = true, .then = [](Platform& platform, Caller&, GameCaller&) { platform.Kick("ana"); }},
    {.name = "LeftByCut",
     .line = "left",
     .ofGame = true,
     .then = [](Platform& platform, Caller&, GameCaller&) { platform.SignInElsewhere("ana"); }},
    {.name = "LeftByDisconnect",
     .line = "left",
     .ofGame = true,
     .then = [](Platform&, Caller& ana, GameCaller&) { ana.client->Disconnect(); }},
};

}

class UserClientReleaseInside : public testing::TestWithParam<Inside> {};

TEST_P(UserClientReleaseInside, EndsTheSession) {
    Platform platform;
    for (const Fault& fault : GetParam().faults) platform.Fault(fault);
    Caller ana(platform);
    ana.parameters.maxRetries = 1;
    GameCaller room(ana);
    // Atomic because the callback may set it on another thread than the one that polls it.
    std::atomic<bool> released = false;
    ana.journal.On("connected", [&] {
        ana.client->FindThemes("Echo");
        room.game->Join("Echo1", {});
    });
    (GetParam().ofGame ? room.journal : ana.journal).On(GetParam().line, [&] {
        // Both objects are destroyed while one of them is still calling back, so the client must
        // not touch them again after this returns.
        room.game.reset();
        ana.client.reset();
        released = true;
    });

    ana.SignIn();
    // Waiting for "joined" is left out for the other entries, whose game may be gone before it is
    // joined.
    if (GetParam().then) {
        ASSERT_TRUE(room.journal.Wait("joined"));
        GetParam().then(platform, ana, room);
    }
    EXPECT_TRUE(Becomes([&] { return released.load(); }));
    ExpectNothingLeft(platform);
    // The line that triggered the release must also be the last one, so nothing was reported after
    // it.
    EXPECT_EQ((GetParam().ofGame ? room.journal : ana.journal).Get().back(), GetParam().line);
}

INSTANTIATE_TEST_SUITE_P(, UserClientReleaseInside, testing::ValuesIn(kInside), [](const auto& info) { return info.param.name; });
