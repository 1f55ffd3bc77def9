/*
 * Keeps timers in a list and fires those that are due when `Process` is called. Destroying the
 * last handle only marks a timer as disposed; the next `Process` takes it off the list.
 */
#include "core/time/TimePoller.h"

#include "core/time/TickClock.h"
#include "core/trace/Trace.h"

namespace Velkor {

Timer TimePoller::CreateTimer(std::function<void()> handler, std::uint32_t milliseconds) {
    if (milliseconds == 0) Trace::Report("WARNING", "CreateTimer", "the minimum interval is 1 millisecond");
    const auto timer = std::make_shared<PolledTimer>(std::move(handler), milliseconds);
    timer->due = TickClock::Now() + milliseconds;
    Mutex::UniqueLock lock(m_mutex);
    m_timers.push_back(timer);
    return Timer(timer);
}

Timer TimePoller::CreateTimer(std::function<void()> handler, TimeSpan span) {
    return CreateTimer(std::move(handler), static_cast<std::uint32_t>(span.Duration().count() / 1000));
}

void TimePoller::Process() {
    const std::uint64_t now = TickClock::Now();
    // The handlers run from this separate list and without the lock, so they can create timers
    // themselves.
    std::vector<std::shared_ptr<PolledTimer>> due;
    {
        Mutex::UniqueLock lock(m_mutex);
        std::erase_if(m_timers, [](const auto& timer) { return timer->IsDisposed(); });
        for (const auto& timer : m_timers) {
            if (timer->IsEnabled() && timer->due <= now) due.push_back(timer);
        }
    }
    for (const auto& timer : due) {
        if (!timer->IsEnabled() || timer->due > now) continue;  // an earlier handler changed it
        // Moves on by one interval, not to `now`, so that no period is lost: with due 1000,
        // interval 100 and now 1150, this call leaves 1100, and the next one fires again.
        timer->due += timer->GetInterval();
        timer->Handle();
    }
}

}
