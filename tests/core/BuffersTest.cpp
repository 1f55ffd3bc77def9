/*
 * Checks how shared buffers share, pool and return their chunks, also across threads and at exit,
 * and how string buffers and Base64 treat input that doesn't fit. Chunk counts are compared with a
 * value taken beforehand, because other buffers may be alive.
 */
#include <gtest/gtest.h>

#include <thread>

#include "core/records/SharedBuffer.h"
#include "core/records/SharedBufferChunk.h"
#include "core/text/Base64.h"
#include "core/text/StringBuffer.h"
#include "core/trace/Exception.h"

using namespace Velkor;

TEST(SharedBuffer, SharesItsBytesAndReturnsItsChunk) {
    const std::uint32_t alive = SharedBufferChunk::GetInstanceCount();
    {
        SharedBuffer first("abc", 3);
        const SharedBuffer second = first;
        // Copies share their bytes, so the change shows in the other buffer and both use one
        // chunk.
        first.CopyAt(1, "x", 1);
        EXPECT_EQ(second.Data()[1], 'x');
        EXPECT_EQ(SharedBufferChunk::GetInstanceCount(), alive + 1);
        // Two bytes from position 2 would end at 4, past the size of 3.
        EXPECT_THROW(first.CopyAt(2, "xy", 2), Exception);
    }
    const std::uint32_t pooled = SharedBufferChunk::GetNumPooledChunks();
    const std::uint32_t allocated = SharedBufferChunk::GetNumAllocatedChunks();
    // The new buffer takes a chunk from the pool: one fewer is pooled and none is allocated.
    const SharedBuffer again;
    EXPECT_EQ(SharedBufferChunk::GetNumPooledChunks(), pooled - 1);
    EXPECT_EQ(SharedBufferChunk::GetNumAllocatedChunks(), allocated);

    EXPECT_EQ(SharedBuffer(4096).Size(), 4096u);
    EXPECT_THROW(SharedBuffer(4097), Exception);
}

TEST(SharedBuffer, CopiesLiveOnManyThreads) {
    const std::uint32_t alive = SharedBufferChunk::GetInstanceCount();
    {
        const SharedBuffer shared("abc", 3);
        // Declared after the shared buffer, so the threads are joined before it is destroyed, and
        // the count below is final.
        std::vector<std::jthread> threads;
        for (int i = 0; i < 4; ++i)
            threads.emplace_back([shared] {
                for (int k = 0; k < 5000; ++k) {
                    const SharedBuffer copy = shared;
                    ASSERT_EQ(copy.Data()[0], 'a');
                    SharedBuffer own(8);
                    // The assignment must give back the chunk that the buffer had for itself.
                    own = copy;
                }
            });
    }
    EXPECT_EQ(SharedBufferChunk::GetInstanceCount(), alive);
}

// The buffer is deleted at exit, after its pool of chunks. The sanitizer would report an access to the destroyed pool.
TEST(SharedBuffer, OutlivesItsPool) {
    static SharedBuffer* late = nullptr;
    std::atexit([] { delete late; });  // registered before the pool exists, so it runs after the pool's destructor
    late = new SharedBuffer(8);
    EXPECT_EQ(late->Size(), 8u);
}

TEST(StringBuffer, CutsWhatIsTooLong) {
    // Room for 16 characters and the terminating zero. Of the 20 characters below, the last four
    // are cut.
    char characters[17];
    StringBuffer buffer(characters);
    buffer.Assign("0123456789abcdef");
    EXPECT_STREQ(characters, "0123456789abcdef");
    buffer.Assign("0123456789ABCDEFGHIJ");
    EXPECT_STREQ(characters, "0123456789ABCDEF");
    EXPECT_EQ(buffer.Length(), 16u);
}

TEST(Base64, EncodesAndDecodes) {
    // One, two and three bytes give two, one and no padding signs. The last bytes split into 62,
    // 63, 63, 62, which covers both special signs.
    for (const auto& [bytes, text] : {std::pair("", ""), {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {"\xFB\xFF\xFE", "+//+"}}) {
        EXPECT_EQ(Base64Encode(bytes, std::strlen(bytes)), text);
        EXPECT_EQ(Base64Decode(text), bytes);
    }
    // White space is skipped, even before the padding.
    EXPECT_EQ(Base64Decode(" YW\r\nI ="), "ab");
    SharedBuffer buffer(2);
    Base64Decode("YWI=", buffer);
    EXPECT_EQ(buffer.Data()[1], 'b');
    // Three bytes don't fit into two: decoding into a buffer throws instead of cutting.
    EXPECT_THROW(Base64Decode("YWJj", buffer), Exception);
}
