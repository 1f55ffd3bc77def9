/*
 * Feeds text and numbers to the core value types, which are versions, dates, time spans, days of a
 * year and network addresses, and compares what they print, pack or refuse. TryParse reports bad
 * text by returning false, while the constructors and FromString calls that get bad input here
 * throw Exception. Some tests start from a known value, so that a failed TryParse that changed its
 * object would show.
 */
#include <gtest/gtest.h>

#include "core/IpEndpoint.h"
#include "core/Version.h"
#include "core/time/DateTime.h"
#include "core/trace/Exception.h"

using namespace Velkor;
using namespace std::chrono_literals;
using Lexical::DayOfYear;
using Lexical::Version;

// Empty parts are skipped, parts above 65535 are cut to 65535, a fifth part is ignored, and at
// least two parts are needed. In the lettered form, a fourth part of 0 disappears, 1 to 26 become
// a to z, as 4 becomes d, and from 27 on it stays a number.
TEST(Version, ReadsAndPrints) {
    const struct {
        const char* text;
        const char* full;  // null if the text is refused
        const char* withLetter;
    } kCases[] = {
        {"1.2", "1.2.0.0", "1.2.0"},
        {"1..2.3.2", "1.2.3.2", "1.2.3b"},
        {"1.2.3.26", "1.2.3.26", "1.2.3z"},
        {"1.2.3.27", "1.2.3.27", "1.2.3.27"},
        {"1.70000", "1.65535.0.0", "1.65535.0"},
        {"1.2.3.4.5", "1.2.3.4", "1.2.3d"},
        {"3", nullptr, nullptr},
        {"1.x", nullptr, nullptr},
    };
    for (const auto& [text, full, withLetter] : kCases) {
        SCOPED_TRACE(text);
        Version version(9, 9, 9, 9);
        ASSERT_EQ(version.TryParse(text), full != nullptr);
        if (full) {
            EXPECT_EQ(version.ToString(), full);
            EXPECT_EQ(version.ToStringWithAlphabetRevision(), withLetter);
        } else {
            EXPECT_EQ(version, Version(9, 9, 9, 9));
            EXPECT_THROW(Version{std::string(text)}, Exception);
        }
    }
}

TEST(Version, PacksOrdersAndFillsPatterns) {
    const Version version(1, 2, 3, 4);
    // Each part fills 16 bits from the top, so 1 and 2 give (1 << 48) + (2 << 32), and the parts
    // that weren't asked for stay 0.
    EXPECT_EQ(version.PartialToUint64(2), 0x0001000200000000u);
    EXPECT_EQ(version.PartialToUint64(0), 0u);
    EXPECT_EQ(version.PartialToString(3), "1.2.3");
    EXPECT_THROW(version.PartialToString(5), Exception);
    EXPECT_GT(Version(2, 0, 0, 0), Version(1, 65535, 65535, 65535));
    // Here %% isn't an escape: the first % stays as it is, and the second one begins %b, which
    // gives 3. An unknown letter and a % at the end are kept, too.
    EXPECT_EQ(version.Format("v%M.%m-%q %%b%"), "v1.2-%q %3%");
}

TEST(DateTime, IsPrintedInEachFormat) {
    const DateTime date = DateTime::FromDate(2016, 3, 5) + (7h + 4min + 9s);
    EXPECT_EQ(date.ToString(), "2016-03-05 07:04:09");
    EXPECT_EQ((date + 250ms).ToString(), "2016-03-05 07:04:09.250000");
    EXPECT_EQ(date.ToStringWithoutSecond(), "2016-03-05 07:04");
    EXPECT_EQ(date.Format("%m/%d %H:%M"), "03/05 07:04");
    // 5 March is day 31 + 29 + 5 = 65 of the leap year 2016. Unlike in a version's pattern, %%
    // prints a single %.
    EXPECT_EQ((date + 250ms).Format("%j%%%F"), "065%.250000");
    EXPECT_EQ(date.Format(""), "");
    // The date's own time is dropped, and the hour counts from its midnight.
    EXPECT_EQ(DateTime(date, 1h).ToString(), "2016-03-05 01:00:00");
    EXPECT_EQ(DateTime::FromDate(2016, 2, 7).EndOfMonth(), DateTime::FromDate(2016, 2, 29));
    EXPECT_EQ(DateTime::MaxValue().ToString(), "9999-12-31 23:59:59.999999");
    EXPECT_EQ((DateTime::MinValue() + 1s).Format("%Y %S"), "1400 01");
    EXPECT_EQ(DateTime().ToString(), "not-a-date-time");
    EXPECT_EQ(DateTime::FromMacro("Mar  5 2016", "07:04:09"), date);
}

