#pragma once
#include "core/time/DateTime.h"
#include "practice/wire/Loop.h"

namespace practice {

/// The platform's date and time: Taiwan's, whatever time zone the machine is in. It follows Velkor::TickClock and can be moved forward.
/// Only the loop's thread may use it.
class Calendar {
public:
    explicit Calendar(Loop& loop) : m_loop(loop) {}
    void Begin(const Velkor::DateTime& start);  // an invalid date means the present time

    const Velkor::DateTime& Start() const { return m_start; }  // times in practice/world are counted from here
    Velkor::DateTime Now() const;                              // in whole seconds
    static std::time_t ToTimeT(const Velkor::DateTime& time);  // seconds since 1970 UTC, which some records use
    // Moves the calendar forward. Work that falls due on the way runs in order, each at its own date and time.
    void Forward(Velkor::TimeSpan span);

    void At(const Velkor::DateTime& time, Loop::Work work);
    void Daily(Velkor::TimeSpan timeOfDay, Loop::Work work);
    void CancelAll() { m_alarms.clear(); }

private:
    void RunUntil(const Velkor::DateTime& time);
    void Arm();

    Loop& m_loop;
    Velkor::DateTime m_start;
    std::uint64_t m_startTick = 0;
    Velkor::TimeSpan m_ahead;
    std::multimap<Velkor::DateTime, Loop::Work> m_alarms;
    Loop::Timer m_timer = 0;
};

}
