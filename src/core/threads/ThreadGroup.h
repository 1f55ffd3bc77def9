#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace Velkor {

/// Threads that are stopped together.
class ThreadGroup {
public:
    explicit ThreadGroup(const std::string& owner);
    ThreadGroup(const ThreadGroup&) = delete;
    ThreadGroup& operator=(const ThreadGroup&) = delete;
    ~ThreadGroup();

    // The next three functions start a thread in the same way as `Start`, `StartOnce` and `StartLoop` of `Thread`.
    void AddThread(const std::string& name, std::function<int()> function, std::uint32_t interval);
    void AddOnceThread(const std::string& name, std::function<void()> function);
    void AddLoopThread(const std::string& name, std::function<void()> function, std::uint32_t interval);

    /// Aborts all threads and waits for them to end. Interrupts those that still run after `milliseconds`, and gives each another second.
    void Shutdown(std::uint32_t milliseconds);

private:
    struct State;

    void Add(const std::string& name, std::function<int()> function, std::uint32_t interval, bool once);

    std::shared_ptr<State> m_state;  // shared with the threads, since one of them may outlive the group
};

}
