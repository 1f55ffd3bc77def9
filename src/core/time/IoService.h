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

/// Runs functions, at once or at a certain time, on the threads that call `Run` or `PollOne`.
class IoService {
public:
    using Function = std::function<void()>;
    using Time = std::chrono::steady_clock::time_point;
    using TimerKey = std::pair<Time, std::uint64_t>;

    void Post(Function function);
    TimerKey PostAt(Time time, Function function);
    /// Returns false if the function has already run or is starting.
    bool Cancel(const TimerKey& key);

    /// Runs functions on the calling thread until `Stop` is called.
    void Run();
    /// Runs one function if any is due; returns whether it did.
    bool PollOne();
    /// Ends all calls of `Run`, and drops the functions that haven't run yet.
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
