#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "core/threads/Mutex.h"
#include "core/time/DateTime.h"
#include "core/time/Timer.h"

namespace Velkor {

/// Timers that fire only in `Process`, on the thread that calls it.
class TimePoller {
public:
    /// The timer runs until the last copy of the returned handle is destroyed.
    Timer CreateTimer(std::function<void()> handler, std::uint32_t milliseconds);
    Timer CreateTimer(std::function<void()> handler, TimeSpan span);

    /// Fires each due timer once. If a timer is late by several intervals, the next calls fire it, too, until it has caught up.
    void Process();

private:
    struct PolledTimer : TimerImpl {
        using TimerImpl::TimerImpl;
        std::uint64_t due = 0;  // ticks
    };

    Mutex m_mutex;
    std::vector<std::shared_ptr<PolledTimer>> m_timers;
};

}
