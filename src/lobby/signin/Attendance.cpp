/*
 * Turns the server's attendance table and clock into what the calendar draws: the sign-in month,
 * the state of days and weeks, and the look of rewards. The date is fixed at construction, so a
 * later day needs a new object.
 */
#include "lobby/signin/Attendance.h"

#include "core/records/Fields.h"

namespace PvMobile {
namespace {

constexpr std::chrono::hours kDayBegins{6};  // by the platform's clock, wherever the phone is
constexpr std::size_t kOtherReward = 10;     // the type whose look is used for unknown types

// clang-format off
constexpr Attendance::Reward kRewards[] = {  // by type, from 1
    {"01", "遊戲中打牌使用之籌碼"},
    {"02", "遊戲中各項裝備及道具\n使用之貨幣"},
    {"03", "表情貼圖使用天數"},
    {"04", "遊戲虛擬寶物"},
    {"05", "隨機主題套裝"},
    {"06", "遊戲專屬功能道具"},
    {"07", "升級所需之經驗值"},
    {"08", "轉轉樂所需之基礎ｉ幣"},
    {"09", "累積後可兌換各項好禮～"},
    {"06", "隨機贈送功能道具、限\n量好禮，還有機會抽中\n現金大獎唷！"},
    {"10", "主題套裝隨機抽"},
    {"16", "逗趣表情貼圖使用天數隨機抽"},
    {"12", "ｉ幣抽抽樂，最高666ｉ幣"},
    {"14", "鑽石抽抽樂，最高10鑽石"},
    {"13", "虛寶抽抽樂，最高價值800ｉ幣"},
    {"15", "財神道具抽抽樂，加台賺金靠這個！"},
    {"11", "轉轉樂ｉ幣隨機抽，讓你翻倍拿更多！"},
};
// clang-format on

}

Attendance::Attendance(const Pv2::ATTENDANCE_TABLE_INFO& table, const Velkor::DateTime& serverTime) : m_table(table) {
    // A sign-in day starts at six: 1 March 05:59 still belongs to February.
    const Velkor::DateTime date = serverTime - kDayBegins;
    m_month = static_cast<int>(date.Month());
    m_today = static_cast<int>(date.Day());
}

bool Attendance::operator==(const Attendance& other) const {
    return m_month == other.m_month && m_today == other.m_today && Velkor::SameFields(m_table, other.m_table);
}

int Attendance::GetNumberOfDays() const {
    // Days after the 28th count until the first whose type, read as a signed byte, is zero or
    // negative.
    int days = 28;
    while (days < std::ssize(m_table.days) && static_cast<std::int8_t>(GetRewardInfoByIndex(days).rewardType) > 0) ++days;
    return days;
}

Attendance::DayState Attendance::GetRewardStateByIndex(int day) const {
    const int count = SignedCount();
    // Signed days fill the calendar from the front, whatever their dates. On the 5th with three
    // signed, index 3 is open; signing it makes it DAY_SIGNED_TODAY, and index 4 has to wait.
    if (day < count) return day == count - 1 && m_table.signedToday ? DAY_SIGNED_TODAY : DAY_SIGNED;
    return day == count && count < m_today && !m_table.signedToday ? DAY_OPEN : DAY_NOT_YET;
}

Attendance::WeekState Attendance::GetExtraRewardStateByIdx(int week) const {
    const int end = (week + 1) * kDaysOfWeek;
    // For week 4 `end` is 35, more than a month has, so only the claimed bit matters;
    // AddFullAttendance compares the days itself.
    if (!(m_table.extraRewardMask >> week & 1)) return SignedCount() >= end ? WEEK_OPEN : WEEK_NOT_YET;
    return SignedCount() == end && m_table.signedToday ? WEEK_CLAIMED_TODAY : WEEK_CLAIMED;
}

const Attendance::Reward& Attendance::RewardOf(int day) const {
    const std::size_t type = GetRewardInfoByIndex(day).rewardType;
    // Types 0 and 18, for example, both get the tenth entry.
    return kRewards[(type >= 1 && type <= std::size(kRewards) ? type : kOtherReward) - 1];
}

}
