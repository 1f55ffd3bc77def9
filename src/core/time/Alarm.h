#pragma once
#include <functional>
#include <string>

#include "core/time/DateTime.h"

namespace Velkor {

/// A rule that says when something is due next.
class Alarm {
public:
    using Rule = std::function<DateTime(const DateTime&)>;

    explicit Alarm(Rule rule) : m_rule(std::move(rule)) {}

    DateTime NextDueTimeAfter(const DateTime& date) const { return m_rule(date); }
    DateTime NextDueTime() const { return m_rule(DateTime::Now()); }

private:
    Rule m_rule;
};

/// The time of day of an alarm: 8, 30 or a span or its text, "08:30".
struct AlarmTime {
    AlarmTime(unsigned hour, unsigned minute) : AlarmTime(std::chrono::hours(hour) + std::chrono::minutes(minute)) {}
    AlarmTime(TimeSpan span);
    AlarmTime(const std::string& text) : AlarmTime(TimeSpan::FromString(text)) {}

    TimeSpan time;
};

/// The end of time.
Alarm NeverAlarm();
Alarm DailyAlarmAt(AlarmTime time);
Alarm WeeklyAlarmAt(unsigned weekday, AlarmTime time);
Alarm MonthlyAlarmAt(int day, AlarmTime time);
Alarm YearlyAlarmAt(int month, int day, AlarmTime time);
/// 1-12 for "February" or "Feb"; throws `Exception`.
int MonthOf(const std::string& name);

// Each takes the time of day in any of its forms: `DailyAlarm(8, 30)`, `DailyAlarm("08:30")`.

template <class... Time>
Alarm DailyAlarm(const Time&... time) {
    return DailyAlarmAt(AlarmTime(time...));
}
/// 0 is Sunday.
template <class... Time>
Alarm WeeklyAlarm(unsigned weekday, const Time&... time) {
    return WeeklyAlarmAt(weekday, AlarmTime(time...));
}
/// Days that a month doesn't have are its last. Negative ones count back from the last: -1 is the day before it.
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
