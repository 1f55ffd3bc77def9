#include "app/gateway/ServerTime.h"

#include <utility>

#include "core/time/TickClock.h"

namespace PvMobile {

using Velkor::DateTime;

void ServerTime::Renew() {
    std::lock_guard lock(m_mutex);
    m_isNew = true;
}

void ServerTime::SetTime(const DateTime& time) {
    if (!time.IsValid() || time == DateTime::MinValue() || time == DateTime::MaxValue()) return;
    std::lock_guard lock(m_mutex);
    if (!std::exchange(m_isNew, false) && time <= m_time + Passed()) return;  // this answer took longer to arrive than an earlier one
    m_time = time;
    m_tick = Velkor::TickClock::Now();
}

void ServerTime::SetTime(const DateTime& server, const DateTime& reference) {
    if (!server.IsValid() || !reference.IsValid() || reference == DateTime::MinValue() || reference == DateTime::MaxValue()) return;
    Renew();  // both times are from the same moment, so the result is exact, however late it arrives
    SetTime(DateTime::Now() + (server - reference));
}

DateTime ServerTime::GetTime() const {
    std::lock_guard lock(m_mutex);
    return m_time.IsValid() ? m_time + std::chrono::seconds(Passed().TotalSeconds()) : DateTime::Now();
}

DateTime ServerTime::FromTimeT(std::time_t seconds) {
    constexpr std::chrono::hours kAheadOfUtc{8};
    return DateTime::FromDate(1970, 1, 1) + kAheadOfUtc + std::chrono::seconds(seconds);
}

Velkor::TimeSpan ServerTime::Passed() const { return std::chrono::milliseconds(Velkor::TickClock::Now() - m_tick); }

}
