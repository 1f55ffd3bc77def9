#include "core/threads/Mutex.h"

#include <thread>

#include "core/time/TickClock.h"

namespace Velkor {

bool Mutex::TryLockFor(std::uint32_t milliseconds) {
    if (m_mutex.try_lock()) return true;
    const auto wait = TickClock::RealTime(milliseconds);
#if __has_feature(thread_sanitizer)
    // The thread sanitizer doesn't know the C library's lock on steady time.
    return m_mutex.try_lock_until(std::chrono::system_clock::now() + wait);
#else
    return m_mutex.try_lock_for(wait);
#endif
}

void SpinMutex::lock() {
    for (int spins = 0; !try_lock(); ++spins) {
        // The holder may have been put aside between its few instructions.
        if (spins >= 64) std::this_thread::yield();
    }
}

std::chrono::steady_clock::time_point ConditionVariable::Deadline(std::uint32_t milliseconds) {
    return std::chrono::steady_clock::now() + TickClock::RealTime(milliseconds);
}

WaitableBool& WaitableBool::operator=(bool value) {
    Mutex::UniqueLock lock(m_mutex);
    m_value.store(value, std::memory_order_release);
    if (value) m_condition.NotifyAll();
    return *this;
}

void WaitableBool::Wait() {
    Mutex::UniqueLock lock(m_mutex);
    while (!m_value) m_condition.Wait(lock);
}

bool WaitableBool::TimedWait(std::uint32_t milliseconds) {
    Mutex::UniqueLock lock(m_mutex);
    const std::chrono::steady_clock::time_point deadline = ConditionVariable::Deadline(milliseconds);
    while (!m_value) {
        if (!m_condition.WaitUntil(lock, deadline)) return m_value;
    }
    return true;
}

}
