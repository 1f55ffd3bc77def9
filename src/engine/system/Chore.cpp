#include "engine/system/Chore.h"

#include <condition_variable>
#include <cstdlib>
#include <thread>

#include "core/trace/ExceptionCatcher.h"
#include "engine/system/Backend.h"

namespace engine {
namespace {

constexpr int kWorkers = 3;

class Workers;
Workers& TheWorkers();

/// The threads start with the first chore, and end with the loop.
class Workers {
public:
    Workers() {
        std::atexit([] { TheWorkers().End(); });  // a process may end without shutting the loop down
    }

    void Add(std::weak_ptr<Chore> chore, bool inFront) {
        if (m_threads.empty()) Start();
        {
            const std::lock_guard lock(m_mutex);
            m_waiting.insert(inFront ? m_waiting.begin() : m_waiting.end(), std::move(chore));
        }
        m_changed.notify_one();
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
        m_changed.notify_all();
        for (std::thread& thread : std::exchange(m_threads, {})) thread.join();
    }

    void Serve() {
        for (std::weak_ptr<Chore> next; WaitFor(next);) {
            if (const auto chore = next.lock()) chore->Finish();
        }
    }

    bool WaitFor(std::weak_ptr<Chore>& next) {
        std::unique_lock lock(m_mutex);
        m_changed.wait(lock, [this] { return m_ending || !m_waiting.empty(); });
        if (m_ending) return false;
        next = std::move(m_waiting.front());
        m_waiting.pop_front();
        return true;
    }

    std::vector<std::thread> m_threads;
    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<std::weak_ptr<Chore>> m_waiting;
    bool m_ending = false;
};

// Never destroyed: chores may come while the process ends.
Workers& TheWorkers() {
    static auto& workers = *new Workers;
    return workers;
}

}

void Chore::Start() { TheWorkers().Add(weak_from_this(), false); }

void Chore::Hurry() {
    if (!std::exchange(m_hurried, true)) TheWorkers().Add(weak_from_this(), true);
}

void Chore::Cancel() {
    const std::lock_guard lock(m_working);
    m_done = true;
}

void Chore::Finish() {
    const std::lock_guard lock(m_working);
    WorkOnce();
}

bool Chore::FinishUnlessBusy(std::chrono::steady_clock::time_point until) {
    const std::unique_lock lock(m_working, until);
    if (lock) WorkOnce();
    return m_done;
}

void Chore::WorkOnce() {
    if (m_done) return;
    Velkor::ExceptionCatcher([this] { Work(); });
    m_done = true;
}

}
