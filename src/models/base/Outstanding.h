#pragma once
#include <algorithm>

#include "core/Random.h"
#include "core/time/TickClock.h"

namespace Pv2 {

/// A request to a service whose answer may get lost. This class tells when to send the request again. The pauses grow, up to a minute. All
/// but the first are partly random: if many clients lose their answers at once, they shouldn't repeat their requests at the same moment.
class Outstanding {
public:
    explicit Outstanding(std::uint32_t patience) : m_patience(patience) {}  // ms until the request is repeated for the first time

    void Sent() {
        const std::uint32_t longest = std::min(m_pause * 2, kLongest);
        m_pause = IsOpen() ? Velkor::GenRandomUint(longest / 4 * 3, longest) : m_patience;
        m_sent = Velkor::TickClock::Now();
        m_state = State::Open;
    }
    void Answered() { m_state = State::Answered; }

    bool IsAnswered() const { return m_state == State::Answered; }
    bool IsOpen() const { return m_state == State::Open; }
    /// True if the request has no answer, but less than the first pause has passed since it was sent: it is too early to send it again.
    bool IsAwaited() const { return IsOpen() && !HasPassed(m_patience); }
    bool IsFresh() const { return IsAwaited() && m_pause == m_patience; }  // like `IsAwaited`, but false once the request has been repeated
    bool IsLost() const { return IsOpen() && HasPassed(m_pause); }         // the current pause is over: time to send the request again

private:
    static constexpr std::uint32_t kLongest = 60000;

    bool HasPassed(std::uint32_t time) const { return Velkor::TickClock::Now() >= m_sent + time; }

    enum class State { Unsent, Open, Answered };
    State m_state = State::Unsent;
    std::uint32_t m_patience, m_pause = 0;
    std::uint64_t m_sent = 0;
};

}
