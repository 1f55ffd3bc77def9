#pragma once
#include <deque>
#include <span>

#include "practice/Fault.h"
#include "practice/wire/Loop.h"

namespace practice {

using Bytes = std::vector<std::uint8_t>;
using ByteView = std::span<const std::uint8_t>;

/// One connection that a server took. What is sent goes out in order and never blocks. The line goes bad here, when asked.
class Stream {
public:
    class User {
    public:
        virtual void OnBytes(Bytes& received) = 0;  // takes from the front what it understands
        virtual void OnEnd() = 0;                   // once, whoever ended it; may destroy the stream

    protected:
        ~User() = default;
    };

    enum class Ending { Closed, Reset, Vanished };

    Stream(Loop& loop, int socket, User& user);
    ~Stream();

    void Send(ByteView bytes, bool overtakes = false);  // what isn't due yet
    void Close();                                       // once everything is sent; then waits a while for the peer's close
    void Break(Ending ending);                          // at once; one that vanished has to be broken once more

    void Worsen(const Fault& fault);  // from the next byte on: whatever happens to a line

    bool IsOpen() const { return m_socket >= 0 && !m_closing; }
    bool IsSpoilt() const { return m_muted || m_pace; }  // whatever is sent now has to wait, or is lost
    bool HoldsBack() const;                              // the next piece isn't due, or the line is spoilt
    std::uint64_t NumSent() const { return m_numSent; }  // pieces that have gone out
    std::uint64_t TimeToArrive() const;                  // milliseconds until all that was sent so far has gone out

private:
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
    std::size_t m_sent = 0;  // of the first chunk
    std::uint64_t m_numSent = 0;
    std::uint64_t m_due = 0;
    std::uint32_t m_pace = 0;           // bytes a second; 0: all at once
    std::uint64_t m_left = ~0ull >> 1;  // bytes until the break
    Ending m_ending = Ending::Closed;
    bool m_muted = false, m_closing = false, m_peerClosed = false, m_ended = false;
    Loop::Timer m_dueTimer = 0, m_endTimer = 0;
    std::shared_ptr<bool> m_alive = std::make_shared<bool>(true);
};

}
