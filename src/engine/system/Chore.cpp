#include "engine/system/Chore.h"

#include <SDL_thread.h>
#include <semaphore.h>

#include <cstdlib>
#include <deque>
#include <thread>

#include "core/trace/ExceptionCatcher.h"
#include "engine/system/Backend.h"

namespace engine {
namespace {

constexpr int kWorkers = 3;

class Workers;
Workers& TheWorkers();

/// The worker threads and their queue. The threads start with the first chore and end with the loop.
class Workers {
public:
    Workers() {
        sem_init(&m_calls, 0, 0);
        std::atexit([] { TheWorkers().End(); });  // a process may end without shutting the loop down
    }

    void Add(std::weak_ptr<Chore> chore, bool inFront) {
        if (m_threads.empty()) Start();
        {
            const std::lock_guard lock(m_mutex);
            m_waiting.insert(inFront ? m_waiting.begin() : m_waiting.end(), std::move(chore));
        }
        sem_post(&m_calls);
    }

private:
    void Start() {
        m_ending = false;
        for (int i = 0; i < kWorkers; ++i) m_threads.emplace_back([this] { Serve(); });
        AtShutDown([this] { End(); });
    }

    void End() {
        {
            const std::lock_guard lock(m_mutex);
            m_ending = true;
            m_waiting.clear();
        }
        for (std::size_t i = 0; i < m_threads.size(); ++i) sem_post(&m_calls);
        for (std::thread& thread : std::exchange(m_threads, {})) thread.join();
    }

    void Serve() {
        for (std::weak_ptr<Chore> next; WaitFor(next); next.reset()) {
            if (const auto chore = next.lock()) chore->Finish();
        }
        SDL_TLSCleanup();  // frees SDL's error text for this thread; SDL does so by itself only on threads that it has created
    }

    bool WaitFor(std::weak_ptr<Chore>& next) {
        sem_wait(&m_calls);
        const std::lock_guard lock(m_mutex);
        if (m_ending || m_waiting.empty()) return !m_ending;
        next = std::move(m_waiting.front());
        m_waiting.pop_front();
        return true;
    }

    std::vector<std::thread> m_threads;
    std::mutex m_mutex;
    // Counts the chores to do. It isn't a condition variable, because notifying one may block until a worker gets a processor again.
    sem_t m_calls;
    std::deque<std::weak_ptr<Chore>> m_waiting;
    bool m_ending = false;
};

// Never destroyed, because chores may be added while the process ends.
Workers& TheWorkers() {
    static auto& workers = *new Workers;
    return workers;
}

}

void Chore::Start() { TheWorkers().Add(weak_from_this(), false); }

bool Chore::Hurry() {
    if (std::exchange(m_hurried, true)) return false;
    TheWorkers().Add(weak_from_this(), true);
    return true;
}

void Chore::Cancel() {
    const std::lock_guard lock(m_working);
    m_done = true;
}

void Chore::Finish() {
    const std::lock_guard lock(m_working);
    if (m_done) return;
    Velkor::ExceptionCatcher([this] { Work(); });
    m_done = true;
}

}
