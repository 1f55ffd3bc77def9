#include "app/gateway/ServerTime.h"

#include "core/time/TickClock.h"

namespace PvMobile {

using Velkor::DateTime;

namespace {

constexpr std::uint64_t kStep = 1000;

}

void ServerTime::SetTime(const DateTime& time) {
    if (!time.IsValid()) return;
    std::lock_guard lock(m_mutex);
    m_time = time;
    m_nextStep = Velkor::TickClock::Now() + kStep;
}

void ServerTime::SetTime(const DateTime& server, const DateTime& reference) {
    if (!server.IsValid() || !reference.IsValid() || reference == DateTime::MinValue() || reference == DateTime::MaxValue()) return;
    SetTime(DateTime::Now() + (server - reference));
}

void ServerTime::Process() {
    std::lock_guard lock(m_mutex);
    if (m_time == DateTime::MinValue() || Velkor::TickClock::Now() < m_nextStep) return;
    m_nextStep = Velkor::TickClock::Now() + kStep;
    m_time = m_time + std::chrono::seconds(1);  // a late frame makes up for nothing; the next record does
}

DateTime ServerTime::GetTime() const {
    std::lock_guard lock(m_mutex);
    return m_time == DateTime::MinValue() ? DateTime::Now() : m_time;
}

}
