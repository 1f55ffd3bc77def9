#pragma once
#include "core/time/DateTime.h"
#include "models/wire/player/SignInRecords.h"

namespace PvMobile {

/// What the month's table of sign-ins means on one day. Days and weeks count from 0.
class Attendance {
public:
    static constexpr int kDaysOfWeek = 7, kWholeMonth = 4;  // the fifth week's reward is that of full attendance
    enum DayState { DAY_SIGNED = 0, DAY_OPEN = 1, DAY_NOT_YET = 3, DAY_SIGNED_TODAY = 4 };
    enum WeekState { WEEK_CLAIMED = 0, WEEK_OPEN = 1, WEEK_NOT_YET = 2, WEEK_CLAIMED_TODAY = 3 };

    /// How one kind of reward looks.
    struct Reward {
        const char* icon;  // its number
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
    int m_month = 0, m_today = 0;  // the latter from 1
};

}
