/*
 * Implements the locks and waits on top of pthreads, with timed waits bound to the monotonic
 * clock. `Deadline` fixes the end of a wait once, and loops wait for that same point, so extra
 * wakeups don't lengthen it. `WaitableBool` rechecks its flag after each wakeup.
 */
#include "core/threads/Mutex.h"

#include <cerrno>
#include <ctime>
#include <thread>

#include "core/time/TickClock.h"

namespace Velkor {

// The standard library's timed lock may use the phone's wall clock: see `ConditionVariable`.
bool Mutex::TryLockFor(std::uint32_t milliseconds) {
    const auto deadline = ConditionVariable::Deadline(milliseconds);
    // Tries before it looks at the clock, so 0 ms still makes one attempt.
    while (!try_lock()) {
        if (std::chrono::steady_clock::now() >= deadline) return false;
        std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    return true;
}

void SpinMutex::lock() {
    for (int spins = 0; !try_lock(); ++spins) {
        // The system may have suspended the thread that holds the lock: let it run.
        if (spins >= 64) std::this_thread::yield();
    }
}

ConditionVariable::ConditionVariable() {
    pthread_condattr_t steady;
    pthread_condattr_init(&steady);
    // The default is CLOCK_REALTIME, against which a steady-clock deadline would normally lie far
    // in the past, so that waits would end at once.
    pthread_condattr_setclock(&steady, CLOCK_MONOTONIC);
    pthread_cond_init(&m_condition, &steady);
    pthread_condattr_destroy(&steady);
}

bool ConditionVariable::WaitUntil(pthread_mutex_t* mutex, Time deadline) {
    using namespace std::chrono;
    const auto time = deadline.time_since_epoch();
    // A time of 2.75 s becomes 2 s and 750,000,000 ns; timespec needs the nanoseconds to stay
    // below one second.
    const auto whole = floor<seconds>(time);
    const timespec until{static_cast<std::time_t>(whole.count()), static_cast<long>(nanoseconds(time - whole).count())};
    return pthread_cond_timedwait(&m_condition, mutex, &until) != ETIMEDOUT;
}

ConditionVariable::Time ConditionVariable::Deadline(std::uint32_t milliseconds) {
    return std::chrono::steady_clock::now() + TickClock::RealTime(milliseconds);
}

WaitableBool& WaitableBool::operator=(bool value) {
    Mutex::UniqueLock lock(m_mutex);
    // Stored under the mutex, or a waiter could read false, miss the notification and then sleep
    // on.
    m_value.store(value, std::memory_order_release);
    if (value) m_condition.NotifyAll();
    return *this;
}

void WaitableBool::Wait() {
    Mutex::UniqueLock lock(m_mutex);
    while (!m_value) m_condition.Wait(lock);
}

bool WaitableBool::WaitUntil(ConditionVariable::Time deadline) {
    Mutex::UniqueLock lock(m_mutex);
    while (!m_value) {
        // The flag may have been set just as the time ran out, so it is read once more.
        if (!m_condition.WaitUntil(lock, deadline)) return m_value;
    }
    return true;
}

}
