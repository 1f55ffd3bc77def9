#pragma once
#include <malloc.h>

#include <cstddef>

extern "C" [[gnu::weak]] std::size_t __sanitizer_get_current_allocated_bytes();

namespace test {

/// Bytes in use on the heap. The address sanitizer has a heap of its own.
inline std::size_t MemoryInUse() {
    if (__sanitizer_get_current_allocated_bytes) return __sanitizer_get_current_allocated_bytes();
    const auto heap = mallinfo2();
    return heap.uordblks + heap.hblkhd;  // `hblkhd` has the large blocks
}

}
