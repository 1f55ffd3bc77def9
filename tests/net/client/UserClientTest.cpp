/*
 * Follows sessions from sign-in to their end and checks what the application is told on the way.
 * The first tests cover a complete session, the idle load and the rule that a client connects
 * once. The table of ends then breaks a session at different points: faults and a `before` step
 * are set up, the user signs in, an optional `then` step acts on the connected client, and the
 * outcome is read after the client's threads have ended.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "net/Caller.h"

#include "core/threads/ThreadStatus.h"
#include "core/time/TickClock.h"
#include "core/trace/Exception.h"
#include "net/link/LinkCommands.h"

using namespace Pv2;
using namespace std::chrono_literals;
using practice::Fault;
using practice::Message;
using practice::Platform;
using testing::ElementsAre;

namespace {

/// Waits until the client's threads have ended. They end with the session, after the last callback.
bool HasEnded() {
    // The count covers the whole process but not the practice platform, whose threads are not
    // registered there. A client left over from another test would keep it above zero.
    return Becomes([] { return Velkor::ThreadManaging::GetNumThreads() == 0; });
}

}

TEST(UserClient, CompletesAWholeSession) {
    Platform platform;
    Caller ana(platform);
    ASSERT_TRUE(ana.IsIn());
    EXPECT_EQ(ana.client->GetNickname(), L"安娜");
    EXPECT_EQ(ana.client->GetMoney(CurrencyType::Coin), 100000);

    ana.client->FindThemes("Echo");
    EXPECT_TRUE(ana.journal.Wait("Echo: 5 themes"));

    GameCaller room(ana);
    ASSERT_TRUE(room.IsIn());
    std::vector<std::uint8_t> bytes(2048);
    // The cast keeps the low byte, so index 37 gives 259 - 256 = 3. Neighbouring bytes differ,
    // which makes lost or shifted data show up.
    for (std::size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<std::uint8_t>(i * 7);
    room.game->SendCommand(Command(9, bytes.data(), bytes.size()));
    ASSERT_TRUE(room.journal.Wait("command"));
    // The journal line tells that a command has arrived, and its content waits in the room's
    // queue.
    Command answer;
    ASSERT_TRUE(room.commands.TryPopFront(answer));
    EXPECT_EQ(answer.Type(), 9);
    EXPECT_TRUE(std::ranges::equal(answer.Content(), bytes));

    // Leaving is awaited before disconnecting, so that "left" comes from this call and not from
    // the end of the connection.
    room.game->Leave();
    EXPECT_TRUE(room.journal.Wait("left"));
    ana.client->Disconnect();
    EXPECT_TRUE(ana.journal.Wait("disconnected"));
    EXPECT_EQ(ana.client->GetDisconnectReason(), UserDisconnectReason::ClosedByApplication);
    EXPECT_THAT(ana.journal.Get(), ElementsAre("connected", "Echo: 5 themes", "disconnected"));
}

/// While nothing is sent or received, a phone's processor must be able to rest.
TEST(UserClient, HardlyWakesWhileNothingHappens) {
    Platform platform;
    Caller ana(platform);
    ASSERT_TRUE(ana.IsIn());
    // Adds up how often the client's threads gave up the processor by themselves, which Linux
    // counts per thread whenever one blocks or sleeps.
    const auto countWakes = [] {
        int wakes = 0;
        for (const Velkor::ThreadStatus& thread : Velkor::ThreadManaging::GetThreadsStatus()) {
            std::ifstream status("/proc/self/task/" + std::to_string(thread.ThreadId()) + "/status");
            for (std::string key; status >> key;) {
                int count = 0;
                // Whole words are compared, so the counter for involuntary switches, whose name
                // ends the same way, isn't included.
                if (key == "voluntary_ctxt_switches:" && status >> count) wakes += count;
            }
        }
        return wakes;
    };
    // Lets the work that follows the sign-in die down, so that it doesn't count as idle wakes.
    std::this_thread::sleep_for(500ms);
    const int before = countWakes();
    std::this_thread::sleep_for(1s);
    EXPECT_LT(countWakes() - before, 200);
}

TEST(UserClient, ConnectsOnce) {
    Platform platform;
    Caller ana(platform);
    // Disconnecting a client that was never connected must not use up its one connection.
    ana.client->Disconnect();
    // Empty parameters are rejected before the state changes, so the real sign-in below still
    // succeeds.
    EXPECT_THROW(ana.client->Connect({}), Velkor::Exception);
    EXPECT_TRUE(ana.client->IsUnconnected());
    EXPECT_EQ(ana.client->GetNetworkQuality(), 2u);
    ASSERT_TRUE(ana.IsIn());
    // The second attempt throws and leaves the running session as it was.
    EXPECT_THROW(ana.SignIn(), Velkor::Exception);
    EXPECT_TRUE(ana.client->IsConnected());

    EXPECT_FALSE(IUserClient::IsLobbyInstalled());
    EXPECT_THROW(IUserClient::GetInstallation(), Velkor::Exception);
}

namespace {

// One way for a session to end and what the application must see of it. The defaults describe a
// user who got in and was disconnected, so entries that fail earlier replace `told`. `left` stays
// NotConnected for them, because a session that was never established has no disconnect reason.
struct End {
    using Step = std::function<void(Platform&, Caller&)>;

    const char* name;
    std::vector<Fault> faults = {};
    Step before = {};
    Step then = {};  // called once the user is signed in
    Journal::Lines told = {"connected", "disconnected"};
    AccessDenyReason denied = AccessDenyReason::None;
    UserDisconnectReason left = UserDisconnectReason::NotConnected;
};

void PrintTo(const End& end, std::ostream* out) { *out << end.name; }

// Answers no when the client asks whether to try again, which turns the first failed attempt into
// "failed" without a "tries again" line.
void Decline(Platform&, Caller& caller) { caller.reconnects = false; }
void Disconnect(Platform&, Caller& caller) { caller.client->Disconnect(); }
// Makes the platform send a message to the connected client. The entries with a fault on command
// 25 of the base server use it to set that fault off after the sign-in.
void Pay(Platform& platform, Caller&) { platform.Pay("ana", 1); }

using enum AccessDenyReason;
using enum UserDisconnectReason;

// A failed login connection is tried again and ends in "failed" without a deny reason, whereas
// trouble with the transfer to the base server ends in "denied". LoginCutShort needs the fault on
// each of its three attempts and so sets its last field to 0. The entries that recover leave that
// field out and are hit once. After the sign-in, a cut, a wrong length and a short record count as
// closed by the base server, while a reset and a vanished peer count as closed with reset.
// Disconnect must be reported as the application's own even if the server is silent.
const End kEnds[] = {
    {.name = "WrongPassword",
     .before = [](Platform&, Caller& ana) { ana.parameters.password = "bob"; },
     .told = {"denied"},
     .denied = PasswordIncorrect},
    {.name = "RefusedByLogin", .faults = {{Fault::Refuse, 24, "login", 1}}, .told = {"denied"}, .denied = RejectedByFirstTier},
    {.name = "LoginAway",
     .before = [](Platform& platform, Caller&) { platform.Shut("login"); },
     .told = {"tries again", "tries again", "failed"}},
    {.name = "LoginCutShort", .faults = {{Fault::Cut, 20, "login", 1, "", 0}}, .told = {"tries again", "tries again", "failed"}},
    {.name = "LoginDeclined", .faults = {{Fault::Cut, 0, "login", 1}}, .before = Decline, .told = {"failed"}},

    {.name = "TransferRefused", .faults = {{Fault::Refuse, 1, "login", 17, "", 3}}, .told = {"denied"}, .denied = NoBaseServer},
    {.name = "TransferUnanswered", .faults = {{Fault::Silence, 0, "login", 17}}, .told = {"denied"}, .denied = NoBaseServer},
    {.name = "TransferCut", .faults = {{Fault::Cut, 0, "login", 17}}, .told = {"denied"}, .denied = NoBaseServer},
    // The login server gives up after 15 seconds.
    {.name = "TransferCanceled", .faults = {{Fault::Delay, 16000, "base", 1}}, .told = {"denied"}, .denied = NoBaseServer},
    {.name = "TransferLostOnce",
     .faults = {{Fault::Cut, 0, "login", 20}},
     .then = Disconnect,
     .told = {"tries again", "connected", "disconnected"},
     .left = ClosedByApplication},

    {.name = "BaseDeclined",
     .before = [](Platform& platform, Caller& ana) { platform.Shut("base"), ana.reconnects = false; },
     .told = {"failed", "denied"},
     .denied = NoBaseServer},
    {.name = "BaseAwayOnce",
     .faults = {{Fault::Cut, 0, "base", 1}},
     .then = Disconnect,
     .told = {"tries again", "connected", "disconnected"},
     .left = ClosedByApplication},
    {.name = "RefusedByBase", .faults = {{Fault::Refuse, 3, "base", 1}}, .told = {"denied"}, .denied = DuplicateLogin},
    {.name = "RegistrationCut", .faults = {{Fault::Cut, 9, "base", 23}}, .told = {"denied"}, .denied = DisconnectedByBase},
    {.name = "RegistrationShort", .faults = {{Fault::ShortRecord, 9, "base", 23}}, .told = {"denied"}, .denied = DisconnectedByBase},
    {.name = "RegistrationUnanswered", .faults = {{Fault::Silence, 0, "base", 23}}, .told = {"denied"}, .denied = DisconnectedByBase},

    {.name = "SignedOut", .then = Disconnect, .left = ClosedByApplication},
    {.name = "SignedOutUnheard",
     .faults = {{Fault::Silence, 0, "base", 25}},
     .then = [](Platform& platform, Caller& ana) { Pay(platform, ana), Disconnect(platform, ana); },
     .left = ClosedByApplication},
    {.name = "ReplacedBySecondLogin", .then = [](Platform& platform, Caller&) { platform.SignInElsewhere("ana"); }, .left = ClosedByBase},
    {.name = "LinkCut", .faults = {{Fault::Cut, 5, "base", 25}}, .then = Pay, .left = ClosedByBase},
    {.name = "LinkReset", .faults = {{Fault::Reset, 5, "base", 25}}, .then = Pay, .left = ClosedByBaseWithReset},
    {.name = "LeftTheNetwork", .faults = {{Fault::Vanish, 5, "base", 25}}, .then = Pay, .left = ClosedByBaseWithReset},
    {.name = "LyingLength", .faults = {{Fault::LyingLength, 60000, "base", 25}}, .then = Pay, .left = ClosedByBase},
    {.name = "ShortRecord", .faults = {{Fault::ShortRecord, 3, "base", 25}}, .then = Pay, .left = ClosedByBase},
};

}

class UserClientEnds : public testing::TestWithParam<End> {};

TEST_P(UserClientEnds, AreReportedOnce) {
    // The timeouts of the silent cases would otherwise have to pass at normal speed.
    Velkor::TickClock::RunFaster(10);
    Platform platform;
    Caller ana(platform);
    // Two retries mean three attempts: if the login server is away, the first and second failure
    // each give "tries again" and the third gives "failed".
    ana.parameters.maxRetries = 2;
    ana.parameters.reconnectDelay = 100;
    for (const Fault& fault : GetParam().faults) platform.Fault(fault);
    // Runs before SignIn because it may change the password or shut a server, which must be in
    // place for the first attempt.
    if (GetParam().before) GetParam().before(platform, ana);
    ana.SignIn();
    if (GetParam().then) {
        // The `then` steps need an established session. Paying earlier, for instance, would not
        // reach a connected client.
        ASSERT_TRUE(ana.journal.Wait("connected"));
        GetParam().then(platform, ana);
    }

    // Must come before the checks below. After the last callback the journal can't grow any more,
    // so comparing it for equality also proves that no end was reported twice.
    EXPECT_TRUE(HasEnded());
    EXPECT_TRUE(ana.client->IsDisconnected());
    EXPECT_EQ(ana.journal.Get(), GetParam().told);
    // Both reasons can still be read after the session is over, and the one that doesn't apply
    // keeps its initial value.
    EXPECT_EQ(ana.client->GetAccessDenyReason(), GetParam().denied);
    EXPECT_EQ(ana.client->GetDisconnectReason(), GetParam().left);
    EXPECT_TRUE(Becomes([&] { return platform.NumConnections("login") + platform.NumConnections("base") == 0; }));
}

// The names become part of the test names, so they must be unique and consist of letters and
// digits.
INSTANTIATE_TEST_SUITE_P(, UserClientEnds, testing::ValuesIn(kEnds), [](const auto& info) { return info.param.name; });
