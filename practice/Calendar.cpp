/*
 * Derives the date from a start, the ticks since then and `m_ahead`, which grows when the calendar
 * jumps. Alarms wait in a map sorted by date, and one loop timer is armed for the earliest.
 */
#include "practice/Calendar.h"

#include "core/time/TickClock.h"

namespace practice {

using namespace std::chrono_literals;
using Velkor::DateTime;

namespace {

DateTime Taiwan1970() { return DateTime::FromDate(1970, 1, 1) + 8h; }  // 08:00 in Taiwan is 00:00 UTC

}

void Calendar::Begin(const DateTime& start) {
    m_start = start.IsValid() ? start : Taiwan1970() + std::chrono::seconds(std::time(nullptr));
    m_startTick = Velkor::TickClock::Now();
}

DateTime Calendar::Now() const { return m_start + m_ahead + std::chrono::seconds((Velkor::TickClock::Now() - m_startTick) / 1000); }

// 09:00 on 1 January 1970 in Taiwan gives 3600.
std::time_t Calendar::ToTimeT(const DateTime& time) { return (time - Taiwan1970()).TotalSeconds(); }

void Calendar::Forward(Velkor::TimeSpan span) { RunUntil(Now() + span); }

void Calendar::At(const DateTime& time, Loop::Work work) {
    m_alarms.emplace(time, std::move(work));
    Arm();
}

void Calendar::Daily(Velkor::TimeSpan timeOfDay, Loop::Work work) {
    // The comparison is strict because `Daily` calls itself at exactly this time of day and must
    // then get tomorrow's date, or `RunUntil` would never end.
    const DateTime now = Now(), today = now - now.TimeOfDay() + timeOfDay;
    At(today > now ? today : today + 24h, [this, timeOfDay, work] {
        Daily(timeOfDay, work);
        work();
    });
}

void Calendar::RunUntil(const DateTime& time) {
    const auto reach = [this](const DateTime& moment) { m_ahead = m_ahead + std::max(moment - Now(), Velkor::TimeSpan()); };
    while (!m_alarms.empty() && m_alarms.begin()->first <= time) {
        // The alarm leaves the map before its work runs, so the work may add alarms, and the loop
        // still catches those due by `time`.
        const auto alarm = m_alarms.extract(m_alarms.begin());
        reach(alarm.key());
        Arm();  // before the work, which may throw
        alarm.mapped()();
    }
    reach(time);
    Arm();
}

void Calendar::Arm() {
    m_loop.Cancel(m_timer);
    if (m_alarms.empty()) return;
    const std::int64_t due = (m_alarms.begin()->first - (m_start + m_ahead)).Duration() / 1ms;
    const auto passed = static_cast<std::int64_t>(Velkor::TickClock::Now() - m_startTick);
    // `Now` advances in whole seconds, so an earlier timer would find nothing due. With 1500 ms
    // due and 300 passed, the timer waits 2000 - 300 = 1700 ms.
    const std::int64_t wholeSecond = (due + 999) / 1000 * 1000;
    m_timer = m_loop.After(static_cast<std::uint64_t>(std::max<std::int64_t>(wholeSecond - passed, 0)), [this] { RunUntil(Now()); });
}

}
