#pragma once
#include <deque>
#include <functional>
#include <string>

#include "core/threads/Mutex.h"
#include "core/threads/Thread.h"

namespace Velkor {

/// Runs queued functions one after the other on a thread of its own.
class WorkerThread {
public:
    void Start(const std::string& name, std::uint32_t interval);

    /// Any thread may call this, also from inside a queued function.
    void AddWork(std::function<void()> function, const std::string& name);

    /// Work that is still queued when the thread ends is not run.
    void Abort() { m_thread.Abort(); }
    Thread& GetThread() { return m_thread; }
    const Thread& GetThread() const { return m_thread; }

private:
    struct WorkEntry {
        std::function<void()> function;
        std::string name;
    };

    int Execute();

    Mutex m_mutex;
    std::deque<WorkEntry> m_works;
    Thread m_thread;  // last member: destroyed first, because the thread uses the queue
};

}
