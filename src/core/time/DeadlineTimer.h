#pragma once
#include <cstdint>
#include <functional>

#include "core/guarded/InterlockedPtr.h"
#include "core/time/DateTime.h"

namespace Velkor::Asio {

class TimerHandling;

/// Base class of timers that call a handler on a thread of `IoServiceManager`. The destructor cancels the timer.
class ServiceTimer {
public:
    ServiceTimer(const ServiceTimer&) = delete;
    ServiceTimer& operator=(const ServiceTimer&) = delete;

    /// If the handler is running on another thread, waits until it has finished. Doesn't wait if the timer
    /// has been started again or cancelled since the handler began.
    void Cancel();
    bool IsActive() const;

protected:
    ServiceTimer() = default;
    ~ServiceTimer() { Cancel(); }

    void Replace(std::shared_ptr<TimerHandling> handling);

private:
    InterlockedSharedPtr<TimerHandling> m_handling;
};

/// A timer that fires once. A new start cancels the old one.
class DeadlineTimer : public ServiceTimer {
public:
    void Start(std::function<void()> handler, std::uint32_t milliseconds);
    void Start(std::function<void()> handler, TimeSpan span);
    /// Fires when the phone's clock reaches `date`, which is in local time. The clock may be set in the meantime.
    void Start(std::function<void()> handler, const DateTime& date);
};

/// A timer that fires periodically. If the handler takes longer than a period, it is called again at once, but only once for all periods
/// that it has missed.
class PeriodicTimer : public ServiceTimer {
public:
    void Start(std::function<void()> handler, std::uint32_t milliseconds);
    void Start(std::function<void()> handler, TimeSpan span);
};

}
