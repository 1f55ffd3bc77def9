/*
 * Plays the server for LoginTransceiver, BaseTransceiver and PvLoginTransceiver, and checks what
 * they send and how their state follows the answers. A test calls Connect and then Answer, which
 * takes the link through the login exchange. From there, Send and Receive swap encoded frames with
 * it. The links work only inside MainProcess, so a pass has to follow whatever the server sends
 * before the result can be checked. The fixture's peer serves several links in turn, because
 * accepting a connection closes the one before.
 */
#include <gtest/gtest.h>

#include <thread>

#include "core/time/TickClock.h"
#include "core/trace/Exception.h"
#include "net/Command.h"
#include "net/link/BaseTransceiver.h"
#include "net/link/LoginTransceiver.h"
#include "net/link/LoopbackPeer.h"
#include "net/link/PvLoginTransceiver.h"
#include "support/TraceLines.h"

using namespace Pv2;
using PvMobile::Payload;
using Bytes = LoopbackPeer::Bytes;

namespace {

// Pads with zeros up to `width`, or cuts. A width one above the text's length therefore also
// checks the zero that ends it.
Bytes Text(const std::string& text, std::size_t width) {
    Bytes bytes(text.begin(), text.end());
    bytes.resize(width);
    return bytes;
}

class TransceiverTest : public testing::Test {
protected:
    ConnectParameters Parameters() const {
        ConnectParameters parameters;
        parameters.userName = "player";
        parameters.password = "secret";
        parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), peer.Port());
        parameters.loginValue = 0x01020304;
        parameters.loginFlag = 7;
        return parameters;
    }

    // Deliver returns once the bytes can be read at the link's socket, so the next pass of
    // MainProcess finds them.
    void Send(std::uint8_t command, const Bytes& payload) { peer.Deliver(LoopbackPeer::Frame(command, payload)); }

    /// Returns the payload of the next frame, which must have this command.
    Bytes Receive(std::uint8_t command) {
        // The length has its low byte first: 0x0F, 0x08 means 2063 bytes. If the link has closed,
        // the header is too short and `at` throws.
        const Bytes header = peer.Receive(3);
        EXPECT_EQ(header.at(0), command);
        return LoopbackPeer::Transformed(command, peer.Receive(header.at(1) | std::size_t{header.at(2)} << 8));
    }

    /// Answers the login record with this permission, and returns the record.
    template <class Link>
    Bytes Answer(Link& link, std::uint8_t permission, const Bytes& names = {}) {
        link.MainProcess();
        peer.Accept();
        const Bytes record = Receive(1);
        Bytes answer = record;
        std::copy(names.begin(), names.end(), answer.begin() + 2);
        // Replaces the lowest byte of the login value, so that 0x01020304 comes back as 0x01020399
        // and tests can tell the server's value from their own.
        answer[40] = 0x99;
        answer[45] = permission;
        Send(1, answer);
        Step(link, [&] { return link.GetConnectState() != CS_CONNECTING; });
        // An accepted link sends command 4 next. It is read here so that the test's first Receive
        // finds the frame after it.
        if (permission == 1) Step(link, [] { return false; }, 2), Receive(4);
        return record;
    }

    // Gives up silently after `most` passes, so callers check the outcome themselves. With a
    // condition that is always false, it runs exactly `most` passes.
    template <class Link, class Done>
    void Step(Link& link, Done done, int most = 2000) {
        for (int i = 0; i < most && !done(); ++i) {
            link.MainProcess();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    /// Waits until the link closes by itself. Only then closes the server's side, too.
    template <class Link>
    void AwaitClose(Link& link) {
        // The server's side is still open during this wait, so reaching the closed status can't be
        // a mere reaction to the server.
        Step(link, [&] { return link.GetStatus() == PvMobile::TRANSMIT_STATUS_CLOSED; });
        EXPECT_EQ(link.GetStatus(), PvMobile::TRANSMIT_STATUS_CLOSED) << "the link should close by itself";
        peer.Close();
        Step(link, [&] { return link.GetConnectState() == CS_DISCONNECTED; });
    }

    LoopbackPeer peer;
};

}

