/*
 * Checks that the readers and writers of records stay within a fixed buffer. A reader takes values
 * from the front of its bytes and a writer fills its own from the front, so each test can follow
 * the position through `Left` or `Written`. `Error` turns an exception into "function: text",
 * which lets a test compare the exact check that has failed.
 */
#include <gtest/gtest.h>

#include "core/records/Serialization.h"
#include "core/records/SharedBuffer.h"
#include "core/time/DateTime.h"
#include "core/trace/Exception.h"

using namespace Velkor;

namespace {

using Bytes = std::vector<std::uint8_t>;

template <class Call>
std::string Error(Call call) {
    try {
        call();
    } catch (const Exception& exception) {
        return exception.GetFunction() + ": " + exception.GetText();
    }
    return "nothing thrown";
}

}

TEST(MemoryReader, AShortReadThrowsAndLeavesTheRest) {
    const Bytes bytes = {1, 2, 3};
    MemoryReader reader(bytes);
    // Four bytes are needed but three are left. The check comes before the position moves, so 1, 2
    // and 3 can still be read.
    EXPECT_EQ(Error([&] { reader.ReadUint32(); }), "ReadUint32: Check failed \"m_end >= m_current + sizeof( Uint32 )\"");
    for (const int expected : {1, 2, 3}) EXPECT_EQ(reader.ReadUint8(), expected);
}

TEST(MemoryReader, ReadBeyondTheEndThrowsAfterCopyingWhatIsLeft) {
    const Bytes bytes = {1, 2, 3, 4};
    MemoryReader reader(bytes);
    Bytes out(10, 9);
    EXPECT_EQ(Error([&] { reader.Read(out.data(), 10); }), "Read: Read out of range");
    EXPECT_EQ(out, (Bytes{1, 2, 3, 4, 9, 9, 9, 9, 9, 9}));
    EXPECT_EQ(reader.Left(), 0u);
}

TEST(MemoryReader, ReadsAnyValueOrList) {
    // Read in order: 2 is a true bool, {2, 0} is the count of the numbers 1 and 2, {1, 0} is the
    // count of "x". The last byte is too short for another count.
    const Bytes bytes = {2, 2, 0, 1, 0, 2, 0, 1, 0, 'x', 'y'};
    MemoryReader reader(bytes);
    EXPECT_TRUE(reader.ReadObject<bool>());
    std::vector<std::uint16_t> numbers(5, 9);  // its old elements are replaced
    Deserialize(reader, numbers);
    EXPECT_EQ(numbers, (std::vector<std::uint16_t>{1, 2}));
    EXPECT_EQ(reader.ReadObject<std::string>(), "x");
    EXPECT_THROW(reader.ReadObject<std::string>(), Exception);
}

TEST(MemoryReader, RefusesADateThatNoCalendarHas) {
    // The year has its low byte first: 0xE0, 7 is 2016, which had no 30 February. The date is
    // checked after its 7 bytes are taken.
    for (const Bytes& bytes : {Bytes{0xE0, 7, 2, 30, 0, 0, 0}, Bytes{0xE0, 7, 13, 1, 0, 0, 0}, Bytes{0, 0, 1, 1, 0, 0, 0}}) {
        MemoryReader reader(bytes);
        EXPECT_THROW(reader.ReadObject<DateTime>(), std::out_of_range);
        EXPECT_EQ(reader.Left(), 0u);
    }
}

TEST(MemoryWriter, ATextNeedsRoomForItsCountAndItself) {
    Bytes bytes(7);
    MemoryWriter fits(bytes);
    fits.WriteString("hello");
    EXPECT_EQ(bytes, (Bytes{5, 0, 'h', 'e', 'l', 'l', 'o'}));

    MemoryWriter tight(bytes.data(), 6);
    EXPECT_EQ(Error([&] { tight.WriteString("hello"); }), "WriteString: Check failed \"m_end >= m_current + s.length()\"");
    // The count is written before the room for the text is checked, so its 2 bytes stay.
    EXPECT_EQ(tight.Written(), 2u);
    EXPECT_EQ(Error([&] { tight.SeekForward(5); }), "SeekForward: Check failed \"m_end >= m_current + length\"");
    EXPECT_EQ(tight.Written(), 2u);
}

TEST(MemoryWriter, WritesNothingOfAListThatIsTooLongForA16BitCount) {
    Bytes bytes(200000);
    MemoryWriter writer(bytes);
    EXPECT_THROW(writer.WriteString(std::string(65536, 'x')), Exception);
    EXPECT_THROW(writer.WriteWstring(std::wstring(65536, 'x')), Exception);
    EXPECT_EQ(Error([&] { Serialize(writer, Bytes(65536)); }), "Serialize: Check failed \"MAX_UINT16 >= items.size()\"");
    // The size is checked before the count is written, unlike the room for a text.
    EXPECT_EQ(writer.Written(), 0u);
    Serialize(writer, Bytes(65535));
    EXPECT_EQ(writer.Written(), 65537u);
}
