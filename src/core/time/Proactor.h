#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace Velkor {

class ThreadGroup;

namespace Asio {

class IoService;

/// Runs posted functions on a fixed number of threads.
class Proactor {
public:
    Proactor();
    Proactor(const Proactor&) = delete;
    Proactor& operator=(const Proactor&) = delete;
    ~Proactor();

    /// Must be called only once: a second call throws `Exception`.
    void Startup(const std::string& name, std::uint32_t threadCount);
    void Post(std::function<void()> function);
    /// Runs at most one function that is ready, on the calling thread.
    void PollOne();
    /// Drops the functions that haven't run yet.
    void Shutdown();

    bool IsRunning() const { return m_state == Running; }
    std::string GetName() const { return m_name; }

private:
    enum State { Created, Running, Stopped };

    std::shared_ptr<IoService> m_service;
    std::unique_ptr<ThreadGroup> m_group;
    std::string m_name;
    std::atomic<State> m_state{Created};
};

}
}
