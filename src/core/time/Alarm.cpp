/*
 * Builds alarms from rules that turn a date into the next due time. The daily, weekly, monthly and
 * yearly rules start from NextDaily, which finds the next moment with the wanted time of day, and
 * then shift it to a weekday or take its year and month to pick a day. The rules hold copies of
 * their arguments and look at the day and month only when they are asked for a due time.
 */
#include "core/time/Alarm.h"

#include <ctime>

#include <algorithm>

#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Velkor {
namespace {

using std::chrono::days;

constexpr const char* kSource = "Velkor/src/Velkor/Alarm";

/// Returns a day of a month; month 13 is January of the next year. For `day`, see MonthlyAlarm.
DateTime DayAt(unsigned year, unsigned month, int day, TimeSpan time) {
    // Month 13 of 2023 gives 2023 + 12 / 12 = 2024 and 12 % 12 + 1 = 1, January.
    year += (month - 1) / 12;
    month = (month - 1) % 12 + 1;
    const DateTime last = DateTime::FromDate(year, month, 1).EndOfMonth();
    // Counts back from the last day. In April, day 10 goes back 20 days, day 31 goes back 0 and
    // gives the 30th, and day -1 gives the 29th.
    const int back = day < 0 ? -day : std::max(static_cast<int>(last.Day()) - day, 0);
    return DateTime(last, time) - days(back);
}

DateTime NextDaily(const DateTime& date, TimeSpan time) {
    const DateTime today(date, time);
    return today < date ? today + days(1) : today;
}

DateTime DayZero(const DateTime& date, const DateTime& daily) {
    Trace::Report("WARNING", "NextDueTimeAfter", "Day of month is zero ?").Info("  inputTime: %s", date.ToString());
    return daily;
}

}

// Whole days and fractions of a second are dropped: 25 hours are 90000 seconds, which leaves 3600,
// or 01:00.
AlarmTime::AlarmTime(TimeSpan span) : time(std::chrono::seconds(span.TotalSeconds() % 86400)) {}

Alarm NeverAlarm() {
    return Alarm([](const DateTime&) { return DateTime::MaxValue(); });
}

Alarm DailyAlarmAt(AlarmTime at) {
    return Alarm([time = at.time](const DateTime& date) { return NextDaily(date, time); });
}

Alarm WeeklyAlarmAt(unsigned weekday, AlarmTime at) {
    return Alarm([weekday, time = at.time](const DateTime& date) {
        const DateTime daily = NextDaily(date, time);
        const unsigned today = static_cast<unsigned>(std::stoi(daily.Format("%w")));
        // Adding 7 first keeps the unsigned difference from wrapping. From Friday (5) to Monday
        // (1) it is (1 + 7 - 5) % 7 = 3 days. Weekday 7 is Sunday, like 0.
        return daily + days((weekday % 7 + 7 - today) % 7);
    });
}

Alarm MonthlyAlarmAt(int day, AlarmTime at) {
    return Alarm([day, time = at.time](const DateTime& date) {
        const DateTime daily = NextDaily(date, time);
        if (day == 0) return DayZero(date, daily);
        const DateTime due = DayAt(daily.Year(), daily.Month(), day, time);
        // The next month is worked out from the wanted day again, so day 31 gives the end of
        // February and then March 31.
        return due > date ? due : DayAt(daily.Year(), daily.Month() + 1, day, time);
    });
}

Alarm YearlyAlarmAt(int month, int day, AlarmTime at) {
    return Alarm([month, day, time = at.time](const DateTime& date) {
        if (month < 0 || day < 0) throw Exception(__LINE__, kSource, "NextDueTimeAfter", "Not implemented");
        const DateTime daily = NextDaily(date, time);
        if (month == 0 || day == 0) return DayZero(date, daily);
        const DateTime due = DayAt(daily.Year(), month, day, time);
        return due > date ? due : DayAt(daily.Year() + 1, month, day, time);
    });
}

int MonthOf(const std::string& name) {
    std::tm tm{};
    const char* end = strptime(name.c_str(), "%b", &tm);
    // The whole name must be used up, so "Febx" is refused.
    if (!end || *end) throw Exception(__LINE__, kSource, "YearlyAlarm", "Unknown month: " + name);
    return tm.tm_mon + 1;
}

}
