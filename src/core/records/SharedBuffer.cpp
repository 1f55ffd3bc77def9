#include "core/records/SharedBuffer.h"

#include <cstring>
#include <new>

#include "core/Singleton.h"
#include "core/guarded/ConcurrentDualQueue.h"
#include "core/records/SharedBufferChunk.h"
#include "core/text/Format.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Velkor {
namespace {

constexpr char kSource[] = "Velkor/src/Velkor/SharedBuffer";

class SharedBufferChunkPool {
public:
    ~SharedBufferChunkPool() {
        void* block;
        while (m_free.TryPop(block)) ::operator delete(block);
    }

    void* Take() {
        void* block;
        if (m_free.TryPop(block)) return block;
        block = ::operator new(sizeof(SharedBufferChunk));
        m_allocated.fetch_add(1, std::memory_order_relaxed);
        return block;
    }
    void Give(void* block) { m_free.Push(block); }

    std::uint32_t Pooled() const { return static_cast<std::uint32_t>(m_free.UnsafeSize()); }
    std::uint32_t Allocated() const { return m_allocated; }

private:
    ConcurrentDualQueue<void*> m_free;
    std::atomic<std::uint32_t> m_allocated{0};
};

SharedBufferChunkPool* Pool() { return Singleton<SharedBufferChunkPool, 2147483650u>::Instance(); }

}

void* SharedBufferChunk::operator new(std::size_t size) {
    SharedBufferChunkPool* pool = Pool();
    return pool ? pool->Take() : ::operator new(size);
}

void SharedBufferChunk::operator delete(void* block) {
    // At exit, a buffer may be destroyed after the pool.
    if (SharedBufferChunkPool* pool = Pool())
        pool->Give(block);
    else
        ::operator delete(block);
}

std::uint32_t SharedBufferChunk::GetNumPooledChunks() { return Pool()->Pooled(); }
std::uint32_t SharedBufferChunk::GetNumAllocatedChunks() { return Pool()->Allocated(); }

SharedBuffer::SharedBuffer() : m_chunk(new SharedBufferChunk) {}

SharedBuffer::SharedBuffer(std::size_t size) {
    if (size > kMaxSize) {
        Trace::Report("FAIL", "SharedBuffer", "Too large size").Info("  size: %u, maxSize: %u", size, kMaxSize);
        throw Exception(__LINE__, kSource, "SharedBuffer", "Invalid argument");
    }
    m_chunk = new SharedBufferChunk;
    m_size = static_cast<std::uint32_t>(size);
}

SharedBuffer::SharedBuffer(const void* bytes, std::size_t size) : SharedBuffer(size) { CopyAt(0, bytes, size); }

SharedBuffer::SharedBuffer(const SharedBuffer&) = default;
SharedBuffer& SharedBuffer::operator=(const SharedBuffer&) = default;
SharedBuffer::~SharedBuffer() = default;

std::uint8_t* SharedBuffer::Data() const { return m_chunk->data + m_offset; }

void SharedBuffer::CopyAt(std::size_t position, const void* source, std::size_t count) {
    if (count == 0) return;
    if (position > m_size || count > m_size - position) throw Exception(__LINE__, kSource, "CopyAt", "Invalid argument");
    std::memcpy(Data() + position, source, count);
}

}
