#pragma once
#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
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

private:
    std::recursive_timed_mutex m_mutex;
};

/// Held for a few instructions only, such as the copy of a pointer.
class SpinMutex {
public:
    void lock();
    bool try_lock() { return m_word.exchange(1, std::memory_order_acquire) == 0; }
    void unlock() { m_word.store(0, std::memory_order_release); }

private:
    std::atomic<std::uint32_t> m_word{0};
};

/// Works with any lock. Timed waits run on steady time, as fast as `TickClock`.
class ConditionVariable {
public:
    template <class Lock>
    void Wait(Lock& lock) {
        m_condition.wait(lock);
    }
    /// False: the time ran out.
    template <class Lock>
    bool TimedWait(Lock& lock, std::uint32_t milliseconds) {
        return WaitUntil(lock, Deadline(milliseconds));
    }
    template <class Lock>
    bool WaitUntil(Lock& lock, std::chrono::steady_clock::time_point deadline) {
        return m_condition.wait_until(lock, deadline) == std::cv_status::no_timeout;
    }
    /// The moment that lies so many ticks ahead.
    static std::chrono::steady_clock::time_point Deadline(std::uint32_t milliseconds);

    void NotifyOne() { m_condition.notify_one(); }
    void NotifyAll() { m_condition.notify_all(); }

private:
    std::condition_variable_any m_condition;
};

/// A flag that threads can wait for.
class WaitableBool {
public:
    WaitableBool& operator=(bool value);
    operator bool() const { return m_value.load(std::memory_order_acquire); }

    void Wait();
    /// Whether the flag was set in time.
    bool TimedWait(std::uint32_t milliseconds);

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
