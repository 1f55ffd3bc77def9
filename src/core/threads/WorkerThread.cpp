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
                // The thread traces the exception and pauses. Without this call, the other works would wait for that pause.
                m_thread.Wake();
                throw;
            }
        }  // the function is destroyed before the mutex is locked again
        lock.lock();
    }
    return Thread::kAgain;
}

}