TEST_F(TransceiverTest, LoginServerTransfersTheClientToABaseServer) {
    LoginTransceiver link;
    link.Connect(Parameters());
    EXPECT_THROW(link.Connect(Parameters()), Velkor::Exception);
    const Bytes record = Answer(link, 1);
    EXPECT_EQ(Bytes(record.begin() + 2, record.begin() + 9), Text("player", 7));
    EXPECT_EQ(Bytes(record.begin() + 19, record.begin() + 26), Text("secret", 7));
    // The login value goes out with its low byte first, followed by the login flag. The last byte
    // is the one in which the server puts its permission.
    EXPECT_EQ(Bytes(record.begin() + 40, record.begin() + 46), (Bytes{4, 3, 2, 1, 7, 0}));
    ASSERT_EQ(link.GetConnectState(), CS_CONNECTED);

    // A zero for success, the length 8, the address as text and the port with its low byte first:
    // 0x0539 is 1337.
    const Bytes permit{0, 8, 0, '1', '0', '.', '1', '.', '2', '.', '3', 0x39, 0x05};
    const auto hears = [&](std::uint8_t command, const Bytes& payload) {
        Send(command, payload);
        link.MainProcess();
        return link.GetTransferState();
    };
    EXPECT_EQ(hears(17, permit), TRANSFER_NONE);  // ignored, because nothing was requested
    EXPECT_EQ(hears(20, {}), TRANSFER_NONE);

    link.RequestTransfer("ab");
    link.MainProcess();
    EXPECT_EQ(Receive(17), (Bytes{0xFF, 0xFF, 0xFF, 0xFF, 2, 0, 'a', 'b'}));
    EXPECT_EQ(hears(17, {1, 0, 0, 0, 0}), TRANSFER_REJECTED);
    // A rejection isn't final: the link may ask again, and a permit then counts.
    link.RequestTransfer("ab");
    EXPECT_EQ(hears(17, permit), TRANSFER_PERMITTED);
    EXPECT_EQ(link.GetParameters().server.ToString(), "10.1.2.3:1337");
    EXPECT_EQ(link.GetParameters().loginValue, 0x01020399u);
    EXPECT_EQ(hears(20, {}), TRANSFER_COMPLETED);

    // An answer that can't be read ends the link.
    link.RequestTransfer("ab");
    // Announces eight characters but brings only one.
    hears(17, {0, 8, 0, '1'});
    AwaitClose(link);
    EXPECT_EQ(link.GetConnectState(), CS_DISCONNECTED);
}

TEST_F(TransceiverTest, RefusalsReachTheApplicationAsReasons) {
    // Each row has the permission and the reason expected from either link. Permissions without a
    // reason of their own become 255; 24 has one for the login link only.
    const std::tuple<std::uint8_t, std::uint32_t, std::uint32_t> cases[] = {{3, 3, 3}, {21, 255, 255}, {24, 24, 255}, {0, 255, 255}};
    for (const auto& [permission, login, base] : cases) {
        LoginTransceiver loginLink;
        loginLink.Connect(Parameters());
        Answer(loginLink, permission);
        EXPECT_EQ(loginLink.GetConnectState(), CS_ACCESS_DENIED);
        EXPECT_EQ(static_cast<std::uint32_t>(loginLink.GetAccessDenyReason()), login);

        BaseTransceiver baseLink([](std::uint8_t, Payload) {});
        baseLink.Connect(Parameters());
        Answer(baseLink, permission);
        EXPECT_EQ(static_cast<std::uint32_t>(baseLink.GetAccessDenyReason()), base);
    }
}

TEST_F(TransceiverTest, TheBaseLinkWrapsCommandsForGamesAndServices) {
    std::vector<int> heard;
    BaseTransceiver link([&](std::uint8_t command, Payload) {
        heard.push_back(command);
        // The exception must not leave MainProcess. It ends the link instead, which AwaitClose
        // waits for below.
        if (command == 99) throw std::runtime_error("bad content");
    });
    const Command inner(9, std::uint16_t{0x0102});
    // If this were queued instead, command 136 would arrive twice and the check for 137 would
    // fail.
    link.SendCommandToGame(5, inner);  // dropped, because there is no connection yet
    link.Connect(Parameters());
    Answer(link, 1);

    link.SendCommandToGame(5, inner);
    link.SendPassCommandToGame(5, inner);
    link.SendCommandToService(ServiceType::Chat, inner);
    link.SendPassCommandToService(ServiceType::Chat, Command(9, Bytes(2054)));  // the longest command possible
    link.MainProcess();
    // The wrapper puts four bytes with the receiver's number, low byte first, before the complete
    // inner command: 9, its length 2 and the value 0x0102.
    EXPECT_EQ(Receive(136), (Bytes{5, 0, 0, 0, 9, 2, 0, 2, 1}));
    EXPECT_EQ(Receive(137), (Bytes{5, 0, 0, 0, 9, 2, 0, 2, 1}));
    EXPECT_EQ(Receive(168), (Bytes{17, 0, 0, 0, 9, 2, 0, 2, 1}));
    // Four bytes for the receiver and three for the inner header make 7. The inner payload is 2056
    // bytes long, two more than the vector's content.
    EXPECT_EQ(Receive(169).size(), 7u + 2056);

    Send(23, {});
    Step(link, [&] { return link.IsRegistered(); });
    EXPECT_TRUE(link.IsRegistered());
    Send(99, {});
    AwaitClose(link);
    EXPECT_EQ(heard, (std::vector<int>{23, 99}));
    EXPECT_EQ(link.GetConnectState(), CS_DISCONNECTED);
}

