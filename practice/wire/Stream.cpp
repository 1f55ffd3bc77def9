/*
 * Simulates a slow or faulty network on a real socket. Send turns data into chunks with due times,
 * and Write sends them from the front of the queue, waiting for a timer if the first isn't due and
 * for the socket if it is full. Read collects input until the socket has no more and passes it to
 * the user. Every ending goes through Break, which closes the socket and, except for `Vanished`,
 * tells the user later.
 */
#include "practice/wire/Stream.h"

#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "core/time/TickClock.h"
#include "practice/wire/Lag.h"

using Velkor::TickClock;

namespace practice {
namespace {

constexpr std::uint64_t kPatience = 10000;  // milliseconds that a half-closed connection stays open at most, once everything is sent

}

Stream::Stream(Loop& loop, int socket, User& user) : m_loop(loop), m_socket(socket), m_user(user) {
    const int on = 1;
    setsockopt(m_socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    // Read and Write go on until the socket would block; a blocking one would stall the whole
    // loop.
    fcntl(m_socket, F_SETFL, fcntl(m_socket, F_GETFL) | O_NONBLOCK);
    Watch();
}

Stream::~Stream() {
    // Without this token, Break queues no OnEnd, and one that is already queued does nothing.
    m_alive.reset();
    Break(Ending::Closed);
}

void Stream::Send(ByteView bytes, bool overtakes) {
    if (!IsOpen() || m_muted || bytes.empty()) return;
    if (overtakes && !m_pace) {
        const auto now = TickClock::Now();
        // A partly sent chunk is already due, so the new bytes can't land in the middle of it.
        const auto first = std::ranges::find_if(m_queue, [now](const Chunk& chunk) { return chunk.due > now; });
        m_queue.insert(first, {now, {bytes.begin(), bytes.end()}});
        // Overtaking bytes don't use up a fault's allowance: with 100 left, 20 more make it 120.
        m_left += bytes.size();
        return Write();
    }
    const auto due = TickClock::Now() + Lag::Next();
    constexpr std::uint64_t kStep = 50;
    // At 1000 bytes a second, a step is 50 bytes, so 120 bytes become pieces of 50, 50 and 20, due
    // after 50, 100 and 120 ms if nothing else holds them back.
    const std::size_t step = m_pace ? std::max<std::size_t>(m_pace * kStep / 1000, 1) : bytes.size();
    while (!bytes.empty()) {
        const auto piece = bytes.first(std::min(step, bytes.size()));
        if (m_pace) m_due = std::max(m_due, TickClock::Now()) + 1000 * piece.size() / m_pace;
        m_queue.push_back({std::max(m_due, due), {piece.begin(), piece.end()}});
        bytes = bytes.subspan(piece.size());
    }
    Write();
}

void Stream::Close() {
    if (!IsOpen()) return;
    m_closing = true;
    Write();
}

void Stream::Break(Ending ending) {
    if (m_socket >= 0) CloseSocket(ending != Ending::Closed);
    // `Vanished` returns before `m_ended` is set, so a later call can still report the end.
    if (ending == Ending::Vanished || std::exchange(m_ended, true)) return;
    // OnEnd is called later, because this function may run inside the user's OnBytes.
    if (m_alive)
        m_loop.Later([this, alive = std::weak_ptr(m_alive)] {
            if (alive.lock()) m_user.OnEnd();
        });
}

void Stream::CloseSocket(bool withReset) {
    if (withReset) {
        // With a linger time of 0, close() discards unsent data and resets the connection.
        const linger now{1, 0};
        setsockopt(m_socket, SOL_SOCKET, SO_LINGER, &now, sizeof now);
    }
    m_loop.Forget(m_socket);
    close(m_socket);
    m_socket = -1;
    m_loop.Cancel(m_dueTimer);
    m_loop.Cancel(m_endTimer);
    m_queue.clear();
}

bool Stream::HoldsBack() const { return IsSpoilt() || (!m_queue.empty() && m_queue.front().due > TickClock::Now()); }

std::uint64_t Stream::TimeToArrive() const {
    const auto now = TickClock::Now();
    std::uint64_t last = now;
    for (const Chunk& chunk : m_queue) last = std::max(last, chunk.due);
    return last - now;
}

void Stream::Worsen(const Fault& fault) {
    switch (fault.kind) {
        case Fault::Delay:
            // Delays add up: two of 300 ms at the same moment hold new chunks back for 600 ms.
            // Chunks already in the queue keep their times.
            m_due = std::max(m_due, TickClock::Now()) + fault.value;
            break;
        case Fault::Slow:
            // A pace of 0 would mean no limit.
            m_pace = std::max(fault.value, 1u);
            break;
        case Fault::Cut:
            BreakAfter(fault.value, Ending::Closed);
            break;
        case Fault::Reset:
            BreakAfter(fault.value, Ending::Reset);
            break;
        case Fault::Vanish:
            BreakAfter(fault.value, Ending::Vanished);
            break;
        case Fault::Silence:
            m_muted = true;
            Watch();
            break;
        case Fault::Refuse:
        case Fault::Ignore:
        case Fault::LyingLength:
        case Fault::ShortRecord:
            break;  // handled where requests are read and frames are written
    }
}

void Stream::BreakAfter(std::uint64_t bytes, Ending ending) {
    m_left = bytes;
    for (const Chunk& chunk : m_queue) m_left += chunk.bytes.size();
    // What is queued still goes out first: with 10 allowed, 150 bytes queued and 30 of them sent,
    // 130 are left.
    m_left -= m_sent;
    m_ending = ending;
    if (m_left == 0) Break(ending);
}

void Stream::OnReady(short events) {
    if (m_muted) {
        // The peer has closed its side. poll() would report that again and again, so the socket is no longer watched. It stays open for a
        // while.
        m_loop.Forget(m_socket);
        if (!m_endTimer) m_endTimer = m_loop.After(kPatience, [this] { Break(Ending::Closed); });
        return;
    }
    if (events & (POLLIN | POLLHUP | POLLERR)) Read();
    // Read may have closed the socket. If not, Write is needed even without output, because it
    // finishes a closing connection and renews the watch.
    if (m_socket >= 0) Write();
}

void Stream::Read() {
    for (std::uint8_t block[16384];;) {
        const auto count = recv(m_socket, block, sizeof block, 0);
        if (count > 0) {
            m_received.insert(m_received.end(), block, block + count);
            continue;
        }
        if (count < 0 && errno == EINTR) continue;
        if (count < 0 && errno != EAGAIN) return Break(Ending::Closed);
        m_peerClosed = count == 0;
        break;
    }
    if (!m_received.empty()) m_user.OnBytes(m_received);
    // Set after OnBytes, because Send drops data once the stream is closing, and the user may
    // still answer the last bytes.
    if (m_peerClosed) m_closing = true;
}

void Stream::Write() {
    while (!m_queue.empty() && !m_muted) {
        Chunk& chunk = m_queue.front();
        if (const auto now = TickClock::Now(); chunk.due > now) {
            if (!m_dueTimer)
                m_dueTimer = m_loop.After(chunk.due - now, [this] {
                    // If this kept the old number, the next chunk that isn't due would get no
                    // timer.
                    m_dueTimer = 0;
                    Write();
                });
            break;
        }
        const auto size = std::min<std::uint64_t>(chunk.bytes.size() - m_sent, m_left);
        const auto count = size ? send(m_socket, chunk.bytes.data() + m_sent, size, MSG_NOSIGNAL) : 0;
        if (count < 0 && errno == EINTR) continue;
        if (count < 0 && errno == EAGAIN) break;
        if (count < 0) return Break(Ending::Closed);
        m_left -= count;
        m_sent += count;
        if (m_left == 0) return Break(m_ending);
        if (m_sent < chunk.bytes.size()) continue;
        m_queue.pop_front();
        m_sent = 0;
        ++m_numSent;
    }
    if (m_closing && m_queue.empty() && !m_muted) {
        if (m_peerClosed) return Break(Ending::Closed);
        if (!m_endTimer) {
            // Ends only the sending side, so that the peer can still finish and close. The timer's
            // number also shows that this has been done.
            shutdown(m_socket, SHUT_WR);
            m_endTimer = m_loop.After(kPatience, [this] { Break(Ending::Closed); });
        }
    }
    Watch();
}

void Stream::Watch() {
    if (m_socket < 0) return;
    short events = 0;
    if (m_muted)
        events = POLLRDHUP;
    else if (!m_peerClosed)
        events = POLLIN;
    // While the first chunk waits for its due time, a writable socket would wake the loop again
    // and again.
    if (!m_queue.empty() && !m_dueTimer && !m_muted) events |= POLLOUT;
    if (m_peerClosed && !events) return m_loop.Forget(m_socket);  // a delayed chunk is left to send: nothing happens until it is due
    m_loop.Watch(m_socket, events, [this](short ready) { OnReady(ready); });
}

}
