#pragma once
#include "core/time/DateTime.h"
#include "practice/wire/Loop.h"

namespace practice {

/// The platform's date and time: Taiwan's, on whatever machine. It runs with Velkor::TickClock, and can be put forward. Loop's thread only.
class Calendar {
public:
    explicit Calendar(Loop& loop) : m_loop(loop) {}
    void Begin(const Velkor::DateTime& start);  // no date: the present one

    const Velkor::DateTime& Start() const { return m_start; }  // what the world's dates are counted from
    Velkor::DateTime Now() const;                              // whole seconds
    static std::time_t ToTimeT(const Velkor::DateTime& time);  // seconds since 1970 UTC, as some records tell it
    void Forward(Velkor::TimeSpan span);                       // what falls due on the way is done at its own time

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
