/*
 * Checks that one `Fields` method per record is enough for the wire format, printing, comparison
 * and JSON. A sample record is paired with the bytes it must produce; the tests write it, read it
 * back and damage chosen bytes. They also pin down what failure does: the binary reader throws,
 * while the JSON reader returns false, keeps the values it can't replace and goes on with the
 * rest.
 */
#include <gtest/gtest.h>
#include <json/value.h>

#include "core/SampleRecords.h"
#include "core/files/Json.h"
#include "core/records/JsonFields.h"
#include "core/records/Serialization.h"
#include "core/trace/Exception.h"
#include "support/FeedRecord.h"

using namespace Velkor;
using namespace std::chrono_literals;
using sample::Everything;

namespace {

using Bytes = std::vector<std::uint8_t>;

// The values tell mistakes apart: negative numbers show a lost sign, 0x01020304 shows the byte
// order, U+1F600 needs two UTF-16 units and the nickname needs two bytes per character in Big5.
// `kSample` describes the same record, so a change here needs the matching bytes there.
Everything Sample() {
    Everything record;
    record.u8 = 0xFE;
    record.i16 = -2;
    record.u32 = 0x01020304;
    record.i64 = -3;
    record.f32 = 1.5f;
    record.f64 = -2;
    record.flag = true;
    record.suit = sample::Suit::Spades;
    record.text = "ab";
    record.wide = L"a\U0001F600";
    record.nickname = "中文";
    record.date = DateTime(DateTime::FromDate(2016, 3, 5), 7h + 8min + 9s + 750ms);
    record.buffer = SharedBuffer("xy", 2);
    record.pair = {1, 2};
    record.raw[0] = 7;
    record.cards = {51, 0};
    record.suits = {sample::Suit::Hearts};
    record.texts = {"", "c"};
    record.seats = {{3, "d"}};
    record.dealer = {1, "e"};
    return record;
}

// Numbers start with their lowest byte, so the year 2016 = 0x07E0 is E0 07. Texts, lists and the
// buffer begin with a count of two bytes. The test with damaged bytes addresses this table by
// offset.
const Bytes kSample = {
    0xFE,                                            // u8
    0xFE, 0xFF,                                      // i16
    0x04, 0x03, 0x02, 0x01,                          // u32
    0xFD, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF,  // i64
    0x00, 0x00, 0xC0, 0x3F,                          // f32
    0x00, 0x00, 0x00, 0x00, 0x00, 0x00, 0x00, 0xC0,  // f64
    0x01,                                            // flag
    0x03,                                            // suit, in one byte
    0x02, 0x00, 'a',  'b',                           // text
    0x03, 0x00, 'a',  0x00, 0x3D, 0xD8, 0x00, 0xDE,  // wide: the count is in UTF-16 units, not in characters
    0xA4, 0xA4, 0xA4, 0xE5, 0x00, 0x00,              // nickname in Big5
    0xE0, 0x07, 3,    5,    7,    8,    9,           // date
    0x00, 0x00,                                      // gap
    0x02, 0x00, 'x',  'y',                           // buffer
    0x01, 0x00, 0x02, 0x00,                          // pair, without a count
    0x07, 0x00, 0x00,                                // raw
    0x02, 0x00, 51,   0,                             // cards
    0x01, 0x00, 0x02,                                // suits
    0x02, 0x00, 0x00, 0x00, 0x01, 0x00, 'c',         // texts
    0x01, 0x00, 0x03, 0x01, 0x00, 'd',               // seats
    0x01, 0x01, 0x00, 'e',                           // dealer
};

// The bytes are 0xCC at first, so that a gap that isn't written is noticed.
Bytes Written(const Everything& record) {
    Bytes bytes(500, 0xCC);
    MemoryWriter writer(bytes);
    Serialize(writer, record);
    // Cuts off the unused room, so that a comparison with `kSample` checks the length too. The
    // sample takes 91 of the 500 bytes.
    bytes.resize(writer.Written());
    return bytes;
}

Everything Read(const Bytes& bytes) { return MemoryReader(bytes).ReadObject<Everything>(); }

}

