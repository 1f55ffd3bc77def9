#pragma once
#include <array>
#include <cstdint>
#include <mutex>
#include <vector>

namespace PvMobile {

/// One buffer in the send or receive list of a `Connector`.
struct BufferElem {
    static constexpr std::size_t kCapacity = 2560;  // bytes that a buffer normally takes
    static constexpr std::size_t kSize = 3072;      // more than the capacity, because the longest frame is 3 bytes longer

    std::uint32_t id = 0;
    BufferElem* next = nullptr;
    std::uint8_t* read = nullptr;   // the first byte that hasn't been sent or delivered yet
    std::uint8_t* frame = nullptr;  // when receiving: the end of the complete frames
    std::uint8_t* write = nullptr;  // one past the last byte
    std::array<std::uint8_t, kSize> data;

    std::size_t Used() const { return static_cast<std::size_t>(write - data.data()); }
};

/// A pool with a fixed number of buffers. The one that was released last is allocated first.
class BufferAllocator {
public:
    explicit BufferAllocator(std::size_t count);

    BufferElem* Allocate();  // null if all are in use
    bool Release(BufferElem* element);

    std::size_t Count() const { return m_elements.size(); }
    std::size_t Free() const;

private:
    void Clear(BufferElem& element);

    mutable std::mutex m_mutex;
    std::vector<BufferElem> m_elements;
    std::vector<std::uint32_t> m_freeIds;
};

}
