#pragma once
#include <cstdint>
#include <functional>

#include "core/guarded/InterlockedPtr.h"
#include "core/time/DateTime.h"

namespace Velkor::Asio {

class TimerHandling;

/// Calls a handler on a thread of the io service. Its destructor cancels it.
class ServiceTimer {
public:
    ServiceTimer(const ServiceTimer&) = delete;
    ServiceTimer& operator=(const ServiceTimer&) = delete;

    /// Returns once a handler that runs has finished, unless it is that handler which calls.
    void Cancel();
    bool IsActive() const;

protected:
    ServiceTimer() = default;
    ~ServiceTimer() { Cancel(); }

    void Replace(std::shared_ptr<TimerHandling> handling);

private:
    InterlockedSharedPtr<TimerHandling> m_handling;
};

/// Fires once. A new start cancels the old one.
class DeadlineTimer : public ServiceTimer {
public:
    void Start(std::function<void()> handler, std::uint32_t milliseconds);
    void Start(std::function<void()> handler, TimeSpan span);
    /// At a local date: the only timer that follows the calendar when the clock is set.
    void Start(std::function<void()> handler, const DateTime& date);
};

/// Fires again and again. What it missed while its handler ran isn't made up for.
class PeriodicTimer : public ServiceTimer {
public:
    void Start(std::function<void()> handler, std::uint32_t milliseconds);
    void Start(std::function<void()> handler, TimeSpan span);
};

}