TEST(Fields, EveryTypeIsWrittenInItsWireFormat) {
    EXPECT_EQ(Written(Sample()), kSample);

    Everything expected = Sample();
    expected.date = DateTime(DateTime::FromDate(2016, 3, 5), 7h + 8min + 9s);  // the wire carries whole seconds
    const Everything read = Read(kSample);
    EXPECT_EQ(PrintFields(read), PrintFields(expected));
    EXPECT_TRUE(SameFields(read, expected));
    // The dropped 750 ms are the only difference between these two records, and the comparison has
    // to see it.
    EXPECT_FALSE(SameFields(read, Sample()));
}

TEST(Fields, ReaderContinuesBehindTheRecord) {
    Bytes two = kSample;
    two.insert(two.end(), kSample.begin(), kSample.end());
    MemoryReader reader(two);
    reader.ReadObject<Everything>();
    // The reader must stop exactly at the end of the first record; one byte more or less would
    // shift every field of the second.
    EXPECT_EQ(reader.Consumed(), kSample.size());
    EXPECT_TRUE(SameFields(reader.ReadObject<Everything>(), Read(kSample)));
    EXPECT_EQ(reader.Left(), 0u);
}

TEST(Fields, ValuesOutOfRangeAndWrongCountsAreRefused) {
    // The offsets count into `kSample` and must be adjusted when a field ahead of them changes its
    // size. The suit, for example, follows 1 + 2 + 4 + 8 + 4 + 8 + 1 = 28 bytes. The values 4 and
    // 52 are the first ones beyond their limits. For counts the high byte is damaged: 02 00
    // becomes 02 FF at offset 30, which is 65,282 bytes of text where only 60 bytes follow.
    const struct {
        const char* what;
        std::size_t offset;
        std::uint8_t byte;
    } kCases[] = {
        {"an enumeration's value", 28, 4},    {"a text's count", 30, 0xFF}, {"a list's count", 68, 0xFF}, {"a card", 69, 52},
        {"a list of texts' count", 75, 0xFF}, {"a seat in a list", 83, 4},
    };
    for (const auto& [what, offset, byte] : kCases) {
        SCOPED_TRACE(what);
        Bytes bytes = kSample;
        bytes[offset] = byte;
        EXPECT_THROW(Read(bytes), Exception);
    }
}

TEST(Fields, CountThatIsTooLargeAllocatesNothing) {
    // The count of 65,535 numbers would need 524,280 bytes, but three follow. It has to be
    // compared with what is left before the vector grows, which the capacity of 0 proves
    // afterwards.
    const Bytes bytes = {0xFF, 0xFF, 1, 2, 3};
    std::vector<std::uint64_t> numbers;
    // Refers to a vector outside, whose capacity can still be examined after Deserialize has
    // thrown.
    struct List {
        std::vector<std::uint64_t>& numbers;
        void Fields(FieldVisitor& v) { v.List16("numbers", numbers); }
    } list{numbers};
    MemoryReader reader(bytes);
    EXPECT_THROW(Deserialize(reader, list), Exception);
    EXPECT_EQ(numbers.capacity(), 0u);
}

TEST(Fields, FixedTextsEndAtTheirFirstZeroOrTheirWidth) {
    struct Name {
        std::string text;
        void Fields(FieldVisitor& v) { v.FixedText("text", text, 5, Encoding::Big5); }
    };
    // Reading accepts a text that fills all five bytes, whereas writing has room for four and the
    // zero. "a中文" needs 1 + 2 + 2 = 5 bytes, so its last character is left out whole and two zeros
    // fill the rest.
    const struct {
        Bytes wire;
        const char* text;
        Bytes written;
    } kCases[] = {
        {{'a', 0, 'b', 'c', 'd'}, "a", {'a', 0, 0, 0, 0}},
        {{'a', 'b', 'c', 'd', 'e'}, "abcde", {'a', 'b', 'c', 'd', 0}},      // writing keeps a zero at the end
        {{'a', 0xA4, 0xA4, 0xA4, 0xE5}, "a中文", {'a', 0xA4, 0xA4, 0, 0}},  // and doesn't split a character
    };
    for (const auto& [wire, text, written] : kCases) {
        const Name name = MemoryReader(wire).ReadObject<Name>();
        EXPECT_EQ(name.text, text);
        Bytes out(5, 0xCC);
        MemoryWriter writer(out);
        Serialize(writer, name);
        EXPECT_EQ(out, written);
    }
}

