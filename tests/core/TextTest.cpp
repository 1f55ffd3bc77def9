/*
 * Checks the conversions between encodings, between numbers and text, and the helpers for byte
 * strings. Most tests walk through a table of inputs and expected results. Strict conversions
 * throw on bad input, while `ConvertString` drops what it can't convert, and the tests show that
 * the characters around it survive.
 */
#include <gtest/gtest.h>

#include <limits>

#include "core/text/AnsiString.h"
#include "core/text/CainString.h"
#include "core/text/Lexical.h"
#include "core/text/Unicode.h"
#include "core/trace/Exception.h"

using namespace Velkor;
using namespace Velkor::Lexical;
using namespace std::string_literals;

TEST(Unicode, TextIsTheSameAfterEachEncodingAndBack) {
    // The bytes of UTF-16 and UTF-32 come low byte first: U+4E2D is 2D 4E, and U+1F600 becomes the
    // pair D83D DE00. Literals that contain zero bytes need the suffix `s`, because a plain
    // literal would end at the first zero.
    const struct {
        Encoding encoding;
        std::wstring wide;
        std::string bytes;
    } kCases[] = {
        {Encoding::Ascii, L"a~", "a~"},
        {Encoding::Utf8, L"é中文\U0001F600", "\xC3\xA9\xE4\xB8\xAD\xE6\x96\x87\xF0\x9F\x98\x80"},
        {Encoding::Utf16, L"中\U0001F600", "\x2D\x4E\x3D\xD8\x00\xDE"s},
        {Encoding::Utf32, L"a", "a\0\0\0"s},
        {Encoding::Big5, L"中文", "\xA4\xA4\xA4\xE5"},
        {Encoding::ShiftJis, L"日本", "\x93\xFA\x96\x7B"},
        {Encoding::Gbk, L"中文", "\xD6\xD0\xCE\xC4"},
        {Encoding::Utf8, L"", ""},
        {Encoding::Big5, L"", ""},
    };
    for (const auto& [encoding, wide, bytes] : kCases) {
        SCOPED_TRACE(GetCodeName(encoding));
        EXPECT_EQ(NarrowString(wide, encoding), bytes);
        EXPECT_EQ(WidenString(bytes, encoding), wide);
        EXPECT_EQ(TextEncoder(encoding).Convert(wide), bytes);
        EXPECT_EQ(TextDecoder(encoding).Convert(bytes), wide);
    }
}

TEST(Unicode, InvalidBytesAreRefused) {
    const struct {
        Encoding encoding;
        std::string bytes;
    } kCases[] = {
        {Encoding::Utf8, "\xC0\xAF"},          // overlong
        {Encoding::Utf8, "\xED\xA0\x80"},      // half a surrogate pair
        {Encoding::Utf8, "a\xE4\xB8"},         // incomplete character
        {Encoding::Utf8, "\xF4\x90\x80\x80"},  // above the last code point
        {Encoding::Utf16, "a"},
        {Encoding::Big5, "\xA4"},
    };
    for (const auto& [encoding, bytes] : kCases) EXPECT_THROW(WidenString(bytes, encoding), Exception) << testing::PrintToString(bytes);
    // Half a surrogate pair has no encoding of its own, so it is refused in this direction too.
    EXPECT_THROW(NarrowString(std::wstring(1, wchar_t(0xD800))), Exception);
    EXPECT_THROW(ConvertString("a", Encoding::Utf8, Encoding(1)), Exception);
}

TEST(Unicode, InvalidCharactersAreReplacedOrDroppedWithoutTheirNeighbours) {
    // The target encoding comes before the source encoding. Both 0xFF bytes are dropped one by
    // one, so A4 E5 is still read as a pair.
    EXPECT_EQ(ConvertString("\xA4\xA4\xFF\xFF\xA4\xE5z", Encoding::Utf8, Encoding::Big5), "中文z");
    // 81 40 and FA 40 are dropped as whole pairs. If just the lead byte were dropped, 0x40 would
    // remain as "@".
    EXPECT_EQ(ConvertString("\xA4\xA4\x81\x40\xFA\x40\xA4\xE5", Encoding::Utf8, Encoding::Big5), "中文");
    // Each lone surrogate becomes U+FFFD, and the "a" between them is kept. The literal is split
    // because the escape \xD8 would otherwise swallow the "a" as another hex digit. The explicit
    // length is needed because of the zero byte: 2 + 2 + 2 = 6.
    EXPECT_EQ(WidenString(std::string_view("\x3D\xD8"
                                           "a\0"
                                           "\x3D\xD8",
                                           6),
                          Encoding::Utf16),
              L"\uFFFDa\uFFFD");
    EXPECT_EQ(ConvertString("中\U0001F600文", Encoding::Big5, Encoding::Utf8), "\xA4\xA4\xA4\xE5");
    EXPECT_EQ(ConvertString("\xFF", Encoding::Utf16, Encoding::Utf8), "");
    std::string longText;
    // Each round adds one Big5 character and one invalid byte. The character takes 3 bytes in
    // UTF-8, so 20000 rounds give 60000 bytes.
    for (int i = 0; i < 20000; ++i) longText += "\xA4\xA4\xFF";
    EXPECT_EQ(ConvertString(longText, Encoding::Utf8, Encoding::Big5).size(), 60000u);
}

