/*
 * Keeps one atomic counter for each T, which constructors raise and the destructor lowers.
 */
#pragma once
#include <atomic>
#include <cstdint>

namespace Velkor {

/// Base class that counts the existing objects of class T.
template <class T>
class InstanceCounted {
public:
    static std::uint32_t GetInstanceCount() { return m_count.load(std::memory_order_relaxed); }

protected:
    InstanceCounted() { m_count.fetch_add(1, std::memory_order_relaxed); }
    // A copy will run the destructor too, so it must be counted; assignment creates no object.
    InstanceCounted(const InstanceCounted&) : InstanceCounted() {}
    InstanceCounted& operator=(const InstanceCounted&) = default;
    ~InstanceCounted() { m_count.fetch_sub(1, std::memory_order_relaxed); }

private:
    static inline std::atomic<std::uint32_t> m_count{0};
};

}
