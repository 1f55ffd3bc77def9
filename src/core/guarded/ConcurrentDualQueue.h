#pragma once
#include <atomic>
#include <deque>
#include <mutex>
#include <utility>

#include "core/threads/Mutex.h"

namespace Velkor {

/// A thread-safe queue with one deque for producers and one for consumers. Consumers use the producers' deque only if theirs is empty.
template <class T, class M = Mutex>
class ConcurrentDualQueue {
public:
    void Push(T element) {
        std::lock_guard lock(m_writeMutex);
        m_write.push_back(std::move(element));
        m_size.fetch_add(1, std::memory_order_release);
    }

    /// With `readOnly`, takes no elements from the producers' deque, even if the consumers' deque is empty.
    bool TryPop(T& out, bool readOnly = false) {
        if (m_size.load(std::memory_order_acquire) == 0) return false;
        std::lock_guard lock(m_readMutex);
        if (m_read.empty()) {
            if (readOnly) return false;
            std::lock_guard writeLock(m_writeMutex);
            if (m_write.empty()) return false;
            m_read.swap(m_write);
        }
        out = std::move(m_read.front());
        m_read.pop_front();
        m_size.fetch_sub(1, std::memory_order_release);
        return true;
    }

    std::size_t UnsafeSize() const {
        std::scoped_lock lock(m_readMutex);
        std::scoped_lock writeLock(m_writeMutex);
        return m_read.size() + m_write.size();
    }

    void Clear() {
        std::deque<T> read, write;  // destroyed after unlocking
        std::scoped_lock lock(m_readMutex);
        std::scoped_lock writeLock(m_writeMutex);
        m_read.swap(read);
        m_write.swap(write);
        m_size = 0;
    }

private:
    std::deque<T> m_read;
    std::deque<T> m_write;
    mutable M m_readMutex;
    mutable M m_writeMutex;
    std::atomic<std::size_t> m_size{0};
};

}
