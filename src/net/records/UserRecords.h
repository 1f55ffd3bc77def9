#pragma once
#include "core/records/Fields.h"
#include "core/time/DateTime.h"

// What the base server tells a client about its own user.
namespace Pv2 {

struct UserProfile {
    static constexpr std::uint32_t kMember = 1, kSocial = 9, kGuest = 22;  // values of accountKind

    std::string userName;
    std::wstring nickname;
    std::uint32_t accountId = 0;
    std::uint32_t value = 0;  // 8 bits, whose meaning only the server knows
    std::uint32_t gender = 'F';
    std::uint32_t accountKind = 0;  // a social account may be shown with its picture
    std::string pictureUrl;
    std::string text;

    void Fields(Velkor::FieldVisitor& v);
};

struct UserStatus {
    bool verified = false;
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    std::uint32_t value3 = 0;
    bool flag = false;
    Velkor::DateTime date = Velkor::DateTime::MinValue();
    std::uint32_t vipLevel = 0;  // a VipLevel
    bool muted = false;
    Velkor::DateTime muteEnd = Velkor::DateTime::MinValue();

    void Fields(Velkor::FieldVisitor& v);
};

/// The result of the daily refill, in which the platform may give the user coins.
struct DailyRefillResult {
    std::uint32_t kind = 0;
    std::uint32_t value1 = 0;
    std::int32_t amount = 0;  // -1: no refill happened
    std::uint32_t value2 = 0;
    bool flag = false;

    void Fields(Velkor::FieldVisitor& v);
};

/// Two levels, which the user reaches by depositing money. In contests, one of them may decide how much the user's scores count. `date`
/// isn't sent.
struct ContestRecharge {
    std::uint32_t value1 = 0;
    std::uint32_t value2 = 0;
    Velkor::DateTime date = Velkor::DateTime::MinValue();

    void Fields(Velkor::FieldVisitor& v);
};

struct CurrencyRefillResult {
    struct Item {
        std::uint32_t value1 = 0;
        std::uint32_t value2 = 0;
        std::uint32_t value3 = 0;

        void Fields(Velkor::FieldVisitor& v);
    };
};

}
