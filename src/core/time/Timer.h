#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>

namespace Velkor {

/// A timer's state. Its `Timer` handles and the code that fires the timer share it.
class TimerImpl {
public:
    TimerImpl(std::function<void()> handler, std::uint32_t interval) : m_handler(std::move(handler)), m_interval(interval) {}
    virtual ~TimerImpl() = default;

    static void NullHandler() {}

    std::uint32_t GetInterval() const { return m_interval; }
    bool IsEnabled() const { return m_enabled; }
    void Enable(bool enabled) { m_enabled = enabled; }
    bool IsDisposed() const { return m_disposed; }

    /// Calls the handler, unless the last handle is gone. Returns false if the handler threw an exception, which is traced.
    bool Handle();
    /// Called when the last handle is destroyed. If the handler is running on another thread, waits up to ten seconds for it to finish.
    void DoDispose();

protected:
    virtual void OnDisposed() {}

private:
    std::function<void()> m_handler;
    std::uint32_t m_interval;  // milliseconds
    std::atomic<bool> m_enabled{true};
    std::atomic<bool> m_disposed{false};
    std::atomic<std::uint32_t> m_handling{0};  // id of the thread that runs the handler, or 0
};

/// A handle to a timer, which runs until the last copy of its handle is destroyed.
class Timer {
public:
    /// A timer that never fires.
    Timer() : Timer(std::make_shared<TimerImpl>(&TimerImpl::NullHandler, ~0u)) {}
    explicit Timer(std::shared_ptr<TimerImpl> impl);

    bool IsEnabled() const { return m_impl->IsEnabled(); }
    void Enable() { m_impl->Enable(true); }
    void Disable() { m_impl->Enable(false); }
    std::uint32_t GetInterval() const { return m_impl->GetInterval(); }

private:
    /// Its deleter stops the timer. The TimerImpl itself may live longer, since the code that fires it also holds it.
    std::shared_ptr<TimerImpl> m_impl;
};

}
