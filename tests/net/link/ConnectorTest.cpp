/*
 * Drives a Connector against a LoopbackPeer in the same process and compares the bytes, results
 * and resources on both sides. The fixture's Connect joins the two. ReceivesUntil then alternates
 * ReceivePacket, which reads from the network, with ReceiveCMD, which hands out whole frames, and
 * gathers those in `frames`. Leaks show up as missing free elements in the pool or as additional
 * open descriptors.
 */
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>

#include <filesystem>
#include <random>
#include <thread>

#include "net/link/Connector.h"
#include "net/link/LoopbackPeer.h"

using namespace PvMobile;
using Bytes = LoopbackPeer::Bytes;

/// Replaces the C library's function. For one host, it takes a minute, as if the name server didn't answer.
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* hints, addrinfo** found) {
    // RTLD_NEXT finds the definition that follows this one in the search order. An ordinary lookup
    // could return this very function, which would then call itself without end.
    static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (host && std::string_view(host) == "silent.example") std::this_thread::sleep_for(std::chrono::minutes(1));
    return real(host, service, hints, found);
}

namespace {

// Listing the directory opens a descriptor too, which is counted as well, so only a comparison of
// two calls is meaningful.
std::ptrdiff_t OpenDescriptors() {
    return std::distance(std::filesystem::directory_iterator("/proc/self/fd"), std::filesystem::directory_iterator());
}

class ConnectorTest : public testing::Test {
protected:
    void Connect(bool transform = true, int buffers = 1) {
        ASSERT_EQ(connector.Start("127.0.0.1", peer.Port(), buffers, transform, true, 1000), NET_SUCCESS);
        peer.Accept();
    }

