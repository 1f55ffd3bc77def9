#pragma once
#include <pthread.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdint>
#include <functional>
#include <mutex>
#include <vector>

namespace Velkor {

/// A recursive mutex with a timed lock.
class Mutex {
public:
    using UniqueLock = std::unique_lock<Mutex>;

    void lock() { m_mutex.lock(); }
    bool try_lock() { return m_mutex.try_lock(); }
    void unlock() { m_mutex.unlock(); }

    bool TryLockFor(std::uint32_t milliseconds);
    auto native_handle() { return m_mutex.native_handle(); }

private:
    std::recursive_mutex m_mutex;
};

/// A spin lock. Hold it for a few instructions only, such as the copy of a pointer.
class SpinMutex {
public:
    void lock();
    bool try_lock() { return m_word.exchange(1, std::memory_order_acquire) == 0; }
    void unlock() { m_word.store(0, std::memory_order_release); }

private:
    std::atomic<std::uint32_t> m_word{0};
};

/// A condition variable for `Mutex` and std::mutex. Its timed waits use the steady clock. `TimedWait` gets shorter when a test makes
/// `TickClock` run faster. Unless the app requires Android 11 or newer, the standard library's waits depend on the phone's wall clock, and
/// take too long if that is set back.
class ConditionVariable {
public:
    using Time = std::chrono::steady_clock::time_point;

    ConditionVariable();
    ConditionVariable(const ConditionVariable&) = delete;
    ConditionVariable& operator=(const ConditionVariable&) = delete;
    ~ConditionVariable() { pthread_cond_destroy(&m_condition); }

    template <class M>
    void Wait(std::unique_lock<M>& lock) {
        pthread_cond_wait(&m_condition, lock.mutex()->native_handle());
    }
    /// Returns false on a timeout, like `WaitUntil`.
    template <class M>
    bool TimedWait(std::unique_lock<M>& lock, std::uint32_t milliseconds) {
        return WaitUntil(lock, Deadline(milliseconds));
    }
    template <class M>
    bool WaitUntil(std::unique_lock<M>& lock, Time deadline) {
        return WaitUntil(lock.mutex()->native_handle(), deadline);
    }
    /// Returns the end of a wait that begins now. It comes earlier if a test makes `TickClock` run faster.
    static Time Deadline(std::uint32_t milliseconds);

    void NotifyOne() { pthread_cond_signal(&m_condition); }
    void NotifyAll() { pthread_cond_broadcast(&m_condition); }

private:
    bool WaitUntil(pthread_mutex_t* mutex, Time deadline);

    pthread_cond_t m_condition;
};

/// A flag that threads can wait for.
class WaitableBool {
public:
    WaitableBool& operator=(bool value);
    operator bool() const { return m_value.load(std::memory_order_acquire); }

    void Wait();
    // The next two functions return true if the flag is set before the timeout.
    bool TimedWait(std::uint32_t milliseconds) { return WaitUntil(ConditionVariable::Deadline(milliseconds)); }
    bool WaitUntil(ConditionVariable::Time deadline);

private:
    Mutex m_mutex;
    ConditionVariable m_condition;
    std::atomic<bool> m_value{false};
};

/// Base class of an object that is locked as a whole.
template <class M = Mutex>
class Lockable {
public:
    M& GetMutex() const { return m_mutex; }

protected:
    Lockable() = default;
    ~Lockable() = default;

private:
    mutable M m_mutex;
};

/// Locks several objects at once, always in the order of their addresses, so that overlapping sets can't deadlock.
template <class M = Mutex>
class LockableMutualLock {
public:
    explicit LockableMutualLock(std::vector<const Lockable<M>*> lockables) {
        std::sort(lockables.begin(), lockables.end(), std::less<>());
        m_locks.reserve(lockables.size());
        for (const Lockable<M>* lockable : lockables) m_locks.emplace_back(lockable->GetMutex());
    }

private:
    std::vector<std::unique_lock<M>> m_locks;
};

}
