#pragma once
#include <atomic>
#include <cstdint>

#include "core/threads/Mutex.h"
#include "core/time/TickClock.h"

namespace Velkor {

/// The state of a state machine. Any thread can request another state by assigning it; the next call of `Tick` enters that state.
///
///     switch (m_state.Tick()) {
///         case Waiting: if (m_state.IsEntered()) StartWaiting(); ...
template <class E, E Initial = E{}>
class FiniteState {
public:
    FiniteState() = default;

    /// Only the last request before a `Tick` counts. Requesting the current state enters it again.
    FiniteState& operator=(E state) {
        Mutex::UniqueLock lock(m_mutex);
        m_next = state;
        m_pending = true;
        return *this;
    }

    E Tick() {
        Mutex::UniqueLock lock(m_mutex);
        if (m_pending) {
            m_current = m_next.load();
            m_enterTime = TickClock::Now();
        }
        m_entered = m_pending.exchange(false);
        return m_current;
    }

    E Current() const { return m_current; }
    operator E() const { return m_current; }
    /// The state that was requested last, even if no `Tick` has entered it yet. Callbacks and command handlers should check this one:
    /// they run between two ticks, when another state may already have been requested.
    E Latest() const { return m_next; }
    /// True if the next `Tick` will enter a state.
    bool IsPending() const { return m_pending; }
    /// True if the last `Tick` entered the current state.
    bool IsEntered() const { return m_entered; }
    /// Milliseconds since the current state was entered.
    std::uint64_t Elapsed() const { return TickClock::Now() - m_enterTime; }

    friend std::uint32_t FormatValue(const FiniteState& state) { return static_cast<std::uint32_t>(state.Current()); }

private:
    std::atomic<E> m_current{Initial};
    std::atomic<E> m_next{Initial};
    std::atomic<std::uint64_t> m_enterTime{TickClock::Now()};
    std::atomic<bool> m_pending{true};
    std::atomic<bool> m_entered{false};
    Mutex m_mutex;
};

}
