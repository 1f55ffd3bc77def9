#pragma once
#include <chrono>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <utility>

#include "core/threads/Mutex.h"

namespace Velkor::Asio {

/// Runs functions, at once or at their time, on the threads that are given to it.
class IoService {
public:
    using Function = std::function<void()>;
    using Time = std::chrono::steady_clock::time_point;
    using TimerKey = std::pair<Time, std::uint64_t>;

    void Post(Function function);
    TimerKey PostAt(Time time, Function function);
    /// False: the function has run, or is about to.
    bool Cancel(const TimerKey& key);

    /// Lends the calling thread until `Stop`.
    void Run();
    /// Runs one function if any is due; returns whether it did.
    bool PollOne();
    /// Drops what hasn't run.
    void Stop();

private:
    bool TakeDue(Function& out);

    std::mutex m_mutex;
    ConditionVariable m_changed;
    std::deque<Function> m_ready;
    std::map<TimerKey, Function> m_timers;
    std::uint64_t m_lastTimer = 0;
    bool m_stopped = false;
};

}
