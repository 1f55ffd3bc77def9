#pragma once
#include <atomic>
#include <cstdint>

#include "core/threads/Mutex.h"
#include "core/time/TickClock.h"

namespace Velkor {

/// The state of a state machine. Any thread requests another by assigning it; the owner's next `Tick` enters it.
///
///     switch (m_state.Tick()) {
///         case Waiting: if (m_state.IsEntered()) StartWaiting(); ...
template <class E, E Initial = E{}>
class FiniteState {
public:
    FiniteState() = default;

    /// Of several requests before a step the last one counts. The present state may be entered anew.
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
    /// The state that was requested last, entered or not. A step asks for the present one. Whoever answers something from outside asks
    /// for this: by then the last step may already have requested another.
    E Latest() const { return m_next; }
    /// Whether the next step enters a state.
    bool IsPending() const { return m_pending; }
    /// Whether this is the first step of the present state.
    bool IsEntered() const { return m_entered; }
    /// Milliseconds since the present state was entered.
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
