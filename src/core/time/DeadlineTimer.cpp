#include "core/time/DeadlineTimer.h"

#include <algorithm>
#include <atomic>
#include <ctime>

#include "core/threads/Mutex.h"
#include "core/threads/Thread.h"
#include "core/time/IoServiceManager.h"
#include "core/time/TickClock.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"

namespace Velkor::Asio {
namespace {

using Clock = std::chrono::steady_clock;

Clock::duration RealTime(TimeSpan span) {
    const auto milliseconds = std::chrono::ceil<std::chrono::milliseconds>(span.Duration()).count();
    return TickClock::RealTime(static_cast<std::uint64_t>(std::max<std::int64_t>(milliseconds, 0)));
}

}

/// One start of a timer. The `IoService` keeps it alive while it waits.
class TimerHandling : public std::enable_shared_from_this<TimerHandling> {
public:
    TimerHandling(std::function<void()> handler, Clock::duration period) : m_handler(std::move(handler)), m_period(period) {}

    void Begin(Clock::duration delay, const DateTime& date) {
        IoServiceManager* manager = IoServiceManager::Instance();
        std::lock_guard lock(m_mutex);
        if (!manager || m_cancelled) return;  // the process is ending, or another thread has cancelled this start
        m_service = manager->GetService();
        m_due = Clock::now() + delay;
        m_date = date;
        m_done = false;
        manager->BeginTimer();
        Arm();
    }

    void Cancel() {
        std::unique_lock lock(m_mutex);
        m_cancelled = true;
        if (m_done) return;
        if (m_handlingThread == ThisThread::GetCurrentThreadId()) {
            lock.unlock();
            Trace::Report("WARNING", "Cancel", "A timer can't destroy itself in call of handling");
        } else if (m_handlingThread != 0) {
            while (!m_done) m_finished.Wait(lock);
        } else {
            m_service->Cancel(m_key);
            Finish(lock);
        }
    }

    bool IsActive() const { return !m_done; }

private:
    void Arm() {
        m_key = m_service->PostAt(m_due, [self = shared_from_this()] { self->OnExpired(); });
    }

    void OnExpired() {
        std::unique_lock lock(m_mutex);
        if (m_done) return;  // cancelled just before this call
        if (m_date.IsValid() && !IsDateReached()) return Arm();
        m_handlingThread = ThisThread::GetCurrentThreadId();
        lock.unlock();
        Handle();
        lock.lock();
        m_handlingThread = 0;
        if (m_period == Clock::duration::zero() || m_cancelled) return Finish(lock);
        m_due = std::max(m_due + m_period, Clock::now());
        Arm();
    }

    /// If the date hasn't come yet, sets m_due to a second from now at most, since the clock may be set in the meantime.
    bool IsDateReached() {
        using std::chrono::system_clock;
        // Dates far ahead can't be converted: on some phones, time_t ends in 2038.
        const bool isFar = m_date > DateTime::Now() + TimeSpan(std::chrono::hours(24));
        const auto left = isFar ? std::chrono::hours(24) : system_clock::from_time_t(m_date.ToTimeT()) - system_clock::now();
        m_due = Clock::now() + std::min<Clock::duration>(left, std::chrono::seconds(1));
        return left <= left.zero();
    }

    void Handle() {
        const ExceptionCatcher call(m_handler);
        if (!call.IsCaught()) return;
        Trace::Report("WARNING", "OnExpired", "Handler throws an exception").Info("  handlerType: %s", m_handler.target_type().name());
    }

    void Finish(std::unique_lock<std::mutex>& lock) {
        m_done = true;
        m_finished.NotifyAll();
        if (IoServiceManager* manager = IoServiceManager::Instance()) manager->EndTimer();
        // Destroy the handler after unlocking: it may hold the last reference to the owner of this timer.
        const std::function<void()> handler = std::move(m_handler);
        lock.unlock();
    }

    std::mutex m_mutex;
    ConditionVariable m_finished;
    std::function<void()> m_handler;
    Clock::duration m_period;  // 0 if it fires only once
    std::shared_ptr<IoService> m_service;
    Clock::time_point m_due;
    DateTime m_date;  // if valid, the timer fires at this date, and m_due is only the next check
    IoService::TimerKey m_key;
    std::uint32_t m_handlingThread = 0;
    bool m_cancelled = false;
    std::atomic<bool> m_done{true};
};

// Several threads may start and cancel the timer at the same time. Each cancels the start that it has replaced, so none is forgotten.
void ServiceTimer::Replace(std::shared_ptr<TimerHandling> handling) {
    if (const auto old = m_handling.Exchange(std::move(handling))) old->Cancel();
}

void ServiceTimer::Cancel() { Replace(nullptr); }

bool ServiceTimer::IsActive() const {
    const std::shared_ptr<TimerHandling> handling = m_handling;
    return handling && handling->IsActive();
}

void DeadlineTimer::Start(std::function<void()> handler, std::uint32_t milliseconds) {
    Start(std::move(handler), TimeSpan(std::chrono::milliseconds(milliseconds)));
}

void DeadlineTimer::Start(std::function<void()> handler, TimeSpan span) {
    const auto handling = std::make_shared<TimerHandling>(std::move(handler), Clock::duration::zero());
    Replace(handling);
    handling->Begin(RealTime(span), DateTime());
}

void DeadlineTimer::Start(std::function<void()> handler, const DateTime& date) {
    const auto handling = std::make_shared<TimerHandling>(std::move(handler), Clock::duration::zero());
    Replace(handling);
    handling->Begin(Clock::duration::zero(), date);
}

void PeriodicTimer::Start(std::function<void()> handler, std::uint32_t milliseconds) {
    Start(std::move(handler), TimeSpan(std::chrono::milliseconds(milliseconds)));
}

void PeriodicTimer::Start(std::function<void()> handler, TimeSpan span) {
    // Never zero, which means "only once".
    const Clock::duration period = std::max<Clock::duration>(RealTime(span), std::chrono::microseconds(1));
    const auto handling = std::make_shared<TimerHandling>(std::move(handler), period);
    Replace(handling);
    handling->Begin(period, DateTime());
}

}
