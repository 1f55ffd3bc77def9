#pragma once
#include <deque>
#include <span>

#include "practice/Fault.h"
#include "practice/wire/Loop.h"

namespace practice {

using Bytes = std::vector<std::uint8_t>;
using ByteView = std::span<const std::uint8_t>;

/// The byte stream of one connection. Sending never blocks. Lag and most faults of a connection are simulated here.
class Stream {
public:
    class User {
    public:
        virtual void OnBytes(Bytes& received) = 0;  // must remove the handled bytes from the front of `received`
        virtual void OnEnd() = 0;                   // called once, whichever side closed the connection; may destroy the stream

    protected:
        ~User() = default;
    };

    enum class Ending { Closed, Reset, Vanished };

    Stream(Loop& loop, int socket, User& user);
    ~Stream();

    // `overtakes` sends the bytes ahead of everything that isn't due yet, unless a fault slows the connection.
    void Send(ByteView bytes, bool overtakes = false);
    void Close();  // closes once everything is sent, and waits a while for the peer to do the same
    // Closes at once. `Vanished` simulates a client that has lost its network, which the server can't notice at once: OnEnd is only called
    // when this function is called again, after a long silence.
    void Break(Ending ending);

    void Worsen(const Fault& fault);  // applies a fault from the next byte on

    bool IsOpen() const { return m_socket >= 0 && !m_closing; }
    bool IsSpoilt() const { return m_muted || m_pace; }  // true if a fault slows the connection down or silences it
    bool HoldsBack() const;                              // true if the next chunk isn't due yet, or `IsSpoilt`
    std::uint64_t NumSent() const { return m_numSent; }  // chunks that have gone out
    std::uint64_t TimeToArrive() const;                  // milliseconds until everything in the queue is due

private:
    /// The bytes of one `Send`, or a part of them if a fault slows the connection down.
    struct Chunk {
        std::uint64_t due;
        Bytes bytes;
    };

    void BreakAfter(std::uint64_t bytes, Ending ending);
    void OnReady(short events);
    void Read();
    void Write();
    void Watch();
    void CloseSocket(bool withReset);

    Loop& m_loop;
    int m_socket;
    User& m_user;
    Bytes m_received;
    std::deque<Chunk> m_queue;
    std::size_t m_sent = 0;  // bytes of the first chunk that have gone out
    std::uint64_t m_numSent = 0;
    std::uint64_t m_due = 0;
    std::uint32_t m_pace = 0;           // bytes a second; 0: all at once
    std::uint64_t m_left = ~0ull >> 1;  // bytes that can still be sent before a fault closes the connection
    Ending m_ending = Ending::Closed;
    bool m_muted = false, m_closing = false, m_peerClosed = false, m_ended = false;
    Loop::Timer m_dueTimer = 0, m_endTimer = 0;
    std::shared_ptr<bool> m_alive = std::make_shared<bool>(true);
};

}
