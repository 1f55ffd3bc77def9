#pragma once
#include "core/time/TickClock.h"

namespace PvMobile {

/// Lets one click through and then none for a while, so that a double tap does nothing twice.
///     if (!m_gate.Pass()) return;
class ClickGate {
public:
    explicit ClickGate(std::uint32_t milliseconds) : m_interval(milliseconds) {}

    bool Pass() {
        if (Velkor::TickClock::Now() < m_open) return false;
        Close();
        return true;
    }
    void Close() { m_open = Velkor::TickClock::Now() + m_interval; }  // from now on, for the while

private:
    std::uint32_t m_interval;
    std::uint64_t m_open = 0;
};

}
