#pragma once
#include "core/time/TickClock.h"

namespace PvMobile {

/// A request that holds back the next one: until its answer comes, or for so many milliseconds.
class Outstanding {
public:
    explicit Outstanding(std::uint64_t patience) : m_patience(patience) {}

    void Sent() { m_until = Velkor::TickClock::Now() + m_patience; }
    void Answered() { m_until = 0; }
    explicit operator bool() const { return m_until != 0 && Velkor::TickClock::Now() < m_until; }

private:
    std::uint64_t m_patience;
    std::uint64_t m_until = 0;
};

}
