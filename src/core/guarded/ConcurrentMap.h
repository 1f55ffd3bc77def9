/*
 * Guards a map with one mutex and keeps two kinds of derived data beside it: an atomic count, and
 * shared arrays of the pairs and of the values. Each method that alters the map calls Changed
 * before it unlocks, which updates the count and discards the arrays. The snapshot getters first
 * ask for a ready array without locking the map, and build one under the lock only if there is
 * none.
 */
#pragma once
#include <atomic>
#include <map>
#include <mutex>
#include <utility>

#include "core/records/SnapshotBuilder.h"
#include "core/threads/Mutex.h"

namespace Velkor {
namespace Detail {

/// A thread-safe map. The callers of `Get…Snapshot` share one copy of its contents until the map changes.
template <class Map, class M = Mutex>
class ConcurrentBasicMap {
public:
    using Key = typename Map::key_type;
    using Value = typename Map::mapped_type;
    using Pair = std::pair<Key, Value>;

    /// If the key exists already, keeps its value and returns false.
    bool Insert(const Key& key, Value value) {
        std::lock_guard lock(m_mutex);
        const bool inserted = m_map.try_emplace(key, std::move(value)).second;
        // A refused insertion leaves the map as it was, so the snapshots stay valid.
        if (inserted) Changed();
        return inserted;
    }
    /// Returns true if the key is new.
    bool InsertOrUpdate(const Key& key, Value value) {
        std::lock_guard lock(m_mutex);
        const auto [entry, inserted] = m_map.try_emplace(key, std::move(value));
        // If the key exists, try_emplace doesn't move from `value`, so it still holds the new
        // value here.
        if (!inserted) std::swap(entry->second, value);  // the old value is destroyed after unlocking
        // Needed for an update too: the count stays the same, but the snapshots hold the old
        // value.
        Changed();
        return inserted;
    }
    bool Erase(const Key& key) {
        // The removed value is destroyed after unlocking, because its destructor may lock other mutexes.
        typename Map::node_type node;
        // Locals are destroyed in reverse order, so the lock must be declared after `node` to be
        // released first.
        std::lock_guard lock(m_mutex);
        node = m_map.extract(key);
        if (!node) return false;
        Changed();
        return true;
    }
    bool FindAndErase(const Key& key, Value& out) {
        std::lock_guard lock(m_mutex);
        auto node = m_map.extract(key);
        // If the key is missing, `out` keeps its value.
        if (!node) return false;
        out = std::move(node.mapped());
        Changed();
        return true;
    }
    void Clear() {
        Map old;
        std::lock_guard lock(m_mutex);
        // The swap keeps the lock short; `old` destroys the elements after unlocking, as it is
        // declared before the lock.
        m_map.swap(old);
        Changed();
    }

    bool Find(const Key& key, Value& out) const {
        std::lock_guard lock(m_mutex);
        const auto found = m_map.find(key);
        if (found == m_map.end()) return false;
        out = found->second;
        return true;
    }
    bool Contains(const Key& key) const {
        std::lock_guard lock(m_mutex);
        return m_map.contains(key);
    }
    // Doesn't lock, so another thread may have changed the map by the time the caller uses the
    // result.
    std::size_t Size() const { return m_size.load(std::memory_order_acquire); }
    bool IsEmpty() const { return Size() == 0; }

    ConstSharedArray<Pair> GetPairsSnapshot() const {
        ConstSharedArray<Pair> snapshot;
        if (m_pairs.TryGet(snapshot)) return snapshot;
        std::lock_guard lock(m_mutex);
        return m_pairs.BuildSnapshot(m_map.begin(), m_map.end(), m_map.size());
    }
    ConstSharedArray<Value> GetValuesSnapshot() const {
        ConstSharedArray<Value> snapshot;
        if (m_values.TryGet(snapshot)) return snapshot;
        std::lock_guard lock(m_mutex);
        // Values come in the order of the map. This array and the one with the pairs may show
        // different states if the map changes between the two calls.
        return m_values.BuildSnapshot(ValueIterator{m_map.begin()}, ValueIterator{m_map.end()}, m_map.size());
    }

private:
    // Lets BuildSnapshot walk over the mapped values alone, without copying the keys.
    struct ValueIterator {
        typename Map::const_iterator at;
        const Value& operator*() const { return at->second; }
        void operator++() { ++at; }
        bool operator!=(const ValueIterator& other) const { return at != other.at; }
    };

    // The caller must hold m_mutex, because this reads m_map.
    void Changed() {
        m_size.store(m_map.size(), std::memory_order_release);
        m_pairs.Clear();
        m_values.Clear();
    }

    Map m_map;
    mutable M m_mutex;
    std::atomic<std::size_t> m_size{0};
    // The snapshots are mutable because the const getters fill them.
    mutable SnapshotBuilder<Pair> m_pairs;
    mutable SnapshotBuilder<Value> m_values;
};

}

template <class Key, class Value, class M = Mutex>
using ConcurrentMap = Detail::ConcurrentBasicMap<std::map<Key, Value>, M>;

}
