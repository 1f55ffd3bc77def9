#pragma once
#include <cstddef>
#include <cstdint>

#include "core/InstanceCounted.h"
#include "core/ReferenceCounted.h"

namespace Velkor {

/// The memory that copies of a `SharedBuffer` share. It comes from a pool and returns there.
class SharedBufferChunk : public ReferenceCounted, public InstanceCounted<SharedBufferChunk> {
public:
    static std::uint32_t GetNumPooledChunks();     // free chunks in the pool
    static std::uint32_t GetNumAllocatedChunks();  // all chunks that were ever allocated

    static void* operator new(std::size_t size);
    static void operator delete(void* block);

    std::uint8_t data[4096];  // not cleared when the memory is reused
};

}
