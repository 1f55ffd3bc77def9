#pragma once
#include "core/time/DateTime.h"
#include "models/wire/player/SignInRecords.h"

namespace PvMobile {

/// The month's table of daily sign-ins, as it applies at a certain time. The arguments `day` and `week` start at 0.
class Attendance {
public:
    static constexpr int kDaysOfWeek = 7, kWholeMonth = 4;  // "week" 4 is the reward for signing in on all days of the month
    enum DayState { DAY_SIGNED = 0, DAY_OPEN = 1, DAY_NOT_YET = 3, DAY_SIGNED_TODAY = 4 };
    enum WeekState { WEEK_CLAIMED = 0, WEEK_OPEN = 1, WEEK_NOT_YET = 2, WEEK_CLAIMED_TODAY = 3 };

    /// How one kind of reward looks.
    struct Reward {
        const char* icon;  // number of the icon's picture file
        const char* description;
    };

    Attendance() = default;
    Attendance(const Pv2::ATTENDANCE_TABLE_INFO& table, const Velkor::DateTime& serverTime);
    bool operator==(const Attendance& other) const;

    int Month() const { return m_month; }  // 1-12
    int SignedCount() const { return m_table.signedCount; }
    int GetNumberOfDays() const;
    DayState GetRewardStateByIndex(int day) const;
    WeekState GetExtraRewardStateByIdx(int week) const;
    const Pv2::AttendanceDay& GetRewardInfoByIndex(int day) const { return m_table.days.at(static_cast<std::size_t>(day)); }
    const Reward& RewardOf(int day) const;

private:
    Pv2::ATTENDANCE_TABLE_INFO m_table;
    int m_month = 0, m_today = 0;  // both start at 1
};

}
