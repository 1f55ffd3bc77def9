#pragma once
#include <atomic>
#include <cstdint>
#include <memory>

#include "core/threads/ThreadGroup.h"
#include "core/time/IoService.h"

namespace Velkor::Asio {

/// Runs the handlers of timers. It adds a thread for about every 256 active timers.
class IoServiceManager {
public:
    /// Null at the end of the process.
    static IoServiceManager* Instance();

    IoServiceManager();
    ~IoServiceManager();

    void AddThread();
    void BeginTimer();
    void EndTimer() { --m_activeTimers; }
    std::uint32_t GetNumThreads() const { return m_numThreads; }

    const std::shared_ptr<IoService>& GetService() const { return m_service; }

private:
    std::shared_ptr<IoService> m_service = std::make_shared<IoService>();
    ThreadGroup m_group{"IoServiceManager"};
    std::atomic<std::uint32_t> m_activeTimers{0};
    std::atomic<std::uint32_t> m_numThreads{0};
    std::atomic<bool> m_addingThread{false};
};

}
