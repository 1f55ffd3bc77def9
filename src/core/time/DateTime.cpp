/*
 * Stores dates and durations as a signed count of microseconds and converts them to and from text,
 * calendar parts and the C time types. Boost parses text and checks calendar dates, std::chrono
 * splits a count into year, month and day, and strftime does the custom formatting. The count of a
 * date already includes the offset of its time zone, so the calendar functions need no zone. An
 * invalid date gives a fixed text or a zero time of day, but asking it for its year, month or day
 * throws.
 */
#include "core/time/DateTime.h"

#include <array>
#include <boost/date_time/posix_time/posix_time_types.hpp>
#include <boost/date_time/posix_time/time_parsers.hpp>
#include <regex>
#include <stdexcept>

#include "core/text/CainString.h"
#include "core/text/Format.h"
#include "core/text/Lexical.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Velkor {
namespace {

using namespace std::chrono;

constexpr char kSource[] = "Velkor/src/Velkor/Lexical";
constexpr char kNoDateText[] = "not-a-date-time";

microseconds SinceEpoch(const boost::posix_time::ptime& time) {
    return microseconds((time - boost::posix_time::ptime(boost::gregorian::date(1970, 1, 1))).total_microseconds());
}

std::tm LocalTime(std::time_t seconds) {
    std::tm local;
    if (!localtime_r(&seconds, &local)) throw std::runtime_error("could not convert calendar time to local time");
    return local;
}

}

TimeSpan TimeSpan::FromString(const std::string& text) {
    return microseconds(boost::posix_time::duration_from_string(text).total_microseconds());
}

std::string TimeSpan::ToString() const {
    // Negating as unsigned also works for the smallest 64-bit value, which has no positive
    // counterpart. A count of -1500000 becomes 1500000 and prints as "-00:00:01.500000".
    const std::uint64_t ticks = m_ticks < 0 ? 0 - static_cast<std::uint64_t>(m_ticks) : m_ticks;
    const std::uint64_t seconds = ticks / 1000000;
    std::string text = Sprintf("%s%02u:%02u:%02u", m_ticks < 0 ? "-" : "", seconds / 3600, seconds / 60 % 60, seconds % 60);
    if (ticks % 1000000) text += Sprintf(".%06u", ticks % 1000000);
    return text;
}

// Goes back to midnight and adds the new time. A span of 24 hours or more therefore ends on a
// later day, and an invalid date stays invalid.
DateTime::DateTime(const DateTime& date, TimeSpan timeOfDay) : DateTime(date - date.TimeOfDay() + timeOfDay) {}

DateTime DateTime::Now() { return FromTimeT(std::time(nullptr)); }

DateTime DateTime::FromTimeT(std::time_t seconds) {
    const std::tm local = LocalTime(seconds);
    DateTime out;
    // The offset is the one in force at that moment, daylight saving included. In a zone one hour
    // ahead of UTC, 0 becomes 1970-01-01 01:00:00.
    out.m_ticks = microseconds(std::chrono::seconds(seconds + local.tm_gmtoff)).count();
    return out;
}

DateTime DateTime::FromDate(unsigned year, unsigned month, unsigned day) {
    // Boost takes 16-bit values. Without the limit, month 65537 would be cut to 1 and pass as
    // January; 65535 is refused by the date's own range check.
    const auto narrow = [](unsigned value) { return static_cast<unsigned short>(std::min(value, 65535u)); };
    DateTime out;
    out.m_ticks = SinceEpoch(boost::posix_time::ptime(boost::gregorian::date(narrow(year), narrow(month), narrow(day)))).count();
    return out;
}

DateTime DateTime::FromMacro(const std::string& dateText, const std::string& timeText) {
    // This always throws, so the code after each check can rely on what was checked.
    const auto fail = [&dateText](const char* reason) {
        Trace::Report("FAIL", "FromMacro", reason).Info("  inputDate: %s", dateText);
        throw Exception(__LINE__, kSource, "FromMacro", "Invalid argument");
    };
    static constexpr std::array kMonths = {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};

    std::smatch parts;
    // Several spaces are allowed because __DATE__ pads a short day, as in "Jan  5 2024".
    if (!std::regex_search(dateText, parts, std::regex(R"((\w{3})\s+(\d{1,2})\s+(\d{4}))")))
        fail("Parse date string failed: regex not matched");
    const auto month = std::find(kMonths.begin(), kMonths.end(), CainString(parts[1].str()));
    if (month == kMonths.end()) fail("Parse date string failed: month is invalid");
    std::uint32_t day = 0, year = 0;
    const Lexical::StringToIntegerConverter number;
    // This is only a rough check of the day. February 30 passes it, and FromDate then throws.
    if (!number.Apply(day, parts[2].str()) || !number.Apply(year, parts[3].str()) || day < 1 || day > 31 || year < 1400)
        fail("Parse date string failed: day or year is invalid");
    return FromDate(year, static_cast<unsigned>(month - kMonths.begin()) + 1, day) + TimeSpan::FromString(timeText);
}