TEST(Fields, ArePrintedWithTheirNames) {
    EXPECT_EQ(PrintFields(sample::Seat{2, "x"}), "{place=2, name=\"x\"}");
    EXPECT_NE(PrintFields(Sample()).find("cards=[51, 0], suits=[2], texts=[\"\", \"c\"], seats=[{place=3, name=\"d\"}]"), std::string::npos)
        << PrintFields(Sample());
}

TEST(JsonFields, SurviveWritingAndReading) {
    Everything expected = Sample();
    expected.date = DateTime(DateTime::FromDate(2016, 3, 5), 7h + 8min);  // JSON carries whole minutes
    Json::Value json;
    // The record travels through real text here, so writing and parsing that text must preserve
    // the values as well.
    ASSERT_TRUE(ParseJson(JsonText(ToJson(expected)), json));
    EXPECT_EQ(json["date"].asString(), "2016-03-05 07:08");
    EXPECT_EQ(json["wide"].asString(), "a\U0001F600");

    Everything read;
    EXPECT_TRUE(TryParseJson(json, read));
    EXPECT_EQ(PrintFields(read), PrintFields(expected));
}

TEST(JsonFields, MemberThatCannotBeReadKeepsItsValueAndTheOthersAreRead) {
    struct Record {
        std::uint32_t id = 0xFFFFFFFF;
        std::uint8_t level = 7;
        std::uint16_t kind = 8;
        std::vector<std::uint32_t> time{1, 2};
        std::vector<sample::Seat> seats{{1, "old"}, {2, "old"}};
        std::string last;
        void Fields(FieldVisitor& v) {
            v.U8("id", id);
            v.U8("level", level).Below(100);
            v.U16("kind", kind);
            v.List16("time", time);
            v.List16("seats", seats);
            v.Text("last", last);
        }
    };
    // No case contains `id`, so reading reports failure for each of them. A number that is too
    // large for its type, such as 300 or 70000, or not below its limit, such as level 100, leaves
    // the member as it was. So does a value of the wrong kind, such as an object or a number in
    // place of a list.
    const struct {
        const char* json;
        const char* result;  // the printed record
    } kCases[] = {
        {R"({})", R"({id=255, level=7, kind=8, time=[1, 2], seats=[{place=1, name="old"}, {place=2, name="old"}], last=""})"},
        {R"({"level":300,"kind":70000,"time":{},"seats":5,"last":"z"})",
         R"({id=255, level=7, kind=8, time=[1, 2], seats=[{place=1, name="old"}, {place=2, name="old"}], last="z"})"},
        {R"({"level":256,"time":[1,"x",3]})",
         R"({id=255, level=7, kind=8, time=[1, 2, 3], seats=[{place=1, name="old"}, {place=2, name="old"}], last=""})"},
        {R"({"level":100,"kind":"x","time":[5],"seats":[{"place":9},{"name":"new"},{}],"last":"z"})",
         R"({id=255, level=7, kind=8, time=[5], seats=[{place=1, name="old"}, {place=2, name="new"}, {place=0, name=""}], last="z"})"},
    };
    // A list takes the length of the JSON array and is read over its old elements. With {1, 2}
    // before, [1, "x", 3] becomes 1, 2, 3, because the second element keeps its old value. Seats
    // work alike: place 9 is refused and stays 1, a lone name leaves place 2 alone, and the third
    // seat has no predecessor and gets the defaults.
    for (const auto& [text, result] : kCases) {
        Json::Value json;
        ASSERT_TRUE(ParseJson(text, json));
        Record record;
        EXPECT_FALSE(TryParseJson(json, record));
        EXPECT_EQ(PrintFields(record), result);
        EXPECT_EQ(record.id, 0xFFFFFFFFu);  // keeps all its bits, although the field list reads only eight
    }
}

// Feeds the sample records with valid and damaged bytes. The tests of other folders do the same with their record types.
TEST(Records, AreReadOrRefusedWhateverBytesCome) {
    test::FeedRecord<sample::Seat>();
    test::FeedRecord<sample::Everything>();
}
