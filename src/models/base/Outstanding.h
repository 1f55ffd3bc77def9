#pragma once
#include <algorithm>

#include "core/Random.h"
#include "core/time/TickClock.h"

namespace Pv2 {

/// A question to a service whose answer may get lost. The pauses before it is sent again grow up to a minute, and everybody's differ: what
/// one player loses is often lost for all at once.
class Outstanding {
public:
    explicit Outstanding(std::uint32_t patience) : m_patience(patience) {}  // milliseconds

    void Sent() {
        const std::uint32_t longest = std::min(m_pause * 2, kLongest);
        m_pause = IsOpen() ? Velkor::GenRandomUint(longest / 4 * 3, longest) : m_patience;
        m_sent = Velkor::TickClock::Now();
        m_state = State::Open;
    }
    void Answered() { m_state = State::Answered; }

    bool IsAnswered() const { return m_state == State::Answered; }
    bool IsOpen() const { return m_state == State::Open; }
    bool IsAwaited() const { return IsOpen() && !HasPassed(m_patience); }  // the same needn't be sent now
    bool IsFresh() const { return IsAwaited() && m_pause == m_patience; }  // and it hasn't been lost before
    bool IsLost() const { return IsOpen() && HasPassed(m_pause); }         // it is to be sent again

private:
    static constexpr std::uint32_t kLongest = 60000;

    bool HasPassed(std::uint32_t time) const { return Velkor::TickClock::Now() >= m_sent + time; }

    enum class State { Unsent, Open, Answered };
    State m_state = State::Unsent;
    std::uint32_t m_patience, m_pause = 0;
    std::uint64_t m_sent = 0;
};

}