TEST(Unicode, CutsBetweenCharacters) {
    // A cut inside a character moves back to its start. "a中文" has 1 + 3 + 3 bytes, so a limit of 6
    // falls into the last character and 4 bytes remain.
    const struct {
        Encoding encoding;
        std::string bytes;
        std::size_t size, left;
    } kCases[] = {
        {Encoding::Utf8, "a中文", 6, 4},
        {Encoding::Utf16, "a\0\x3D\xD8\x00\xDE"s, 5, 2},  // a surrogate pair is one character
        {Encoding::Utf16, "a\0b\0c\0"s, 5, 4},
        {Encoding::Big5, "a\xA4\xA4\xA4\xE5", 4, 3},
    };
    for (const auto& [encoding, bytes, size, left] : kCases)
        EXPECT_EQ(CutText(bytes, size, encoding).size(), left) << GetCodeName(encoding);
}

TEST(Lexical, NumbersAreConvertedToText) {
    EXPECT_EQ((IntegerToStringConverter<int>::Apply(255)), "255");
    EXPECT_EQ((IntegerToStringConverter<int, Hex>::Apply(255)), "ff");
    // The padding follows the width of the type: 8 digits for an int, 2 for a signed char.
    // Therefore -1 as a signed char is "ff" and isn't widened to "ffffffff".
    EXPECT_EQ((IntegerToStringConverter<int, HexPadding>::Apply(255)), "000000ff");
    EXPECT_EQ((IntegerToStringConverter<signed char, HexPadding>::Apply(-1)), "ff");
    // The smallest value has no positive counterpart, so a conversion that negates it first would
    // overflow.
    EXPECT_EQ((IntegerToStringConverter<long long>::Apply(std::numeric_limits<long long>::min())), "-9223372036854775808");
    EXPECT_EQ((IntegerToStringConverter<bool, Alphabet>::Apply(true)), "true");
    EXPECT_EQ((FloatingToStringConverter<double>::Apply(1234567.0)), "1.23457e+06");
    EXPECT_EQ((FloatingToWstringConverter<float>::Apply(0.5f)), L"0.5");
}

TEST(Lexical, TextIsConvertedToNumbers) {
    // A negative number wraps around as unsigned: -2 becomes 2^32 - 2 = 4294967294. A number
    // beyond 32 bits is clamped instead: 4294967297 is 2^32 + 1 and would be 1 if its upper bits
    // were cut off.
    const struct {
        const char* text;
        int base;
        bool whole;
        std::uint32_t asUnsigned;
        std::int32_t asSigned;
    } kCases[] = {
        {"42", 10, true, 42, 42},
        {" +7", 10, true, 7, 7},
        {"12a", 10, false, 12, 12},  // returns false, but sets the value
        {"", 10, false, 0, 0},
        {"0x1F", 16, true, 31, 31},
        {"-2", 10, true, 4294967294u, -2},
        {"4294967297", 10, true, 4294967295u, 2147483647},  // becomes the largest value, not a small one
        {"-4294967297", 10, true, 4294967295u, std::numeric_limits<std::int32_t>::min()},
        {"99999999999999999999", 10, true, 4294967295u, 2147483647},
    };
    for (const auto& [text, base, whole, asUnsigned, asSigned] : kCases) {
        SCOPED_TRACE(text);
        // Both start at 1, so the empty text must really set them to 0.
        std::uint32_t u = 1;
        std::int32_t i = 1;
        const StringToIntegerConverter converter(base);
        EXPECT_EQ(converter.Apply(u, std::string(text)), whole);
        EXPECT_EQ(converter.Apply(i, WidenString(text)), whole);
        EXPECT_EQ(u, asUnsigned);
        EXPECT_EQ(i, asSigned);
    }
    float f = 0;
    EXPECT_TRUE(StringToFloatingConverter::Apply(f, std::string("1.5")));
    // The space at the end is not consumed, so the result is false although the value is set.
    // Spaces in front are accepted, as " +7" shows above.
    EXPECT_FALSE(StringToFloatingConverter::Apply(f, std::string("2.5 ")));
    EXPECT_EQ(f, 2.5f);
}

TEST(CainString, ComparesWithoutCase) {
    EXPECT_EQ(CainString("Server"), std::string("SERVER"));
    EXPECT_LT(CainString("server"), CainString("Servers"));
    EXPECT_LT(CainString("a"), CainString("B"));
    // As a signed char, 0xE4 is -28 and comes before "A". An unsigned comparison would reverse the
    // order.
    EXPECT_LT(CainString("\xE4"), CainString("A"));
    EXPECT_TRUE(CainString("Server").StartsWith("SER"));
    EXPECT_FALSE(CainString("Se").StartsWith("SER"));
}

TEST(AnsiString, TrimsUnquotesAndSplits) {
    // 0xA0 isn't treated as a space, so trimming stops there and the space behind it is kept.
    EXPECT_EQ(AnsiString::Trim(" \t\xA0 a b\r\n"), "\xA0 a b");
    EXPECT_EQ(AnsiString::Trim(" \n"), "");
    // The first and the last quote are removed wherever they stand, and those between them are
    // kept. A single quote has no partner and stays.
    for (const auto& [text, expected] : {std::pair("\"a b\"", "a b"), {"x\"y\"z", "xyz"}, {"a\"", "a\""}, {"\"a\"b\"", "a\"b"}})
        EXPECT_EQ(AnsiString::Unquote(text, '"'), expected);
    EXPECT_EQ(AnsiString::Split(".1..2.", '.'), (std::vector<std::string>{"1", "2"}));
}
