// Sends frames through a connector to a peer that sends every byte back. For comparison, does the same with plain calls of send and recv.
#include <benchmark/benchmark.h>

#include "../tests/net/link/LoopbackPeer.h"
#include "net/link/Connector.h"

namespace {

using namespace PvMobile;

constexpr int kFrames = 8;  // frames that are sent before the first is read; together they fit into the sockets' buffers
// As large as the largest argument below, 2048. A larger argument would make the payload reach
// past the end.
const std::vector<std::uint8_t> kPayload(2048, 42);

void ThroughConnector(benchmark::State& state) {
    const Payload payload(kPayload.data(), static_cast<std::size_t>(state.range(0)));
    // The peer has to know how many bytes to wait for, so this must match what is sent in a round:
    // 8 headers and 8 payloads.
    const std::size_t bytes = kFrames * (kFrameHeader + payload.size());
    LoopbackPeer peer;
    Connector connector;
    if (connector.Start("127.0.0.1", peer.Port(), 30, true, true, 1000) != NET_SUCCESS) return state.SkipWithError("no connection");
    peer.Accept();
    std::array<std::uint8_t, kMaxFrame> frame;
    for (auto _ : state) {
        for (int i = 0; i < kFrames; ++i) connector.SendData(7, payload);
        // The frames must be on their way before the next line, because the peer waits for all
        // their bytes in this same thread.
        connector.FlushData(true);
        peer.Send(peer.Receive(bytes));
        // TCP keeps no borders between frames: one call may bring a part of a frame or several at
        // once. So the inner loop takes what is complete, and the outer one receives until all 8
        // are there.
        for (int taken = 0; taken < kFrames;) {
            connector.ReceivePacket();
            while (connector.ReceiveCMD(frame) == NET_SUCCESS) ++taken;
        }
    }
    state.SetItemsProcessed(state.iterations() * kFrames);
    // Counts the bytes of one direction only, although each byte also travels back. `BareSockets`
    // counts in the same way.
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * bytes));
}

void BareSockets(benchmark::State& state) {
    const std::size_t bytes = kFrames * (kFrameHeader + static_cast<std::size_t>(state.range(0)));
    LoopbackPeer peer;
    const int socket = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(peer.Port());
    // This succeeds before `Accept` is called, because the system completes the connection for a
    // listening socket by itself.
    if (connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0) return state.SkipWithError("no connection");
    peer.Accept();
    const int on = 1;
    // Turns off Nagle's algorithm, which could hold back small segments until earlier ones are
    // acknowledged, and would then measure that wait.
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    std::vector<std::uint8_t> buffer(bytes, 42);
    for (auto _ : state) {
        if (send(socket, buffer.data(), bytes, 0) < 0) return state.SkipWithError("not sent");
        peer.Send(peer.Receive(bytes));
        // `recv` may return fewer bytes than asked for, so each call continues behind the bytes
        // that are already there.
        for (std::size_t have = 0; have < bytes;) have += static_cast<std::size_t>(recv(socket, buffer.data() + have, bytes - have, 0));
    }
    close(socket);
    state.SetItemsProcessed(state.iterations() * kFrames);
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * bytes));
}

BENCHMARK(BareSockets)->Name("Frames/BareSockets")->Arg(64)->Arg(2048);
BENCHMARK(ThroughConnector)->Name("Frames/ThroughConnector")->Arg(64)->Arg(2048);

}
