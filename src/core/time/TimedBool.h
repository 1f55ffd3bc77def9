#pragma once
#include <cstdint>

#include "core/time/TickClock.h"

namespace Velkor {

/// An interval for code that polls: `TakeAndRestart` returns true once per interval. Use it on one thread only.
class TimedBool {
public:
    void Start(std::uint32_t milliseconds) {
        m_interval = milliseconds;
        Restart();
    }
    void Restart() { m_due = TickClock::Now() + m_interval; }
    void Stop() { *this = TimedBool(); }

    bool IsDue() const { return TickClock::Now() >= m_due; }
    /// If the poll comes late, the missed intervals are skipped.
    bool TakeAndRestart() {
        if (!IsDue()) return false;
        Restart();
        return true;
    }

private:
    std::uint32_t m_interval = ~0u;
    std::uint64_t m_due = ~0ull;  // never
};

}
