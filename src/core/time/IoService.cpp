#include "core/time/IoService.h"

#include "core/trace/ExceptionCatcher.h"

namespace Velkor::Asio {

void IoService::Post(Function function) {
    std::lock_guard lock(m_mutex);
    if (m_stopped) return;
    m_ready.push_back(std::move(function));
    m_changed.NotifyOne();
}

IoService::TimerKey IoService::PostAt(Time time, Function function) {
    std::lock_guard lock(m_mutex);
    const TimerKey key(time, ++m_lastTimer);
    if (m_stopped) return key;
    m_timers.emplace(key, std::move(function));
    // If the new timer is due before all others, wake a waiting thread, which would otherwise sleep for too long.
    if (m_timers.begin()->first == key) m_changed.NotifyOne();
    return key;
}

bool IoService::Cancel(const TimerKey& key) {
    std::unique_lock lock(m_mutex);
    const auto timer = m_timers.extract(key);
    lock.unlock();  // the function is destroyed after unlocking
    return !timer.empty();
}

void IoService::Run() {
    std::unique_lock lock(m_mutex);
    while (!m_stopped) {
        if (Function function; TakeDue(function)) {
            lock.unlock();
            ExceptionCatcher call(function);
            function = nullptr;
            lock.lock();
        } else if (m_timers.empty()) {
            m_changed.Wait(lock);
        } else {
            const Time next = m_timers.begin()->first.first;
            m_changed.WaitUntil(lock, next);
        }
    }
}

bool IoService::PollOne() {
    Function function;
    {
        std::lock_guard lock(m_mutex);
        if (!TakeDue(function)) return false;
    }
    ExceptionCatcher call(function);
    return true;
}

void IoService::Stop() {
    std::deque<Function> ready;
    std::map<TimerKey, Function> timers;
    std::lock_guard lock(m_mutex);
    m_stopped = true;
    m_ready.swap(ready);
    m_timers.swap(timers);
    m_changed.NotifyAll();
}

/// The caller holds the lock.
bool IoService::TakeDue(Function& out) {
    if (!m_timers.empty() && m_timers.begin()->first.first <= std::chrono::steady_clock::now()) {
        out = std::move(m_timers.begin()->second);
        m_timers.erase(m_timers.begin());
    } else if (!m_ready.empty()) {
        out = std::move(m_ready.front());
        m_ready.pop_front();
    } else {
        return false;
    }
    // This thread is busy now, so another one has to handle the rest.
    if (!m_ready.empty() || !m_timers.empty()) m_changed.NotifyOne();
    return true;
}

}
