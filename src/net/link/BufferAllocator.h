#pragma once
#include <array>
#include <cstdint>
#include <mutex>
#include <vector>

namespace PvMobile {

/// One piece of a connector's send or receive list.
struct BufferElem {
    static constexpr std::size_t kCapacity = 2560;  // what it is filled up to
    static constexpr std::size_t kSize = 3072;      // the rest is room for one frame that overruns the capacity

    std::uint32_t id = 0;
    BufferElem* next = nullptr;
    std::uint8_t* read = nullptr;   // the first byte not yet sent or handed out
    std::uint8_t* frame = nullptr;  // receiving: where the last frame begins that isn't complete
    std::uint8_t* write = nullptr;  // one past the last byte
    std::array<std::uint8_t, kSize> data;

    std::size_t Used() const { return static_cast<std::size_t>(write - data.data()); }
};

/// A fixed number of elements, made once. The one released last is given out first.
class BufferAllocator {
public:
    explicit BufferAllocator(std::size_t count);

    BufferElem* Allocate();  // null: all are in use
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