TEST_F(TransceiverTest, DelayOfKeepAlivesDecidesTheNetworkQuality) {
    Velkor::TickClock::DriveByHand();
    BaseTransceiver link([](std::uint8_t, Payload) {});
    link.Connect(Parameters());
    Answer(link, 1);
    // The first keep-alive only sets the starting point. It must be processed before the clock
    // moves, or the first interval would be wrong.
    Send(2, {});
    Step(link, [] { return false; }, 3);
    // Pairs on both sides of each threshold. Keep-alives are expected 5000 ms apart, so one that
    // comes after 5070 ms has a delay of 70 and lowers the quality to 1.
    const std::pair<std::uint32_t, std::uint32_t> cases[] = {{69, 0}, {70, 1}, {119, 1}, {120, 2}, {349, 2}, {350, 3}, {699, 3}, {700, 4}};
    for (const auto& [delay, quality] : cases) {
        Velkor::TickClock::Advance(5000 + delay);
        Send(2, {});
        Step(link, [] { return false; }, 3);
        EXPECT_EQ(link.GetNetworkQuality(), quality) << delay;
    }
}

TEST_F(TransceiverTest, TheAccountServerNamesTheGameServerAndChecksTheTransfer) {
    const struct {
        Bytes answer;
        std::uint32_t code;
        ConnectState state;
        bool permitted;
    } cases[] = {
        {{1, 0, 0, 0, 't', 0}, 0, CS_CONNECTED, true},        {{9}, 9, CS_CONNECTED, false},    {{34}, 34, CS_ACCESS_DENIED, false},
        {{35, 0, 0, 0, 'c', 0}, 30, CS_ACCESS_DENIED, false}, {{}, 0, CS_ACCESS_DENIED, false},
    };
    for (const auto& [answer, code, state, permitted] : cases) {
        PvLoginTransceiver link(0);
        PvMobile::LOGIN_TRANSFER_REQUEST request;
        request.gameKind = 0x0201;
        link.SetRequestTransfer(request);
        link.GuestConnect(Parameters());
        // Name and password fill 17 + 15 bytes from offset 2 of the answer. The guest's parameters
        // must take them over.
        Bytes names = Text("guest1", 17);
        const Bytes password = Text("pw", 15);
        names.insert(names.end(), password.begin(), password.end());
        Answer(link, 1, names);

        // A server entry has 32 bytes for the name, 16 for the address and two for the port, low
        // byte first: 0x0A22 is 2594.
        Bytes server = Text("Other", 32), address = Text("10.9.8.7", 16);
        server.insert(server.end(), address.begin(), address.end());
        server.insert(server.end(), {0x22, 0x0A});
        Send(15, server);
        // The entry just sent has the wrong name and must be passed over. Eight characters include
        // the terminating zero, which cuts off the rest of the old name.
        std::copy_n("Pavona2", 8, server.begin());
        Step(link, [] { return false; }, 5);
        EXPECT_FALSE(link.IsGameServerFound());
        Send(15, server);
        Send(16, {});
        Step(link, [] { return false; }, 5);
        EXPECT_EQ(link.GetParameters().server.ToString(), "10.9.8.7:2594");
        EXPECT_EQ(link.GetParameters().userName, "guest1");
        EXPECT_EQ(link.GetParameters().password, "pw");
        const Bytes sent = Receive(31);
        ASSERT_EQ(sent.size(), 112u);
        EXPECT_EQ(Bytes(sent.begin() + 72, sent.begin() + 74), (Bytes{1, 2}));

        Send(31, answer);
        Step(link, [] { return false; }, 5);
        EXPECT_EQ(link.GetResultCode(), code);
        EXPECT_EQ(link.GetConnectState(), state);
        EXPECT_EQ(link.IsAccountDataReceived(), permitted);
        EXPECT_EQ(link.GetLoginCode(), code == 30 ? "c" : "");
        // Only a permitted transfer brings in the value from the server's login answer. Otherwise
        // the caller's value stays.
        EXPECT_EQ(link.GetParameters().loginValue, permitted ? 0x99u : 0x01020304u);
    }
}

// Texts that are too long are truncated, and traced in full, but secrets are never traced.
TEST_F(TransceiverTest, LongNamesAreCutAndSecretsStaySecret) {
    ConnectParameters parameters = Parameters();
    parameters.userName = "twenty-letters-long!";
    parameters.password = "very-long-password";
    const TraceLines lines(Velkor::Trace::Verbose);
    PvLoginTransceiver link(0);
    link.Connect(parameters);
    const Bytes record = Answer(link, 5);
    // The name's 17 bytes hold 16 characters and a zero, the password's 15 bytes hold 14 and a
    // zero.
    EXPECT_EQ(Bytes(record.begin() + 2, record.begin() + 19), Text("twenty-letters-l", 17));
    EXPECT_EQ(Bytes(record.begin() + 19, record.begin() + 34), Text("very-long-pass", 15));

    PvLoginTransceiver social(0);
    parameters.userName = std::string(40, 'c');
    social.FacebookConnect(parameters);
    const Bytes code = Answer(social, 5);
    // The code isn't confined to the name's 17 bytes but runs on through those of the password.
    EXPECT_EQ(Bytes(code.begin() + 2, code.begin() + 35), Bytes(33, 'c'));

    EXPECT_TRUE(lines.Has("  inputString: twenty-letters-long!"));
    EXPECT_FALSE(lines.Has("very-long") || lines.Has("cccc"));
}
