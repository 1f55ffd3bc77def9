#pragma once
#include <array>

#include "core/records/Fields.h"

namespace Pv2 {

enum SignInRequest : std::uint8_t { SIGN_IN_U2S_TABLE = 1, SIGN_IN_U2S_SIGN = 3 };
enum SignInAnswer : std::uint8_t { SIGN_IN_S2U_TABLE = 1, SIGN_IN_S2U_SPENT = 2, SIGN_IN_S2U_PRIZE = 3, SIGN_IN_S2U_NEW_TABLE = 4 };

inline constexpr std::uint32_t kSpendTypeSignIn = 802;

/// What the player signs for or claims in the sign-in calendar. SIGN_KIND_WEEK is the reward for the first week. Those for the other three
/// weeks have the next numbers.
enum SignKind : std::uint32_t { SIGN_KIND_TODAY = 0, SIGN_KIND_MAKE_UP = 1, SIGN_KIND_WEEK = 2, SIGN_KIND_MONTH = 6 };

struct AttendanceDay {
    static constexpr std::uint8_t kNoData = 32;

    std::uint32_t amount = 0;
    std::uint8_t rewardType = kNoData;  // as a signed byte, 0 or less means that the month doesn't have this day
    std::uint8_t dayFlag = kNoData;     // 0: the calendar shows the day's number

    void Fields(Velkor::FieldVisitor& v);
};

/// The month's sign-in calendar.
struct ATTENDANCE_TABLE_INFO {
    std::array<AttendanceDay, 31> days = {};
    std::uint8_t signedCount = 0;
    std::uint8_t makeUpCount = 0;  // missed days for which the player has signed later; sets the price of the next one
    bool signedToday = false;
    std::uint8_t extraRewardMask = 0;  // a bit for each claimed reward of a week, and one for the month's

    void Fields(Velkor::FieldVisitor& v);
};

struct tagMjClientCoinSpend {
    std::uint8_t requestFlag = 1;
    std::uint32_t spendType = kSpendTypeSignIn;
    std::uint32_t signKind = SIGN_KIND_TODAY;
    std::uint32_t amount = 0;  // price of signing for a missed day, in diamonds

    void Fields(Velkor::FieldVisitor& v);
};

struct tagMjServerCoinSpendDetail {
    static constexpr std::uint8_t kFailed = 1;

    std::uint8_t result = 0;
    std::uint32_t spendType = 0;
    std::uint32_t signKind = SIGN_KIND_TODAY;
    std::array<std::uint32_t, 3> values = {};

    void Fields(Velkor::FieldVisitor& v);
};

/// A reward from the sign-in calendar.
struct MJ_EXTRA_MESSAGE {
    std::uint32_t header = 0;
    std::uint32_t prizeKind = 0;
    std::uint32_t amount = 0;
    std::uint32_t detail = 0;  // depends on the kind: a currency, a number of days or a packet of emotes
    std::wstring name;
    std::wstring text2;

    void Fields(Velkor::FieldVisitor& v);
};

}
