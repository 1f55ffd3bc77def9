/*
 * Checks the text formatter with two tables. The first pairs filled patterns with their results;
 * the second holds patterns that don't fit two arguments, for which Sprintf throws and FillText
 * returns the pattern unchanged.
 */
#include "core/text/Format.h"

#include <gtest/gtest.h>

#include "core/FiniteState.h"
#include "core/guarded/AtomicScalar.h"
#include "core/trace/Exception.h"

using namespace Velkor;

TEST(Format, EachDirectiveTakesTheNextArgument) {
    enum class Colour { Red, Green };
    const std::string text = "text";
    // The argument's type counts as well as the letter: `%s` accepts numbers, `%d` prints 2.0 as 2
    // and 'd' as 100, and `%u` keeps the sign of -5. A 16-bit -1 becomes ffff under `%x`, with
    // four digits and not eight.
    const std::string filled[][2] = {
        {Sprintf("%s(%s)", "a", text), "a(text)"},
        {Sprintf("%d %s %u", text, 5, -5), "text 5 -5"},
        {Sprintf("%02u:%02d", 7, std::uint8_t{5}), "07:05"},
        {Sprintf("%5d|%-5d|%+d|%05d", 42, 42, 42, -42), "   42|42   |+42|-0042"},
        {Sprintf("%X %x %#x %08X", 255, std::int16_t{-1}, 255, 0xbeefu), "FF ffff 0xff 0000BEEF"},
        {Sprintf("%.2f %s %d %e", 3.14159, 0.5, 2.0, 12345.678), "3.14 0.5 2 1.234568e+04"},
        {Sprintf("%10.3f|%-8s|%8s|%.2s", -1.5, "ab", "ab", "abc"), "    -1.500|ab      |      ab|ab"},
        {Sprintf("%llu %lld %ld %I64u", ~0ull, INT64_MIN, 1L, 2), "18446744073709551615 -9223372036854775808 1 2"},
        {Sprintf("%c%c%s%d", 'a', 98, 'c', 'd'), "abc100"},
        {Sprintf("%s %s", L"\u8857", Colour::Green), "\xe8\xa1\x97 1"},
        {Sprintf("%s %u", FiniteState<Colour, Colour::Green>(), AtomicEnum<Colour>(Colour::Green)), "1 1"},
        {Sprintf("%2$s %1$s %1$s, %2$d", "a", "b"), "b a a, b"},
        {Sprintf("100%%"), "100%"},
        {Sprintf("%s", static_cast<const char*>(nullptr)), "(null)"},
    };
    for (const auto& [found, expected] : filled) EXPECT_EQ(found, expected);
    EXPECT_EQ(Swprintf(L"%s %03d", "\xe8\xa1\x97", 7), L"\u8857 007");
}

TEST(Format, APatternThatDoesNotFitThrowsOrStaysUnfilled) {
    // Leaving an argument unused is an error too, as in "%s" and "none". Numbered and unnumbered
    // directives can't be mixed, and numbers start at 1, so "%0$s" fails like "%3$s".
    for (const char* pattern :
         {"%s", "%s %s %s", "%d %d %", "%s %s %y", "%n %s", "%*d", "%99999999999s %s", "%s %1$s %s", "%3$s", "%0$s", "none"}) {
        try {
            Sprintf(pattern, 1, 2);
            ADD_FAILURE() << pattern;
        } catch (const Exception& exception) {
            EXPECT_TRUE(std::string_view(exception.what()).ends_with(std::string(" format=") + pattern)) << exception.what();
        }
        EXPECT_EQ(FillText(pattern, 1, 2), pattern);
    }
    EXPECT_EQ(FillText("%s of %s", 1, 2), "1 of 2");
}
