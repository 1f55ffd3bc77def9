#include "core/threads/WorkerThread.h"

namespace Velkor {

void WorkerThread::Start(const std::string& name, std::uint32_t interval) {
    m_thread.Start(name, [this] { return Execute(); }, interval);
}

void WorkerThread::AddWork(std::function<void()> function, const std::string& name) {
    {
        Mutex::UniqueLock lock(m_mutex);
        m_works.push_back({std::move(function), name});
    }
    m_thread.Wake();
}

int WorkerThread::Execute() {
    Mutex::UniqueLock lock(m_mutex);
    while (!m_works.empty() && !m_thread.IsAborted()) {
        {
            const WorkEntry work = std::move(m_works.front());
            m_works.pop_front();
            lock.unlock();
            try {
                work.function();
            } catch (...) {
                m_thread.Wake();  // the thread reports it; the works behind don't wait for its pause
                throw;
            }
        }  // what the function holds goes outside the lock
        lock.lock();
    }
    return Thread::kAgain;
}

}
