/*
 * Follows a Transmitter through login, traffic, closing and reconnecting, with TestLink writing
 * each callback into `events` as text. The tests act as the server through a LoopbackPeer and call
 * MainProcess to let the link work. Time has two sources here: the link's timeouts follow
 * TickClock, which moves only by Advance, while the sleeps between passes give the real network
 * time to deliver. Connect stops after the login record has been read, and BecomeReady goes on
 * until the link is ready for commands.
 */
#include <gtest/gtest.h>

#include <thread>

#include "core/time/TickClock.h"
#include "net/Command.h"
#include "net/link/LoopbackPeer.h"
#include "net/link/Transmitter.h"

using namespace PvMobile;
using Velkor::TickClock;
using Bytes = LoopbackPeer::Bytes;

namespace {

/// A link that records its callbacks.
class TestLink : public Transmitter {
public:
    std::vector<std::string> events;
    bool reconnectable = false;
    std::uint8_t invalid = 99;  // this command is refused

    using Transmitter::m_commandsPerPass;
    using Transmitter::m_reconnectInterval;

    int Count(const std::string& event) const { return static_cast<int>(std::count(events.begin(), events.end(), event)); }

private:
    // Supplies the values that the login test looks for in the record: the account from byte 2,
    // the password from byte 19 and the key from byte 40.
    void LoginInformation() override {
        m_login.SetAccount("abc");
        m_login.SetPassword("xy");
        m_login.SetKey(0x01020304);
    }
    void OnConnect() override { events.push_back("connect"); }
    void OnReady() override { events.push_back("ready"); }
    void OnAccessDenied(PERMISSION_TYPE permission) override { events.push_back("denied " + std::to_string(permission)); }
    bool OnCommand(std::uint8_t command, Payload payload) override {
        events.push_back("command " + std::to_string(command) + ":" + std::to_string(payload.size()));
        // Returning false makes the link close, as the case "invalid command" expects.
        return command != invalid;
    }
    void OnTimeout() override {
        events.push_back("timeout");
        // The base class must still handle the timeout; overriding it only adds the entry to the
        // list.
        Transmitter::OnTimeout();
    }
    void OnNetworkFail() override { events.push_back("fail"); }
    void OnDisconnect() override { events.push_back("closed"); }
    void OnReconnect() override { events.push_back("reconnect"); }
    bool IsReconnectable() override { return reconnectable; }
};

const auto Frame = &LoopbackPeer::Frame;

Bytes Answer(std::uint8_t permission) {
    Bytes record(48);
    record[40] = 0x77;  // the link key
    record[45] = permission;
    return Frame(1, record);
}

class TransmitterTest : public testing::Test {
protected:
    void Connect() {
        link.SetRemote("127.0.0.1", peer.Port());
        ASSERT_EQ(link.Connect(true, 0, true, 1, 1000), NET_SUCCESS);
        // The login record is read here so that a test's own Receive starts with the frame after
        // it.
        link.MainProcess();
        peer.Accept();
        peer.Receive(kFrameHeader + 48);
    }
    void BecomeReady() {
        Connect();
        peer.Send(Answer(1));
        ASSERT_TRUE(StepUntil("ready"));
        // One more pass sends the record back as command 4. Reading it and clearing the events
        // lets a test start with nothing left over from the login.
        link.MainProcess();
        peer.Receive(kFrameHeader + 48);
        link.events.clear();
    }
    // `times` counts from the last clearing of the events, so waiting for a second "closed" needs
    // 2. The 2000 passes limit real time only; the link's clock stands still meanwhile.
    bool StepUntil(const std::string& event, int times = 1) {
        for (int i = 0; i < 2000 && link.Count(event) < times; ++i) {
            link.MainProcess();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return link.Count(event) >= times;
    }

    // Members are constructed in the order of their declaration, so this one has to stay above
    // `link`.
    const struct StoppedClock {
        StoppedClock() { TickClock::DriveByHand(); }
    } clock;  // must be stopped before the link reads it for the first time
    LoopbackPeer peer;
    TestLink link;
};

}

TEST_F(TransmitterTest, LoginAndKeepAliveHaveTheRightBytes) {
    link.SetRemote("127.0.0.1", peer.Port());
    // Without the transformation, the payloads can be compared and answered as plain bytes.
    ASSERT_EQ(link.Connect(false, 0, true, 1, 1000), NET_SUCCESS);
    link.MainProcess();
    peer.Accept();
    Bytes record{16, 0, 'a', 'b', 'c', 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 'x', 'y', 0, 0, 0,
                 0,  0, 0,   0,   0,   0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 4, 3, 2, 1,   0,   0, 0, 0};
    Bytes login = record;
    login.insert(login.begin(), {1, 48, 0});
    EXPECT_EQ(peer.Receive(51), login);

    // The 3 skips the frame's header. Only the key's lowest byte changes, which turns 0x01020304
    // into 0x01020355.
    login[3 + 40] = 0x55;
    login[3 + 45] = 1;
    peer.Send(login);
    ASSERT_TRUE(StepUntil("ready"));
    EXPECT_EQ(link.GetLinkKey(), 0x01020355u);
    link.MainProcess();
    login[0] = 4;
    EXPECT_EQ(peer.Receive(51), login);

    // One millisecond before the keep-alive is due. The command must therefore be the next thing
    // to arrive, and the keep-alive follows only after the last millisecond.
    TickClock::Advance(4999);
    link.MainProcess();
    EXPECT_EQ(link.SendCommand(Pv2::Command(8, std::uint16_t{0x0102})), NET_SUCCESS);
    link.MainProcess();
    EXPECT_EQ(peer.Receive(5), (Bytes{8, 2, 0, 2, 1}));
    TickClock::Advance(1);
    link.MainProcess();
    link.MainProcess();
    const Bytes keepAlive = peer.Receive(7);
    EXPECT_EQ(Bytes(keepAlive.begin(), keepAlive.begin() + 3), (Bytes{2, 4, 0}));
}

// Ways in which a link can end, with the callbacks that its owner gets.
TEST_F(TransmitterTest, EveryEndIsReported) {
    using Events = std::vector<std::string>;
    const auto cutFrame = [&] {
        // The header announces ten bytes, but only one follows, so no command may be reported.
        peer.Send({8, 10, 0, 1});
        peer.Close();
    };
    // Each row tells whether the link is ready beforehand, what happens to it, and the callbacks
    // expected in exactly this order.
    const struct {
        const char* name;
        bool ready;
        std::function<void()> happens;
        Events events;
    } cases[] = {
        {"refused", false, [&] { peer.Send(Answer(5)); }, {"denied 5", "closed"}},
        {"short answer", false, [&] { peer.Send(Frame(1, {16, 0})); }, {"denied 0", "closed"}},
        {"no answer but a command", false, [&] { peer.Send(Frame(17, {})); }, {"denied 2", "closed"}},
        {"closed while logging in", false, [&] { peer.Close(); }, {"closed"}},
        {"never answered", false, [] { TickClock::Advance(60000); }, {"timeout", "closed"}},
        {"logged out", true, [&] { peer.Send(Frame(4, {})); }, {"closed"}},
        {"invalid command", true, [&] { peer.Send(Frame(99, {1})); }, {"command 99:1", "closed"}},
        {"closed by the server", true, [&] { peer.Close(); }, {"closed"}},
        {"cut inside a frame", true, cutFrame, {"closed"}},
        {"lying length", true, [&] { peer.Send({8, 0, 0, 8, 0xFF, 0xFF}); }, {"command 8:0", "fail", "closed"}},
        {"reset", true, [&] { peer.Reset(); }, {"fail", "closed"}},
        {"silence", true, [] { TickClock::Advance(120000); }, {"timeout", "closed"}},
        {"closed by us", true, [&] { EXPECT_EQ(link.Disconnect(), NET_SUCCESS); }, {"closed"}},
    };
    // The cases share one link and one peer, so each must bring the link back to idle before the
    // next can connect.
    for (const auto& [name, ready, happens, events] : cases) {
        SCOPED_TRACE(name);
        ready ? BecomeReady() : Connect();
        happens();
        // An orderly close waits until the other side has closed, too, but not for ever.
        for (int i = 0; i < 100 && link.GetStatus() != TRANSMIT_STATUS_CLOSED && link.GetStatus() != TRANSMIT_STATUS_IDLE; ++i) {
            link.MainProcess();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // If the server's side is still open, the link would go on waiting for it, as the clock
        // doesn't move by itself. These 5000 ms end the wait.
        if (link.GetStatus() == TRANSMIT_STATUS_CLOSED) TickClock::Advance(5000);
        EXPECT_TRUE(StepUntil("closed"));
        EXPECT_EQ(link.events, events);
        EXPECT_EQ(link.GetStatus(), TRANSMIT_STATUS_IDLE);
        EXPECT_EQ(link.Disconnect(), NET_DISCONNECTED);
        link.events.clear();
    }
}

TEST_F(TransmitterTest, ClosesAsSoonAsTheServerHasClosedToo) {
    BecomeReady();
    link.Disconnect();
    peer.Send(Frame(8, Bytes(2560)));  // was already on its way, and is ignored
    for (int i = 0; i < 10; ++i) link.MainProcess();
    EXPECT_EQ(link.GetStatus(), TRANSMIT_STATUS_CLOSED);
    // An empty result means that the link has ended its sending direction. Were it still open,
    // Receive would throw after five seconds.
    EXPECT_TRUE(peer.Receive(1).empty());
    peer.Close();
    // The clock hasn't moved, so it is the server's closing that finishes the link, not the time
    // limit.
    EXPECT_TRUE(StepUntil("closed"));
    EXPECT_EQ(link.events, std::vector<std::string>{"closed"});
}

TEST_F(TransmitterTest, LimitsTheCommandsPerPass) {
    BecomeReady();
    Bytes commands = Frame(2, {});
    for (std::uint8_t command : {10, 11, 12}) commands.insert(commands.end(), {command, 0, 0});
    // All four frames must have arrived before the first pass. Otherwise the limit couldn't be
    // told from a slow network.
    peer.Deliver(commands);
    link.MainProcess();
    EXPECT_TRUE(link.events.empty());  // a keep-alive counts too
    // The limit is one command at first: the first pass went to the keep-alive, this one takes
    // command 10. With a limit of two, the next pass takes both 11 and 12.
    link.MainProcess();
    EXPECT_EQ(link.events.size(), 1u);
    link.m_commandsPerPass = 2;
    link.MainProcess();
    EXPECT_EQ(link.events, (std::vector<std::string>{"command 10:0", "command 11:0", "command 12:0"}));
}

// The delay is how far the time between two keep-alives is from 5000 ms, in either direction: 5700
// gives 700, 4980 gives 20. An overdue keep-alive counts before it arrives.
TEST_F(TransmitterTest, TheServersKeepAlivesMeasureTheDelay) {
    BecomeReady();
    const auto delayAfter = [&](std::uint32_t interval, bool comes) {
        TickClock::Advance(interval);
        if (comes) peer.Deliver(Frame(2, {0, 0, 0, 0}));
        link.MainProcess();
        return link.GetNetworkDelayTime();
    };
    EXPECT_EQ(delayAfter(6000, true), 0u);
    EXPECT_EQ(delayAfter(5700, false), 0u) << "a single keep-alive doesn't show the delay yet";
    EXPECT_EQ(delayAfter(0, true), 700u);
    EXPECT_EQ(delayAfter(4980, true), 20u);
    EXPECT_EQ(delayAfter(5030, true), 30u);
    EXPECT_EQ(delayAfter(5700, false), 700u) << "the next keep-alive is overdue";
}

TEST_F(TransmitterTest, ReconnectsAfterItsIntervalWhileThatIsAllowed) {
    link.reconnectable = true;
    link.m_reconnectInterval = 3000;
    BecomeReady();
    peer.Close();
    ASSERT_TRUE(StepUntil("closed"));
    EXPECT_EQ(link.Count("reconnect"), 0);
    // Just past the interval of 3000 ms. Until then, the link must not have tried.
    TickClock::Advance(3001);
    ASSERT_TRUE(StepUntil("reconnect"));
    peer.Accept();
    peer.Send(Answer(1));
    EXPECT_TRUE(StepUntil("ready"));

    // The connection breaks again. This time reconnecting fails and is no longer allowed, so the link gives up.
    peer.Close();
    ASSERT_TRUE(StepUntil("closed", 2));
    EXPECT_EQ(link.GetStatus(), TRANSMIT_STATUS_WAIT_RECONNECT);
    link.reconnectable = false;
    // An empty host can't be resolved, so the next attempt fails at once. As reconnecting isn't
    // allowed any more, a single pass must lead to idle.
    link.SetRemote("", 1);
    TickClock::Advance(3001);
    link.MainProcess();
    EXPECT_EQ(link.GetStatus(), TRANSMIT_STATUS_IDLE);
}
