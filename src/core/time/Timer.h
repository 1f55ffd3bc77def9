#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>

namespace Velkor {

/// What a timer's handles and the one who fires it have in common.
class TimerImpl {
public:
    TimerImpl(std::function<void()> handler, std::uint32_t interval) : m_handler(std::move(handler)), m_interval(interval) {}
    virtual ~TimerImpl() = default;

    static void NullHandler() {}

    std::uint32_t GetInterval() const { return m_interval; }
    bool IsEnabled() const { return m_enabled; }
    void Enable(bool enabled) { m_enabled = enabled; }
    bool IsDisposed() const { return m_disposed; }

    /// Calls the handler, unless the last handle is gone. False: it threw, which is reported.
    bool Handle();
    /// When the last handle goes: returns once a handler that runs on another thread has finished.
    void DoDispose();

protected:
    virtual void OnDisposed() {}

private:
    std::function<void()> m_handler;
    std::uint32_t m_interval;  // milliseconds
    std::atomic<bool> m_enabled{true};
    std::atomic<bool> m_disposed{false};
    std::atomic<std::uint32_t> m_handling{0};  // the thread that runs the handler
};

/// The handle on a timer; it lives as long as the last of its handles.
class Timer {
public:
    /// One that never fires.
    Timer() : Timer(std::make_shared<TimerImpl>(&TimerImpl::NullHandler, ~0u)) {}
    explicit Timer(std::shared_ptr<TimerImpl> impl);

    bool IsEnabled() const { return m_impl->IsEnabled(); }
    void Enable() { m_impl->Enable(true); }
    void Disable() { m_impl->Enable(false); }
    std::uint32_t GetInterval() const { return m_impl->GetInterval(); }

private:
    std::shared_ptr<TimerImpl> m_impl;  // disposes the timer, which its owner may hold for longer
};

}