DateTime DateTime::MinValue() { return FromDate(1400, 1, 1); }
// The last microsecond of the year 9999, 23:59:59.999999.
DateTime DateTime::MaxValue() { return FromDate(9999, 12, 31) + (hours(24) - microseconds(1)); }

// The value is assigned only after Parse has succeeded, so a failure leaves the old date in place.
bool DateTime::TryParse(const std::string& text) {
    try {
        *this = Parse(text);
        return true;
    } catch (const std::exception&) {
        Trace::Report("FAIL", "TryParse", "time_from_string() throws").Info("  input: %s", text);
        return false;
    }
}

DateTime DateTime::Parse(const std::string& text) {
    const boost::posix_time::ptime time = boost::posix_time::time_from_string(text);
    // Special values such as not-a-date-time or infinity have no count of microseconds since 1970.
    if (time.is_special()) throw std::invalid_argument(text);
    DateTime out;
    out.m_ticks = SinceEpoch(time).count();
    return out;
}

std::chrono::year_month_day DateTime::Date() const {
    if (!IsValid()) throw std::out_of_range("Not a date");
    // Rounding down matters before 1970: a count of -1 belongs to 1969-12-31, while cutting off
    // toward zero would give 1970-01-01.
    return floor<days>(sys_time<microseconds>(microseconds(m_ticks)));
}

unsigned DateTime::Year() const { return static_cast<unsigned>(static_cast<int>(Date().year())); }
unsigned DateTime::Month() const { return static_cast<unsigned>(Date().month()); }
unsigned DateTime::Day() const { return static_cast<unsigned>(Date().day()); }
unsigned DateTime::Hour() const { return static_cast<unsigned>(TimeOfDay().TotalSeconds() / 3600); }
unsigned DateTime::Minute() const { return static_cast<unsigned>(TimeOfDay().TotalSeconds() / 60 % 60); }
unsigned DateTime::Second() const { return static_cast<unsigned>(TimeOfDay().TotalSeconds() % 60); }

TimeSpan DateTime::TimeOfDay() const {
    // Hour, Minute and Second build on this, so they return 0 for an invalid date instead of
    // throwing.
    if (!IsValid()) return {};
    const microseconds ticks(m_ticks);
    // The result stays from 0 to just under 24 hours, also before 1970: for a count of -1, the day
    // starts at -86400000000, which leaves 23:59:59.999999.
    return ticks - floor<days>(ticks);
}

DateTime DateTime::EndOfMonth() const {
    const year_month_day date = Date();
    // The calendar knows leap years, so February ends on the 29th in 2024 and on the 28th in 2023.
    const year_month_day last = date.year() / date.month() / std::chrono::last;
    return FromDate(Year(), Month(), static_cast<unsigned>(last.day()));
}

DateTime DateTime::ToUniversalTime() const { return *this - seconds(LocalTime(std::time(nullptr)).tm_gmtoff); }

std::tm DateTime::ToTm() const {
    const year_month_day date = Date();
    std::tm tm{};
    // A std::tm counts years from 1900, and months and days of the year from 0: March 1, 2023 has
    // tm_year 123, tm_mon 2 and tm_yday 59.
    tm.tm_year = static_cast<int>(date.year()) - 1900;
    tm.tm_mon = static_cast<int>(Month()) - 1;
    tm.tm_mday = static_cast<int>(Day());
    tm.tm_hour = static_cast<int>(Hour());
    tm.tm_min = static_cast<int>(Minute());
    tm.tm_sec = static_cast<int>(Second());
    tm.tm_wday = static_cast<int>(weekday(sys_days(date)).c_encoding());
    tm.tm_yday = static_cast<int>((sys_days(date) - sys_days(date.year() / January / 1)).count());
    // A negative value lets mktime find out whether daylight saving applies.
    tm.tm_isdst = -1;
    return tm;
}

