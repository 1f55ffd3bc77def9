/*
 * Offers small values that threads can share, and objects that write to an atomic variable when a
 * scope ends. AtomicScalar locks its mutex for each single read or write, so a read followed by a
 * write isn't one step; CompareExchange does both under one lock. The scoped classes keep a
 * pointer to their target, which must outlive them, and a plain flag that makes Apply work once.
 */
#pragma once
#include <atomic>
#include <cstdint>
#include <mutex>
#include <utility>

#include "core/threads/Mutex.h"

namespace Velkor {

/// A small value that is protected by a mutex.
template <class T, class M = Mutex>
class AtomicScalar {
public:
    AtomicScalar(T value = T()) : m_value(value) {}
    AtomicScalar& operator=(T value) {
        std::lock_guard lock(m_mutex);
        m_value = value;
        return *this;
    }
    operator T() const {
        std::lock_guard lock(m_mutex);
        return m_value;
    }
    /// Stores `value` if the current value is `expected`. Returns the previous value.
    T CompareExchange(T value, T expected) {
        std::lock_guard lock(m_mutex);
        // The result equals `expected` exactly if the value was stored. With 3 inside,
        // CompareExchange(5, 3) stores 5 and returns 3; CompareExchange(5, 4) also returns 3 but
        // stores nothing.
        const T found = m_value;
        if (found == expected) m_value = value;
        return found;
    }

private:
    mutable M m_mutex;
    T m_value;
};

template <class E, class M = Mutex>
class AtomicEnum : public AtomicScalar<E, M> {
public:
    using AtomicScalar<E, M>::AtomicScalar;
    using AtomicScalar<E, M>::operator=;

    // The inner cast reads the value under the mutex; the outer one works on that copy.
    friend std::uint32_t FormatValue(const AtomicEnum& value) { return static_cast<std::uint32_t>(static_cast<E>(value)); }
};

using InterlockedUint32 = std::atomic<std::uint32_t>;

/// Changes a number once: at `Apply`, or at the end of the scope.
class ScopedUint32Ref {
public:
    enum Mode : std::uint32_t { Set, Increment, Decrement };

    // `value` matters only for Set; the other modes change the target by 1.
    ScopedUint32Ref(InterlockedUint32& target, Mode mode, std::uint32_t value = 0) : m_mode(mode), m_target(&target), m_value(value) {}
    ScopedUint32Ref(const ScopedUint32Ref&) = delete;
    ScopedUint32Ref& operator=(const ScopedUint32Ref&) = delete;
    ~ScopedUint32Ref() { Apply(); }

    void Apply() {
        if (m_applied) return;
        // Set first, so that the destructor does nothing after an explicit call.
        m_applied = true;
        switch (m_mode) {
            case Set:
                *m_target = m_value;
                break;
            case Increment:
                ++*m_target;
                break;
            case Decrement:
                // The number is unsigned: 0 becomes 4294967295.
                --*m_target;
                break;
        }
    }

private:
    Mode m_mode;
    InterlockedUint32* m_target;
    std::uint32_t m_value;
    bool m_applied = false;
};

/// Sets a flag once: at `Apply`, or at the end of the scope.
class ScopedInterlockedBoolRef {
public:
    ScopedInterlockedBoolRef(std::atomic<bool>& target, bool value) : m_target(&target), m_value(value) {}
    ScopedInterlockedBoolRef(const ScopedInterlockedBoolRef&) = delete;
    ScopedInterlockedBoolRef& operator=(const ScopedInterlockedBoolRef&) = delete;
    ~ScopedInterlockedBoolRef() { Apply(); }

    void Apply() {
        // exchange returns the old flag, so only the first call stores the value.
        if (!std::exchange(m_applied, true)) *m_target = m_value;
    }

private:
    std::atomic<bool>* m_target;
    bool m_value;
    bool m_applied = false;
};

}
