#pragma once
#include <cstddef>
#include <cstdint>
#include <span>

#include "core/ReferenceCounted.h"

namespace Velkor {

class SharedBufferChunk;

/// A buffer of up to 4096 bytes. Copies share the bytes, and may be used on different threads.
class SharedBuffer {
public:
    static constexpr std::size_t kMaxSize = 4096;

    SharedBuffer();                           // empty
    explicit SharedBuffer(std::size_t size);  // contents undefined; throws above kMaxSize
    SharedBuffer(const void* bytes, std::size_t size);
    SharedBuffer(const SharedBuffer& other);
    SharedBuffer& operator=(const SharedBuffer& other);
    ~SharedBuffer();

    std::uint8_t* Data() const;
    std::size_t Size() const { return m_size; }
    bool IsEmpty() const { return m_size == 0; }
    std::span<std::uint8_t> Bytes() const { return {Data(), m_size}; }

    void CopyAt(std::size_t position, const void* source, std::size_t count);  // throws if the bytes don't fit

private:
    IntrusivePtr<SharedBufferChunk> m_chunk;
    std::uint32_t m_offset = 0;
    std::uint32_t m_size = 0;
};

}
