#pragma once
#include <cstddef>
#include <cstdint>

#include "core/InstanceCounted.h"
#include "core/ReferenceCounted.h"

namespace Velkor {

/// The bytes behind shared buffers. Its memory comes from a pool and goes back there.
class SharedBufferChunk : public ReferenceCounted, public InstanceCounted<SharedBufferChunk> {
public:
    static std::uint32_t GetNumPooledChunks();     // free ones
    static std::uint32_t GetNumAllocatedChunks();  // ever taken from the heap

    static void* operator new(std::size_t size);
    static void operator delete(void* block);

    std::uint8_t data[4096];  // not cleared
};

}
