#include "app/gateway/ServerTime.h"

#include "core/time/TickClock.h"

namespace PvMobile {

using Velkor::DateTime;
using Velkor::TimeSpan;

namespace {

/// More than an answer is ever late.
constexpr TimeSpan kFarOff = std::chrono::minutes(10);

bool IsNear(const DateTime& a, const DateTime& b) { return a - b <= kFarOff && b - a <= kFarOff; }

}

DateTime ServerTime::Clock::Now() const { return time + std::chrono::seconds((Velkor::TickClock::Now() - tick) / 1000); }

void ServerTime::SetTime(const DateTime& time) {
    if (!time.IsValid() || time == DateTime::MinValue() || time == DateTime::MaxValue()) return;
    std::lock_guard lock(m_mutex);
    const auto agrees = [&](const Clock& clock) { return clock.time.IsValid() && IsNear(time, clock.Now()); };
    const Clock told{time, Velkor::TickClock::Now()}, doubtful = std::exchange(m_doubtful, {});
    if (agrees(m_clock)) {
        if (time > m_clock.Now()) m_clock = told;
    } else if (!m_clock.time.IsValid() || agrees(doubtful)) {
        m_clock = told;
    } else {
        m_doubtful = told;
    }
}

DateTime ServerTime::GetTime() const {
    std::lock_guard lock(m_mutex);
    return m_clock.time.IsValid() ? m_clock.Now() : DateTime::Now();
}

}
