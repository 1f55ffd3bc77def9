/*
 * Guards a set with one mutex and caches a shared array of its elements. The methods that alter
 * the set discard the array under the same lock, and GetSnapshot builds a new one when it is next
 * asked for. Unlike the map and the sequence, it keeps no separate count.
 */
#pragma once
#include <mutex>
#include <set>

#include "core/records/SnapshotBuilder.h"
#include "core/threads/Mutex.h"

namespace Velkor {
namespace Detail {

/// A thread-safe set. The callers of `GetSnapshot` share one copy of its contents until the set changes.
template <class Set, class M = Mutex>
class ConcurrentBasicSet {
public:
    using value_type = typename Set::value_type;

    /// Returns false if the element exists already.
    bool Insert(value_type element) {
        std::lock_guard lock(m_mutex);
        const bool inserted = m_set.insert(std::move(element)).second;
        // A duplicate changes nothing, so the current snapshot stays valid and needn't be built
        // again.
        if (inserted) m_snapshot.Clear();
        return inserted;
    }
    bool Erase(const value_type& element) {
        std::lock_guard lock(m_mutex);
        // A set's erase returns the number of removed elements, here 0 or 1.
        const bool erased = m_set.erase(element) != 0;
        if (erased) m_snapshot.Clear();
        return erased;
    }
    void Clear() {
        std::lock_guard lock(m_mutex);
        m_set.clear();
        m_snapshot.Clear();
    }

    bool Contains(const value_type& element) const {
        std::lock_guard lock(m_mutex);
        return m_set.contains(element);
    }
    ConstSharedArray<value_type> GetSnapshot() const {
        ConstSharedArray<value_type> snapshot;
        // A ready snapshot is returned without locking m_mutex.
        if (m_snapshot.TryGet(snapshot)) return snapshot;
        std::lock_guard lock(m_mutex);
        return m_snapshot.BuildSnapshot(m_set.begin(), m_set.end(), m_set.size());
    }

private:
    Set m_set;
    mutable M m_mutex;
    mutable SnapshotBuilder<value_type> m_snapshot;
};

}

template <class T, class M = Mutex>
using ConcurrentSet = Detail::ConcurrentBasicSet<std::set<T>, M>;

}
