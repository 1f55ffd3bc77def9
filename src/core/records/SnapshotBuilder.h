#pragma once
#include <atomic>
#include <mutex>
#include <utility>
#include <vector>

#include "core/records/ConstSharedArray.h"

namespace Velkor {

/// Keeps one copy of a container's contents for readers until the container changes.
template <class T>
class SnapshotBuilder {
public:
    /// Copies the snapshot to `out`. Returns false if there is none yet, or if the container has changed since.
    bool TryGet(ConstSharedArray<T>& out) const {
        if (!m_valid.load(std::memory_order_acquire)) return false;
        std::lock_guard lock(m_mutex);
        if (!m_valid) return false;
        out = m_snapshot;
        return true;
    }

    // The caller of the next two functions holds the container's lock.

    template <class Iterator>
    ConstSharedArray<T> BuildSnapshot(Iterator first, Iterator last, std::size_t count) {
        ConstSharedArray<T> snapshot;
        if (TryGet(snapshot)) return snapshot;
        std::vector<T> elements;
        elements.reserve(count);
        for (; first != last; ++first) elements.push_back(*first);
        snapshot = ConstSharedArray<T>(std::move(elements));
        std::lock_guard lock(m_mutex);
        m_snapshot = snapshot;
        m_valid = true;
        return snapshot;
    }

    void Clear() {
        if (!m_valid) return;
        ConstSharedArray<T> old;  // freed after unlocking
        std::lock_guard lock(m_mutex);
        std::swap(old, m_snapshot);
        m_valid = false;
    }

private:
    std::atomic<bool> m_valid{false};
    ConstSharedArray<T> m_snapshot;
    mutable std::mutex m_mutex;
};

}