TEST(DateTime, ReadsOnlyValidDates) {
    const DateTime old = DateTime::FromDate(2000, 1, 1);
    for (const char* text : {"2016-01-31 08:00:00", "2016-01-31 08:00:00.5", "2016-1-31 8:00"}) {
        DateTime date;
        EXPECT_TRUE(date.TryParse(text)) << text;
        EXPECT_EQ(date.ToStringWithoutSecond(), "2016-01-31 08:00");
    }
    for (const char* text :
         {"2016-13-01 00:00:00", "2016-02-30 00:00:00", "", " ", "x", "2016", "--- :::", "2016-01-31 x", "99999999999-1-1 1"}) {
        DateTime date = old;
        EXPECT_FALSE(date.TryParse(text)) << text;
        EXPECT_EQ(date, old);
    }
    EXPECT_EQ(TimeSpan::FromString("08:30"), TimeSpan(8h + 30min));
    // The minus sign applies to the fraction as well, which gives -(1 s + 500 ms).
    EXPECT_EQ(TimeSpan::FromString("-00:00:01.5"), TimeSpan(-1500ms));
}

TEST(DateTime, FollowsTheLocalTimeZone) {
    setenv("TZ", "Europe/Berlin", 1);
    tzset();
    const DateTime summer = DateTime::FromTimeT(1467331200);  // 2016-07-01 00:00 universal time
    EXPECT_EQ(summer.ToString(), "2016-07-01 02:00:00");
    EXPECT_EQ(summer.ToTimeT(), 1467331200);
    const DateTime now = DateTime::Now();
    // The offset is looked up at run time because it is 3600 in Berlin's winter and 7200 in its
    // summer.
    EXPECT_EQ(now.ToUniversalTime(), now - std::chrono::seconds([] {
                                         const std::time_t time = std::time(nullptr);
                                         return localtime(&time)->tm_gmtoff;
                                     }()));
    EXPECT_EQ(now.TimeOfDay().Duration().count() % 1000000, 0);
}

TEST(DayOfYear, TakesEveryDayThatSomeYearHas) {
    EXPECT_EQ(DayOfYear("2/29"), DayOfYear(2, 29));
    EXPECT_EQ(DayOfYear("02-09"), DayOfYear(2, 9));
    EXPECT_THROW(DayOfYear(2, 30), Exception);
    EXPECT_THROW(DayOfYear(13, 1), Exception);
    for (const char* text : {"13/01", "2/30", "1/00", "1/1x", "11"}) EXPECT_FALSE(DayOfYear::Validate(text)) << text;
}

TEST(IpEndpoint, ReadsOnlyValidAddresses) {
    IpAddress address;
    // Leading zeros don't make a part octal: 010 is 10, not 8.
    EXPECT_TRUE(address.TryParse("  010.0.0.1 "));
    EXPECT_EQ(address.ToString(), "10.0.0.1");
    EXPECT_EQ(address.ToUint32(), 0x0A000001u);
    // 4294967297 is 2^32 + 1, which would wrap to a valid 1 in 32 bits.
    for (const char* text : {"1.2.3", "1.2.3.256", "1.2.3.4.5", "1.2.3.x", "", "4294967297.0.0.1"})
        EXPECT_FALSE(address.TryParse(text)) << text;
    EXPECT_TRUE(address.TryParse("1..2.3.4"));
    EXPECT_EQ(IpAddress("LOCALHOST"), IpAddress::Loopback());
    EXPECT_EQ(IpAddress("Any"), IpAddress::Any());

    const IpEndpoint endpoint = IpEndpoint::FromString("10.0.0.1:2593");
    EXPECT_EQ(endpoint, IpEndpoint(IpAddress("10.0.0.1"), 2593));
    EXPECT_EQ(endpoint.ToString(), "10.0.0.1:2593");
    // An endpoint takes neither a name nor a missing port, although IpAddress alone reads
    // localhost, and 70000 doesn't fit into 16 bits.
    for (const char* text : {"10.0.0.1", "localhost:80", "10.0.0.1:8x", "10.0.0.1:", "10.0.0.1:70000"})
        EXPECT_THROW(IpEndpoint::FromString(text), Exception) << text;
}
