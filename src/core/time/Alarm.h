#pragma once
#include <functional>
#include <string>

#include "core/time/DateTime.h"

namespace Velkor {

/// Calculates when something is due next.
class Alarm {
public:
    using Rule = std::function<DateTime(const DateTime&)>;

    explicit Alarm(Rule rule) : m_rule(std::move(rule)) {}

    DateTime NextDueTimeAfter(const DateTime& date) const { return m_rule(date); }
    DateTime NextDueTime() const { return m_rule(DateTime::Now()); }

private:
    Rule m_rule;
};

/// The time of day of an alarm, given as hour and minute, as a span since midnight, or as a text such as "08:30".
struct AlarmTime {
    AlarmTime(unsigned hour, unsigned minute) : AlarmTime(std::chrono::hours(hour) + std::chrono::minutes(minute)) {}
    AlarmTime(TimeSpan span);
    AlarmTime(const std::string& text) : AlarmTime(TimeSpan::FromString(text)) {}

    TimeSpan time;
};

/// An alarm that is never due.
Alarm NeverAlarm();
Alarm DailyAlarmAt(AlarmTime time);
Alarm WeeklyAlarmAt(unsigned weekday, AlarmTime time);
Alarm MonthlyAlarmAt(int day, AlarmTime time);
Alarm YearlyAlarmAt(int month, int day, AlarmTime time);
/// Returns 2 for "February" or "Feb". Throws `Exception` if no month has this name.
int MonthOf(const std::string& name);

// The functions below accept the time of day in any form of AlarmTime: `DailyAlarm(8, 30)`, `DailyAlarm("08:30")`.

template <class... Time>
Alarm DailyAlarm(const Time&... time) {
    return DailyAlarmAt(AlarmTime(time...));
}
/// The weekday 0 is Sunday.
template <class... Time>
Alarm WeeklyAlarm(unsigned weekday, const Time&... time) {
    return WeeklyAlarmAt(weekday, AlarmTime(time...));
}
/// If the month doesn't have the day, its last day counts. Negative days count back from the last day: -1 is the day before it.
template <class... Time>
Alarm MonthlyAlarm(int day, const Time&... time) {
    return MonthlyAlarmAt(day, AlarmTime(time...));
}
template <class... Time>
Alarm YearlyAlarm(int month, int day, const Time&... time) {
    return YearlyAlarmAt(month, day, AlarmTime(time...));
}
template <class... Time>
Alarm YearlyAlarm(const std::string& monthName, int day, const Time&... time) {
    return YearlyAlarmAt(MonthOf(monthName), day, AlarmTime(time...));
}
template <class... Time>
Alarm YearlyAlarm(const Lexical::DayOfYear& day, const Time&... time) {
    return YearlyAlarmAt(static_cast<int>(day.Month()), static_cast<int>(day.Day()), AlarmTime(time...));
}

}
