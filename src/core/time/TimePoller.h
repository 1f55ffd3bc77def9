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
    /// The timer goes with its last handle.
    Timer CreateTimer(std::function<void()> handler, std::uint32_t milliseconds);
    Timer CreateTimer(std::function<void()> handler, TimeSpan span);

    /// Fires each timer that is due once; one that is late by several intervals catches up call by call.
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
