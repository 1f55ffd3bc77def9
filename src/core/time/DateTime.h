#pragma once
#include <chrono>
#include <compare>
#include <cstdint>
#include <ctime>
#include <string>

namespace Velkor {

/// A signed duration in microseconds.
class TimeSpan {
public:
    constexpr TimeSpan() = default;
    template <class Rep, class Period>
    constexpr TimeSpan(std::chrono::duration<Rep, Period> span)
        : m_ticks(std::chrono::duration_cast<std::chrono::microseconds>(span).count()) {}
    /// Reads hours, minutes, seconds and a fraction, as in "08:30" or "-00:00:01.5". Throws if one of them isn't a number.
    static TimeSpan FromString(const std::string& text);

    constexpr std::chrono::microseconds Duration() const { return std::chrono::microseconds(m_ticks); }
    constexpr std::int64_t TotalSeconds() const { return m_ticks / 1000000; }
    std::string ToString() const;  // "07:04:09", with six more digits if there is a fraction

    constexpr auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator-() const { return std::chrono::microseconds(-m_ticks); }
    friend constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return a.Duration() + b.Duration(); }
    friend constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return a.Duration() - b.Duration(); }

private:
    std::int64_t m_ticks = 0;
};

/// A date with a time of day, in local time unless a function says otherwise. A default-constructed one is invalid.
class DateTime {
public:
    constexpr DateTime() = default;
    DateTime(const DateTime& date, TimeSpan timeOfDay);
    static DateTime Now();  // whole seconds
    static DateTime FromTimeT(std::time_t seconds);
    static DateTime FromDate(unsigned year, unsigned month, unsigned day);                // throws std::out_of_range
    static DateTime FromMacro(const std::string& dateText, const std::string& timeText);  // for __DATE__ and __TIME__
    static DateTime MinValue();
    static DateTime MaxValue();
    static DateTime Parse(const std::string& text);  // "2016-01-31 08:00:00"; throws a std::exception if the date is invalid
    bool TryParse(const std::string& text);          // "2016-01-31 08:00:00"

    bool IsValid() const { return m_ticks != kNoDate; }
    unsigned Year() const;
    unsigned Month() const;  // 1-12
    unsigned Day() const;    // 1-31
    unsigned Hour() const;
    unsigned Minute() const;
    unsigned Second() const;
    TimeSpan TimeOfDay() const;
    DateTime EndOfMonth() const;  // the month's last day at 00:00
    DateTime ToUniversalTime() const;
    std::time_t ToTimeT() const;

    std::string ToString() const;               // "2016-03-05 07:04:09", with six more digits if there is a fraction
    std::string ToStringWithoutSecond() const;  // "2016-03-05 07:04"
    std::string ToDateString() const;           // "2016-03-05"
    /// Like strftime, except for three directives: %f is the fraction of the second in six digits, %F the same with a point (empty if 0),
    /// and %s the seconds with their fraction.
    std::string Format(const std::string& pattern) const;

    auto operator<=>(const DateTime&) const = default;
    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    TimeSpan operator-(const DateTime& other) const;

private:
    static constexpr std::int64_t kNoDate = INT64_MIN;

    std::chrono::year_month_day Date() const;
    std::tm ToTm() const;

    std::int64_t m_ticks = kNoDate;  // microseconds since 1970-01-01 00:00:00 in the value's own time zone
};

namespace Lexical {

/// A month and a day, without a year.
class DayOfYear {
public:
    DayOfYear() = default;
    DayOfYear(unsigned month, unsigned day);      // throws if no year has this day
    explicit DayOfYear(const std::string& text);  // "2/29" or "02-29"
    static bool Validate(const std::string& text);

    unsigned Month() const { return m_month; }
    unsigned Day() const { return m_day; }
    bool operator==(const DayOfYear&) const = default;

private:
    unsigned m_month = 1;
    unsigned m_day = 1;
};

}
}
