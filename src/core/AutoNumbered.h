#pragma once
#include <atomic>
#include <cstdint>

namespace Velkor {

/// Base class that gives each new object the next number, starting with `First`.
template <class T, std::uint32_t First>
class AutoNumbered {
public:
    std::uint32_t GetId() const { return m_id; }

protected:
    AutoNumbered() = default;
    AutoNumbered(const AutoNumbered&) {}  // a copy gets a number of its own
    AutoNumbered& operator=(const AutoNumbered&) { return *this; }
    ~AutoNumbered() = default;

private:
    static inline std::atomic<std::uint32_t> s_next{First};

    const std::uint32_t m_id = s_next++;
};

}