    /// Collects frames in `frames` until the connector returns `end`. Returns false if that takes too long.
    bool ReceivesUntil(NetResult end) {
        for (int i = 0; i < 3000; ++i) {
            const NetResult received = connector.ReceivePacket();
            NetResult taken;
            while ((taken = connector.ReceiveCMD(frame)) == NET_SUCCESS)
                frames.emplace_back(frame.begin(), frame.begin() + kFrameHeader + CommonFunction::PayloadLength(frame.data()));
            // Checked only after the inner loop has emptied the connector, so frames that came
            // ahead of the end are kept. Either call may be the one that reports it.
            if (received == end || taken == end) return true;
            if (received == NET_PENDING) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }

    LoopbackPeer peer;
    Connector connector;
    std::array<std::uint8_t, kMaxFrame> frame;
    std::vector<Bytes> frames;
};

}

TEST_F(ConnectorTest, FramesAreTransformedBothWays) {
    Connect();
    const Bytes payload{0x00, 0x07, 0xFF};
    // A payload byte b travels as command - b - 1, modulo 256. For command 7, 0x00 becomes 0x06,
    // 0x07 becomes 0xFF and 0xFF becomes 0x07. The header stays plain. Applying the rule twice
    // gives b again, so the same bytes serve for the way back.
    const Bytes wire{0x07, 0x03, 0x00, 0x06, 0xFF, 0x07, 0x09, 0x00, 0x00};
    connector.SendData(7, payload);
    connector.SendData(9, {});
    ASSERT_EQ(connector.FlushData(false), NET_SUCCESS);
    EXPECT_EQ(peer.Receive(wire.size()), wire);

    peer.Send(wire);
    peer.Close();
    ASSERT_TRUE(ReceivesUntil(NET_NO_CONNECTION));
    EXPECT_EQ(frames, (std::vector<Bytes>{{7, 3, 0, 0x00, 0x07, 0xFF}, {9, 0, 0}}));
}

// Frames of any length arrive whole and in order, wherever the network and the connector's buffers split them.
TEST_F(ConnectorTest, FramesArriveWholeHoweverTheyAreSplit) {
    Connect(false);
    std::mt19937 random(1);
    std::vector<Bytes> sent;
    Bytes stream;
    for (std::size_t length : {2560, 2560, 0, 2557, 2558, 2559, 1, 2560, 2552, 2, 0, 0, 2560}) {
        // The listed length is used once, for i = 0. After that, every third frame has 0 to 8
        // bytes and the others 0 to 2560, which makes 13 * 40 = 520 frames.
        for (int i = 0; i < 40; ++i, length = i % 3 ? random() % 2561 : random() % 9) {
            Bytes one(kFrameHeader + length, static_cast<std::uint8_t>(sent.size()));
            one[1] = static_cast<std::uint8_t>(length);
            one[2] = static_cast<std::uint8_t>(length >> 8);
            stream.insert(stream.end(), one.begin(), one.end());
            sent.push_back(std::move(one));
        }
    }
    // Sending needs its own thread: once the socket buffers are full, it blocks until the
    // connector reads.
    std::thread server([&] {
        for (std::size_t at = 0; at < stream.size();) {
            const std::size_t count = std::min<std::size_t>(1 + random() % 4000, stream.size() - at);
            peer.Send({stream.begin() + at, stream.begin() + at + count});
            at += count;
        }
        peer.Close();
    });
    // The result is only stored here, because leaving the test before the join would destroy a
    // running thread and end the process.
    const bool ended = ReceivesUntil(NET_NO_CONNECTION);
    server.join();
    EXPECT_TRUE(ended);
    EXPECT_TRUE(frames == sent);
    EXPECT_EQ(connector.Pool()->Free(), 10u);
}

TEST_F(ConnectorTest, WrongLengthEndsTheConnectionAfterTheFramesBeforeIt) {
    Connect(false);
    peer.Send({5, 1, 0, 42, 6, 0x01, 0x0A, 1, 2, 3});  // announces 2561 bytes, which is more than a frame may have
    ASSERT_TRUE(ReceivesUntil(NET_DISCONNECTED));
    EXPECT_EQ(frames, (std::vector<Bytes>{{5, 1, 0, 42}}));
    EXPECT_EQ(connector.ReceivePacket(), NET_DISCONNECTED);
}

TEST_F(ConnectorTest, FramesBeforeALostConnectionAreStillRead) {
    for (const bool reset : {false, true}) {
        Connect(false);
        // The third frame announces four bytes but brings one, so it must not be handed out.
        peer.Send({5, 1, 0, 42, 5, 1, 0, 43, 6, 4, 0, 1});
        // Lets the bytes reach the connector's socket first, as a reset discards whatever is still
        // unsent.
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        reset ? peer.Reset() : peer.Close();
        frames.clear();
        ASSERT_TRUE(ReceivesUntil(reset ? NET_DISCONNECTED : NET_NO_CONNECTION));
        EXPECT_EQ(frames, (std::vector<Bytes>{{5, 1, 0, 42}, {5, 1, 0, 43}}));
        connector.Disconnect();
        EXPECT_EQ(connector.Pool()->Free(), 10u);
    }
}

TEST_F(ConnectorTest, SendingIsBoundedByFrameLengthAndPool) {
    Connect();
    const Bytes payload(2561);
    EXPECT_EQ(connector.SendData(1, payload), NET_FAILED);
    EXPECT_EQ(connector.Pool()->Free(), 10u);

    // Ten frames use up the pool, so that even an empty one is refused until a flush frees the
    // elements. On the wire they take 10 * (3 + 2560) = 25630 bytes.
    for (int i = 0; i < 10; ++i) EXPECT_EQ(connector.SendData(1, Payload(payload).first(2560)), NET_SUCCESS);
    EXPECT_EQ(connector.SendData(1, {}), NET_FAILED);
    EXPECT_EQ(connector.FlushData(true), NET_SUCCESS);
    EXPECT_EQ(peer.Receive(25630).size(), 25630u);
    EXPECT_EQ(connector.SendData(1, {}), NET_SUCCESS);
}

TEST_F(ConnectorTest, FlowControlLimitsTheBytesPerSecond) {
    Connect(true, 2);
    const auto sendOne = [&](bool force) {
        connector.SendData(1, Bytes(2557));
        const NetResult result = connector.FlushData(force);
        if (result == NET_SUCCESS) peer.Receive(2560);
        return result;
    };
    connector.FlowControlRefresh(500);
    // After 12 frames, the limit is reached but not exceeded.
    for (int i = 0; i < 13; ++i) EXPECT_EQ(sendOne(false), NET_SUCCESS) << i;
    EXPECT_EQ(sendOne(false), NET_OVERFLOW);
    // Exactly 1000 ms after the refresh at 500, the limit still holds, and only a forced flush
    // gets the waiting frame out. At 1501, counting starts afresh.
    connector.FlowControlRefresh(1500);
    EXPECT_EQ(connector.FlushData(false), NET_OVERFLOW);
    EXPECT_EQ(connector.FlushData(true), NET_SUCCESS);
    connector.FlowControlRefresh(1501);
    peer.Receive(2560);
    EXPECT_EQ(sendOne(false), NET_SUCCESS);
}

TEST(ConnectorStart, FailsInTimeAndLeavesNothingOpen) {
    std::uint16_t unused;
    {
        LoopbackPeer gone;
        unused = gone.Port();
    }
    LoopbackPeer busy(0);  // holds one connection in its queue, and doesn't answer the next one
    Connector first, second;
    EXPECT_EQ(first.Start("127.0.0.1", busy.Port(), 1, true, true, 1000), NET_SUCCESS);

    // Counted while `busy` and `first` are already open, so only what `second` leaves behind can
    // change the number.
    const auto before = OpenDescriptors();
    const struct {
        const char* host;
        std::uint16_t port;
        NetResult result;
    } cases[] = {{"127.0.0.1", unused, NET_DISCONNECTED},
                 {"127.0.0.1", busy.Port(), NET_DISCONNECTED},
                 {"", unused, NET_FAILED},
                 {"1.2.3.4.5", unused, NET_FAILED},
                 {"silent.example", unused, NET_FAILED}};
    // An address that can't be reached gives NET_DISCONNECTED, a host that can't be resolved
    // NET_FAILED. The lookup of the last host sleeps for a minute, so Start has to return without
    // waiting for it.
    for (const auto& [host, port, result] : cases) {
        const auto start = std::chrono::steady_clock::now();
        EXPECT_EQ(second.Start(host, port, 1, true, true, 100), result) << host << ":" << port;
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
        EXPECT_FALSE(second.IsConnected());
    }
    EXPECT_EQ(OpenDescriptors(), before);
}

TEST(ConnectorPool, HasTenElementsForEachBuffer) {
    LoopbackPeer peer(10);
    // The number of buffers is raised to at least one, and the product is capped: 1000 buffers
    // would need 10000 elements but get 1000.
    const std::pair<int, std::size_t> cases[] = {{-1, 10}, {1, 10}, {30, 300}, {1000, 1000}};
    for (const auto& [buffers, elements] : cases) {
        Connector connector;
        ASSERT_EQ(connector.Start("localhost", peer.Port(), buffers, true, true, 1000), NET_SUCCESS);
        EXPECT_EQ(connector.Pool()->Count(), elements);
    }
}
