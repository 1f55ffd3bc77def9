/*
 * Guards a sequence container with one mutex, and keeps an atomic count and a shared snapshot next
 * to it. Changes run either through Change or through methods that lock and call Changed
 * themselves; both ways update the count and discard the snapshot before unlocking. Readers can
 * therefore take the size, or a snapshot that is ready, without waiting for the mutex.
 */
#pragma once
#include <algorithm>
#include <atomic>
#include <deque>
#include <mutex>
#include <vector>

#include "core/records/SnapshotBuilder.h"
#include "core/threads/Mutex.h"

namespace Velkor {
namespace Detail {

/// A thread-safe sequence. The callers of `GetSnapshot` share one copy of its contents until the sequence changes.
template <class Sequence, class M = Mutex>
class ConcurrentSequence {
public:
    using value_type = typename Sequence::value_type;

    void PushBack(value_type element) {
        Change([&] { m_sequence.push_back(std::move(element)); });
    }
    /// Cheap if the sequence is empty: it isn't locked then.
    bool TryPopFront(value_type& out) {
        if (IsEmpty()) return false;
        std::lock_guard lock(m_mutex);
        // Checked again under the lock, because another thread may have taken the last element
        // since the first check. front() of an empty sequence would be undefined.
        if (m_sequence.empty()) return false;
        out = std::move(m_sequence.front());
        m_sequence.pop_front();
        Changed();
        return true;
    }
    bool EraseFirst(const value_type& element) {
        std::lock_guard lock(m_mutex);
        // Compares with ==, and removes just the first match: erasing 2 from 1, 2, 3, 2 leaves 1,
        // 3, 2.
        const auto found = std::find(m_sequence.begin(), m_sequence.end(), element);
        if (found == m_sequence.end()) return false;
        m_sequence.erase(found);
        Changed();
        return true;
    }
    void Clear() {
        Sequence old;  // destroyed after unlocking
        Change([&] { m_sequence.swap(old); });
    }
    template <class Iterator>
    void Assign(Iterator first, Iterator last) {
        // The range must not point into m_sequence itself, as the container's assign forbids that.
        Change([&] { m_sequence.assign(first, last); });
    }

    std::size_t Size() const { return m_size.load(std::memory_order_acquire); }
    bool IsEmpty() const { return Size() == 0; }

    ConstSharedArray<value_type> GetSnapshot() const {
        ConstSharedArray<value_type> snapshot;
        if (m_snapshot.TryGet(snapshot)) return snapshot;
        std::lock_guard lock(m_mutex);
        return m_snapshot.BuildSnapshot(m_sequence.begin(), m_sequence.end(), m_sequence.size());
    }
    void AssignTo(std::vector<value_type>& out) const {
        // Copies from the snapshot, so the mutex isn't held while `out` is filled.
        const auto snapshot = GetSnapshot();
        out.assign(snapshot.begin(), snapshot.end());
    }

protected:
    /// Runs `action`, which changes m_sequence, under the lock, and discards the snapshot.
    template <class Action>
    void Change(Action action) {
        std::lock_guard lock(m_mutex);
        action();
        Changed();
    }

    // Derived classes must modify this through Change; otherwise Size and GetSnapshot would return
    // old data.
    Sequence m_sequence;
    mutable M m_mutex;

private:
    // Call this with m_mutex held, after the modification, since it stores the new size.
    void Changed() {
        m_size.store(m_sequence.size(), std::memory_order_release);
        m_snapshot.Clear();
    }

    std::atomic<std::size_t> m_size{0};
    mutable SnapshotBuilder<value_type> m_snapshot;
};

}

template <class T, class M = Mutex>
using ConcurrentDeque = Detail::ConcurrentSequence<std::deque<T>, M>;

}