std::time_t DateTime::ToTimeT() const {
    std::tm tm = ToTm();
    // Reads the fields as local time. The fraction of the second is lost, since std::tm has no
    // field for it.
    return std::mktime(&tm);
}

std::string DateTime::ToDateString() const { return IsValid() ? Sprintf("%4u-%02u-%02u", Year(), Month(), Day()) : kNoDateText; }

std::string DateTime::ToStringWithoutSecond() const {
    return IsValid() ? ToDateString() + Sprintf(" %02u:%02u", Hour(), Minute()) : kNoDateText;
}

std::string DateTime::ToString() const { return IsValid() ? ToDateString() + ' ' + TimeOfDay().ToString() : kNoDateText; }

std::string DateTime::Format(const std::string& pattern) const {
    if (!IsValid()) return kNoDateText;
    // strftime knows no fractions of a second.
    const std::string fraction = Sprintf("%06u", TimeOfDay().Duration().count() % 1000000);
    std::string full;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        // A letter of '\0' marks plain text. This includes a single % at the end of the pattern,
        // which is doubled below so that strftime prints it. The fractions are put in as digits
        // before strftime runs: for 9.5 seconds, %s becomes "%S.500000" and prints "09.500000".
        const char letter = pattern[i] == '%' && i + 1 < pattern.size() ? pattern[++i] : '\0';
        if (letter == 'f')
            full += fraction;
        else if (letter == 'F')
            full += fraction == "000000" ? "" : '.' + fraction;
        else if (letter == 's')
            full += "%S." + fraction;
        else if (letter)
            full.append({'%', letter});
        else
            full += pattern[i] == '%' ? "%%" : std::string(1, pattern[i]);
    }
    if (full.empty()) return {};
    // With this extra space the result is never empty, so 0 can only mean that the buffer is too
    // small, and the loop doubles it. The space is cut off again at the end.
    full += ' ';  // strftime also returns 0 for an empty result
    const std::tm tm = ToTm();
    std::string out(full.size() + 64, '\0');
    std::size_t size;
    while ((size = std::strftime(out.data(), out.size(), full.c_str(), &tm)) == 0) out.resize(out.size() * 2);
    out.resize(size - 1);
    return out;
}

DateTime DateTime::operator+(TimeSpan span) const {
    DateTime out = *this;
    // Adding to the reserved value of an invalid date would turn it into one that looks valid.
    if (IsValid()) out.m_ticks += span.Duration().count();
    return out;
}

TimeSpan DateTime::operator-(const DateTime& other) const { return microseconds(m_ticks - other.m_ticks); }

namespace Lexical {
namespace {

// Parses "2/29" or "02-29". Returns false for a day that the month never has.
bool ParseDay(const std::string& text, unsigned& month, unsigned& day) {
    // The form lets day "00" through; the calendar check below refuses it.
    static const std::regex kForm("([1-9]|0[1-9]|1[012])[/-]([1-9]|[012][0-9]|3[01])");
    std::smatch parts;
    if (!std::regex_match(text, parts, kForm)) return false;
    month = static_cast<unsigned>(std::stoul(parts[1]));
    day = static_cast<unsigned>(std::stoul(parts[2]));
    // 2000 is a leap year, so 2/29 is accepted, while 2/30 and 4/31 are not.
    return (year(2000) / static_cast<int>(month) / static_cast<int>(day)).ok();
}

}

DayOfYear::DayOfYear(unsigned month, unsigned day) : m_month(month), m_day(day) {
    const auto fail = [=](const char* reason) {
        Trace::Report("FAIL", "DayOfYear", reason).Info("  month: %u, day: %u", month, day);
        throw Exception(__LINE__, kSource, "DayOfYear", "Invalid argument");
    };
    if (month > 12) fail("Month is out of range");
    // Month 0 passes the check above, but FromDate throws for it here.
    if (day > DateTime::FromDate(2000, month, 1).EndOfMonth().Day()) fail("Day is out of range");
    DateTime::FromDate(2000, month, day);  // throws for day 0
}

DayOfYear::DayOfYear(const std::string& text) {
    // Parses straight into the members. If that fails, the constructor throws, so no object with
    // half-read values remains.
    if (ParseDay(text, m_month, m_day)) return;
    Trace::Report("FAIL", "DayOfYear", "Invalid date string").Info("  dateString: %s", text);
    throw Exception(__LINE__, kSource, "DayOfYear", "Invalid operation");
}

bool DayOfYear::Validate(const std::string& text) {
    unsigned month, day;
    return ParseDay(text, month, day);
}

}
}
